#include "FromJson.h"
#include "engine/input/Collider2D.h"
#include "games/bonuses/wilds/ArrivingWilds.h"
#include "games/bonuses/wilds/ReelsAwaitWilds.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/reels/symbols/DynamicMultiplierSymbol.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {
namespace {

// Brings a wild to the second reel, and takes a second for it.
class WildComes : public Step {
 public:
  Ref<ReelContainer> reels;

 protected:
  void Perform() override { StartRoutine(Fly()); }
  void Rest() override {
    StopRoutines();
    BringWild(reels->Reel(1), 0, "G");
  }

 private:
  Routine Fly() {
    co_await Seconds(1);
    Finish();
  }
};

class ArrivingWildsTest : public SpinningReels {
 protected:
  ArrivingWildsTest() {
    wild.reels = &reels;
    controller.reelContainer = &reels;
    controller.reelStopsForwarder = &stops;
    controller.arrival = &wild;
    for (const auto& reel : reels.reels) reel->Owner().Add<BoxCollider2D>();
    Begin();
  }
  void SpinAndWait() {
    controller.PrepareSpin();
    controller.Spin();
    Frames(60);
  }
  void Reply() {
    stops.ForwardData(FromJson(R"({ "at": [0, 0, 0, 0] })")["at"]);
    controller.AllDataForwarded("machine/spin");
  }
  bool CanBeTouched() { return ReelAt(0).Get<BoxCollider2D>()->SwitchedOn(); }

  WildComes& wild = parts.Add<WildComes>();
  ReelStopsDataForwarder& stops = parts.Add<ReelStopsDataForwarder>();
  ReelsAwaitWilds& controller = parts.Add<ReelsAwaitWilds>();
};

}  // namespace

TEST_F(ArrivingWildsTest, LetTheReelsTurnUntilTheyAreThere) {
  SpinAndWait();
  EXPECT_FALSE(CanBeTouched());
  Reply();
  Frames(50);
  EXPECT_TRUE(wild.IsAwaited());
  EXPECT_TRUE(ReelAt(0).IsSpinning()) << "its time is over long since";
  Frames(15);
  EXPECT_FALSE(wild.IsAwaited());
  EXPECT_TRUE(CanBeTouched());
  WaitForAll();
  EXPECT_EQ(Window(ReelAt(0)).substr(1, 3), "ABC");
}

TEST_F(ArrivingWildsTest, ComeThoughTheReplyWasThereBeforeTheSpin) {
  controller.PrepareSpin();
  Reply();
  Frames(30);
  controller.Spin();
  Frames(30);
  EXPECT_TRUE(wild.IsAwaited());
  WaitForAll();
}

TEST_F(ArrivingWildsTest, AreInPlaceAtOnceAfterASlam) {
  for (const bool isBeforeTheReply : {true, false}) {
    SpinAndWait();
    if (isBeforeTheReply) controller.Slam();
    Reply();
    if (!isBeforeTheReply) controller.Slam();
    EXPECT_FALSE(wild.IsAwaited());
    EXPECT_TRUE(CanBeTouched());
    WaitForAll();
    EXPECT_EQ(Window(ReelAt(1)).substr(1, 3), "GBC") << isBeforeTheReply;
  }
}

TEST_F(ArrivingWildsTest, DoNotHoldTheReelsOfARefusedSpin) {
  SpinAndWait();
  controller.CancelSpin();
  EXPECT_FALSE(controller.IsSpinning());
  EXPECT_TRUE(CanBeTouched());
}

TEST_F(ArrivingWildsTest, WearTheirMultiplier) {
  const auto wilds = ReadArrivingWilds(
      FromJson(R"({ "at": [{ "Loc": [2, 1], "Mult": 5 }, { "Mult": 2 }, { "Loc": [3, 0] }] })")["at"]);
  ASSERT_EQ(wilds.size(), 2);
  EXPECT_EQ(wilds[0].Location, (SymbolLocation{2, 1}));
  EXPECT_EQ(wilds[1].Multiplier, 1);
  EXPECT_TRUE(ReadArrivingWilds({}).empty());

  auto& wearer = symbols.AddChild("W").Add<DynamicMultiplierSymbol>();
  wearer.symbolName = "W";
  wearer.multiplierObjectsMappings = {{5, {}}};
  auto& list = wearer.Owner().Add<SymbolList>();
  list.allSymbolReferences = {&wearer};
  pool.symbolList = &list;
  pool.symbolInfo.push_back({"W", 0, {}});
  const auto brought = BringWild(reels.Reel(2), 1, "W", wilds[0].Multiplier).As<DynamicMultiplierSymbol>();
  ASSERT_TRUE(brought);
  EXPECT_EQ(brought->CurrentMultiplier, 5);
  EXPECT_EQ(Window(ReelAt(2)).substr(1, 3), "AWC");
  EXPECT_FALSE(BringWild(reels.Reel(2), 3, "W")) << "nobody sees that row";
  EXPECT_FALSE(BringWild(reels.Reel(9), 0, "W"));
}

}  // namespace Games::Shared
