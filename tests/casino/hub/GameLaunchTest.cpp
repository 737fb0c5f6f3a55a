#include "FromJson.h"
#include "HubTest.h"
#include "casino/events/ClientEvents.h"
#include "casino/lobby/ICarouselController.h"
#include "casino/lobby/SlotItem.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "foundation/buttons/AnalyticButton.h"
#include "network/bundles/CasinoAssetBundleManager.h"

using namespace Vorq::Casino;
using Integration::IGameLayer;

// The way into a game and home again.
class GameLaunchTest : public HubTest {
 protected:
  static void Launch(const std::string& id) {
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(MakeCounted<LaunchGameEvent>(id), true);
  }
};

TEST_F(GameLaunchTest, TheBackKeyAsksFirst) {
  ASSERT_TRUE(player->Tap("TopHud(Clone)/Level"));
  PressBackKey();  // what drops down from there goes first
  EXPECT_EQ(Dialog(), DialogType::None);

  PressBackKey();
  Look("hub-back in lobby");
  EXPECT_EQ(Dialog(), DialogType::CloseApplicationPrompt);
  PressBackKey();
  EXPECT_EQ(Dialog(), DialogType::None);

  ASSERT_TRUE(TapTheGame());
  PressBackKey();  // while the game comes
  player->Tap("Cancel");
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(2);

  PressBackKey();
  Look("hub-back in game");
  EXPECT_EQ(Dialog(), DialogType::ReturnToLobbyPrompt);
  ASSERT_TRUE(player->Tap("Cancel"));
  player->Watch(1);
  ExpectPlayable();

  // Who leaves in mid-spin has won all the same.
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  PressBackKey();
  ASSERT_TRUE(State()->SpinActive());
  ASSERT_TRUE(player->Tap("Accept"));
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  PressBackKey();  // while the game goes
  if (Dialog() == DialogType::CloseApplicationPrompt) PressBackKey();
  ExpectRightBalance();
  ExpectPlayable();
}

TEST_F(GameLaunchTest, APromotedGameComesBehindItsSlate) {
  ASSERT_TRUE(player->Tap("New(Clone)"));
  EXPECT_TRUE(player->WaitFor("LoadingSlate_WelMarrow(Clone)"));
  EXPECT_TRUE(player->WaitUntil(InGame));
}

TEST_F(GameLaunchTest, AGameThatIsOnlyFetchedLeavesThePlayerInTheLobby) {
  ASSERT_TRUE(IGameLayer::Instance()->Preload("KlVnr_5R"));
  player->Watch(3);
  EXPECT_EQ(State()->CurrentScene(), ApplicationScene::Lobby);
  ExpectPlayable();
}

// Its picture was still on its way when another account signed in, which gets none of the wishes of the last one.
TEST_F(GameLaunchTest, NobodyWaitsForAGameThatIsNotWantedAnyMore) {
  Launch("KlVnr_5R");
  ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType("LaunchGame");
  player->Watch(3);
  EXPECT_FALSE(IGameLayer::Instance()->Loaded());
  ExpectPlayable();
}

TEST_F(GameLaunchTest, ALinkIsForgottenByWhoPlaysSomethingElse) {
  const auto followLink = [](const std::string& id) {
    Hear(R"({ "type": "EVENT", "command": "DeeplinkIntoLocation", "requestId": ")" + id +
         R"(", "data": { "action": "LaunchGame", "machineId": "KlVnr_5R" } })");
  };
  followLink("before");
  Launch("IvrKss_5R");
  followLink("meanwhile");
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(2);
  GoHome();
  player->Watch(3);
  EXPECT_FALSE(InGame()) << "it has carried him off";
}

TEST_F(GameLaunchTest, TheHomeButtonLeadsHomeOnce) {
  OpenTheGame();
  player->Tap("Home", 0.02f);
  player->Tap("Home", 0.02f);
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  player->Watch(2);
  Look("hub-home");
  ExpectPlayable();

  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  player->Tap("Home");
  player->Watch(5);
  ExpectRightBalance();
  ExpectPlayable();
}

TEST_F(GameLaunchTest, OfTwoTilesOneGameOpens) {
  const auto tiles = player->FindAll<SlotItem>();
  ASSERT_GE(tiles.size(), 2u);
  TapBoth(tiles[0]->Owner().name, tiles[1]->Owner().name);
  player->Watch(5);
  Look("hub-two tiles");
  player->Tap("Okay");
  player->Watch(2);
  ExpectPlayable();
}

// Nobody says the last word of a feature that has failed, or that the player has left.
TEST_F(GameLaunchTest, WhatAGameHasTakenComesBackWithTheDashAndWhenItGoes) {
  const auto isHomeOpen = [&] { return player->Find("Home")->Get<Foundation::AnalyticButton>()->EnabledState(); };
  const auto casino = Integration::ICasinoManager::Instance();
  OpenTheGame();
  casino->EnableCasinoHud(false, false);
  EXPECT_FALSE(isHomeOpen());
  Integration::CabinetInterface::ICabinetManager::Instance()->EnableDash(true);
  EXPECT_TRUE(isHomeOpen());

  casino->EnableCasinoHud(false, true);
  casino->AllowPopups(false, false);
  casino->EnableCoinMeterRollup(false);
  casino->WithholdCoinsFromPlayerBalance(500);
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  State()->SendReturnToLobbyNetworkRequest();
  EXPECT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)", 5)) << "it has waited for the game";
  player->Watch(1);
  player->Tap("Okay");
  ExpectRightBalance();
  ExpectPlayable();
  EXPECT_TRUE(isHomeOpen());
}

// Whatever becomes of the request to leave.
TEST_F(GameLaunchTest, TheWayHomeIsNeverLocked) {
  const std::pair<const char*, std::function<void()>> faults[] = {
      {"refused", [&] { server.RefuseNext("machine/exit"); }},
      {"answered with half a message", [&] { server.DamageNextAnswer("machine/exit"); }},
      {"lost with the line", [&] {
         const glm::vec2 home = PlaceOf("Home");
         Input::Press(0, home);
         Input::Release(0, home);
         ASSERT_TRUE(player->WaitUntil([] { return State()->ReturnToLobbyRequestOutbound(); }, 1));
         server.DropConnections();
       }}};
  for (const auto& [name, happen] : faults) {
    SCOPED_TRACE(name);
    OpenTheGame();
    happen();
    if (!State()->ReturnToLobbyRequestOutbound()) player->Tap("Home");
    ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }, 15));
    player->Watch(5);
    EXPECT_EQ(State()->CurrentScene(), ApplicationScene::Lobby);
    ExpectPlayable();
    GoHome();
    TakeLog();
  }
}

TEST_F(GameLaunchTest, TheWayHomeIsOpenEvenWhenTheServerNeverAnswers) {
  OpenTheGame();
  server.DamageNextAnswer("machine/exit");
  ASSERT_TRUE(player->Tap("Home"));
  const auto isOut = [&] {
    server.DamageNextAnswer("machine/exit");
    return !IGameLayer::Instance()->Loaded();
  };
  ASSERT_TRUE(player->WaitUntil(isOut, 20));
  player->Watch(2);
  EXPECT_FALSE(player->Find("Handle")) << "the column of the game has stayed";
  ExpectPlayable();
  EXPECT_NE(TakeLog(), "");
}

TEST_F(GameLaunchTest, AGameThatIsLockedCostsAnAdvert) {
  const auto tile = MakeCounted<CarouselItemData>(FromJson(
      R"({"id":"x","type":"PromoOpenToAll","assetId":"a/b",
          "data":{"sash":"EarlyAccessLocked","machines":["IvrKss_5R"]}})"));
  const auto adverts = IExternalServicesManager::Instance()->IntegratedAdsProxy();
  const auto offer = [&](const std::string& isOffered) {
    Hear(R"({"command":"IntegratedAdButton","data":{"buttonDetails":[{"advertisementId":"EarlyAccess","active":)" +
         isOffered + "}]}}");
  };
  offer("false");
  ICarouselController::Instance()->CarouselItemSelectEvent(tile);
  EXPECT_FALSE(adverts->IsPlaying()) << "there is none";
  offer("true");
  ICarouselController::Instance()->CarouselItemSelectEvent(tile);
  EXPECT_TRUE(adverts->IsPlaying());
  player->Watch(5);
  EXPECT_FALSE(InGame());
}

TEST_F(GameLaunchTest, AGameThatIsOpenToAllOpens) {
  ICarouselController::Instance()->CarouselItemSelectEvent(MakeCounted<CarouselItemData>(FromJson(
      R"({"id":"x","type":"PromoOpenToAll","assetId":"a/b","data":{"sash":"OpenToAll","machines":["KlVnr_5R"]}})")));
  EXPECT_TRUE(player->WaitUntil([] { return InGame(); }));
  EXPECT_EQ(IGameLayer::Instance()->GameName(), "KlVnr_5R");
}

// The classic room has the one game, too, and that for high rollers the other, but not for him yet.
TEST_F(GameLaunchTest, TheWayBackLeadsIntoAnOpenRoom) {
  for (const char* game : {"TrpOstrano7", "KlVnr_5R"}) {
    ASSERT_TRUE(player->Tap("HighLimit"));
    player->Watch(1);
    Launch(game);
    ASSERT_TRUE(player->WaitUntil([] { return InGame(); }));
    EXPECT_EQ(Integration::ICasinoManager::Instance()->CurrentRoomId(), "lobby") << game;
    player->Watch(2);
    GoHome();
  }
  Hear(R"({"command": "CarouselUpdate", "data": {"assetId": "casino_carousel/Carousel", "rooms": [
           {"type": "lobby", "assetId": "casino_carousel/Room_Lobby", "slots": [{"type": "Slot", "id": "TrpOstrano7",
            "assetId": "casino_games_trpostrano7/Carousel_Game_TrpOstrano7", "data": {"state": "Playable"}}]},
           {"type": "high_roller", "assetId": "casino_carousel/Room_HighLimit"}]}})");
  ASSERT_TRUE(player->Tap("HighLimit"));
  player->Watch(1);
  Launch("TrpOstrano7");
  EXPECT_TRUE(player->WaitUntil([] { return Integration::ICasinoManager::Instance()->CurrentRoomId() == "lobby"; }))
      << "the casino has no classic room";
}

TEST_F(GameLaunchTest, ATournamentMayRest) {
  const auto tile = MakeCounted<CarouselTournamentSelectItemData>(
      FromJson(R"({"id":"x","type":"TournamentSlot","assetId":"a/b","data":{"state":"UnderMaintenance"}})"));
  ICarouselController::Instance()->CarouselItemSelectEvent(tile);
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)", 5));
  EXPECT_NE(TextOf("Popup_UnderMaintenance(Clone)/Panel/Message"), "") << "the server may not say why";
}

// What is shown beside the games never arrives, and neither does any game's own loading screen.
class MissingBundles : public Vorq::Network::CasinoAssetBundleManager {
 public:
  bool RequiredInGameAssetsLoaded() const override { return false; }
  bool CheckBundleForPrefabPresence(const std::string&, const std::string&) const override { return false; }
};

TEST_F(GameLaunchTest, AGameOpensWithoutWhatIsMissing) {
  Integration::ICasinoAssetBundleManager::Use<MissingBundles>();
  ASSERT_TRUE(TapTheGame());
  player->Watch(1);
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(3);
  Look("hub-popup since loading");
  ASSERT_TRUE(player->Tap("Okay")) << "the popup has not been read yet";
  player->Watch(1);
  ExpectPlayable();
  Kill();
  TakeLog();  // the lobby misses its bundles, which came after it and go before it
}

TEST_F(GameLaunchTest, AGameThatFailsInsideAnotherLeadsToTheLobby) {
  OpenTheGame();
  server.RefuseNext("machine/info");
  Launch("IvrKss_5R");
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::GameLoadFailed; }));
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(3);
  TakeLog();
  Look("hub-lobby after a failure");
  ExpectPlayable();
}

// A link or an offer may ask for a game at any time.
TEST_F(GameLaunchTest, AGameCanBeOpenedWhileAnotherLeaves) {
  OpenTheGame();
  const glm::vec2 home = PlaceOf("Home");
  Input::Press(0, home);
  Input::Release(0, home);
  ASSERT_TRUE(player->WaitUntil([] { return State()->ReturnToLobbyRequestOutbound(); }, 1));
  Launch("IvrKss_5R");
  Launch("IvrKss_5R");
  player->Frame();
  Launch("IvrKss_5R");
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(3);
  Look("hub-again");
  EXPECT_EQ(Dialog(), DialogType::None);
  ExpectPlayable();

  Launch("IvrKss_5R");  // from the game itself
  player->Watch(0.2f);
  Look("hub-slate");
  player->Watch(1);
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(3);
  ExpectPlayable();
}

// The server takes its time to let him out, and he is quick with his answer.
TEST_F(GameLaunchTest, AfterAFailedSpinTheSameGameOpensAgain) {
  for (const char* id : {"ZnKra_5R", "IvrKss_5R"}) {
    if (InGame()) GoHome();
    Launch(id);
    ASSERT_TRUE(player->WaitUntil(InGame));
    player->Watch(2);
  }
  server.RefuseNext("machine/spin");
  server.DamageNextAnswer("machine/exit");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::GameSpinError; }));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }, 10));
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(2);
  EXPECT_EQ(IGameLayer::Instance()->GameName(), "IvrKss_5R");
  ExpectPlayable();
  TakeLog();
}

TEST_F(GameLaunchTest, PresentsThatArriveMeanwhileAreSeenInTheGame) {
  ASSERT_TRUE(TapTheGame());
  player->Watch(0.5f);
  Hear(R"({"command": "TriggerAwardSequencePresentationEvent", "type": "EVENT", "requestId": "present",
           "data": {"deliverables": [{"type": "PetFood", "amount": 1}]}})");
  ASSERT_TRUE(player->WaitFor("ItemCelebration_PetFood(Clone)"));
  EXPECT_TRUE(InGame());
  player->Watch(4);
  EXPECT_FALSE(Integration::ICasinoManager::Instance()->PopupActive()) << "they go by themselves";
  ExpectPlayable();
}

TEST_F(GameLaunchTest, AQuestionThatArrivesMeanwhileCanBeAnswered) {
  ASSERT_TRUE(TapTheGame());
  player->Watch(0.5f);
  Hear(R"({"command": "TriggerAccountManagementScreenEvent", "type": "EVENT", "requestId": "question",
           "data": {"popupType": "EmailSignUp", "isCancelAllowed": true}})");
  ASSERT_TRUE(player->WaitFor("SignUp"));
  player->Watch(2);
  Look("hub-question in game");
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(3);
  EXPECT_FALSE(Integration::ICasinoManager::Instance()->PopupActive());
  ExpectPlayable();
}

TEST_F(GameLaunchTest, ALinkThatBringsNothingKeepsNobodyFromPlaying) {
  OpenTheGame();
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
      MakeCounted<TriggerUnderMaintenanceEvent>("One moment, please."), true);
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)"));
  Hear(R"({"command": "PromoLinkError", "type": "EVENT", "requestId": "link", "data": {"type": "Expired"}})");
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Okay"));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::PromoLinkExpired; }));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  player->Watch(1);
  ExpectPlayable();
}

// Auto-play goes on afterwards.
TEST_F(GameLaunchTest, WhoReadsTheWordOnALinkPaysForNoSpinMeanwhile) {
  OpenTheGame();
  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  Hear(R"({"command": "PromoLinkError", "type": "EVENT", "requestId": "link", "data": {"type": "Expired"}})");
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::PromoLinkExpired; }));
  const std::int64_t coins = server.Coins();
  player->Watch(10);
  EXPECT_EQ(server.Coins(), coins);
  ASSERT_TRUE(player->Tap("Accept"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() < coins; }));
  player->Watch(0.5f);
  EXPECT_EQ(server.Coins(), coins - bet);
}

TEST_F(GameLaunchTest, PresentsThatArriveWithTheAppAreSeenInTheLobby) {
  Quit();
  Start();
  ASSERT_TRUE(player->WaitUntil([] { return Player() && !Player()->AccountId().empty(); }));
  ASSERT_TRUE(player->Find("LoadingScreen"));
  Hear(R"({"command": "TriggerAwardSequencePresentationEvent", "type": "EVENT", "requestId": "present",
           "data": {"deliverables": [{"type": "PetFood", "amount": 1}]}})");
  ASSERT_TRUE(player->WaitFor("ItemCelebration_PetFood(Clone)"));
  EXPECT_FALSE(player->Find("LoadingScreen"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("ItemCelebration_PetFood(Clone)"); }, 5));
}
