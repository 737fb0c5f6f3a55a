#include "FromJson.h"
#include "HubTest.h"
#include "casino/dialogs/GenericDialog.h"
#include "casino/lobby/ICarouselModel.h"
#include "integration/INetworkManager.h"

using namespace Vorq::Casino;
using Integration::IGameLayer;

// The server sends the player away, at some places of the way. The player hears why, and can play on.
class SessionEndTest : public HubTest, public testing::WithParamInterface<const char*> {
 protected:
  void GetSentAway(const std::string& place) {
    SCOPED_TRACE(place);
    if (place == "in a game") server.DistortNext(GetParam(), "data", "null");  // the name says it, too
    server.EndSessions(GetParam());
    const std::map<std::string, DialogType> dialogs = {{"IdleError", DialogType::ErrorConnectionTimeout},
                                                       {"ConcurrencyError", DialogType::ErrorConcurrency}};
    if (const auto dialog = dialogs.find(GetParam()); dialog != dialogs.end()) {
      ASSERT_TRUE(player->WaitUntil([&] { return Dialog() == dialog->second; }, 5));
      player->Watch(2);
      EXPECT_EQ(Dialog(), dialog->second) << "it waits for the player";
      EXPECT_FALSE(State()->CurrentScene() == ApplicationScene::Game);
      Look("hub-" + place + " " + GetParam());
      ASSERT_TRUE(player->Tap("Accept"));
    }
    player->Watch(0.2f);
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None && !IGameLayer::Instance()->Loading(); }));
    player->Watch(2);
    ExpectRightBalance();
    ExpectPlayable();
  }
};

INSTANTIATE_TEST_SUITE_P(, SessionEndTest, testing::Values("IdleError", "ConcurrencyError", "ForcedToLobby"),
                         [](const auto& test) { return std::string(test.param); });

TEST_P(SessionEndTest, LeavesAnAppThatCanBePlayed) {
  GetSentAway("in the lobby");
  GoHome();
  server.SetSilent(true);
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitUntil([] { return IGameLayer::Instance()->Loading(); }));
  player->Watch(0.5f);
  server.SetSilent(false);
  GetSentAway("while a game loads");
  GetSentAway("in a game");
  if (!InGame()) OpenTheGame();
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(State()->SpinActive());
  GetSentAway("in mid-spin");
}

// Its machine is open, and only a part of its scenes is still to come.
TEST_P(SessionEndTest, OpensNoGameWhoseMachineItHasClosed) {
  const auto isAlmostThere = [] {
    return State()->CurrentScene() == ApplicationScene::Game && IGameLayer::Instance()->Loading();
  };
  ASSERT_TRUE(TapTheGame("TrpOstrano7"));
  ASSERT_TRUE(player->WaitUntil(isAlmostThere, 5));
  GetSentAway("when a game is almost there");
}

class ConnectionErrorsTest : public HubTest {};

TEST_F(ConnectionErrorsTest, ASessionIsOverAlsoWhenTheServerSaysNoMoreThanThat) {
  Hear(R"({"type": "EVENT", "command": "IdleError"})");
  EXPECT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::ErrorConnectionTimeout; }, 5));
}

// What says why is damaged, and with it the button that leads back.
TEST_F(ConnectionErrorsTest, WhoCannotBeToldThatHisSessionIsOverComesBackByHimself) {
  const auto dialog = Bundle::Loaded("casino_dialogs")->Template("Dialog_Message_ReconnectConcurrency");
  dialog->Get<GenericDialog>()->Destroy();
  player->Frame();
  server.EndSessions("ConcurrencyError");
  player->Watch(2);
  EXPECT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }, 10));
  ExpectPlayable();
  EXPECT_NE(TakeLog(), "");
}

TEST_F(ConnectionErrorsTest, WhoCannotBeToldThatAnAnswerWasLostPlaysOn) {
  Bundle::Loaded("casino_dialogs")->Template("Dialog_Message_AnswerLost")->Get<GenericDialog>()->Destroy();
  player->Frame();
  ICasinoModel::Instance()->NetworkDataErrorEvent(
      FromJson(R"({"command": "gift/send", "success": false, "data": {"error": "AnswerLost"}})"));
  ExpectPlayable();
  EXPECT_NE(TakeLog(), "");
}

// While the player was away, nobody could tell him that it is open again.
TEST_F(ConnectionErrorsTest, AGameThatWasClosedIsOpenWhenThePlayerComesBack) {
  const auto game = [] { return ICasinoModel::Instance()->CarouselModel()->FindGame("IvrKss_5R"); };
  game()->State = CarouselLockableItemData::StateUnderMaintenance;
  server.EndSessions("IdleError");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Tap("Accept"); }));
  EXPECT_TRUE(player->WaitUntil([&] { return game()->State == CarouselLockableItemData::StatePlayable; }, 10));
  ExpectPlayable();
}

// It was to count the coins at its end. That end never comes.
TEST_F(ConnectionErrorsTest, FreeGamesThatAreBrokenOffLeaveTheBalanceToTheCasino) {
  OpenTheGame("ZnKra_5R");
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  const std::int64_t before = server.Coins();
  ASSERT_TRUE(player->WaitUntil(
      [&] { return State()->GameSuppressingCoinMeterRollups() && server.Coins() > before + 100; }, 60));
  server.EndSessions("ForcedToLobby");
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  player->Watch(3);
  ExpectRightBalance();
  Look("hub-free games broken off");
}

// The free games wait for him in their own game. Any other is his, with the way out.
TEST_F(ConnectionErrorsTest, WhoIsSentAwayFromFreeGamesMayLeaveTheNextGame) {
  OpenTheGame();
  Spin("loss");
  GoHome();
  OpenTheGame("ZnKra_5R");
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([] { return State()->CurrentGameState().NextScene == GameScene::BonusGame; }));
  server.EndSessions("ForcedToLobby");
  ASSERT_TRUE(player->WaitUntil([] { return !InGame(); }));
  player->Watch(2);
  OpenTheGame();
  GoHome();
}

// Nothing but the dialog tells of it, and the game goes on behind it.
TEST_F(ConnectionErrorsTest, ALostLineIsSeenUntilItStandsAgain) {
  OpenTheGame();
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  EXPECT_TRUE(InGame());
  player->Watch(1);
  ExpectPlayable();
}

// A game that was loading fails with the line. Once the player has read that, he sees what he waits for.
TEST_F(ConnectionErrorsTest, ALostLineIsStillSeenAfterAnotherDialog) {
  server.SetSilent(true);
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
  IDialogController::Instance()->ShowDialog(DialogType::GameLoadFailed);
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(2);
  EXPECT_EQ(Dialog(), DialogType::Reconnecting);
  server.SetSilent(false);
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  player->Watch(1);

  IDialogController::Instance()->ShowDialog(DialogType::GameLoadFailed);
  player->Watch(1);
  server.DropConnections();
  player->Watch(4);
  EXPECT_EQ(Dialog(), DialogType::GameLoadFailed) << "the line is back before he has read it";
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  ExpectPlayable();
}

// It has started anew, or the time has run out. The player comes in as at the start of the app.
TEST_F(ConnectionErrorsTest, AServerThatNoLongerKnowsTheSessionLetsThePlayerInAgain) {
  const std::vector<std::string> refusals[] = {
      {"account/authenticate"},
      {"account/authenticate", "account/login/auto"},
      {"account/authenticate", "account/login/auto", "account/login/guest"},
  };
  for (const auto& refused : refusals) {
    for (const bool inGame : {false, true}) {
      SCOPED_TRACE(refused.back() + (inGame ? " in a game" : " in the lobby"));
      if (inGame && !InGame()) OpenTheGame();
      for (const std::string& command : refused) server.RefuseNext(command);
      server.DropConnections();
      ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
      if (refused.size() == 3) {
        ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::ErrorGeneric; }, 5)) << "nobody gets in";
        player->Watch(1);
        Look("hub-no way in");
        ASSERT_TRUE(player->Tap("Accept"));
      }
      ASSERT_TRUE(
          player->WaitUntil([] { return Dialog() == DialogType::None && !IGameLayer::Instance()->Unloading(); }));
      player->Watch(2);
      ExpectPlayable();
      GoHome();
    }
  }
}

// What the player is given is shown for a moment. The end of the session cuts that short.
TEST_F(ConnectionErrorsTest, NothingStaysOnTheScreenWhenTheSessionEnds) {
  for (const std::string kind : {"PetFood", "Diamonds"}) {
    SCOPED_TRACE(kind);
    Hear(R"({"command": "TriggerAwardSequencePresentationEvent", "type": "EVENT", "requestId": ")" + kind +
         R"(", "data": {"deliverables": [{"type": ")" + kind + R"(", "amount": 1}]}})");
    ASSERT_TRUE(player->WaitFor("ItemCelebration_" + kind + "(Clone)"));
    player->Watch(0.5f);
    server.EndSessions();
    ASSERT_TRUE(player->WaitFor("Accept"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Accept"));
    EXPECT_TRUE(player->WaitUntil(
        [] { return !Integration::ICasinoManager::Instance()->PopupActive() && Dialog() == DialogType::None; }, 10));
  }
}

// The server wants a bundle to be there first, and its download fails again and again.
TEST_F(ConnectionErrorsTest, ABundleThatCannotBeHadDoesNotStopTheCasino) {
  static constexpr char bundle[] = "game_klvnr_5r";
  const auto wait = [&](const std::function<bool()>& seen) {
    return player->WaitUntil([&] {
      server.FailNextDownload(bundle);
      return seen();
    });
  };
  OpenTheGame();
  server.FailNextDownload(bundle);
  const auto line = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  line->ServerMessageEvent(FromJson(
      R"({"command": "PreloadAssets", "requestId": "x",
          "data": {"assetIds": ["game_klvnr_5r"], "immediateLoad": false}})"));
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(wait([] { return !State()->SpinActive(); }));
  EXPECT_NE(Player()->CoinBalance(), server.Coins()) << "the news is held back";
  EXPECT_TRUE(wait([&] { return Player()->CoinBalance() == server.Coins(); }));
  ExpectRightBalance();
  EXPECT_NE(TakeLog().find("wait no longer for game_klvnr_5r"), std::string::npos);
  GoHome();
  ExpectPlayable();
  TakeLog();  // the bundle is still missing
}

// Its pictures cannot be had, and it is passed over.
TEST_F(ConnectionErrorsTest, NewsThatCannotBeShownHoldUpNoOthers) {
  CloseAllPopups();
  static constexpr char bundle[] = "game_klvnr_5r";
  server.FailNextDownload(bundle);
  Hear(R"({"command": "TriggerUserMessagePopup", "type": "EVENT", "requestId": "1",
           "data": {"assetId": "game_klvnr_5r/Message"}})");
  Hear(R"({"command": "TriggerOnboardingPopup", "type": "EVENT", "requestId": "2", "data": {"type": "CasinoHost"}})");
  EXPECT_TRUE(player->WaitUntil([&] {
    server.FailNextDownload(bundle);
    return player->Find("Popup_Onboarding_CasinoHost(Clone)") != nullptr;
  }));
  EXPECT_NE(TakeLog().find("Passing over the event TriggerUserMessagePopup"), std::string::npos);
  CloseAllPopups();
  server.FailNextDownload("");
  ExpectPlayable();
  TakeLog();  // the bundle is still missing
}

// The player was a moment too early, by the server's clock.
TEST_F(ConnectionErrorsTest, ARefusedBonusLeavesTheLobbyOpen) {
  const std::string button = "Footer_PeriodicBonus(Clone)";
  server.RefuseNext("minigame/play/HourlyBonusMinigame");
  ASSERT_TRUE(player->Tap(button));
  player->Watch(2);
  EXPECT_EQ(server.Coins(), 100'000);
  EXPECT_EQ(player->Find(button + "/Coins")->Get<Label>()->text, "2,500");
  ASSERT_TRUE(player->Tap(button));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() > 100'000; }, 3)) << "it can be asked again";
  player->Watch(2);
  OpenTheGame();
}
