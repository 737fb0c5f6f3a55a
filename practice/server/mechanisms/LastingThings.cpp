#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Wilds that lie over the reels for some spins, or grow from row to row, and multipliers that wait for their turn. Each
// bet has its own, and the player finds them again when he comes back to it.
class LastingThings : public Mechanism {
 public:
  void Begin(Turn& turn) const override;
  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override;
  std::int64_t TimesOf(const Turn& turn, const Win& win) const override;
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override;

 private:
  static void Age(const Turn& turn, Json::List& things);
  static void Add(Turn& turn, Json::List& things, Json thing);
  static int Rows(const Turn& turn) { return turn.machine.ReelsIn(turn.machine.SceneOf(turn.part))["Rows"].Int(); }
  static bool IsActive(const Json& thing) { return thing["waits"].Int() == 0; }
};

static const NewMechanism<LastingThings> lastingThings("lastingThings", {"lasts", "rewinds", "lasting"});

void LastingThings::Begin(Turn& turn) const {
  if (!turn.step["stops"]) return;
  Json& all = turn.KeptForBet()["lasting"];
  if (turn.part == Turn::base) all = {{Turn::base, all[Turn::base]}};  // what was won in free games ends with them
  Json::List& things = all[turn.part].Items();
  Age(turn, things);
  for (const Json& thing : turn.step["lasts"].Items()) Add(turn, things, thing);
  if (turn.step["rewinds"].Bool()) {
    for (Json& thing : things) thing["left"] = thing["spins"];
  }
  turn.Set("lasting", things);
}

// What is over goes with its reel. The number that it shows before is 0.
void LastingThings::Age(const Turn& turn, Json::List& things) {
  std::erase_if(things, [](const Json& thing) {
    return IsActive(thing) && (thing["grows"] ? thing["next"].Int() < 0 : thing["left"].Int() == 0);
  });
  for (Json& thing : things) {
    thing["age"] += 1;
    if (!IsActive(thing)) {
      thing["waits"] += -1;
    } else if (thing["grows"]) {
      const int added = thing["next"].Int(), next = added + thing["grows"].Int();
      thing["rows"].Add(Json{{"row", added}, {"symbol", thing["symbol"]}});
      thing.Lay({{"added", added}, {"next", next < Rows(turn) ? next : -1}});
    } else {
      thing["left"] += -1;
    }
  }
}

// On one of its reels, where nothing lies yet.
void LastingThings::Add(Turn& turn, Json::List& things, Json thing) {
  Json& id = turn.KeptForBet()["things"];
  id += 1;
  thing.Lay({{"id", id}, {"age", 1}, {"left", thing["spins"].Int()}, {"waits", thing["after"].Int()}});
  if (!thing["times"]) thing["times"] = 1;
  if (thing["symbol"]) {
    std::vector<int> reels = thing["reels"].ListOf<int>();
    std::erase_if(reels, [&](int reel) {
      return std::ranges::any_of(things, [&](const Json& other) { return other["symbol"] && other["reel"] == reel; });
    });
    if (reels.empty()) return;
    const int grows = thing["grows"].Int();
    const int row = grows > 0 ? 0 : grows < 0 ? Rows(turn) - 1 : turn.random.Range(0, Rows(turn));
    const int reel = reels[turn.random.Range(0, static_cast<int>(reels.size()))];
    thing.Lay({{"reel", reel}, {"row", row}, {"added", row}, {"next", grows == 0 ? -1 : row + grows}});
    thing["rows"] = Json::List{Json{{"row", row}, {"symbol", thing["symbol"]}}};
  }
  things.push_back(thing);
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
  numbers.Lay({{"lasting", lasting}, {"waiting", waiting}});
}

}  // namespace Practice
