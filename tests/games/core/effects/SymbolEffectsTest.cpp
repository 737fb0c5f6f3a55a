/*
 * Tests effects that follow single symbols while the reels spin: clones hung on them, animations
 * for those that come into view or land, and clips that a step waits for. Stop 0 leaves an A in
 * view and stop 2 doesn't, so the chosen stops decide how many symbols an effect has to find.
 * Marker takes the place of a real animation and keeps the set of symbols now moving, which is
 * compared after starts, landings and slams.
 */
#include "games/core/effects/ReelStopSmartAnimation.h"
#include "games/core/effects/SymbolAttachmentEffectController.h"
#include "games/core/effects/SymbolSpawnEffect.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

namespace {

class SymbolEffectsTest : public SpinningReels {
 protected:
  // How many of the symbols on the reels carry something of that name.
  int Carried(const std::string& name) {
    int count = 0;
    for (const auto& reel : reels.reels) {
      // A place can be empty, hence the test for null. A clone that is there but switched off
      // doesn't count.
      for (const auto& symbol : reel->DisplayingSymbolsWithHalfStops()) {
        count += symbol && symbol->Owner().Child(name) && symbol->Owner().Child(name)->Active();
      }
    }
    return count;
  }
};

// Marks the symbols that move.
struct Marker : Component, virtual ISymbolAnimationPlayer {
  // The callback isn't called, so a symbol counts as moving until StopAnimation. Starting one
  // twice still counts once.
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback&) override { moving.insert(&symbol); }
  void StopAnimation(Symbol& symbol) override { moving.erase(&symbol); }
  std::set<Symbol*> moving;
};

}  // namespace

TEST_F(SymbolEffectsTest, HangSomethingOnSymbolsWhileTheySpin) {
  auto& effect = parts.Add<SymbolAttachmentEffectController>();
  effect.reelContainer = &reels;
  effect.applicableSymbols = {"A", "D"};
  effect.itemToClone = &stage.AddChild("Fire");
  effect.pool = &stage.AddChild("Pool");
  Begin();
  StartSpin();
  reels.SetReelStops({0, 0, 0, 0});
  // The highest number of all frames is kept, because the clones are gone when the reels rest.
  // Four reels bring an A into view, hence at least 4.
  int most = 0;
  while (reels.State() != ReelState::Stopped) {
    Frames(1);
    most = std::max(most, Carried("Fire(Clone)"));
  }
  EXPECT_GE(most, 4);
  EXPECT_EQ(Carried("Fire(Clone)"), 0);
  const size_t made = effect.pool->Children().size();
  EXPECT_GE(made, 4);
  Spin({0, 0, 0, 0});
  EXPECT_EQ(effect.pool->Children().size(), made);  // they are used again
  StartSpin();
  Frames(20);
  EXPECT_GT(Carried("Fire(Clone)"), 0);
  reels.SetReelStops({0, 0, 0, 0});
  // The slam has to take the clones off within the call, as no frame follows before the check.
  reels.Slam();
  EXPECT_EQ(Carried("Fire(Clone)"), 0);
}

TEST_F(SymbolEffectsTest, LightUpWhatPasses) {
  // Two markers keep symbols in passing apart from those at rest: this one is for the spawned, the
  // other for those that have landed in view.
  auto& marker = parts.Add<Marker>();
  auto& holder = parts.Add<SymbolAnimationHolder>();
  holder.applicableSymbolNames = {"A"};
  holder.animationPlayer = &marker;
  auto& landed = parts.Add<Marker>();
  auto& landedHolder = parts.Add<SymbolAnimationHolder>();
  landedHolder.applicableSymbolNames = {"A"};
  landedHolder.animationPlayer = &landed;
  auto& effect = parts.Add<SymbolSpawnEffect>();
  effect.reelContainer = &reels;
  effect.runOnSpinStart = true;
  effect.applicableSymbols = {"A"};
  effect.spinSpeedModifier = 0.5f;
  effect.symbolSpawnedAnimations = {&holder};
  effect.symbolLandedVisibleAnimations = {&landedHolder};
  auto& came = stage.AddChild("+").Add<TestStep>();
  auto& went = stage.AddChild("-").Add<TestStep>();
  effect.reelSymbolSpawnedFlows = {&came};
  effect.reelSymbolRemovedFlows = {&went};
  // The diary is static and may hold entries from before this test.
  TestStep::diary.clear();
  Begin();
  StartSpin();
  // Shows that the check in the loop was reached at all; with an idle effect the loop would pass
  // without testing anything.
  bool wasActive = false;
  for (int i = 0; i < 150; ++i) {
    Frames(1);
    if (!effect.Passes()) continue;
    wasActive = true;
    EXPECT_FALSE(marker.moving.empty());
  }
  EXPECT_TRUE(wasActive);
  // An A comes and goes: "+" begins, "+/" notes its end, then "-" begins.
  EXPECT_TRUE(TestStep::diary.starts_with("++/-")) << TestStep::diary;
  // Reel 0 alone lands with an A, so one symbol is left in the landed set.
  reels.SetReelStops({0, 2, 2, 2});
  WaitForAll();
  EXPECT_FALSE(effect.Passes());
  EXPECT_TRUE(marker.moving.empty());
  EXPECT_EQ(landed.moving, (std::set<Symbol*>{ReelAt(0).GetSymbol(0).Get()}));
  EXPECT_EQ(ReelAt(0).SpinSpeed(), ReelAt(3).SpinSpeed());
  // Stop 0 lands four A's, stop 2 none. Each round waits until some A is moving, so that the slam
  // has an animation to cut off.
  for (const std::vector<int>& stops : {std::vector{0, 0, 0, 0}, std::vector{2, 2, 2, 2}}) {
    StartSpin();
    EXPECT_TRUE(landed.moving.empty());
    reels.SetReelStops(stops);
    while (marker.moving.empty()) Frames(1);
    reels.Slam();  // what was there is gone, and comes back at rest
    WaitForAll();
    EXPECT_TRUE(marker.moving.empty());
    EXPECT_EQ(landed.moving.size(), stops[0] == 0 ? 4 : 0);
  }
}

// Those that are there already, until the player stops their reel.
TEST_F(SymbolEffectsTest, LightUpWhatIsThere) {
  auto& marker = parts.Add<Marker>();
  auto& holder = parts.Add<SymbolAnimationHolder>();
  holder.applicableSymbolNames = {"A"};
  holder.animationPlayer = &marker;
  auto& effect = parts.Add<SymbolSpawnEffect>();
  effect.reelContainer = &reels;
  effect.runOnSpinStart = effect.performAlreadyVisible = effect.cleanupOnSlam = true;
  effect.applicableSymbols = {"A"};
  effect.spinSpeedModifier = 0.5f;
  effect.symbolSpawnedAnimations = {&holder};
  Begin();
  const float usual = ReelAt(0).SpinSpeed();
  // Taken before the spin, since GetSymbol(0) gives another symbol once a reel has landed on stop
  // 2.
  const Ref<Symbol> first = ReelAt(0).GetSymbol(0), second = ReelAt(1).GetSymbol(0);
  StartSpin();
  // No frame has run yet: the four A's in view are taken up by the start itself.
  EXPECT_TRUE(effect.Passes());
  EXPECT_EQ(marker.moving.size(), 4u);
  EXPECT_EQ(ReelAt(0).SpinSpeed(), usual / 2);
  reels.SetReelStops({2, 2, 2, 2});
  // Slamming one reel ends the effect there and gives the reel its speed back. The other three go
  // on and keep the effect passing.
  ReelAt(0).SlamSpin(true, true, true);
  EXPECT_FALSE(marker.moving.contains(first.Get()));
  EXPECT_TRUE(marker.moving.contains(second.Get()));
  EXPECT_EQ(ReelAt(0).SpinSpeed(), usual);
  EXPECT_TRUE(effect.Passes());
  reels.Slam();
  EXPECT_TRUE(marker.moving.empty());
  EXPECT_FALSE(effect.Passes());
  WaitForAll();
}

TEST_F(SymbolEffectsTest, WaitForSymbolsThatMoveWhenTheyLand) {
  for (const std::string& name : strip) symbols.Child(name)->Add<ClipPlayer>().Add(TestClips().Get<Clip>("ReelWind"));
  auto& step = parts.Add<ReelStopSmartAnimation>();
  step.reelContainer = &reels.Owner();
  step.smartAnimations = {{{"A"}, TestClips().Get<Clip>("ReelWind")}};
  Begin();
  // Reels 0 and 3 land with an A. Reel 1 doesn't, and its symbol stays still although it has the
  // clip too.
  Spin({0, 2, 2, 0});
  const auto moves = [&](int reel) { return ReelAt(reel).GetSymbol(0)->Get<ClipPlayer>()->IsPlaying(); };
  EXPECT_TRUE(moves(3));
  EXPECT_FALSE(moves(1));
  // The callback notes the time itself, so it is the wait that is measured and not the 60 frames.
  double over = 0;
  const double begin = Clock::Now();
  step.PerformDelayAction({&step, [&](IDelayElement&) { over = Clock::Now(); }});
  Frames(60);
  EXPECT_NEAR(over - begin, 0.5, 0.05);
  StartSpin();  // nobody waits for the last ones any more
  reels.SetReelStops({0, 0, 0, 0});
  reels.Slam();
  WaitForAll();
  EXPECT_TRUE(moves(2));
  // The clips must stop even though no callback is waiting for them.
  step.InterruptReset(false);
  EXPECT_FALSE(moves(2));
}

}  // namespace Games::Shared
