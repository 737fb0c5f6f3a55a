#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Somebody runs down one of the middle reels and leaves it full of wilds, while a single one stands elsewhere. If it
// stands in the way, it is knocked to another reel, and its wins pay so many times more. Scatters count beneath them.
class CrashingWilds : public Mechanism {
 public:
  void Draw(const Machine& machine, Json& step, Engine::Random& random) const override {
    if (!step["slides"]) return;
    const std::string scene = machine.SceneOf(step["part"].Text());
    const int reels = static_cast<int>(machine.ReelsIn(scene)["Strips"].Members().size());
    const int full = random.Range(1, reels - 1);
    const auto elsewhere = [&] {
      int reel = full;
      while (reel == full) reel = random.Range(0, reels);
      return Json::List{reel, random.Range(0, machine.RowsOf(reel, scene, step))};
    };
    const bool crashes = step["slides"].Int() > 1;
    step["slid"] = {{"full", full}, {"after", crashes ? Json(elsewhere()) : Json(Json::List{-1, -1})}};
    step["slid"]["single"] =
        crashes ? Json(Json::List{full, random.Range(0, machine.RowsOf(full, scene, step))}) : Json(elsewhere());
  }

  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override {
    if (step["slid"]) Cover(machine, step, window);
  }

  void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override {
    if (!step["slid"] || stops.empty()) return;
    const auto isScatter = [](const Win& win) { return win.type == Win::Scatter || win.type == Win::Trigger; };
    const Machine::Window strips = machine.StripsAt(machine.SceneOf(step["part"].Text()), stops, step);
    Machine::Window covered = strips;
    Cover(machine, step, covered);
    wins = machine.WinsIn(covered, bet);
    std::erase_if(wins, isScatter);
    const std::vector<int> single = Place(step);
    for (Win& win : wins) {
      if (std::ranges::count(win.places, single) > 0) win.times *= std::max<std::int64_t>(1, step["slides"].Long());
    }
    std::ranges::copy_if(machine.WinsIn(strips, bet), std::back_inserter(wins), isScatter);
  }

  void Pay(Turn& turn) const override {
    if (!turn.step["slid"]) return;
    const std::string scene = turn.machine.SceneOf(turn.part);
    Machine::Window window = turn.machine.StripsAt(scene, turn.step["stops"].ListOf<int>(), turn.step);
    Cover(turn.machine, turn.step, window);
    for (size_t reel = 0; reel < window.size(); ++reel) {
      turn.Reply()["SpinResult"]["SymbolWindow"][std::to_string(reel)] = window[reel];
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& slid = turn.step["slid"];
    const auto place = [](const Json& where) { return Json{{"Reel", where[0]}, {"Row", where[1]}}; };
    numbers["slide"] = {{"WasTriggered", bool(slid)}};
    if (!slid) return;
    numbers["slide"].Lay({{"FullReel", slid["full"]},
                          {"Mult", std::max<std::int64_t>(1, turn.step["slides"].Long())},
                          {"SingleWild", place(slid["single"])},
                          {"WildOverlayPos", place(slid["after"])}});
  }

 private:
  static std::vector<int> Place(const Json& step) {
    return (step["slides"].Int() > 1 ? step["slid"]["after"] : step["slid"]["single"]).ListOf<int>();
  }
  // "FSW" is a scatter on the full reel, and "BW" a bonus symbol beneath the single wild.
  static void Cover(const Machine& machine, const Json& step, Machine::Window& window) {
    const auto cover = [&](std::string& symbol, const std::string& kind) {
      const Json& pays = machine["scatterPays"][symbol];
      symbol = !pays ? machine["wild"].Text() : kind + (pays.IsList() || pays.Long() > 0 ? "SW" : "BW");
    };
    for (std::string& symbol : window.at(step["slid"]["full"].Int())) cover(symbol, "F");
    const std::vector<int> single = Place(step);
    cover(window.at(single[0]).at(single[1]), "");
  }
};

static const NewMechanism<CrashingWilds> crashingWilds("crashing wilds", {"slides", "slid"});

}  // namespace Practice
