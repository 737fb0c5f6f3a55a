/*
 * Checks that the last reel runs on when the stacks before it are full, that a slam or hiding the
 * game ends this, and that a later delay waits for the greeted symbols. The test tells the symbol
 * window itself and lets real reels spin, measuring the time until they rest. The greeter holds
 * its callbacks, so the test decides when an animation is over.
 */
#include "games/core/anticipation/BonusStackAnticipation.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

struct ToldReels : Component, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};

// Greets symbols until the test says that they are done.
struct Greeter : Component, virtual ISymbolAnimationPlayer {
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override {
    moving.emplace_back(&symbol, complete);
  }
  void StopAnimation(Symbol&) override { ++stopped; }
  void End() {
    // The list is emptied before the first callback, so an animation started by one goes into a
    // fresh list and not into the one being walked.
    for (const auto& [symbol, complete] : std::exchange(moving, {})) complete(*this, *symbol);
  }
  std::vector<std::pair<Ref<Symbol>, SymbolAnimationCallback>> moving;
  int stopped = 0;
};

}  // namespace

// The last three of four reels lead to a bonus together.
class BonusStackAnticipationTest : public SpinningReels {
 protected:
  BonusStackAnticipationTest() {
    stacks.reelContainer = &reels;
    stacks.symbolWindowForwarder = &window;
    stacks.bonusSmartAnimationPlayer = &greeter;
    for (int reel = 0; reel < 4; ++reel) {
      auto& light = parts.AddChild("Light").Add<ClipPlayer>();
      // The second value leaves out reel 0, whose symbols never count towards the bonus.
      stacks.allReels.push_back({reel, reel > 0, &ReelAt(reel), &light, TestClips().Get<Clip>("ReelBounce")});
    }
    Begin();
  }

  // "BxBB" has a stack on all reels but the second one. Tells when the last reel has stopped, in seconds.
  float SpinUntilTheEnd(const std::string& full, int slammed = -2) {
    SymbolNames names;
    // A letter other than B still gives B1 at the top and bottom, with A between them. So a reel
    // that is nearly full must not pass for a stack.
    for (const char each : full) names.push_back({"B1", std::string(each == 'B' ? "B1" : "A"), "B1"});
    greeter.moving.clear();
    StartSpin();
    // The symbols are told before the stops are set, so they are known when the first reel lands.
    window.SymbolWindowChanged(names, false);
    reels.SetReelStops({0, 0, 0, 0});
    int frames = 0;
    for (; reels.State() != ReelState::Stopped && frames < 1000; ++frames) {
      // -2 means that nobody slams, -1 slams all reels, and any other value a single reel, which
      // happens once. It waits for the third reel because only then can the last one be running
      // on.
      if (slammed > -2 && Is(ReelAt(2).State(), ReelState::Stopped)) {
        slammed == -1 ? reels.Slam() : reels.Slammed(std::exchange(slammed, -2));
      }
      Frames(1);
    }
    return static_cast<float>(frames) / 60;
  }

  ToldReels& window = stage.Add<ToldReels>();
  Greeter& greeter = stage.Add<Greeter>();
  BonusStackAnticipation& stacks = parts.Add<BonusStackAnticipation>();
};

TEST_F(BonusStackAnticipationTest, LetsTheLastReelRunOnWhenAllOthersAreFull) {
  const float usual = SpinUntilTheEnd("AAAA");
  EXPECT_TRUE(greeter.moving.empty());
  EXPECT_NEAR(SpinUntilTheEnd("ABAB"), usual, 0.1f);
  // Reel 2 breaks the row, so the full reel 3 behind it is not greeted: three symbols and no
  // longer spin.
  EXPECT_EQ(greeter.moving.size(), 3) << "only the first one is greeted";
  EXPECT_GT(SpinUntilTheEnd("ABBA"), usual + 1);
  // The last reel runs on although it will not be full, as reels 1 and 2 are; their six symbols
  // have been greeted.
  EXPECT_EQ(greeter.moving.size(), 6);
  EXPECT_GT(SpinUntilTheEnd("ABBB"), usual + 1);
  EXPECT_EQ(greeter.moving.size(), 9);
}

TEST_F(BonusStackAnticipationTest, EndsItWhenThePlayerIsInAHurry) {
  const float usual = SpinUntilTheEnd("AAAA");
  for (const int slammed : {-1, 3}) EXPECT_LT(SpinUntilTheEnd("ABBB", slammed), usual + 0.7f) << slammed;
  EXPECT_GT(SpinUntilTheEnd("ABBB"), usual + 1) << "and it comes again";
}

// Whoever hides the game in the middle finds reels that land.
TEST_F(BonusStackAnticipationTest, LeavesNoReelTurning) {
  StartSpin();
  window.SymbolWindowChanged(SymbolNames(4, {"B1", "B1", "B1"}), false);
  reels.SetReelStops({0, 0, 0, 0});
  while (!Is(ReelAt(2).State(), ReelState::Stopped)) Frames(1);
  // Ten frames after the third reel has stopped, the last one is in its longer run.
  Frames(10);
  parts.SetActive(false);
  Frames(120);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
}

TEST_F(BonusStackAnticipationTest, WaitsForSymbolsThatStillMove) {
  std::string told;
  const DelayCallback done{&writer, [&](IDelayElement&) { told += "."; }};
  stacks.PerformDelayAction(done);
  // With nothing moving the callback comes within the call.
  EXPECT_EQ(told, ".");
  SpinUntilTheEnd("ABBB");
  stacks.PerformDelayAction(done);
  // Nine symbols are still being greeted, so no second dot until the greeter ends them.
  EXPECT_EQ(told, ".");
  greeter.End();
  EXPECT_EQ(told, "..");
  SpinUntilTheEnd("ABBB");
  stacks.PerformDelayAction(done);
  stacks.InterruptReset(false);
  // The interrupt stops all nine symbols, and the waiting callback is dropped rather than called.
  EXPECT_EQ(greeter.stopped, 9);
  EXPECT_EQ(told, "..");
}

}  // namespace Games::Shared
