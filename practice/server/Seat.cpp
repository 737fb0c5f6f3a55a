#include "Seat.h"

#include <cmath>
#include <set>
#include <stdexcept>

namespace Practice {

static const std::string base = "Base";

Seat::Seat(const Machine& machine, Json& kept, std::int64_t now) : machine(machine), kept(kept), now(now) {
  // Whoever writes the table may have changed its bets. Then nothing that was kept fits any more.
  const auto bets = static_cast<int>(machine.Info()["BetStops"].Items().size());
  if (kept["bets"] && kept["bets"].Int() != bets) kept = {};
  kept["bets"] = bets;
  for (const auto& [name, jackpot] : machine["jackpots"].Members()) {
    if (!kept["jackpots"][name]) kept["jackpots"][name] = jackpot["holds"];
  }
  if (!kept["jackpotsSince"]) kept["jackpotsSince"] = now;
  if (!kept["betStop"]) kept["betStop"] = machine.Info()["DefaultBetStop"];
  bet = machine.BetAt(kept["betStop"].Int());
}

void Seat::ChooseBet(int betStop) {
  kept["betStop"] = betStop;
  bet = machine.BetAt(betStop);
}

void Seat::Begin(const Json& outcome, int betStop) {
  CompletePresentation();
  ChooseBet(betStop);
  kept["steps"] = Json::List{outcome};
  kept["steps"][0]["part"] = base;
  for (const char* old : {"parts", "lastSpin", "machineStates", "puts", "inAll"}) kept[old] = {};
}

// What the player answers chooses a branch; an answer that nobody has foreseen takes the first. The steps that it
// brings come before all others.
Json Seat::TakeStep(const std::string& answer) {
  Json::List& steps = kept["steps"].Items();
  Json step = std::move(steps.front());
  steps.erase(steps.begin());
  const std::string part = step["part"].Text();
  if (const Json& instead = machine["features"][part]["instead"][answer]) {
    step = instead;
    step["part"] = part;
    std::erase_if(steps, [&](const Json& each) { return each["part"].Text() == part; });
  } else if (const Json answers = step["answers"]) {
    step.Lay(answers[answer] ? answers[answer] : answers.Members().front().second);
  }
  Json::List brought;
  for (Json each : step["then"].Items()) {
    each["part"] = step["feature"] ? step["feature"] : step["part"];
    brought.insert(brought.end(), static_cast<size_t>(std::max(1, each["count"].Int())), each);
  }
  step["then"] = brought;
  steps.insert(steps.begin(), brought.begin(), brought.end());
  return step;
}

// The jackpots

// Kept is what each would hold without having grown.
std::int64_t Seat::GrownSince(const std::string& jackpot, int betStop) const {
  const Json& growth = machine["jackpots"][jackpot]["growsPerHour"];
  return growth ? growth[betStop].Long() * (now - kept["jackpotsSince"].Long()) / (60 * 60 * 1000) : 0;
}

Json Seat::Jackpots() const {
  Json jackpots = kept["jackpots"];
  for (auto& [name, holds] : jackpots.Members()) {
    for (int stop = 0; stop < static_cast<int>(holds.Items().size()); ++stop) {
      holds[stop] = holds[stop].Long() + GrownSince(name, stop);
    }
  }
  return jackpots;
}

// What grows belongs to all players.
const char* Seat::TypeOf(const std::string& jackpot) const {
  return machine["jackpots"][jackpot]["growsPerHour"] ? "Linked" : "Personal";
}

Json Seat::DescribeJackpots() const {
  Json levels;
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) {
    const Json& growth = machine["jackpots"][name]["growsPerHour"];
    levels[name] = {{"type", TypeOf(name)},
                    {"mechanism", "Standard"},
                    {"amountByBetStop", holds},
                    {"growthPerHourByBetStop", growth ? growth : Json(std::vector<int>(holds.Items().size()))}};
  }
  return levels;
}

Json Seat::EmptyJackpot(const std::string& name, int betStop) {
  const Json amount = Jackpots()[name][betStop];
  kept["jackpots"][name][betStop] = machine["jackpots"][name]["starts"][betStop].Long() - GrownSince(name, betStop);
  return {{"type", TypeOf(name)}, {"amount", amount}, {"betStopResets", Jackpots()[name]}};
}

void Seat::LetOthersWin() {
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) {
    const Json& starts = machine["jackpots"][name]["starts"];
    if (!machine["jackpots"][name]["growsPerHour"]) continue;
    for (int stop = 0; stop < static_cast<int>(holds.Items().size()); ++stop) {
      const std::int64_t start = starts[stop].Long(), grown = holds[stop].Long() - start;
      if (grown < start) continue;  // at twice as much it would be greater than that of the next bet
      kept["jackpots"][name][stop] = start + grown % start - GrownSince(name, stop);
    }
  }
}

// Symbols whose wins multiply for some spins after a win

// Those of a part of the game; a bonus "FreeGames.Wheel" has those of the free games.
const Json& Seat::Stays(const std::string& part) const {
  return machine.Info()[part.substr(0, part.find('.'))]["RepeatingWinMultipliers"]["FeatureConfig"];
}

int Seat::SpinsThatStay(const std::string& symbol) const {
  for (const Json& state : std::as_const(kept)["savedStates"][std::to_string(bet.stop)].Items()) {
    if (state["SymbolName"].Text() == symbol) return std::max(state["SpinsWon"].Int(), state["SpinsRemaining"].Int());
  }
  return 0;
}

std::int64_t Seat::TimesForStaying(const std::string& part, const std::string& symbol) const {
  for (const Json& stay : Stays(part).Items()) {
    if (stay["SymbolName"].Text() == symbol && SpinsThatStay(symbol) > 0) return stay["Multiplier"].Long();
  }
  return 1;
}

void Seat::CountStays(const Json& step) {
  const Json& stays = Stays(step["part"].Text());
  if (!stays) return;
  const std::vector<std::string> activated = step["activates"].ListOf<std::string>();
  std::set<std::string> won(activated.begin(), activated.end());
  for (const auto& [line, win] : LastSpin()["SpinResult"]["Winnings"]["PaylineWins"].Members()) {
    won.insert(win["WinName"].Text());
  }
  Json::List states;
  for (const Json& stay : stays.Items()) {
    const Json& symbol = stay["SymbolName"];
    const int left = SpinsThatStay(symbol.Text());
    Json state = {{"SymbolName", symbol}};
    if (won.contains(symbol.Text())) {
      state["SpinsWon"] = stay["MaxSpins"];
    } else if (left > 0) {
      state["SpinsRemaining"] = step["stops"] ? left - 1 : left;
    }
    states.push_back(state);
  }
  Json& spin = kept["lastSpin"];
  kept["savedStates"][std::to_string(bet.stop)] = spin["SpinEffects"]["SavedStates"] = states;
  if (!activated.empty()) spin["SpinResult"]["ActivatedMultipliers"] = activated;
}

// The steps

int Seat::StepsLeftIn(const std::string& part) const {
  int left = 0;
  for (const Json& step : kept["steps"].Items()) left += step["part"].Text() == part;
  return left;
}

Json Seat::Place(const std::string& part) const { return {{"Game", part}, {"Scene", machine.SceneOf(part)}}; }

// What the tables reckon with.
Json Seat::Numbers(const std::string& part) const {
  const Json& run = kept["parts"][part];
  const int played = run["played"].Int(), left = StepsLeftIn(part);
  Json numbers = {{"bet", bet.total},
                  {"line", bet.perLine},
                  {"win", kept["win"].Long()},
                  {"baseWin", kept["parts"][base]["won"].Long()},
                  {"won", run["won"].Long()},
                  {"before", kept["inAll"].Long() - run["won"].Long()},
                  {"times", kept["times"].Long()},
                  {"played", played},
                  {"left", left},
                  {"awarded", played + left},
                  {"added", run["added"].Int()}};
  const Json jackpots = Jackpots();
  for (const auto& [name, holds] : jackpots.Members()) numbers[name] = holds[bet.stop];
  for (const char* list : {"overlays", "draws", "laid", "places"}) numbers[list] = kept[list];
  // What was left closed is shown in the end.
  Json::List dealt = run["dealt"].Items();
  const size_t opened = std::min(dealt.size(), static_cast<size_t>(run["opened"].Int()));
  if (opened > 0) numbers["opened"] = dealt[opened - 1];
  if (left > 0) dealt.resize(opened);
  numbers["dealt"] = dealt;
  return numbers;
}

// What a step puts on the reels, as games hear of it: reel by reel and row by row, or one after another.
Json Seat::Overlays(const Json& puts) {
  Json reels = Json::Object();
  for (const Json& put : puts.Items()) {
    Json::List& rows = reels[std::to_string(put[0].Int())].Items();
    rows.resize(std::max(rows.size(), static_cast<size_t>(put[1].Int()) + 1), Json(Json::List()));
    rows[static_cast<size_t>(put[1].Int())].Add(put[2]);
  }
  return reels;
}

static Json Draws(const Json& step, const Machine& machine) {
  Json::List draws;
  for (const Json& put : step["puts"].Items()) {
    draws.push_back(Json{{"Properties", Json::List{put[0], put[1]}}, {"Multiplier", machine.TimesOf(put[2].Text())}});
  }
  return draws;
}

// Puts numbers in the place of the texts that ask for them: "=4*bet". Among others, a list stands for what is in it.
static Json Reckon(const Json& piece, const Json& numbers) {
  if (piece.IsObject()) {
    Json::Object members;
    for (const auto& [name, member] : piece.Members()) members.emplace_back(name, Reckon(member, numbers));
    return members;
  }
  if (piece.IsList()) {
    Json::List list;
    for (const Json& each : piece.Items()) {
      const Json reckoned = Reckon(each, numbers);
      if (reckoned.IsList() && !each.IsList()) {
        list.insert(list.end(), reckoned.Items().begin(), reckoned.Items().end());
      } else {
        list.push_back(reckoned);
      }
    }
    return list;
  }
  const std::string& text = piece.Text();
  if (!text.starts_with('=')) return piece;
  const size_t star = text.find('*');
  const std::string name = text.substr(star == std::string::npos ? 1 : star + 1);
  if (!numbers[name]) throw std::runtime_error("the machine's table reckons with \"" + name + "\", which is no number");
  if (numbers[name].IsObject() || numbers[name].IsList()) return numbers[name];
  return std::llround((star == std::string::npos ? 1 : std::stod(text.substr(1))) * numbers[name].Double());
}

// What is written with a capital letter is a piece of the reply; the small words are the table's own.
static Json PieceOfReply(const Json& step) {
  static const std::set<std::string_view> words = {
      "name",     "weight",  "count", "stops",   "stacks",      "puts",    "times",     "pays",
      "jackpot",  "feature", "then",  "part",    "answers",     "instead", "saves",     "scene",
      "sections", "jumps",   "lays",  "respins", "stopsBefore", "backs",   "activates", "deals"};
  Json::Object piece;
  for (const auto& member : step.Members()) {
    if (std::isupper(static_cast<unsigned char>(member.first[0]))) {
      piece.push_back(member);
    } else if (!words.contains(member.first)) {
      throw std::runtime_error("the machine's table says \"" + member.first + "\", which means nothing");
    }
  }
  return piece;
}

// Lays out what the player will open in the feature that the step triggers, in an order that nobody knows.
void Seat::Deal(const Json& step, Engine::Random& random) {
  const std::string& feature = step["feature"].Text();
  const Json& deals = step["deals"] ? step["deals"] : machine["features"][feature]["deals"];
  if (!deals) return;
  Json::List dealt = Reckon(deals, Numbers(step["part"].Text())).Items();
  random.Shuffle(dealt);
  Json& run = kept["parts"][feature];
  run["dealt"] = dealt;
  run["opened"] = 0;
}

Seat::Result Seat::Spin(Engine::Random& random, const std::string& answer) {
  const Json from = kept["lastSpin"]["NextLocation"];
  Json step = TakeStep(answer);
  const std::string part = step["part"].Text();
  machine.Settle(machine.SceneOf(part), step, kept["puts"], random);
  kept["puts"] = step["puts"];
  const std::string next = IsInFeature() ? kept["steps"][0]["part"].Text() : base;
  kept["parts"][part]["played"] += 1;
  kept["parts"][part]["opened"] += 1;
  Deal(step, random);
  step["times"] = kept["times"] = std::max<std::int64_t>(1, Reckon(step["times"], Numbers(part)).Long());

  Json& spin = kept["lastSpin"];
  spin = {{"Location", from ? Json{{"Game", from["Game"]}, {"Scene", from["Scene"]}} : Place(part)},
          {"NextLocation", Place(next)},
          {"BetInformation",
           {{"LinesPlayed", machine.Info()["NumLines"]},
            {"CreditsPerLine", bet.perLine},
            {"TotalWager", bet.total},
            {"BetStopIndex", bet.stop}}}};
  spin["NextLocation"]["UseSameBet"] = next != base;

  Result result;
  const Json& pays = step["pays"];
  result.win = pays.Text().empty() ? std::llround(pays.Double() * static_cast<double>(bet.total))
                                   : Reckon(pays, Numbers(part)).Long();
  if (step["stops"]) ShowReels(step, result);
  if (step["jackpot"] && result.jackpot.empty()) HitJackpot(step["jackpot"].Text(), result);
  spin["SpinResult"]["Winnings"]["Total"] = result.win;
  CountStays(step);
  ShowFeatures(step, result.win);
  ShowJackpots(result);
  if (part != base || next != base) {
    kept["isPresenting"] = true;
    kept["machineStates"][spin["Location"]["Game"].Text()]["data"] = spin;
  }
  return result;
}

// Lays over the reply what the tables say.
void Seat::ShowFeatures(const Json& step, std::int64_t win) {
  const std::string& part = step["part"].Text();
  const std::string& feature = step["feature"].Text();
  // Free games count what a bonus among them brings, and go on telling how they stand.
  std::string around = part.find('.') == std::string::npos ? base : part.substr(0, part.find('.'));
  for (const Json& next : kept["steps"].Items()) {
    const std::string& other = next["part"].Text();
    if (around == base && other != part && other != feature) around = other;
  }
  kept["win"] = win;
  kept["inAll"] += win;
  kept["overlays"] = Overlays(step["puts"]);
  kept["draws"] = Draws(step, machine);
  kept["laid"] = Overlays(step["lays"]);
  kept["places"] = Json::List();
  for (const Json& lay : step["lays"].Items()) kept["places"].Add(Json::List{lay[0], lay[1]});
  kept["parts"][part]["added"] = feature == part ? step["then"].Items().size() : 0;
  for (auto& [name, run] : kept["parts"].Members()) {
    // What begins only now has not won it.
    const int brought = name == feature ? static_cast<int>(step["then"].Items().size()) : 0;
    if (name == part || StepsLeftIn(name) > brought || (name == around && name != base)) run["won"] += win;
  }
  Json& spin = kept["lastSpin"];
  if (around != base) spin.Lay(Reckon(PieceOfReply(machine["features"][around]), Numbers(around)));
  spin.Lay(Reckon(PieceOfReply(machine["features"][part]), Numbers(part)));
  const Json numbers = Numbers(feature.empty() ? part : feature);
  spin.Lay(Reckon(PieceOfReply(machine["features"][feature]), numbers));
  spin.Lay(Reckon(PieceOfReply(step), numbers));
  if (step["saves"]) kept["savedStates"][std::to_string(bet.stop)].Lay(Reckon(step["saves"], numbers));
}

void Seat::ShowJackpots(Result& result) {
  for (const auto& [name, jackpot] : machine["jackpots"].Members()) {
    const bool isHit = name == result.jackpot;
    kept["lastSpin"]["Progressives"]["GameTriggered"][name] = {{"Amount", isHit ? result.jackpotAmount : 0},
                                                               {"Triggered", isHit}};
  }
  if (!result.jackpot.empty()) result.jackpotHit = EmptyJackpot(result.jackpot, bet.stop);
}

void Seat::HitJackpot(const std::string& name, Result& result) {
  result.jackpot = name;
  result.jackpotAmount = Jackpots()[name][bet.stop].Long();
  result.win += result.jackpotAmount;
}

Json& Seat::AddWin(Json& winnings, const Win& win, std::int64_t times) {
  const char* const list = win.type == Win::Line ? "PaylineWins" : win.type == Win::Ways ? "WaysWins" : "ScatterWins";
  Json& wins = winnings[list];
  const int index = win.type == Win::Line ? win.line : static_cast<int>(wins.Members().size());
  Json& entry = wins[std::to_string(index)] = {{"WinType", static_cast<int>(win.type)},
                                               {"WinName", win.name},
                                               {"Amount", win.amount * times},
                                               {"BasePay", win.amount},
                                               {"Mult", times},
                                               {"Locations", Json()}};
  for (const auto& place : win.places) entry["Locations"].Add(place);
  return entry;
}

void Seat::ShowReels(const Json& step, Result& result) {
  Json& shown = kept["lastSpin"]["SpinResult"];
  const Machine::Window window =
      machine.WindowAt(machine.SceneOf(step["part"].Text()), step["stops"].ListOf<int>(), step);
  if (machine["sections"]) return ShowSections(step, window, result);
  shown["ReelStops"] = step["stops"];
  for (size_t reel = 0; reel < window.size(); ++reel) shown["SymbolWindow"][std::to_string(reel)] = window[reel];

  for (const Win& win : machine.WinsIn(window, bet)) {
    const std::int64_t times = win.times * step["times"].Long() * TimesForStaying(step["part"].Text(), win.name);
    Json& entry = AddWin(shown["Winnings"], win, times);
    result.win += win.amount * times;
    if (win.type != Win::Trigger) continue;
    if (step["jackpot"]) {
      HitJackpot(step["jackpot"].Text(), result);
      entry.Lay({{"WinType", static_cast<int>(Win::Scatter)},
                 {"WinName", "Jackpot"},
                 {"Amount", result.jackpotAmount},
                 {"BasePay", result.jackpotAmount},
                 {"Mult", 1},
                 {"ProgressiveLevelName", result.jackpot}});
    } else if (step["feature"]) {
      entry["WinName"] = step["feature"];
    } else {
      throw std::runtime_error(win.name + " pays 0 in \"scatterPays\", so it triggers something, but the outcome \"" +
                               step["name"].Text() + "\" has no \"feature\"");
    }
  }
}

Json Seat::Describe() const {
  Json data = {{"machineInfo", Reckon(machine.Info(), Numbers(base))},
               {"wasPresentationCompleteCalled", !kept["isPresenting"].Bool()},
               {"casinoProgressiveActive", false}};
  data["machineInfo"]["DefaultBetStop"] = bet.stop;  // the last one
  data["machineInfo"]["Paytable"] = machine.Paytable();
  for (const char* word : {"PowerHitData", "PersistentData"}) data["machineInfo"][word] = kept[word];
  for (const char* word : {"lastSpin", "savedStates", "machineStates"}) data[word] = kept[word];
  return data;
}

void Seat::Save(const Json& params) {
  if (const Json& data = params["PowerHitData"]) {
    if (data["Clear"].Bool()) {
      kept["PowerHitData"] = {};
      if (!IsInFeature()) CompletePresentation();
    } else if (data["ID"].Int() >= 0) {  // otherwise it is only something random for the spin
      kept["PowerHitData"] = data;
    }
  }
  if (const Json& data = params["PersistentData"]) kept["PersistentData"] = data;
}

void Seat::CompletePresentation() {
  kept["isPresenting"] = false;
  kept["PowerHitData"] = {};
}

}  // namespace Practice
