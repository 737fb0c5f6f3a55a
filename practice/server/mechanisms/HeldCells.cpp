#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Orbs that stay where they land, each with what it is worth, while the cells around them turn again. Whenever another
// one lands, the count of turns begins anew. In the end all that are held pay, and a grid that is full of them pays
// more.
class HeldCells : public Mechanism {
 public:
  double MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                  const Machine::Window& window, const std::vector<Win>& wins) const override;
  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override;
  void Settled(Turn& turn) const override;
  void Pay(Turn& turn) const override;
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override;

 private:
  // Of the table, which all orbs of a machine have in common.
  static const Json& Rules(const Turn& turn) { return turn.machine["held"]; }
  static bool MayWinJackpots(const Turn& turn) { return turn.bet.stop >= turn.machine.LowestJackpotBet(); }
  static int OpenCells(const Turn& turn);
  static void See(Turn& turn);
  static void Trigger(Turn& turn);
  static void Again(Turn& turn);
  static bool HasWheels(const Turn& turn);
  static void SpinWheels(Turn& turn);
  static void TellProperties(const Turn& turn, Json& cell);
  static void Hold(Turn& turn, Json& cell, const Json& pays);
  static void HoldAny(Turn& turn, Json& cell);
  static int StripNumberOf(const Turn& turn, const std::string& part, const Json& cell);
  static std::vector<std::string> StripOf(const Turn& turn, const std::string& part, const Json& cell);
  static int StopOn(const Turn& turn, const std::string& part, const Json& cell, bool showsOrb);
  static void TellCells(Turn& turn);
  static void PayCells(Turn& turn);
};

static const NewMechanism<HeldCells> heldCells("heldCells", {"lands", "spinsWheels"});

static int CountOf(const std::string& symbol, const Machine::Window& window) {
  int count = 0;
  for (const auto& reel : window) count += static_cast<int>(std::ranges::count(reel, symbol));
  return count;
}

// So many of them would lead somewhere.
double HeldCells::MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                           const Machine::Window& window, const std::vector<Win>& wins) const {
  const Json& rules = machine["held"];
  if (!rules["from"] || step["lands"]) return 0;
  return CountOf(rules["symbol"].Text(), window) >= rules["from"].Int() ? 1000 : 0;
}

// What is printed on the strip at that place: its worth, or nothing.
static const Json& PrintedAt(const Json& rules, const Json& reels, int strip, int position) {
  static const Json nothing;
  const std::string name = std::to_string(strip);
  const Json::List& printed = rules["printed"][name].Items();
  if (printed.empty()) return nothing;
  const int place = position % static_cast<int>(reels["Strips"][name].Items().size());
  const auto found = std::ranges::find_if(printed, [&](const Json& each) { return each[0].Int() == place; });
  return found == printed.end() ? nothing : (*found)[1];
}

// Orbs lie over the symbols of the strips on which they are printed. Some strips have them as symbols: then the window
// shows them already, and further down where a king stack has been put in above them.
void HeldCells::Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
                     Machine::Window& window) const {
  const Json& rules = machine["held"];
  if (!rules["printed"] || stops.empty() || machine.SceneOf(step["part"].Text()) != machine.SceneOf("Base")) return;
  const Json& reels = machine.ReelsIn(machine.SceneOf("Base"));
  int cell = 0;
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row, ++cell) {
      const int strip = reels["SingleCells"].Bool() ? cell : reel, below = reels["SingleCells"].Bool() ? 0 : row;
      const int position = stops.at(strip) + below;
      if (!PrintedAt(rules, reels, strip, position)) continue;
      const Json::List& symbols = reels["Strips"][std::to_string(strip)].Items();
      if (symbols[position % symbols.size()] != rules["symbol"]) window[reel][row] = rules["symbol"].Text();
    }
  }
}

void HeldCells::Settled(Turn& turn) const {
  if (!Rules(turn)) return;
  if (turn.step["spinsWheels"]) return SpinWheels(turn);
  const Json lands = turn.step["lands"];
  if (lands && !lands.IsList()) return Again(turn);
  if (turn.step["stops"]) See(turn);
  if (lands) Trigger(turn);
}

// Whatever shows the symbol on the reels, from their strips or put there, is an orb.
void HeldCells::See(Turn& turn) {
  Json::List cells;
  const std::string scene = turn.machine.SceneOf(turn.part);
  const std::vector<int> stops = turn.step["stops"].ListOf<int>();
  const Machine::Window window = turn.machine.WindowAt(scene, stops, turn.step);
  const Json& reels = turn.machine.ReelsIn(scene);
  const bool singleCells = reels["SingleCells"].Bool();
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
      Json cell = {{"cell", cells.size()},
                   {"place", std::vector<int>{reel, row}},
                   {"held", false},
                   {"landed", false},
                   {"worth", 0},
                   {"level", -1},
                   {"jackpotNumber", -1},
                   {"stop", -1},
                   {"rest", 0},
                   {"strip", -1}};
      const int strip = singleCells ? static_cast<int>(cells.size()) : reel;
      const Json& printed = PrintedAt(Rules(turn), reels, strip, stops.at(strip) + (singleCells ? 0 : row));
      const bool showsOrb = window[reel][row] == Rules(turn)["symbol"].Text();  // a king stack may hide what is printed
      if (showsOrb && printed) {
        Hold(turn, cell, printed);
      } else if (showsOrb) {
        HoldAny(turn, cell);
      }
      cells.push_back(cell);
    }
  }
  turn.Kept()["cells"] = cells;
}

static std::int64_t WorthOf(const Turn& turn, const Json& pays) {
  return std::llround(pays.Double() * static_cast<double>(turn.bet.total));
}

// Which jackpot it is, or -1.
static int LevelOf(const Turn& turn, const Json& pays) {
  const Json::Object& jackpots = turn.machine["jackpots"].Members();
  const auto found = std::ranges::find_if(jackpots, [&](const auto& each) { return each.first == pays.Text(); });
  return found == jackpots.end() ? -1 : static_cast<int>(std::distance(jackpots.begin(), found));
}

// Some games count them from 1 on.
static int NumberOf(int level) { return level < 0 ? -1 : level + 1; }

// Coins, or a jackpot.
void HeldCells::Hold(Turn& turn, Json& cell, const Json& pays) {
  cell["held"] = cell["landed"] = true;
  cell["level"] = LevelOf(turn, pays);
  cell["jackpotNumber"] = NumberOf(cell["level"].Int());
  cell["worth"] = WorthOf(turn, pays);
  cell["wheel"] = pays.Text() == "Wheel";
  if (cell["level"].Int() >= 0) cell.Lay({{"jackpot", pays}, {"worth", turn.Reckon("=" + pays.Text())}});
  if (Rules(turn)["wheel"]) TellProperties(turn, cell);
}

// Machines with wheels say in this way what an orb holds.
void HeldCells::TellProperties(const Turn& turn, Json& cell) {
  Json& properties = cell["OrbProperties"] = Json::Object();
  if (cell["wheel"].Bool()) properties["Spin"] = {{"Value", 1}};
  if (cell["jackpot"]) properties["Progressive"] = {{"Index", cell["level"]}, {"Total", cell["worth"]}};
}

// What it is worth is drawn as it lands. Some bring more, which the game hears of.
void HeldCells::HoldAny(Turn& turn, Json& cell) {
  Json::List worths = Rules(turn)["worth"].Items();
  if (!MayWinJackpots(turn)) std::erase_if(worths, [](const Json& worth) { return !worth[0].Text().empty(); });
  std::vector<int> weights;
  for (const Json& worth : worths) weights.push_back(worth[1].Int());
  const size_t drawn = turn.random.Weighted(weights);
  Hold(turn, cell, worths[drawn][0]);
  if (worths[drawn].Items().size() > 2) cell.Lay(worths[drawn][2]);
}

int HeldCells::OpenCells(const Turn& turn) {
  int open = 0;
  for (const Json& cell : turn.Kept()["cells"].Items()) open += !cell["held"].Bool();
  return open;
}

// The turns that follow are known from the beginning, though nobody knows where something will land. Whoever begins
// with a full grid asks for one more, in which nothing turns. Some games do so after each last orb.
void HeldCells::Trigger(Turn& turn) {
  turn.KeptIn(turn.step["feature"].Text()).Lay({{"played", 0}, {"won", 0}});  // free games may lead there twice
  const Json::List lands = turn.step["lands"].Items();
  Json::List turns;
  int open = OpenCells(turn), left = Rules(turn)["turns"].Int();
  turn.Kept()["turns"] = open > 0 ? left : 0;
  for (Json& cell : turn.Kept()["cells"].Items()) {
    cell["rest"] = StopOn(turn, turn.step["feature"].Text(), cell, cell["held"].Bool());
  }
  for (size_t i = 0; open > 0 && left > 0; ++i) {
    const int landing = i < lands.size() ? std::min(open, lands[i].Int()) : 0;
    open -= landing;
    left = landing > 0 ? Rules(turn)["turns"].Int() : left - 1;
    turns.push_back(Json{{"lands", landing}});
  }
  const bool isFullOfWheels = turns.empty() && HasWheels(turn);
  if (isFullOfWheels) {
    turns.push_back(Json{{"lands", 0}, {"spinsWheels", true}});
  } else if (turns.empty() || (open == 0 && Rules(turn)["oneMore"].Bool())) {
    turns.push_back(Json{{"lands", 0}});
  }
  turn.Bring(turns);
}

bool HeldCells::HasWheels(const Turn& turn) {
  return std::ranges::any_of(turn.Kept()["cells"].Items(), [](const Json& cell) { return cell["wheel"].Bool(); });
}

// Each stops on a wedge: so many whole bets, or a jackpot. The game hears of all at once, in the order of the cells.
void HeldCells::SpinWheels(Turn& turn) {
  const Json::List& wedges = Rules(turn)["wheel"].Items();
  std::vector<int> weights;
  for (const Json& wedge : wedges) {
    const bool isClosed = !wedge[0].Text().empty() && !MayWinJackpots(turn);
    weights.push_back(isClosed ? 0 : wedge[1].Int());
  }
  for (Json& cell : turn.Kept()["cells"].Items()) {
    cell.Lay({{"landed", false}, {"stop", -1}});
    if (!cell["wheel"].Bool()) continue;
    const size_t wedge = turn.random.Weighted(weights);
    Hold(turn, cell, wedges[wedge][0]);
    cell.Lay({{"landed", false}, {"wedge", wedge}});
  }
}

// Only the open cells turn. Each is a reel of its own, with a strip of its own or with that of its column.
void HeldCells::Again(Turn& turn) {
  Json::List& cells = turn.Kept()["cells"].Items();
  std::vector<size_t> open;
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i].Lay({{"landed", false}, {"stop", -1}, {"strip", StripNumberOf(turn, turn.part, cells[i])}});
    if (!cells[i]["held"].Bool()) open.push_back(i);
  }
  turn.random.Shuffle(open);
  const int landing = turn.step["lands"].Int();
  for (size_t i = 0; i < open.size(); ++i) {
    Json& cell = cells[open[i]];
    const bool lands = static_cast<int>(i) < landing;
    cell["stop"] = cell["rest"] = StopOn(turn, turn.part, cell, lands);
    if (lands) HoldAny(turn, cell);
  }
  Json& turns = turn.Kept()["turns"];
  turns = OpenCells(turn) == 0 ? 0 : landing > 0 ? Rules(turn)["turns"].Int() : turns.Int() - 1;
  if (turn.StepsLeftIn(turn.part) == 0 && HasWheels(turn)) {
    turn.Bring({Json{{"lands", 0}, {"spinsWheels", true}}});
  }
}

int HeldCells::StripNumberOf(const Turn& turn, const std::string& part, const Json& cell) {
  const Json& reels = turn.machine.ReelsIn(turn.machine.SceneOf(part));
  return (reels["SingleCells"].Bool() ? cell["cell"] : cell["place"][0]).Int();
}

std::vector<std::string> HeldCells::StripOf(const Turn& turn, const std::string& part, const Json& cell) {
  const Json& reels = turn.machine.ReelsIn(turn.machine.SceneOf(part));
  return reels["Strips"][std::to_string(StripNumberOf(turn, part, cell))].ListOf<std::string>();
}

int HeldCells::StopOn(const Turn& turn, const std::string& part, const Json& cell, bool showsOrb) {
  const std::vector<std::string> strip = StripOf(turn, part, cell);
  const std::string& orb = Rules(turn)["symbol"].Text();
  std::vector<int> stops;
  for (int stop = 0; stop < static_cast<int>(strip.size()); ++stop) {
    if ((strip[stop] == orb) == showsOrb) stops.push_back(stop);
  }
  if (!stops.empty()) return stops[turn.random.Range(0, static_cast<int>(stops.size()))];
  throw std::runtime_error(fmt::format("{} shows {} {} on cell {} of {}", turn.machine.Name(),
                                       showsOrb ? "no" : "nothing but", orb, cell["cell"].Int(), part));
}

void HeldCells::Pay(Turn& turn) const {
  if (!turn.step["lands"]) return;
  if (turn.step["lands"].IsList()) {
    if (Rules(turn)["tells"]) turn.Reply().Lay(turn.Reckon(Rules(turn)["tells"]));
    return;
  }
  TellCells(turn);
  const Json::List& steps = turn.Steps();
  const bool goesOn = !steps.empty() && steps[0]["lands"] && steps[0]["part"] == turn.step["part"];
  if (!goesOn) PayCells(turn);
}

// Of the stops the game hears only those of the cells that have turned.
void HeldCells::TellCells(Turn& turn) {
  Json& shown = turn.Reply()["SpinResult"];
  shown["ReelStops"] = Json::List();
  for (const Json& cell : turn.Kept()["cells"].Items()) {
    if (cell["stop"].Int() >= 0) shown["ReelStops"].Add(cell["stop"]);
    const std::vector<std::string> strip = StripOf(turn, turn.part, cell);
    shown["SymbolWindow"][std::to_string(cell["place"][0].Int())].Add(
        cell["held"].Bool() ? Rules(turn)["symbol"] : Json(strip.at(cell["rest"].Int())));
  }
}

void HeldCells::PayCells(Turn& turn) {
  Json& winnings = turn.Reply()["SpinResult"]["Winnings"];
  for (Json& cell : turn.Kept()["cells"].Items()) {
    if (!cell["held"].Bool()) continue;
    const std::string& jackpot = cell["jackpot"].Text();
    if (jackpot.empty()) {
      turn.win += cell["worth"].Long();
    } else {
      cell["worth"] = turn.Hit(jackpot);
    }
    Json& entry = Turn::AddWin(winnings, {Win::Overlay, 0, Rules(turn)["win"].Text(), cell["worth"].Long(), {}}, 1);
    entry["Locations"].Add(cell["place"]);
    if (!jackpot.empty()) entry["ProgressiveLevelName"] = jackpot;
    if (Rules(turn)["wheel"]) TellProperties(turn, cell);
    if (cell["wedge"]) winnings["WheelWins"].Add(Json{{"WedgeStop", cell["wedge"]}});
  }
  const std::string& full = Rules(turn)["full"].Text();
  if (OpenCells(turn) > 0 || full.empty() || !MayWinJackpots(turn)) return;
  Json& entry = Turn::AddWin(winnings, {Win::Scatter, 0, "Jackpot", turn.Hit(full), {}}, 1);
  entry["ProgressiveLevelName"] = full;
}

void HeldCells::Count(const Turn& turn, const std::string& part, Json& numbers) const {
  if (!Rules(turn)) return;
  const Json::List& cells = turn.Kept()["cells"].Items();
  Json::List printed;
  for (const auto& [reel, orbs] : Rules(turn)["printed"].Members()) {
    for (const Json& orb : orbs.Items()) {
      printed.push_back(Json{{"reel", std::stoi(reel)},
                             {"position", orb[0]},
                             {"worth", WorthOf(turn, orb[1])},
                             {"level", LevelOf(turn, orb[1])},
                             {"jackpotNumber", NumberOf(LevelOf(turn, orb[1]))}});
    }
  }
  const auto those = [&](auto&& are) {
    Json::List list;
    std::ranges::copy_if(cells, std::back_inserter(list), are);
    return list;
  };
  // Long lists are not copied, as there are several such counts in each spin.
  numbers["cells"] = cells;
  numbers["printed"] = std::move(printed);
  numbers["heldCells"] = those([](const Json& cell) { return cell["held"].Bool(); });
  numbers["landed"] = those([](const Json& cell) { return cell["landed"].Bool(); });
  numbers["turned"] = those([](const Json& cell) { return cell["stop"].Int() >= 0; });
  numbers.Lay({{"turns", turn.Kept()["turns"].Int()},
               {"given", turn.Kept()["turns"].Int() + std::as_const(turn.KeptIn(part))["played"].Int()},
               {"mayWinJackpots", MayWinJackpots(turn) ? 1 : 0},
               {"jackpotsAreOpen", MayWinJackpots(turn)}});
}

}  // namespace Practice
