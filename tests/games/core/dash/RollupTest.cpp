#include "DiaryCabinet.h"
#include "games/core/GameTest.h"
#include "games/core/dash/BetweenBonusRollupDelay.h"
#include "games/core/dash/BonusTriggeredJackpotRollupDelay.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/dash/DelayedAutoRollupAndWait.h"
#include "games/core/dash/slams/InputSteps.h"

namespace Games::Shared {

namespace {

class RollupTest : public GameTest {
 protected:
  RollupTest() { ICabinetManager::Use<DiaryCabinet>(); }

  DiaryCabinet& Dash() { return dynamic_cast<DiaryCabinet&>(Cabinet()); }
  std::string Diary() { return std::exchange(Dash().diary, ""); }
  void CountingEnds() { Dash().WinRollupCompleteEvent(false); }
  void PressSpin() { Dash().GameControlInvokedEvent(DashButtonType::Spin); }

  const DelayCallback done{&stage, [this](IDelayElement&) { Dash().diary += "done "; }};
};

}  // namespace

TEST_F(RollupTest, OnlyAutoPlayWaitsUntilAWinIsCounted) {
  auto& step = stage.Add<DelayedAutoRollupAndWait>();
  step.PerformDelayAction(done);
  EXPECT_EQ(Diary(), "off count on done ");

  Dash().autoPlays = true;
  step.PerformDelayAction(done);
  EXPECT_EQ(Diary(), "off take count ");
  CountingEnds();
  Frames(20);
  EXPECT_EQ(Diary(), "");
  Frames(10);
  EXPECT_EQ(Diary(), "release on done ") << "a moment later";

  step.PerformDelayAction(done);
  Diary();
  PressSpin();
  EXPECT_EQ(Diary(), "release on done ") << "auto-play ends, and the win counts on";
  EXPECT_FALSE(Dash().autoPlays);
  PressSpin();
  EXPECT_EQ(Diary(), "");

  Dash().autoPlays = Dash().isFree = true;
  step.PerformDelayAction(done);
  PressSpin();
  EXPECT_EQ(Diary(), "off take count slam release on done ");
  EXPECT_TRUE(Dash().autoPlays) << "he hurries free games, and spins on afterwards";

  step.PerformDelayAction(done);
  Diary();
  step.InterruptReset(false);
  CountingEnds();
  Frames(60);
  EXPECT_EQ(Diary(), "release ");
}

TEST_F(RollupTest, CountsWhatAFeatureHasWonBeforeTheNextOne) {
  auto& step = stage.Add<BetweenBonusRollupDelay>();
  step.PerformDelayAction(done);
  EXPECT_EQ(Diary(), "off take count ");
  PressSpin();
  EXPECT_EQ(Diary(), "slam ");
  Frames(30);
  EXPECT_EQ(Diary(), "off ") << "the win stays for a second";
  PressSpin();
  EXPECT_EQ(Diary(), "release done ");

  Casino().popupQueued = true;
  step.PerformDelayAction(done);
  Frames(100);
  EXPECT_EQ(Diary(), "off take ");
  Dash().EnablingControlEvent(DashButtonType::Spin);
  EXPECT_EQ(Diary(), "") << "auto-play must not spin now";
  Frames(1);
  EXPECT_EQ(Diary(), "off count ");
  CountingEnds();
  Frames(1);
  EXPECT_EQ(Diary(), "off release done ");
}

TEST_F(RollupTest, CountsAJackpotBeforeItsPopupAndTheFeature) {
  struct Jackpots : Component, virtual IWinsListModifier {
    WinList AdjustWinsList(const WinList&) override {
      WinList wins{MakeCounted<IWinData>(), MakeCounted<IWinData>()};
      wins[0]->AwardValue = 10'000;
      wins[1]->AwardValue = 25'000;
      return wins;
    }
  };
  auto& step = stage.Add<BonusTriggeredJackpotRollupDelay>();
  step.jackpotWinsListModifier = &stage.Add<Jackpots>();
  Casino().popupQueued = true;
  step.PerformDelayAction(done);
  EXPECT_EQ(Diary(), "35000/35000 off take count ");
  CountingEnds();
  Frames(200);
  EXPECT_TRUE(Casino().popupsAllowed);
  EXPECT_EQ(Diary(), "");
  Dash().EnablingControlEvent(DashButtonType::Spin);
  Frames(130);
  EXPECT_EQ(Diary(), "release done ");
}

TEST_F(RollupTest, AGameTakesAButtonOverAndGivesItBack) {
  auto& button = stage.Add<TexturedDashButtonController>();
  button.controlType = DashButtonType::Spin;
  button.mediaComponents.resize(2);
  button.mediaComponents[1].mediaName = ButtonSkinsComponent::MediaName::Down;
  int presses = 0;
  button.ButtonPressedEvent.Add({&stage, [&] { ++presses; }});
  PressSpin();
  button.TakeControl(true);
  button.TakeControl(true);
  EXPECT_EQ(Diary(), "take Enabled Down ");
  PressSpin();
  EXPECT_EQ(presses, 1);
  button.SetSkin(ButtonSkinsComponent::MediaName::Over, {});
  EXPECT_EQ(Diary(), "") << "it has no such state";
  button.ReleaseControl();
  button.ReleaseControl();
  EXPECT_EQ(Diary(), "release ");
  button.TakeControl(true);
  IGameLayer::Instance()->FinishedUnloading("TestGame");
  PressSpin();
  EXPECT_EQ(presses, 1) << "the game is gone";
}

TEST_F(RollupTest, AButtonThatWasWaitedForLooksAsBefore) {
  auto& button = stage.Add<TexturedDashButtonController>();
  button.controlType = DashButtonType::Spin;
  button.mediaComponents.resize(1);
  auto& wait = stage.Add<DelayedWaitForInput>();
  wait.dashButtonController = &button;
  wait.PerformDelayAction(done);
  PressSpin();
  EXPECT_TRUE(Diary().ends_with("release done "));
}

}  // namespace Games::Shared
