#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A reel that does not stop by itself: the player picks one of three for it. What he gets is known before, and the
// other two show what makes the difference. Keys lie on the reels from the left; the one of a picked reel lies on the
// pick.
class PickedReels : public Mechanism {
 public:
  double MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                  const Machine::Window& window, const std::vector<Win>& wins) const override;
  void Settled(Turn& turn) const override;
  void Pay(Turn& turn) const override;

 private:
  static constexpr char jackpot[] = "Progressive";

  static std::vector<int> LosingStops(const Turn& turn, int reel);
};

static const NewMechanism<PickedReels> pickedReels("pickedReels", {"picksReel", "keys"});

// The picked reel is the last one that a bonus takes.
double PickedReels::MissedBy(const Machine&, const Json&, const Json& step, const std::vector<int>&,
                             const Machine::Window&, const std::vector<Win>& wins) const {
  const Json& pick = step["picksReel"];
  if (pick["for"].Text() != "BonusInitiation") return 0;
  return std::ranges::any_of(wins,
                             [&](const Win& win) {
                               return win.type == Win::Trigger && !win.places.empty() &&
                                      win.places.back()[0] == pick["reel"].Int();
                             })
             ? 0
             : 1000;
}

// Where that reel wins nothing, or the least, in another order each time.
std::vector<int> PickedReels::LosingStops(const Turn& turn, int reel) {
  const std::string scene = turn.machine.SceneOf(turn.part);
  std::vector<int> stops = turn.step["stops"].ListOf<int>();
  std::multimap<std::int64_t, int> byWorth;
  const size_t places = turn.machine.ReelsIn(scene)["Strips"][std::to_string(reel)].Items().size();
  std::vector<int> inAnyOrder(places);
  for (size_t place = 0; place < places; ++place) inAnyOrder[place] = static_cast<int>(place);
  turn.random.Shuffle(inAnyOrder);
  for (const int place : inAnyOrder) {
    stops.at(static_cast<size_t>(reel)) = place;
    std::int64_t worth = 0;
    for (const Win& win :
         turn.machine.WinsIn(turn.machine.WindowAt(scene, stops, turn.step), turn.bet, turn.step, stops)) {
      worth += win.type == Win::Trigger ? 1000 * turn.bet.total : win.amount * win.times;
    }
    byWorth.emplace(worth, place);
  }
  std::vector<int> losing;
  for (const auto& [worth, place] : byWorth) losing.push_back(place);
  return losing;
}

void PickedReels::Settled(Turn& turn) const {
  const Json pick = turn.step["picksReel"];
  if (!pick || !turn.step["stops"].IsList()) return;
  const int reel = pick["reel"].Int();
  const bool misses = pick["misses"].Bool(), isForKeys = pick["for"].Text() == jackpot;
  const std::vector<int> losing = LosingStops(turn, reel);
  std::vector<int> stops = turn.step["stops"].ListOf<int>();
  int& stop = stops.at(static_cast<size_t>(reel));
  const auto tell = [&](int place, bool isGood) {
    return Json{{"GoodPick", isGood}, {"Overlay", isGood && isForKeys}, {"ReelStop", place}};
  };
  const Json good = tell(stop, true), bad = tell(losing.at(0), false), other = tell(losing.at(1), false);
  if (misses) stop = losing.at(0);
  turn.Set("stops", stops);
  turn.Set("picksReel",
           Json{{"Type", pick["for"]},
                {"Reels",
                 Json::List{Json{{"ReelIndex", reel},
                                 {"Info", misses ? Json::List{bad, good, other} : Json::List{good, bad, other}}}}}});
  if (isForKeys && !misses) turn.Set("keys", turn.step["keys"].Int() + 1);
}

void PickedReels::Pay(Turn& turn) const {
  if (const Json& pick = turn.step["picksReel"]) turn.Reply()["SpinEffects"]["PickAReel"] = pick;
  const int keys = turn.step["keys"].Int();
  if (keys == 0) return;
  Json& result = turn.Reply()["SpinResult"];
  const std::string& name = turn.step["jackpot"].Text();
  Win win{Win::Overlay, 0, jackpot, name.empty() ? 0 : turn.jackpotHits[name]["amount"].Long()};
  for (int reel = 0; reel < keys; ++reel) {
    result["Overlays"]["PresentationPosition"][std::to_string(reel)] = Json::List{"Key"};
    win.places.push_back({reel, 0});
  }
  if (!name.empty()) Turn::AddWin(result["Winnings"], win, 1)["ProgressiveLevelName"] = name;
}

}  // namespace Practice
