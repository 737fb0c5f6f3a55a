#include "games/core/anticipation/AnticipationController.h"
#include "games/core/anticipation/patterns/ScatterPattern.h"
#include "games/core/anticipation/presentations/AnticipateNextReelDelay.h"
#include "games/core/anticipation/presentations/AnticipationDelay.h"
#include "games/core/anticipation/presentations/ExtendedReelSpinPresentation.h"
#include "games/core/anticipation/presentations/QueuedAnticipateNextReelDelay.h"
#include "games/core/anticipation/presentations/SmartAnimationPresentation.h"
#include "games/core/anticipation/presentations/SmartSoundsPresentation.h"
#include "games/core/anticipation/presentations/SpinByAniticipation.h"
#include "games/core/anticipation/presentations/SymbolSpinAnticipations.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/symbols/MultiSymbolAnimationPlayer.h"

namespace Games::Shared {

namespace {

struct WindowForwarder : Object, virtual ISymbolWindowForwarder {
  void ForwardData(const Integration::INetworkData&) override {}
};

// Moves symbols until it is told to stop, and writes them down: "A", "A/".
struct Mover : Component, virtual ISymbolAnimationPlayer {
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback&) override {
    diary += symbol.symbolName;
    moving.insert(&symbol);
  }
  void StopAnimation(Symbol& symbol) override {
    diary += symbol.symbolName + "/";
    moving.erase(&symbol);
  }
  std::string diary;
  std::set<Symbol*> moving;
};

// Four reels, of which three have to show an A. A reel shows it when it stops at 0 or 6, and not at 2.
class NearWinTest : public SpinningReels {
 protected:
  NearWinTest() {
    pattern.minHitsForWin = 3;
    pattern.winningSymbols = {"A"};
    controller.reelContainer = &reels;
    controller.symbolWindowForwarder = &window;
    controller.allAnticipationPatterns = {&pattern};
  }

  template <class Presentation>
  Presentation& Add() {
    auto& presentation = parts.Add<Presentation>();
    presentation.reelContainer = &reels;
    presentation.applicablePatterns = {&pattern};
    controller.bouncePresentationObjects.push_back(&presentation);
    return presentation;
  }
  // One for each reel: "name0", "name1" ...
  std::vector<DelayObject> Steps(const std::string& name) {
    std::vector<DelayObject> steps;
    for (int i = 0; i < 4; ++i) steps.emplace_back(&stage.AddChild(name + std::to_string(i)).Add<TestStep>());
    return steps;
  }

  void Spin(const std::vector<int>& stops) {  // and does not wait for them
    TestStep::diary.clear();
    if (!parts.Active()) {
      Begin();
      reels.ReelBounced.Add({&writer, [this](int reel) { landed[reel] = Clock::Now(); }});
    }
    StartSpin();
    SymbolNames shown;
    for (const int stop : stops) shown.push_back({strip[stop], strip[(stop + 1) % 7], strip[(stop + 2) % 7]});
    window.SymbolWindowChanged(shown, false);
    reels.SetReelStops(stops);
  }
  void WaitFor(int reel) {
    for (landed.erase(reel); !landed.contains(reel);) Frames(1);
  }
  // How much later it has landed than the one before.
  double Wait(int reel) { return landed[reel] - landed[reel - 1]; }

  Object writer;
  WindowForwarder window;
  std::map<int, double> landed;
  ScatterPattern& pattern = parts.Add<ScatterPattern>();
  AnticipationController& controller = parts.Add<AnticipationController>();
};

}  // namespace

TEST_F(NearWinTest, LetsTheNextReelRunOnAsLongAsItMayBringTheWin) {
  Add<ExtendedReelSpinPresentation>().extendedSpinDuration = 2;
  Spin({0, 0, 2, 2});
  WaitForAll();
  EXPECT_LT(Wait(1), 1);
  EXPECT_GT(Wait(2), 2);
  EXPECT_GT(Wait(3), 2);
  Spin({0, 2, 2, 0});  // out of reach when the third has landed
  WaitForAll();
  for (int reel = 1; reel < 4; ++reel) EXPECT_LT(Wait(reel), 1) << reel;
}

TEST_F(NearWinTest, EndsAtOnceWhenItIsSlammedHiddenOrOutOfReach) {
  Add<ExtendedReelSpinPresentation>().extendedSpinDuration = 2;
  Spin({0, 0, 2, 2});
  WaitFor(1);
  Frames(10);
  reels.Slam();
  Frames(2);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
  pattern.inelligibleReels = {3};
  Spin({0, 0, 2, 2});
  WaitFor(1);
  Frames(10);
  reels.reels[2]->OnColliderDown();  // that was the last chance
  WaitForAll();
  EXPECT_LT(Wait(3), 1);
  Spin({0, 0, 2, 2});
  WaitFor(1);
  Frames(10);
  parts.SetActive(false);  // and nobody would let them go
  WaitForAll();
}

TEST_F(NearWinTest, LandsReelsThatItHasKeptFromASlam) {
  auto& run = Add<ExtendedReelSpinPresentation>();
  run.extendedSpinDuration = 1;
  run.performOnAllReelsSlammed = true;
  Spin({2, 2, 2, 2});
  WaitForAll();
  StartSpin();
  reels.Slam();  // the stops are not known yet
  pattern.minHitsForWin = 1;
  reels.SetReelStops({2, 2, 2, 2});
  EXPECT_NE(reels.State(), ReelState::Stopped);
  WaitForAll();
}

TEST_F(NearWinTest, RunsStepsForTheReelAndForWhatItHasBrought) {
  auto& light = Add<AnticipateNextReelDelay>();
  light.anticipateDelayPerReel = Steps(" on");
  light.hitOutroDelayPerReel = Steps(" hit");
  light.missOutroDelayPerReel = Steps(" miss");
  Spin({0, 0, 2, 6});
  WaitForAll();
  EXPECT_EQ(TestStep::diary, " on2 on3 miss2 hit3");
  Spin({0, 0, 2, 6});
  WaitFor(1);
  reels.Slam();
  WaitForAll();
  EXPECT_EQ(TestStep::diary, " on2 miss2");
}

TEST_F(NearWinTest, TeasesWithOneReelAtATime) {
  auto& queue = Add<QueuedAnticipateNextReelDelay>();
  queue.anticipationDelays = Steps(" on");
  queue.stoppedDelays = Steps(" off");
  queue.cleanupDelays = Steps(" cut");
  Spin({0, 0, 2, 2});
  WaitForAll();
  EXPECT_EQ(TestStep::diary, " on2 on2/ off2");  // the third waits for the end of the second
  int finished = 0;
  queue.PerformDelayAction({&writer, [&](IDelayElement&) { ++finished; }});
  EXPECT_EQ(finished, 0);
  queue.stoppedDelays[2].As<TestStep>()->Finish();
  EXPECT_EQ(finished, 1);
  Spin({0, 0, 2, 2});
  WaitFor(1);
  reels.Slam();
  EXPECT_EQ(TestStep::diary, " on2 on2/ cut2");
  WaitForAll();
  queue.anticipationDelays[2] = {};  // nothing until it has landed
  Spin({0, 0, 2, 2});
  WaitForAll();
  EXPECT_EQ(TestStep::diary, " off2");
}

TEST_F(NearWinTest, MovesTheSymbolsThatHaveLanded) {
  auto& mover = parts.Add<Mover>();
  auto& smart = Add<SmartAnimationPresentation>();
  smart.smartInfo = {{"A", &mover, false}};
  smart.playAfterSuccess = SmartAnimationPresentation::PlaySuccessType::Never;
  Spin({0, 6, 2, 0});
  WaitForAll();
  EXPECT_EQ(mover.diary, "AA");
  smart.Cleanup();
  EXPECT_EQ(mover.diary, "AAA/A/");
}

TEST_F(NearWinTest, LetsSymbolsRestThatLeadNowhere) {
  auto& mover = parts.Add<Mover>();
  auto& player = parts.Add<InterMultiSymbolAnimationPlayer>();
  player.animationPlayers = {{&mover, true, true}};
  auto& smart = Add<InterSmartAnimationPresentation>();
  smart.smartInfo = {{"A", &player, false}};
  Spin({0, 2, 2, 2});
  WaitFor(1);
  EXPECT_EQ(mover.diary, "A");
  WaitForAll();
  EXPECT_EQ(mover.diary, "AA/");
}

TEST_F(NearWinTest, SoundsHigherWithEachSymbol) {
  struct Sounds : SmartSoundsPresentation {
    using SmartSoundsPresentation::PlayAudioClip;
    void PlayAudioClip(const Ref<AudioHolder>& clipToPlay) override { diary += clipToPlay->Owner().name; }
    std::string diary;
  };
  auto& sounds = parts.Add<Sounds>();
  sounds.applicablePatterns = {&pattern};
  for (const char* name : {"1", "2", "3"}) sounds.clipsToPlayPerHit.push_back(&stage.AddChild(name).Add<AudioHolder>());
  controller.bouncePresentationObjects = {&sounds};
  Spin({0, 2, 0, 6});
  WaitForAll();
  EXPECT_EQ(sounds.diary, "123");
  Spin({0, 2, 0, 6});
  WaitFor(0);
  reels.Slam();
  WaitForAll();
  EXPECT_EQ(sounds.diary, "12313");  // of those that are slammed, only the highest
  Spin({2, 2, 2, 2});
  reels.Slam();
  WaitForAll();
  EXPECT_EQ(sounds.diary, "12313");
}

TEST_F(NearWinTest, RunsStepsWhileTheSymbolPasses) {
  auto& hope = Add<SymbolSpinAnticipationDelay>();
  hope.anticipatingSymbols = {"A"};
  hope.reelSymbolSpawnedFlows = Steps(" in");
  hope.reelSymbolRemovedFlows = Steps(" out");
  hope.reelStoppedFlows = Steps(" with");
  Spin({0, 0, 2, 0});
  WaitForAll();
  EXPECT_TRUE(TestStep::diary.ends_with(" in3 with3")) << TestStep::diary;
  Spin({0, 0, 2, 2});
  WaitForAll();
  EXPECT_TRUE(TestStep::diary.ends_with(" out3")) << TestStep::diary;
  Spin({2, 2, 2, 2});
  WaitForAll();
  EXPECT_EQ(TestStep::diary, "");
  hope.reelSymbolSpawnedFlows = std::vector<DelayObject>(4);
  Spin({0, 0, 2, 0});
  WaitForAll();
  EXPECT_TRUE(TestStep::diary.ends_with(" with3")) << "also when nothing was played before";
}

TEST_F(NearWinTest, MovesSymbolsAsTheyPassAndWhenTheyHaveLanded) {
  auto& mover = parts.Add<Mover>();
  auto& holder = parts.Add<SymbolAnimationHolder>();
  holder.applicableSymbolNames = {"A"};
  holder.animationPlayer = &mover;
  auto& moves = Add<SymbolSpinAnimationAnticipation>();
  moves.symbolAnimations = {&holder};
  Spin({0, 0, 2, 0});
  WaitForAll();
  EXPECT_EQ(mover.moving, (std::set<Symbol*>{ReelAt(3).GetSymbol(0).Get()}));
  moves.Cleanup();
  EXPECT_TRUE(mover.moving.empty()) << "before the next spin";
}

TEST_F(NearWinTest, SlowsTheReelDownWhileItShowsTheSymbol) {
  Add<ExtendedReelSpinPresentation>().extendedSpinDuration = 1;
  auto& slow = Add<SymbolSpinSpeedAnticipation>();
  slow.anticipatingSymbols = {"A"};
  Spin({0, 0, 2, 2});
  WaitFor(1);
  std::set<float> speeds;
  for (int i = 0; i < 50; ++i) {
    Frames(1);
    speeds.insert(reels.reels[2]->SpinSpeed() / reels.reels[3]->SpinSpeed());
  }
  EXPECT_EQ(speeds, (std::set<float>{0.5f, 1}));
  WaitForAll();
  EXPECT_EQ(reels.reels[2]->SpinSpeed(), reels.reels[3]->SpinSpeed());
}

TEST_F(NearWinTest, IsShownWhileAConditionPasses) {
  auto& longer = Add<ExtendedReelSpinPresentation>();
  longer.extendedSpinDuration = 2;
  auto& isExciting = parts.Add<SetableCondition>();
  auto& conditional = parts.Add<ConditionalAnticipationPresentation>();
  conditional.presentation = &longer;
  conditional.condition = &isExciting;
  controller.bouncePresentationObjects = {&conditional};
  for (const bool passes : {false, true}) {
    isExciting.SetPasses(passes);
    Spin({0, 0, 2, 2});
    WaitForAll();
    EXPECT_EQ(Wait(2) > 2, passes);
  }
}

TEST_F(NearWinTest, SlowsTheReelThatMayBringTheWin) {
  auto& effect = parts.Add<SymbolSpawnEffect>();
  effect.reelContainer = &reels;
  effect.applicableSymbols = {"A"};
  Add<SpinByAniticipation>().symbolSpawnEffect = &effect;
  const auto watched = [&] {
    std::string all;
    for (int reel = 0; reel < 4; ++reel) all += effect.IsTrackingReel(&ReelAt(reel)) ? "+" : "-";
    return all;
  };
  for (int spin = 0; spin < 2; ++spin) {
    Spin({0, 0, 2, 2});
    WaitFor(0);
    EXPECT_EQ(watched(), "----");
    WaitFor(1);
    EXPECT_EQ(watched(), "--+-");
    WaitFor(2);
    EXPECT_EQ(watched(), "---+");
    WaitForAll();
    EXPECT_EQ(watched(), "----");
  }
}

}  // namespace Games::Shared
