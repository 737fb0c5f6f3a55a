#include "Temper.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Seat.h"

namespace Practice {

namespace {

constexpr int visit = 100;      // a player stays for so many spins
constexpr int fewestPlays = 5;  // of each outcome: the rarest pay most
constexpr int betStop = 1;
constexpr double goodWin = 4;  // in whole bets
constexpr std::int64_t day = 24 * 60 * 60 * 1000;

// What the player finds again, and when.
struct Moment {
  Json kept = {};
  std::int64_t now = 0;
};

// All that one bet brings.
struct Round {
  double bets = 0, missed = 0;
  bool isDull = true;  // with all that it has led to
  Json result;         // of the spin itself
};

// The player says anything that is understood.
std::string AnswerTo(const Json& kept, Engine::Random& random) {
  const Json& answers = kept["steps"].Items().front()["answers"];
  if (!answers) return "";
  const int chosen = random.Range(0, static_cast<int>(answers.Members().size()));
  return std::next(answers.Members().begin(), chosen)->first;
}

Round Play(const Machine& machine, const Json& outcome, Json& kept, std::int64_t now, Engine::Random& random) {
  Seat seat(machine, kept, now);
  seat.Begin(outcome, betStop);
  Round round;
  const auto spin = [&](const std::string& answer) {
    const Seat::Result result = seat.Spin(random, answer);
    round.missed = std::max(round.missed, result.missed);
    round.isDull &= result.isDull;
    round.bets += static_cast<double>(result.win) / static_cast<double>(machine.BetAt(betStop).total);
  };
  spin("");
  round.result = seat.LastSpin()["SpinResult"];
  while (seat.IsInFeature()) spin(AnswerTo(kept, random));
  return round;
}

// One more symbol would have led to something.
bool IsNearWin(const Machine& machine, const Json& outcome, const Json& result) {
  const int most = machine["fewestAlike"].Int() - 1;
  for (const auto& [name, count] : outcome["lays"].Members()) {
    if (name != "Null" && count.Int() == most) return true;
  }
  Machine::Window window;
  std::ptrdiff_t orbs = 0;
  for (const auto& [reel, symbols] : result["SymbolWindow"].Members()) {
    window.push_back(symbols.ListOf<std::string>());
    orbs += std::ranges::count(symbols.Items(), machine["held"]["symbol"]);
  }
  return machine.IsNearWin(window) || (machine["held"] && orbs == machine["held"]["from"].Int() - 1);
}

void Add(Temper::Share& share, const Round& round) {
  share.plays += 1;
  share.bets += round.bets;
  share.squares += round.bets * round.bets;
  share.missed += round.missed > 0;
  share.missedBy = std::max(share.missedBy, round.missed);
}

// How far what it pays back may be off, squared, as it pays differently each time.
double DoubtOf(const Temper::Share& share) {
  if (share.plays == 0) return 0;
  const double each = share.BetsEach(), spread = std::max(0.0, share.squares / share.plays - each * each);
  return share.often * share.often * spread / share.plays;
}

// What is drawn comes as often as it weighs, whatever luck the player had.
void Reckon(Temper& temper, const Machine& machine) {
  const Json::List& outcomes = machine["outcomes"].Items();
  double all = 0, due = 0, doubt = 0;
  for (const Json& outcome : outcomes) all += machine.WeightAt(outcome, betStop);
  for (const Temper::Share& share : temper.shares) due += share.due;
  temper.paidBack = 0;
  for (size_t i = 0; i < outcomes.size(); ++i) {
    Temper::Share& share = temper.shares[i];
    share.often = (share.due + (temper.spins - due) * machine.WeightAt(outcomes[i], betStop) / all) / temper.spins;
    share.paidBack = share.often * share.BetsEach();
    temper.paidBack += share.paidBack;
    const double luck = share.BetsEach() / temper.spins;
    doubt += DoubtOf(share) + luck * luck * share.due;
  }
  temper.error = std::sqrt(doubt);
}

// Something that gathers or grows has not yet led to what it can lead to.
bool IsAwaited(const Temper& temper, const Machine& machine) {
  const Json::List& outcomes = machine["outcomes"].Items();
  for (size_t i = 0; i < outcomes.size(); ++i) {
    if (outcomes[i]["isDue"].Bool() && temper.shares[i].due == 0) return true;
  }
  return false;
}

// The outcome of which one more play would tell most.
size_t LeastKnown(const Temper& temper) {
  const auto gain = [](const Temper::Share& share) {
    return share.often > 0 && share.plays < fewestPlays ? 1 : DoubtOf(share) / std::max(1, share.plays);
  };
  return static_cast<size_t>(std::ranges::max_element(temper.shares, {}, gain) - temper.shares.begin());
}

}  // namespace

Temper Temper::Of(const Machine& machine, int spins) {
  Temper temper;
  Engine::Random random(1);
  const Json::List& outcomes = machine["outcomes"].Items();
  for (const Json& outcome : outcomes) temper.shares.push_back({.name = outcome["name"].Text()});
  Json kept;
  std::int64_t now = 0;
  std::vector<Moment> left;                                    // after each visit
  std::vector<std::vector<Moment>> ledToDue(outcomes.size());  // before each outcome that was due
  int without = 0, longest = 0, dull = 0;
  // What comes once in a thousand spins may be a tenth of all that is paid back.
  while (temper.spins < spins || (temper.spins < 10 * spins && IsAwaited(temper, machine))) {
    ++temper.spins;
    const Json& due = Seat(machine, kept, now).Due(betStop);
    const Json& outcome = due ? due : machine.DrawOutcome(random, betStop);
    const auto index = static_cast<size_t>(&outcome - outcomes.data());
    const bool isDrawn = machine.WeightAt(outcome, betStop) > 0;  // mostly when nothing is due
    if (due && !isDrawn && ledToDue[index].size() < 20) ledToDue[index].push_back({kept, now});
    const Round round = Play(machine, outcome, kept, now, random);
    Share& share = temper.shares[index];
    share.due += bool(due);
    Add(share, round);
    const bool isBonus{outcome["feature"]};
    temper.bonuses += isBonus;
    temper.nearWins += !isBonus && IsNearWin(machine, outcome, round.result);
    temper.wins += round.bets > 0;
    temper.worthTheBet += round.bets >= 1;
    temper.good += round.bets >= goodWin;
    without = round.bets > 0 ? 0 : without + 1;
    longest = std::max(longest, without);
    dull = round.isDull ? dull + 1 : 0;
    temper.dullest = std::max(temper.dullest, dull);
    if (temper.spins % visit != 0) continue;
    temper.longest += std::exchange(longest, 0);
    without = 0;
    left.push_back({kept, now});
    now += day;
    Seat(machine, kept, now).LetOthersWin();
  }
  temper.longest /= static_cast<double>(left.size());
  // What is rare and pays much would hide the rest: it is tried more often than it comes.
  Reckon(temper, machine);
  const size_t more = fewestPlays * outcomes.size() + static_cast<size_t>(spins) / 5;
  for (size_t play = 0; play < more; ++play) {
    const size_t tried = LeastKnown(temper);
    const std::vector<Moment>& moments = ledToDue[tried].empty() ? left : ledToDue[tried];
    Moment then = moments[play % moments.size()];
    Add(temper.shares[tried], Play(machine, outcomes[tried], then.kept, then.now, random));
    Reckon(temper, machine);
  }
  return temper;
}

}  // namespace Practice
