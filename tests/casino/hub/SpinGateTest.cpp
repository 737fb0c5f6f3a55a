#include "HubTest.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/views/AnimationEvents.h"

using namespace Vorq::Casino;
using Integration::CabinetInterface::ICabinetManager;

// A spin that must not start, or not yet.
class SpinGateTest : public HubTest {
 protected:
  void SetMaxBet() {
    while (!ICabinetManager::Instance()->GetCurrentDashConfiguration().IsMaxBet) ASSERT_TRUE(player->Tap("MaxBet"));
    player->Watch(1);
    bet = ICabinetManager::Instance()->GetCurrentTotalWager();
  }
};

TEST_F(SpinGateTest, WhoCannotPayForTheBetLowersIt) {
  server.SetCoins(900);
  OpenTheGame();
  SetMaxBet();
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  player->Watch(1);
  Look("hub-bet too high");
  ASSERT_TRUE(player->Tap("ReduceBet"));
  player->Watch(3);
  EXPECT_EQ(server.Coins(), 900) << "auto-play has gone on by itself";
  bet = 500;
  ExpectPlayable();
}

TEST_F(SpinGateTest, WhoHasJustHisBetSpins) {
  server.SetCoins(bet);
  OpenTheGame();
  ASSERT_EQ(ICabinetManager::Instance()->GetCurrentTotalWager(), bet);
  Spin("loss");
  EXPECT_EQ(server.Coins(), 0);
}

TEST_F(SpinGateTest, WhoCannotPayForAnyBetSpinsForNothing) {
  server.SetCoins(50);
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(1);
  Look("hub-out of coins");
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("FreeSpin"));
  ASSERT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }));
  EXPECT_EQ(TextOf("Coins"), "50") << "nothing is taken";
  AwaitTheEndOfTheSpin();
  ExpectRightBalance();
  EXPECT_GT(server.Coins(), 50);
  Look("hub-free spin");
  bet = 100;
  ExpectPlayable();
}

// At the maximum bet two buttons spin. Two fingers leave them in the same frame.
TEST_F(SpinGateTest, ASpinAskedForTwiceIsPlayedOnce) {
  OpenTheGame();
  SetMaxBet();
  server.DealNext({"loss", "loss"});
  TapBoth("Spin", "MaxBet");
  ASSERT_TRUE(State()->SpinActive());
  AwaitTheEndOfTheSpin();
  player->Watch(1);
  EXPECT_EQ(server.Coins(), 100'000 - bet);
  ExpectPlayable();
}

TEST_F(SpinGateTest, ASpinWaitsUntilAPopupHasBeenSeen) {
  OpenTheGame();
  ASSERT_TRUE(player->WaitUntil([] { return !State()->GameSuppressingPopups(); }));
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  player->Frame();
  player->Tap("Spin");
  player->Watch(1);
  Look("hub-popup in game");
  EXPECT_FALSE(State()->SpinActive()) << "no spin behind a popup";
  EXPECT_GE(server.Coins(), 100'000) << "a present may have come";
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(1);
  ExpectPlayable();
}

// An offer may end before there is room for it on the screen. Nothing closes then, to give the dash back.
TEST_F(SpinGateTest, AutoPlayGoesOnWhenWhatItHasWaitedForIsGone) {
  OpenTheGame();
  server.DealAlways("loss");
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  const auto offer = MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please.");
  for (const bool endsFirst : {true, false}) {
    SCOPED_TRACE(endsFirst);
    ASSERT_TRUE(player->Tap("Spin", 1.2f));
    State()->SetBlockingAnimationPlayingFlag(true);  // as a new level does
    queue->AddClientEventToQueue(offer, true);
    ASSERT_TRUE(player->WaitUntil([] { return !State()->SpinActive(); }));
    player->Watch(2);
    EXPECT_FALSE(State()->SpinActive()) << "the offer comes first";
    if (endsFirst) queue->RemoveEventsOfType(offer->Type());
    State()->SetBlockingAnimationPlayingFlag(false);
    if (!endsFirst) {
      player->Watch(1);
      ASSERT_TRUE(player->Tap("Okay"));
    }
    EXPECT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 3));
    ASSERT_TRUE(player->Tap("Spin"));
    AwaitTheEndOfTheSpin();
    player->Watch(1);
  }
  ExpectPlayable();
}

TEST_F(SpinGateTest, AutoPlayGoesOnWhenAnAnimationIsOver) {
  OpenTheGame();
  server.DealAlways("loss");
  auto& animation = world->Root().AddChild("Celebration").Add<SimpleAnimatedComponent>();
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  for (const bool isTakenAway : {false, true}) {
    SCOPED_TRACE(isTakenAway);
    animation.AnimationStart();
    ASSERT_TRUE(player->WaitUntil([] { return !State()->SpinActive(); }));
    player->Watch(3);
    EXPECT_FALSE(State()->SpinActive());
    isTakenAway ? animation.Owner().SetActive(false) : animation.AnimationComplete();
    EXPECT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 3));
  }
}

// Auto-play asks for its spin as soon as the popup closes, and again as soon as it is told to wait.
TEST_F(SpinGateTest, AutoPlayGoesOnWhenSomethingOutlastsTheNews) {
  OpenTheGame();
  server.DealAlways("loss");
  auto& animation = world->Root().AddChild("Celebration").Add<SimpleAnimatedComponent>();
  const auto dialogs = IDialogController::Instance();
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  for (const bool isDialog : {false, true}) {
    SCOPED_TRACE(isDialog);
    queue->AddClientEventToQueue(MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
    ASSERT_TRUE(player->WaitFor("Okay"));
    player->Watch(1);
    isDialog ? dialogs->ShowDialog(DialogType::GameLoadFailed) : animation.AnimationStart();
    queue->AddClientEventToQueue(MakeCounted<ForceCloseCurrentPopupEvent>(), true);
    player->Watch(3);
    EXPECT_FALSE(player->Find("Okay"));
    EXPECT_FALSE(State()->SpinActive());
    isDialog ? dialogs->HideDialog(DialogType::GameLoadFailed) : animation.AnimationComplete();
    EXPECT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 3));
  }
}

// Who holds the button while his win counts and something flies to his pet.
TEST_F(SpinGateTest, AutoPlayBeginsAfterTheWin) {
  OpenTheGame();
  server.DealNext({"three lines"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto cabinet = ICabinetManager::Instance();
  ASSERT_TRUE(player->WaitUntil([&] { return cabinet->WinAnimationPlaying(); }));
  const Rect place = cabinet->DashWinMeterBounds();
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::PetExperienceStream, {.ParticleCount = 1, .StartBounds = place, .EndBounds = place});
  ASSERT_TRUE(player->Tap("Spin", 1));
  EXPECT_TRUE(cabinet->GetCurrentDashConfiguration().AutoPlayEnabled && cabinet->WinAnimationPlaying());
  ASSERT_TRUE(player->WaitUntil([] { return !State()->SpinActive(); }));
  EXPECT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 3));
}

// They wait for the toast of a new level, and so for the game to have the dash back.
TEST_F(SpinGateTest, AutoPlayGoesOnAfterNewsThatFollowABonus) {
  OpenTheGame("TrpOstrano7");
  server.DealNext({"wheel 4"});  // pays too little to be praised, which would end auto-play
  server.DealAlways("loss");
  const auto isInBonus = [] { return State()->CurrentGameState().CurrentScene == GameScene::BonusGame; };
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  ASSERT_TRUE(player->WaitUntil(isInBonus));
  State()->SetBlockingAnimationPlayingFlag(true);
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  ASSERT_TRUE(player->WaitUntil([&] { return Practice::ComeHome(*player, 0) || !isInBonus(); }, 60));
  player->Watch(2);
  State()->SetBlockingAnimationPlayingFlag(false);
  ASSERT_TRUE(player->WaitFor("Okay"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Okay"));
  EXPECT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 3));
}

// A new level holds news back for a moment. Its toast goes when the rules open, but they are still to be read.
TEST_F(SpinGateTest, NewsThatWaitForAToastWaitForTheRulesToo) {
  OpenTheGame();
  server.Give("PlayerLevel", 1);
  ASSERT_TRUE(player->WaitUntil([] { return State()->BlockingAnimationPlaying(); }, 5));
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  ASSERT_TRUE(player->Tap("Info"));
  player->Watch(2);
  EXPECT_FALSE(Integration::ICasinoManager::Instance()->PopupActive());
  PressBackKey();
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)", 5));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(1);
}

TEST_F(SpinGateTest, ASpinIsAskedForAgainWhenItsAnswerIsDamaged) {
  OpenTheGame();
  server.DealNext({"line"});
  server.DamageNextAnswer("machine/spin");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(State()->SpinActive());
  AwaitTheEndOfTheSpin();
  ExpectRightBalance();
  EXPECT_NE(TakeLog().find("dropped"), std::string::npos);
  ExpectPlayable();
}

TEST_F(SpinGateTest, AnExcludedPlayerPlaysNoMore) {
  OpenTheGame();
  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  player->Watch(1);
  Hear(R"({"command":"PlayerSelfExcluded","type":"EVENT","data":{"excludedUntil":-1}})");
  player->Watch(4);
  EXPECT_EQ(Dialog(), DialogType::SelfExclusionActive);
  const std::int64_t coins = server.Coins();
  player->Watch(12);
  EXPECT_EQ(server.Coins(), coins);
}

TEST_F(SpinGateTest, NoSpinIsLostWhileTheLineIsDown) {
  OpenTheGame();
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
  ICabinetManager::Instance()->StartSpinEvent();
  EXPECT_FALSE(State()->SpinActive());
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  player->Watch(1);
  EXPECT_EQ(server.Coins(), 100'000);
  ExpectPlayable();
}

// The server would take the next one as the answer to what this one leads to.
TEST_F(SpinGateTest, NoSpinBeginsWhileAnInterruptedOneLeadsToABonus) {
  OpenTheGame();
  for (const float seconds : {0.3f, 3.5f}) {
    SCOPED_TRACE(seconds);
    server.DealNext({"pick"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(seconds);
    server.DropConnections();
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
    for (int i = 0; i < 20; ++i) {
      player->Tap("Spin");
      player->Watch(0.1f);
    }
    ComeHome();
  }
  ExpectPlayable();
}

TEST_F(SpinGateTest, FreeGamesGoOnWhenAwardsHaveArrived) {
  OpenTheGame();
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([] { return State()->CurrentGameState().CurrentScene == GameScene::BonusGame; }, 30));
  const Rect place = ICabinetManager::Instance()->DashWinMeterBounds();
  const auto overlay = IAnimationOverlayController::Instance();
  overlay->CreateAndPlayStreamAnimation(AnimationOverlayType::BingoBallAwardedStream,
                                        {.ParticleCount = 100, .StartBounds = place, .EndBounds = place});
  ComeHome();
  ExpectPlayable();
}

// They keep auto-play waiting, which is how the dash is closed then.
// He would pay for another spin, and the server would take that for the end of the bonus.
TEST_F(SpinGateTest, NoSpinBeginsWhenAwardsArriveInABonusOverTheReels) {
  OpenTheGame("MrSld_5R");
  server.DealNext({"shells"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
  const Rect place = ICabinetManager::Instance()->DashWinMeterBounds();
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::BingoBallAwardedStream, {.ParticleCount = 10, .StartBounds = place, .EndBounds = place});
  player->Watch(5);
  player->Tap("Spin");
  EXPECT_FALSE(State()->SpinActive());
  ComeHome();
  ExpectPlayable();
}

TEST_F(SpinGateTest, ThePlayerCanSpinWhenAwardsArriveAfterABonus) {
  OpenTheGame("ZnKra_5R");
  server.DealNext({"wheel 2: sloth and frogs"});
  ASSERT_TRUE(player->Tap("Spin"));
  ComeHome();
  const Rect place = ICabinetManager::Instance()->DashWinMeterBounds();
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::BingoBallAwardedStream, {.ParticleCount = 10, .StartBounds = place, .EndBounds = place});
  ICabinetManager::Instance()->DisableDash();
  player->Watch(5);
  ExpectPlayable();
}

// What a game does after a popup would begin behind it.
TEST_F(SpinGateTest, TheDashStaysClosedWhenAwardsArriveBehindAPopup) {
  OpenTheGame();
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  ASSERT_TRUE(player->WaitFor("Okay"));
  int givenBack = 0;
  Object hearer;
  ICabinetManager::Instance()->EnablingControlEvent.Add({&hearer, [&](auto) { ++givenBack; }});
  const Rect place = ICabinetManager::Instance()->DashWinMeterBounds();
  const auto overlay = IAnimationOverlayController::Instance();
  overlay->CreateAndPlayStreamAnimation(AnimationOverlayType::BingoBallAwardedStream,
                                        {.ParticleCount = 1, .StartBounds = place, .EndBounds = place});
  ASSERT_TRUE(
      player->WaitUntil([&] { return !overlay->IsAnimationPlaying({AnimationOverlayType::BingoBallAwardedStream}); }));
  player->Watch(1);
  EXPECT_EQ(givenBack, 0);
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(1);
  EXPECT_GT(givenBack, 0);
  ExpectPlayable();
}

TEST_F(SpinGateTest, AGreatWinIsInTheBalanceAlsoWhenItsNewsComesToTheLobby) {
  OpenTheGame();
  server.DealNext({"huge win"});
  server.DamageNextAnswer("machine/spin");
  ASSERT_TRUE(player->Tap("Spin"));
  PressBackKey();
  ASSERT_TRUE(player->Tap("Accept"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > 100'000 && !InGame(); }));
  player->Watch(8);
  ExpectRightBalance();
  TakeLog();
}

// They hide the way home, which was locked for ever when they closed.
TEST_F(SpinGateTest, TheWayHomeIsOpenWhenTheLineWasLostOverTheRules) {
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Info"));
  player->Watch(1);
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  player->Watch(1);
  PressBackKey();
  GoHome();
}

// Others are told along with what has changed them, and are counted up with that.
TEST_F(SpinGateTest, ABalanceOrLevelThatComesByItselfIsSeen) {
  const auto give = [&](int level) {
    server.Give("Coins", 5000);
    Hear(fmt::format(
        R"({{"type": "UPDATE", "command": "BalanceUpdate", "data": {{"player": {{"coins": {}, "level": {}}}}}}})",
        server.Coins(), level));
    ExpectTheBalanceOfTheServer();
    EXPECT_EQ(TextOf("Level/Badge"), std::to_string(level));
  };
  CloseAllPopups();
  give(8);
  OpenTheGame();
  give(9);
  ASSERT_TRUE(player->Tap("Coins"));
  player->Watch(1);
  Hear(R"({"type": "UPDATE", "command": "BalanceUpdate", "data": {"player": {"level": 10}}})");
  player->Watch(4);
  PressBackKey();
  EXPECT_EQ(TextOf("Level/Badge"), "10") << "it came while the store was open";
}
