/*
 * Checks how points travel from the reels to the two meters and the hands of the clock. The
 * server's reply already holds the new total, and PerformDelayAction reveals it one point at a
 * time: the flights do so on arrival by running the clock as their arrivalFlow, and the tests also
 * run the clock directly. Zorbix counts the same points by himself, with one call for each.
 */
#include "FromJson.h"
#include "cabinet/hosting/GameLayer.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/reels/ReelArea.h"
#include "games/titles/DZB7_BW/FreeGamesWheel.h"
#include "games/titles/DZB7_BW/PointMeters.h"

namespace Games::DZB7_BW {

// Two reels with three rows. What is called "D" is a point, and the clock has five hands.
class DZB7_BWPointsTest : public Shared::ReelArea {
 protected:
  DZB7_BWPointsTest() {
    Integration::IGameLayer::Use<Vorq::Cabinet::GameLayer>();
    SceneObject& object = stage.AddChild("Area", false);
    auto& reels = object.Add<Shared::ReelContainer>();
    reels.symbolPool = &pool;
    for (const int reel : {0, 1}) reels.reels.push_back(&AddReel(reel));
    flights = &object.Add<AdditionalPointersDelay>();
    flights->symbolName = "D";
    flights->reelContainer = &reels;
    flights->wheelPointerData = &data;
    flights->totalPointsMeter = points = &AddMeter();
    flights->totalPointersMeter = pointers = &AddMeter();
    flights->symbolRendererParentTransform = &stage.AddChild("Flight", false);
    flights->scaleAnimations.symbolScales = {{{2, 2}, 0}, {{1, 1}, 0.2f}};
    clock = &object.Add<FreeGamesWheelController>();
    clock->dataForwarder = &data;
    flights->arrivalFlow = clock;
    for (int hand = 0; hand < 5; ++hand) {
      // The reference is used only until the next emplace_back, which may move the elements. Level
      // 0 is lit from the start, so an empty hand reads as "0".
      auto& sections = clock->pointers.emplace_back().sections;
      for (int level = 0; level < 5; ++level) sections.push_back(&stage.AddChild("Level", level == 0));
    }
    object.SetActive(true);
    Frames(1);
    reels.Initialize(3, {{"D", "E", "D", "A"}, {"A", "D", "B", "C"}}, {}, {0, 0});
    Frames(1);
  }
  Shared::RichTextRollupMeter& AddMeter() {
    SceneObject& place = stage.AddChild("Meter", false);
    place.Add<Label>();
    auto& meter = place.Add<Shared::RichTextRollupMeter>();
    place.SetActive(true);
    return meter;
  }
  void Tell(int triggered, int points, int now) {
    // Three symbols open with one hand, four with two, and four points add another, up to five.
    // Tell(3, 9, 3) gives 3 - 2 + 9 / 4 = 3 hands.
    const int hands = std::min(5, triggered - 2 + points / 4);
    data.ForwardData(FromJson(Format(
        R"({"SpinResult":{"WheelPointersParameters":{"WheelPointers":{0}},"FreeGamesParameters":{"WheelPoints":{1},"WheelPointsAwardedForSpin":{2},"TriggeredSymbols":{3}}}})",
        hands, points, now, triggered)));
  }
  // How full each hand is but the first.
  std::string Clock() const {
    std::string levels;
    for (size_t hand = 1; hand < clock->pointers.size(); ++hand) {
      const auto& sections = clock->pointers[hand].sections;
      for (size_t level = 0; level < sections.size(); ++level)
        levels += sections[level]->Active() ? std::to_string(level) : "";
    }
    return levels;
  }
  std::string Shown() const {
    return Format("{0}/{1} {2}", points->CurrentDisplayValue(), pointers->CurrentDisplayValue(), Clock());
  }

  DZB7FreeGamesData& data = stage.Add<DZB7FreeGamesData>();
  Ref<AdditionalPointersDelay> flights;
  Ref<FreeGamesWheelController> clock;
  Ref<Shared::RollupMeterBase> points, pointers;
};

// Six points before, and three that fly in: at eight there is one more hand.
TEST_F(DZB7_BWPointsTest, FillsTheHandsPointByPoint) {
  DelayedSetPointerMeters& meters = stage.AddChild("Meters", false).Add<DelayedSetPointerMeters>();
  meters.dataForwarder = &data;
  meters.pointersMeter = pointers;
  meters.totalPointsMeter = points;
  meters.Owner().SetActive(true);
  Tell(3, 6, 0);
  // The reply says nine, of which three are new, so 9 - 3 = 6 remain on show until they land.
  Tell(3, 9, 3);
  EXPECT_EQ(Shown(), "6/2 4200") << "as it was before the spin";
  std::vector<std::string> seen{Shown()};
  bool isOver = false;
  flights->PerformDelayAction({&writer, [&](Shared::IDelayElement&) { isOver = true; }});
  for (int i = 0; i < 300 && !isOver; ++i) {
    // Compares points, hands and levels together. If the meter moved a frame before the clock, a
    // state such as "7/2 4200" would slip into the list.
    if (Shown() != seen.back()) seen.push_back(Shown());
    Frames(1);
  }
  EXPECT_TRUE(isOver);
  EXPECT_EQ(seen, (std::vector<std::string>{"6/2 4200", "7/2 4300", "8/3 4400", "9/3 4410"}));
}

TEST_F(DZB7_BWPointsTest, ShowsAllPointsWhenItIsStoppedAndCountsOnFromThere) {
  Tell(4, 0, 0);
  Tell(4, 3, 3);
  flights->PerformDelayAction({});
  Frames(15);
  EXPECT_TRUE(flights->symbolRendererParentTransform->Active());
  flights->InterruptReset(true);
  EXPECT_FALSE(flights->symbolRendererParentTransform->Active());
  EXPECT_EQ(points->CurrentDisplayValue(), 3);
  EXPECT_EQ(Clock(), "4300");
  // Two of the five are new, so counting goes on from the three shown at the interruption. Four
  // symbols have filled the second hand from the start, which is why the fourth point completes
  // the third hand and the fifth begins another.
  Tell(4, 5, 2);
  clock->PerformDelayAction({});
  EXPECT_EQ(Clock(), "4400");
  clock->PerformDelayAction({});
  EXPECT_EQ(Clock(), "4410");
}

// With three, four or five symbols that have led there: at 48, 44 or 40 points.
TEST_F(DZB7_BWPointsTest, LetsZorbixComeAtThirteenAndGoAgain) {
  auto& zorbix = stage.AddChild("Zorbix", false).Add<DZB7_ZorbixController>();
  zorbix.dataForwarder = &data;
  zorbix.zorbixAssets = &stage.AddChild("Bird", false);
  zorbix.Owner().SetActive(true);
  for (const int triggered : {3, 4, 5}) {
    SCOPED_TRACE(triggered);
    // The thirteenth hand, without the limit of five: 1 + 48 / 4, 2 + 44 / 4 and 3 + 40 / 4 are
    // all 13.
    const int enough = 60 - 4 * triggered;
    Tell(triggered, 0, 0);
    // Switching off and on stands for new free games and has to send away the bird of the previous
    // pass.
    zorbix.Owner().SetActive(false);
    zorbix.Owner().SetActive(true);
    EXPECT_FALSE(zorbix.zorbixAssets->Active()) << "new free games begin without him";
    // For three symbols that is 49 points with 46 seen before. The first call reaches 47, the
    // second 48, and there he comes.
    Tell(triggered, enough + 1, 3);
    zorbix.PerformDelayAction({});
    EXPECT_FALSE(zorbix.zorbixAssets->Active()) << "the player has seen one point less";
    zorbix.PerformDelayAction({});
    EXPECT_TRUE(zorbix.zorbixAssets->Active());
  }
}

}  // namespace Games::DZB7_BW
