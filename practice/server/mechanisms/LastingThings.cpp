#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Wilds that lie over the reels for some spins, or grow from row to row, and multipliers that wait for their turn. Each
// bet has its own, and the player finds them again when he comes back to it.
class LastingThings : public Mechanism {
 public:
  std::string Due(const Machine& machine, const Json& keptForGood, const Json& keptForBet) const override;
  void Begin(Turn& turn) const override;
  void Pay(Turn& turn) const override;
  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override;
  std::int64_t TimesOf(const Turn& turn, const Win& win) const override;
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override;

 private:
  static void Age(const Turn& turn, Json::List& things);
  static void Add(Turn& turn, Json::List& things, Json thing);
  static void RunTogether(Json::List& things);
  static bool HasRoom(const Turn& turn, const Json::List& things, const Json& thing, int reel);
  static Json Covered(const Turn& turn);
  static Json::List PassingWilds(const Turn& turn);
  static int Rows(const Machine& machine, const std::string& part) {
    return machine.ReelsIn(machine.SceneOf(part))["Rows"].Int();
  }
  static bool IsActive(const Json& thing) { return thing["waits"].Int() == 0; }
  static bool IsOver(const Json& thing);
  static bool WaitsForWin(const Json& thing) { return thing["untilWin"].Bool() && IsActive(thing) && !IsOver(thing); }
};

static const NewMechanism<LastingThings> lastingThings("lastingThings", {"lasts", "rewinds", "lasting"});

// Whoever has waited for the last row of a wild, or for a multiplier, gets what he has waited for. Others bring
// something in each of their spins.
std::string LastingThings::Due(const Machine& machine, const Json&, const Json& keptForBet) const {
  const Json::List& things = keptForBet["lasting"][Turn::base].Items();
  const bool queueStands = std::ranges::any_of(things, WaitsForWin);
  for (const Json& thing : things) {
    const int added = thing["next"].Int(), next = added + thing["grows"].Int();
    const bool isLastRow = added >= 0 && (next < 0 || next >= Rows(machine, Turn::base));
    const bool isNext = IsActive(thing) ? isLastRow : thing["waits"].Int() == 1 && !queueStands;
    if (thing["full"] && isNext) return thing["full"].Text();
    const Json::List& brings = thing["brings"].Items();
    const auto age = static_cast<size_t>(thing["age"].Int());
    if (age <= brings.size()) return brings[age - 1].Text();
  }
  return "";
}

bool LastingThings::IsOver(const Json& thing) {
  if (!IsActive(thing)) return false;
  if (thing["untilWin"].Bool()) return thing["applied"].Bool();
  return thing["grows"] ? thing["next"].Int() < 0 : thing["left"].Int() == 0;
}

void LastingThings::Begin(Turn& turn) const {
  if (!turn.step["stops"]) return;
  Json& all = turn.KeptForBet()["lasting"];
  if (turn.part == Turn::base) {  // what was won in free games ends with them
    for (const auto& [part, things] : all.Members()) {
      for (const auto& [name, state] : turn.machine["features"][part]["saves"].Members()) {
        if (part != Turn::base) turn.SavedState().Lay({{name, Json()}});
      }
    }
    all = {{Turn::base, all[Turn::base]}};
  }
  Json::List& things = all[turn.part].Items();
  Age(turn, things);
  for (const Json& thing : turn.step["lasts"].Items()) Add(turn, things, thing);
  if (turn.step["rewinds"].Bool()) {
    for (Json& thing : things) thing["left"] = thing["spins"];
  }
  RunTogether(things);
  turn.Set("lasting", things);
}

// What is over goes with its reel. The number that it shows before is 0.
void LastingThings::Age(const Turn& turn, Json::List& things) {
  std::erase_if(things, IsOver);
  const bool queueStands = std::ranges::any_of(things, WaitsForWin);
  for (Json& thing : things) {
    thing["age"] += 1;
    if (!IsActive(thing)) {
      if (!queueStands || !thing["untilWin"].Bool()) thing["waits"] += -1;
    } else if (thing["untilWin"].Bool()) {
      if (thing["times"].Int() < thing["rises"].Int()) thing["times"] += 1;
    } else if (thing["grows"]) {
      const int added = thing["next"].Int(), next = added + thing["grows"].Int();
      thing["rows"].Add(Json{{"row", added}, {"symbol", thing["symbol"]}});
      thing.Lay({{"added", added}, {"next", next < Rows(turn.machine, turn.part) ? next : -1}});
    } else {
      thing["left"] += -1;
    }
  }
}

// Two may grow towards each other. With wilds on two of the first three reels no spin that costs something could lose.
bool LastingThings::HasRoom(const Turn& turn, const Json::List& things, const Json& thing, int reel) {
  return std::ranges::none_of(things, [&](const Json& other) {
    if (!other["symbol"]) return false;
    if (other["reel"] == reel) return other["grows"].Int() * thing["grows"].Int() >= 0;
    return turn.part == Turn::base && reel < 3 && other["reel"].Int() < 3;
  });
}

// Where two lie on the same cell, they become another wild.
void LastingThings::RunTogether(Json::List& things) {
  const auto lieThere = [&](const Json& reel, const Json& row) {
    return std::ranges::count_if(things, [&](const Json& thing) {
      const auto isRow = [&](const Json& each) { return each["row"] == row; };
      return thing["symbol"] && thing["reel"] == reel && std::ranges::any_of(thing["rows"].Items(), isRow);
    });
  };
  for (Json& thing : things) {
    if (!thing["together"]) continue;
    for (Json& each : thing["rows"].Items()) {
      each["symbol"] = thing[lieThere(thing["reel"], each["row"]) > 1 ? "together" : "symbol"];
    }
  }
}

// On one of its reels.
void LastingThings::Add(Turn& turn, Json::List& things, Json thing) {
  Json& id = turn.KeptForBet()["things"];
  id += 1;
  const int spins = thing["spins"].Int();
  thing.Lay({{"id", id}, {"age", 1}, {"spins", spins}, {"left", spins}, {"waits", thing["after"].Int()}});
  if (!thing["times"]) thing["times"] = 1;
  if (thing["untilWin"].Bool()) {
    int waiting = 0;
    for (const Json& other : things) {
      if (IsActive(other)) continue;
      ++waiting;
      thing["waits"] = std::max(thing["waits"].Int(), other["waits"].Int() + 1);
    }
    if (thing["room"] && waiting >= thing["room"].Int()) return;
    thing.Lay({{"first", thing["times"]}, {"applied", false}});
  }
  if (thing["symbol"]) {
    std::vector<int> reels = thing["reels"].ListOf<int>();
    std::erase_if(reels, [&](int reel) { return !HasRoom(turn, things, thing, reel); });
    if (reels.empty()) return;
    const int grows = thing["grows"].Int(), rows = Rows(turn.machine, turn.part);
    const int anyRow = grows > 0 ? 0 : grows < 0 ? rows - 1 : turn.random.Range(0, rows);
    const int row = thing["row"] ? thing["row"].Int() : anyRow;
    const int reel = reels[turn.random.Range(0, static_cast<int>(reels.size()))];
    thing.Lay({{"reel", reel}, {"row", row}, {"added", row}, {"next", grows == 0 ? -1 : row + grows}});
    thing["rows"] = Json::List{Json{{"row", row}, {"symbol", thing["symbol"]}}};
  }
  things.push_back(thing);
}

// A multiplier that waits for a win has found one.
void LastingThings::Pay(Turn& turn) const {
  if (std::ranges::none_of(turn.step["lasting"].Items(), WaitsForWin)) return;
  Json::List& things = turn.KeptForBet()["lasting"][turn.part].Items();
  for (Json& thing : things) {
    if (WaitsForWin(thing)) thing["applied"] = turn.win > 0;
  }
  turn.Set("lasting", things);
}

void LastingThings::Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
                         Machine::Window& window) const {
  for (const Json& thing : step["lasting"].Items()) {
    for (const Json& each : thing["rows"].Items())
      window.at(thing["reel"].Int()).at(each["row"].Int()) = each["symbol"].Text();
  }
}

std::int64_t LastingThings::TimesOf(const Turn& turn, const Win& win) const {
  std::int64_t times = 1;
  for (const Json& thing : turn.step["lasting"].Items()) {
    if (IsActive(thing) && !thing["symbol"]) times *= thing["times"].Long();
  }
  return times;
}

void LastingThings::Count(const Turn& turn, const std::string& part, Json& numbers) const {
  Json::List lasting, waiting;
  for (const Json& thing : turn.step["lasting"].Items()) (IsActive(thing) ? lasting : waiting).push_back(thing);
  const Json& kept = turn.KeptForBet();
  numbers.Lay({{"lasting", lasting}, {"waiting", waiting}, {"lastingInBase", kept["lasting"][Turn::base].Items()}});
  if (!turn.step["stops"].IsList()) return;
  if (turn.machine.CountsBeneath(turn.step, "window")) numbers["covered"] = Covered(turn);
  numbers["passing"] = PassingWilds(turn);
}

// The wilds on the strip of a reel on which one has just begun to last. Where another one stops, it does not.
Json::List LastingThings::PassingWilds(const Turn& turn) {
  Json::List passing;
  const std::string scene = turn.machine.SceneOf(turn.part);
  for (const Json& thing : turn.step["lasting"].Items()) {
    if (!thing["symbol"] || thing["age"].Int() > 1) continue;
    const int reel = thing["reel"].Int(), stop = turn.step["stops"][reel].Int();
    const Json::List& strip = turn.machine.ReelsIn(scene)["Strips"][std::to_string(reel)].Items();
    const int length = static_cast<int>(strip.size());
    for (int position = 0; position < length; ++position) {
      const int row = (position - stop + length) % length;
      const bool isSeen = row < turn.machine.RowsOf(reel, scene, turn.step) && row != thing["row"].Int();
      if (strip[position] != turn.machine["wild"] || isSeen) continue;
      passing.push_back(Json{{"reel", reel}, {"position", position}, {"left", thing["left"]}});
    }
  }
  return passing;
}

// What the reels show in the end, when they land without it. Each wild there has its number: "WX7".
Json LastingThings::Covered(const Turn& turn) {
  const std::vector<int> stops = turn.step["stops"].ListOf<int>();
  Machine::Window window = turn.machine.StripsAt(turn.machine.SceneOf(turn.part), stops, turn.step);
  for (const Json& thing : turn.step["lasting"].Items()) {
    for (const Json& each : thing["rows"].Items()) {
      window.at(thing["reel"].Int()).at(each["row"].Int()) = each["symbol"].Text() + std::to_string(thing["id"].Int());
    }
  }
  Json reels = Json::Object();
  for (size_t reel = 0; reel < window.size(); ++reel) reels[std::to_string(reel)] = window[reel];
  return reels;
}

}  // namespace Practice
