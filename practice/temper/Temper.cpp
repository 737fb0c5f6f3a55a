#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <set>
#include <thread>

#include "practice/server/Seat.h"

// ./play --temper [ID]: what it is like to play a slot machine, beside all others. Each is played for some thousand
// spins with all that they lead to, so whoever writes its table sees at once what a change does.

namespace Practice {

namespace {

constexpr int spins = 4000, visit = 100;  // a player stays for so many
constexpr int betStop = 1;
constexpr double goodWin = 4;  // in whole bets

// What all spins with the same outcome have won.
struct Share {
  int spins = 0;
  double bets = 0;
  double paidBack = 0;  // by its weight: a jackpot may be dealt once here, and come much more seldom
  int missed = 0;       // some reels of the spin, or of what it has led to, found no stops for what the outcome wants
  double missedBy = 0;  // whole bets, at most
};

struct Temper {
  int wins = 0, worthTheBet = 0, good = 0, nearWins = 0, bonuses = 0;
  double longest = 0;  // without any win, in a visit on average
  double paidBack = 0;
  std::vector<std::pair<std::string, Share>> shares = {};
  std::string fault = {};
};

// As many of each outcome as its weight says, and then shuffled: what is rare and pays much would otherwise hide the
// rest.
std::vector<size_t> Deal(const Json::List& outcomes, Engine::Random& random) {
  double all = 0, before = 0;
  for (const Json& outcome : outcomes) all += outcome["weight"].Double();
  const double first = random.Value();
  std::vector<size_t> dealt;
  for (size_t i = 0; i < outcomes.size(); ++i) {
    const double weight = outcomes[i]["weight"].Double();
    before += weight;
    if (weight > 0) dealt.push_back(i);  // once at least: what it pays counts by its weight
    while (static_cast<double>(dealt.size()) + first < spins * before / all) dealt.push_back(i);
  }
  random.Shuffle(dealt);
  return dealt;
}

// The player says anything that is understood.
std::string AnswerTo(const Json& kept, Engine::Random& random) {
  const Json& answers = kept["steps"].Items().front()["answers"];
  if (!answers) return "";
  const int chosen = random.Range(0, static_cast<int>(answers.Members().size()));
  return std::next(answers.Members().begin(), chosen)->first;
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

Temper Play(const Machine& machine) {
  Temper temper;
  Engine::Random random(1);
  const Json::List& outcomes = machine["outcomes"].Items();
  for (const Json& outcome : outcomes) temper.shares.emplace_back(outcome["name"].Text(), Share());
  Json kept;
  Seat seat(machine, kept, 0);
  int played = 0, without = 0, longest = 0;
  for (const size_t dealt : Deal(outcomes, random)) {
    const Json& outcome = outcomes[dealt];
    seat.Begin(outcome, betStop);
    double missed = 0;
    const auto spin = [&](const std::string& answer) {
      const Seat::Result result = seat.Spin(random, answer);
      missed = std::max(missed, result.missed);
      return result.win;
    };
    std::int64_t coins = spin("");
    const bool isBonus{outcome["feature"]};
    temper.bonuses += isBonus;
    temper.nearWins += !isBonus && IsNearWin(machine, outcome, seat.LastSpin()["SpinResult"]);
    while (seat.IsInFeature()) coins += spin(AnswerTo(kept, random));

    const double bets = static_cast<double>(coins) / static_cast<double>(machine.BetAt(betStop).total);
    temper.wins += bets > 0;
    temper.worthTheBet += bets >= 1;
    temper.good += bets >= goodWin;
    Share& share = temper.shares[dealt].second;
    share.spins += 1;
    share.bets += bets;
    share.missed += missed > 0;
    share.missedBy = std::max(share.missedBy, missed);
    without = bets > 0 ? 0 : without + 1;
    longest = std::max(longest, without);
    if (++played % visit != 0) continue;
    temper.longest += static_cast<double>(std::exchange(longest, 0)) * visit / spins;
    without = 0;
  }
  double all = 0;
  for (const Json& outcome : outcomes) all += outcome["weight"].Double();
  for (size_t i = 0; i < outcomes.size(); ++i) {
    Share& share = temper.shares[i].second;
    if (share.spins > 0) share.paidBack = share.bets / share.spins * outcomes[i]["weight"].Double() / all;
    temper.paidBack += share.paidBack;
  }
  return temper;
}

std::map<std::string, Temper> PlayAll(const std::filesystem::path& tables) {
  std::map<std::string, Temper> tempers;
  for (const auto& table : std::filesystem::directory_iterator(tables)) {
    if (table.path().extension() == ".json") tempers[table.path().stem()];
  }
  std::vector<std::thread> players;
  std::atomic<int> next = 0;
  const auto play = [&] {
    for (size_t own; (own = static_cast<size_t>(next++)) < tempers.size();) {
      auto& [id, temper] = *std::next(tempers.begin(), static_cast<std::ptrdiff_t>(own));
      try {
        temper = Play(Machine(tables / (id + ".json")));
      } catch (const std::exception& fault) {
        temper.fault = fault.what();
      }
    }
  };
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) players.emplace_back(play);
  for (std::thread& player : players) player.join();
  return tempers;
}

void Tell(const std::string& id, const Temper& temper, bool isAskedFor) {
  const auto in100 = [](int count) { return 100.0 * count / spins; };
  fmt::print("{} {:<22}", isAskedFor ? '>' : ' ', id);
  if (!temper.fault.empty()) return fmt::print("{}\n", temper.fault);
  fmt::print("{:6.1f}{:9.1f}{:8.1f}{:8.1f}{:9.1f}{:10.1f}{:10.0f}%\n", in100(temper.wins), in100(temper.worthTheBet),
             in100(temper.good), in100(temper.nearWins), in100(temper.bonuses), temper.longest, 100 * temper.paidBack);
}

// What a table wants may be impossible on its reels.
void TellWhatIsMissed(const std::map<std::string, Temper>& tempers) {
  bool isFirst = true;
  for (const auto& [id, temper] : tempers) {
    for (const auto& [name, share] : temper.shares) {
      if (share.missed == 0) continue;
      if (std::exchange(isFirst, false)) fmt::print("\nNo stops for what these outcomes want, only near ones:\n");
      fmt::print("  {:<22}{:<36}{:4} of {:4} spins, up to {:.1f} bets off\n", id, name, share.missed, share.spins,
                 share.missedBy);
    }
  }
}

}  // namespace

}  // namespace Practice

int main(int count, char** arguments) {
  using namespace Practice;
  const std::set<std::string> ids(arguments + 2, arguments + std::max(2, count));
  const std::map<std::string, Temper> tempers = PlayAll(arguments[1]);
  for (const std::string& id : ids) {
    if (tempers.contains(id)) continue;
    fmt::print(stderr, "No machine is called {}\n", id);
    return EXIT_FAILURE;
  }
  fmt::print("{:<24}{:>6}{:>9}{:>8}{:>8}{:>9}{:>10}{:>11}\n", "In 100 spins:", "wins", "worth", "good", "near",
             "bonuses", "longest", "paid back");
  fmt::print("{:<24}{:>6}{:>9}{:>8}{:>8}{:>9}{:>10}\n", "", "", "the bet", "(4x)", "wins", "", "without");
  std::vector<std::pair<std::string, Temper>> byWins(tempers.begin(), tempers.end());
  std::ranges::stable_sort(byWins, std::greater(), [](const auto& each) { return each.second.wins; });
  for (const auto& [id, temper] : byWins) Tell(id, temper, ids.contains(id));
  TellWhatIsMissed(tempers);
  for (const std::string& id : ids) {
    fmt::print("\n{:<38}in 100 spins   bets each   paid back\n", id);
    for (const auto& [name, share] : tempers.at(id).shares) {
      if (share.spins == 0) continue;
      fmt::print("  {:<36}{:12.1f}{:12.1f}{:11.1f}%\n", name, 100.0 * share.spins / spins, share.bets / share.spins,
                 100 * share.paidBack);
    }
  }
}
