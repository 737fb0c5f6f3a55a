#include "Seat.h"

#include "Mechanism.h"
#include "Reckon.h"
#include "Turn.h"

namespace Practice {

Seat::Seat(const Machine& machine, Json& kept, std::int64_t now, Json* shared)
    : machine(machine), kept(kept), shared(shared), now(now) {
  // Whoever writes the table may have changed its bets. Then nothing that was kept fits any more.
  const auto bets = static_cast<int>(machine.Info()["BetStops"].Items().size());
  if (kept["bets"] && kept["bets"].Int() != bets) kept = {};
  kept["bets"] = bets;
  for (const auto& [name, jackpot] : machine["jackpots"].Members()) {
    Json& kept = KeptFor(name);
    if (!kept["jackpots"][name]) kept["jackpots"][name] = jackpot["holds"];
    if (!kept["jackpotsSince"]) kept["jackpotsSince"] = now;
  }
  if (!kept["betStop"]) kept["betStop"] = machine.Info()["DefaultBetStop"];
  bet = machine.BetAt(kept["betStop"].Int());
}

void Seat::ChooseBet(int betStop) {
  kept["betStop"] = betStop;
  bet = machine.BetAt(betStop);
}

const Json& Seat::Due(int betStop) const {
  static const Json none;
  const Json &all = kept, &keptForBet = all["forBets"][std::to_string(betStop)];
  std::vector<std::string> due;
  for (const auto& [name, mechanism] : Mechanism::All()) {
    due.push_back(mechanism->Due(machine, all["forGood"], keptForBet));
  }
  due.push_back(keptForBet["endsDullness"].Text());  // only if nothing else comes
  for (const std::string& name : due) {
    const Json::List& outcomes = machine["outcomes"].Items();
    // The table may have got another name for it since, or none.
    const auto found = std::ranges::find_if(outcomes, [&](const Json& each) { return each["name"].Text() == name; });
    if (!name.empty() && found != outcomes.end()) return *found;
  }
  return none;
}

void Seat::Begin(const Json& outcome, int betStop) {
  CompletePresentation();
  ChooseBet(betStop);
  kept["steps"] = Json::List{outcome};
  kept["steps"][0]["part"] = Turn::base;
  for (const char* old : {"parts", "lastSpin", "machineStates", "puts", "inAll", "sinceBet", "praise"}) {
    kept[old] = {};
  }
}

Seat::Result Seat::Spin(Engine::Random& random, const std::string& answer) {
  Turn turn(machine, *this, bet, kept, random, answer);
  turn.Play();
  const Json& spin = LastSpin();
  if (turn.part != Turn::base || spin["NextLocation"]["Game"].Text() != Turn::base) {
    kept["isPresenting"] = true;
    kept["machineStates"][spin["Location"]["Game"].Text()]["data"] = spin;
  }
  Result result{.win = turn.win, .missed = turn.missed, .isDull = IsDull(turn)};
  if (turn.part == Turn::base) CountDullSpins(turn, result.isDull);
  for (const auto& [name, hit] : turn.jackpotHits.Members()) result.jackpotHits[TriggerOf(name)][name] = hit;
  if (turn.step["settled"]) Settle(random, result);
  return result;
}

bool Seat::IsDull(const Turn& turn) const {
  if (turn.win >= bet.total || turn.step["feature"]) return false;
  Machine::Window window;
  for (const auto& [reel, symbols] : LastSpin()["SpinResult"]["SymbolWindow"].Members()) {
    window.push_back(symbols.ListOf<std::string>());
  }
  if (!window.empty()) window.pop_back();  // behind the last one none is awaited
  return !machine.IsNearWin(window);
}

// Chance would let some players spin forty times for nothing. Whoever has waited long enough wins with the next spin;
// each bet is counted for itself, or he would raise it just then.
void Seat::CountDullSpins(const Turn& turn, bool isDull) {
  Json& kept = turn.KeptForBet();
  kept["dullSpins"] = isDull ? kept["dullSpins"].Int() + 1 : 0;
  const bool isEnough = kept["dullSpins"].Int() >= machine["mostDullSpins"].Int();
  kept["endsDullness"] = isEnough ? machine.DrawOutcome(turn.random, bet.stop, Machine::Luck::Win)["name"] : Json();
}

Json Seat::Numbers() const {
  Json numbers = {{"bet", bet.total}, {"line", bet.perLine}};
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) numbers[name] = holds[JackpotStop()];
  return numbers;
}

int Seat::JackpotStop() const {
  const Json& other = std::as_const(kept)["sinceBet"]["jackpotStop"];
  return other ? other.Int() : bet.stop;
}

// The names of its outcomes, for testers. A spin may ask for one by its code.
static Json CheatCodesOf(const Machine& machine) {
  Json::List codes;
  for (const Json& outcome : machine["outcomes"].Items()) {
    codes.push_back({{"CheatName", outcome["name"]}, {"CheatCode", codes.size()}, {"Feature", outcome["feature"]}});
  }
  return codes;
}

// How the lines pay. "%DT%" stands for the coins on each.
static Json DescribeLines(const Json& info) {
  const int lines = info["NumLines"].Int();
  const std::string count = std::to_string(lines) + (lines == 1 ? " LINE" : " LINES");
  if (info["EvalType"].Text() == "Ways") {
    return {{"betHeaderMessage", "ALL WAYS PAY"}, {"betDescriptionMessage", "Your total bet covers them all"}};
  }
  return {{"betHeaderMessage", count},
          {"betDescriptionMessage", lines == 1 ? "%DT% coins on it" : "%DT% coins on each"}};
}

// What a higher bet would bring: jackpots that the lowest bets can't win.
static Json BetUpMessagesOf(const Machine& machine) {
  Json::List messages;
  for (const auto& [word, bet] : {std::pair("jackpots", machine.LowestJackpotBet()),
                                  std::pair("sharedJackpots", machine.LowestSharedJackpotBet())}) {
    if (bet > 0) messages.push_back({{"threshold", bet}, {"belowAssetId", machine["betUpMessages"][word]}});
  }
  return messages;
}

// Who has yet to spin here isn't greeted by reels that would have won.
Json Seat::FirstPicture() const {
  const Json::List& outcomes = machine["outcomes"].Items();
  const auto loss = std::ranges::find(outcomes, "losing", [](const Json& each) { return each["stops"].Text(); });
  if (loss == outcomes.end()) return {};
  Json nobodys;
  Seat seat(machine, nobodys, now);
  Engine::Random random(static_cast<std::uint64_t>(now));
  // Reels that change their height with each spin have the usual one here, and on it a loss may be a win.
  const auto wins = [&] {
    const Json& spin = seat.LastSpin();
    const auto stops = spin["SpinResult"]["ReelStops"].ListOf<int>();
    return !machine.WinsIn(machine.WindowAt(spin["Location"]["Scene"].Text(), stops), machine.BetAt(0)).empty();
  };
  int tries = 0;
  do {
    seat.Begin(*loss, bet.stop);
    seat.Spin(random);
  } while (wins() && ++tries < 20);
  const Json &spin = seat.LastSpin(), &place = spin["Location"];
  const Json picture = {{"Location", place}, {"SpinResult", {{"ReelStops", spin["SpinResult"]["ReelStops"]}}}};
  return {{place["Game"].Text(), {{"data", picture}}}};
}

Json Seat::Describe() const {
  Json data = {{"machineInfo", Reckon(machine.Info(), Numbers())},
               {"wasPresentationCompleteCalled", !kept["isPresenting"].Bool()},
               {"casinoProgressiveActive", bool(machine["module"])}};
  if (const Json& module = machine["module"]) {
    data["moduleList"] = Json::List{"GameTriggered", module["name"]};
    data["casinoModuleMachineInfo"] = PieceOfReply(module);
  }
  data["machineInfo"]["DefaultBetStop"] = bet.stop;  // the last one
  data["machineInfo"]["CheatCodes"] = CheatCodesOf(machine);
  data["machineInfo"]["betUpMessageArray"] = BetUpMessagesOf(machine);
  data.Lay(DescribeLines(machine.Info()));
  for (const char* word : {"PowerHitData", "PersistentData"}) data["machineInfo"][word] = kept[word];
  for (const char* word : {"lastSpin", "savedStates", "machineStates"}) data[word] = kept[word];
  if (!LastSpin()) data["machineStates"] = FirstPicture();
  return data;
}

void Seat::Save(const Json& params) {
  if (const Json& data = params["PowerHitData"]) {
    if (data["Clear"].Bool()) {
      kept["PowerHitData"] = {};
      if (!IsInFeature()) CompletePresentation();
    } else if (data["ID"].Int() >= 0 || !data["GameData"]["PowerhitRNGSeed"]) {  // which is only for the spin
      kept["PowerHitData"] = data;
    }
  }
  if (const Json& data = params["PersistentData"]) kept["PersistentData"] = data;
}

void Seat::CompletePresentation() {
  kept["isPresenting"] = false;
  kept["PowerHitData"] = {};
  ComeHome();
}

}  // namespace Practice
