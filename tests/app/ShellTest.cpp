#include <fmt/format.h>

#include <set>

#include "AppTest.h"
#include "FromJson.h"
#include "casino/lobby/ICarouselController.h"
#include "casino/lobby/SlotItem.h"
#include "casino/lobby/promos/RotatingPromoItemContainer.h"
#include "casino/model/features/IPetModel.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/math/Random.h"
#include "integration/INetworkManager.h"
#include "platform/services/local/LocalRewardedAds.h"

using namespace Vorq::Casino;

namespace {

// What stands around the games: promotions, the footer, the bar.
class ShellTest : public AppTest {
 protected:
  void Open() {
    Start();
    EnterTheLobby();
    player->Watch(1);
  }
  // The promotion that the player sees.
  PromoItem* Promotion() {
    for (auto* const promotion : world->Root().AllBelow<PromoItem>()) return promotion;
    return nullptr;
  }
  // From now on until the app is closed.
  void LetFilmsPay() {
    Platform::LocalRewardedAds::tellServer = [this](const std::string& placement, const auto& parameters) {
      server.AdWatched(placement, parameters.at("machineId"));
    };
  }
  std::string StateOf(const std::string& game) {
    const auto tile = player->Find("Carousel_Game_" + game + "(Clone)");
    return tile ? tile->Get<SlotItem>()->CarouselItemData().As<CarouselSlotItemData>()->State : "";
  }
  static void Receive(const std::string& command, int id, const std::string& data) {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(fmt::format(
        R"({{"command": "{}", "type": "EVENT", "requestId": "test-{}", "passThrough": "test-{}", "data": {}}})",
        command, id, id, data)));
  }
};

}  // namespace

TEST_F(ShellTest, PromotionsTakeTurnsAndLeadIntoTheirGames) {
  Open();
  ASSERT_TRUE(player->WaitUntil([&] { return Promotion() != nullptr; }));
  std::vector<std::string> seen;
  for (int i = 0; i < 3; ++i) {
    ASSERT_TRUE(Promotion());
    seen.push_back(Promotion()->Id());
    Look("promotion " + std::to_string(i));
    const std::string id = seen.back();
    EXPECT_TRUE(player->WaitUntil([&] { return Promotion() && Promotion()->Id() != id; }, 10)) << id << " stays";
    player->Watch(1);
  }
  EXPECT_EQ(seen, (std::vector<std::string>{"WelMarrow", "PrlTde_5R", "Connect"}));
  const std::string name = Promotion()->Owner().name;
  ASSERT_TRUE(player->Tap(name));
  EXPECT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
}

TEST_F(ShellTest, FreeCoinsWaitInTheFooter) {
  asksForPayment = true;
  Open();
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(  // as from the second day on
      R"({"command": "StoreInventoryUpdate", "type": "UPDATE", "data": {"hourlyBonus": {
            "id": "bonus_now", "productId": "bonus_now", "storeId": "practice.bonus", "deliverables": {"Coins": {"amount": 30000}},
            "priceList": {"USD": {"currency": "USD", "amount": "$0.99"}}}}})"));
  const std::int64_t coins = server.Coins();
  server.SetSilent(true);
  ASSERT_TRUE(player->Tap("Footer_PeriodicBonus(Clone)"));
  EXPECT_EQ(player->Find("Footer_PeriodicBonus(Clone)/Coins")->Get<Label>()->text, "...") << "he sees that they come";
  server.SetSilent(false);
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 2500; }, 5));
  // The answer got lost. Asked again, the server refuses, and tells how things stand.
  EXPECT_TRUE(player->WaitUntil([&] { return Player()->CoinBalance() == server.Coins(); }, 30));
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(TextOf("Footer_PeriodicBonus(Clone)/Price"), "<sprite name=\"USD\">$0.99");
  player->Watch(1);
  player->Tap("Footer_PeriodicBonus(Clone)");
  ASSERT_TRUE(player->WaitFor("Sheet")) << "it has to fill up again. More costs money";
  ASSERT_TRUE(player->Tap("Cancel"));
  player->Watch(1);
  EXPECT_EQ(server.Coins(), coins + 2500);
  Look("footer");
  server.PassTime(30 * 60);
  player->Watch(2);
  player->Tap("Footer_PeriodicBonus(Clone)");
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 5000; }, 5));
  player->Watch(0.3f);
  player->Tap("Footer_PeriodicBonus(Clone)");
  EXPECT_FALSE(player->WaitFor("Sheet", 1)) << "who taps twice on free coins doesn't want to buy any";
  ASSERT_TRUE(player->WaitFor("Popup_PeriodicBonus_Kerfluffle(Clone)"));
  player->Watch(1);
  Look("more than free coins");
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(4);
  ExpectTheBalanceOfTheServer();
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "StoreInventoryUpdate", "data": {"clearData": true}})"));
  player->Watch(0.5f);
  EXPECT_FALSE(player->Find("Footer_PeriodicBonus(Clone)/Price")) << "there is no more to be had";
  server.PassTime(4 * 60 * 60);
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Footer_PeriodicBonus(Clone)"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 5000 + 15000; }, 5));
}

// However he has come upon it.
TEST_F(ShellTest, WhoPaysReadsForWhatAndHowMuch) {
  asksForPayment = true;
  Open();
  OpenTheGame();
  Receive("BigWinEvent", 1, R"({"type": "ColossalWinEvent", "amountWon": 3000, "powerUp": {
      "assetId": "casino_winevents/PowerUp", "product": {"id": "deal", "productId": "deal", "storeId": "practice.deal",
      "priceList": {"USD": {"currency": "USD", "amount": "$4.99"}}, "deliverables": {"Coins": {"amount": 180000}}}}})");
  const std::string offer = "WinEvent_ColossalWin(Clone)/More";
  ASSERT_TRUE(player->WaitFor(offer));
  player->Watch(2);
  ASSERT_TRUE(player->Tap(offer + "/Button"));
  ASSERT_TRUE(player->WaitFor("Sheet"));
  EXPECT_EQ(TextOf("Sheet/Panel/Product") + " for " + TextOf("Sheet/Panel/Price"), "180,000 Coins for $4.99");
}

// The server tells once more of a win that was never acknowledged. It is praised in the next game.
TEST_F(ShellTest, AWinToldInTheLobbyIsInTheBalance) {
  Open();
  const std::string win =
      R"({"type": "GreatWinEvent", "amountWon": 3000, "byTrigger": {"GRAND": {"GRAND": {"amount": 500}}}})";
  Receive("BigWinEvent", 1, win);
  Receive("ProgressiveJackpotHit", 2, win);
  EXPECT_EQ(ICasinoModel::Instance()->GetVisibleCoinBalance(), server.Coins());
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitFor("WinEvent_GreatWin(Clone)"));
  ExpectTheBalanceOfTheServer();
}

TEST_F(ShellTest, AnHourOfDoubleExperienceBeginsAndEnds) {
  Open();
  OpenTheGame();
  const auto isShown = [&] {
    SceneObject* const bar = player->Find("DoubleXp");
    return bar && bar->Child("Bar")->ActiveInScene();
  };
  EXPECT_FALSE(isShown());
  Spin("loss");
  EXPECT_TRUE(player->WaitUntil(isShown, 3));
  Look("double experience");
  server.PassTime(60 * 60);
  Spin("loss");  // the answer tells the time
  EXPECT_TRUE(player->WaitUntil([&] { return !isShown(); }, 12)) << "when he has read so";
  Look("double experience ends");
}

TEST_F(ShellTest, TheRoomsAreShownToWhoHasBeenHereForAWhile) {
  Open();
  server.Give("PlayerLevel", 1);
  Quit();
  Start();
  EnterTheLobby();
  server.PassTime(4);
  const auto isAsked = [&] { return player->Find("ShowRooms") || (player->Tap("Close") && false); };
  ASSERT_TRUE(player->WaitUntil(isAsked, 30, 1)) << "after other news";
  player->Watch(1);
  Look("tutorial 1");
  Screen::Set({844, 390});
  player->Watch(0.5f);
  Look("tutorial on a phone");
  SceneObject& question = *player->Find("Question");
  const auto heightOf = [](SceneObject& view) { return view.EnsureRect().WorldRect().Size().y; };
  EXPECT_NEAR(heightOf(question) / heightOf(*question.Parent()), 400 / 750.0, 0.01);
  ASSERT_TRUE(player->Tap("ShowRooms"));
  for (int step = 2; step <= 5; ++step) {
    player->Watch(1);
    Look("tutorial " + std::to_string(step));
    if (step == 3) server.Give("GameUnlock", 1);  // the lobby changes meanwhile
    player->Watch(0.5f);
    ASSERT_TRUE(player->Tap("Next")) << step;
  }
  player->Watch(1);
  EXPECT_TRUE(player->Tap("Settings")) << "the lobby is the player's again";
  Quit();
  Start();
  EnterTheLobby();
  server.PassTime(4);
  player->Watch(2);
  EXPECT_FALSE(player->Find("ShowRooms")) << "once is enough";
}

// His last spin had failed, and he tries the game again while the server has the rooms shown.
TEST_F(ShellTest, AGameMayOpenDuringTheWalkThroughTheRooms) {
  const std::string game = "UmbrvXlo";
  Open();
  server.Give("PlayerLevel", 5);
  CloseAllPopups();
  ICarouselController::Instance()->MoveTo(game, false);
  OpenTheGame(game);
  server.RefuseNext("machine/spin");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Dialog_Failure_Refresh(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  Receive("TriggerRoomsTutorial", 1, "{}");
  ASSERT_TRUE(player->WaitFor("ShowRooms", 1));
  ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  player->Watch(3);
  Receive("BigWinEvent", 2, R"({"type": "BigWinEvent", "amountWon": 100})");
  ASSERT_TRUE(player->WaitFor("WinEvent_BigWin(Clone)", 3)) << "news of the game come as usual";
  player->Watch(4);
  ASSERT_TRUE(player->Tap("CollectWin"));
  player->Watch(1);
  Spin("loss");
  ASSERT_TRUE(player->Tap("Home"));
  ASSERT_TRUE(player->WaitFor("ShowRooms")) << "the walk goes on in the lobby";
  player->Watch(1);
  ASSERT_TRUE(player->Tap("NotNow"));
  player->Watch(2);
  EXPECT_TRUE(player->Tap("Settings")) << "the lobby is the player's again";
}

TEST_F(ShellTest, WhoEndsTheWalkThroughTheRoomsIsBackInTheLobby) {
  Open();
  Receive("TriggerRoomsTutorial", 1, "{}");
  ASSERT_TRUE(player->WaitFor("ShowRooms"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("ShowRooms"));
  const auto isShown = [&] {
    player->Tap("Next");
    return Integration::ICasinoManager::Instance()->CurrentRoomId() == "classic";
  };
  ASSERT_TRUE(player->WaitUntil(isShown, 10, 1.5f)) << "it is still closed to him";
  player->GoBack();
  player->Watch(2);
  EXPECT_EQ(Integration::ICasinoManager::Instance()->CurrentRoomId(), "lobby");
  EXPECT_TRUE(TapTheGame());
}

// Else it was presented when the player had long gone on to another, in the middle of his purchases.
TEST_F(ShellTest, ANewPetIsOldNewsAfterTheWalkThroughTheRooms) {
  Open();
  Receive("TriggerPetUnlocked", 1, "{}");
  Receive("TriggerRoomsTutorial", 2, "{}");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_AdditionalPet(Clone)"));
  player->Watch(1);
  CloseAllPopups();
  player->Watch(2);
  EXPECT_FALSE(ICasinoModel::Instance()->PetModel()->PetUnlockPresentationQueued());
}

// All that the server may want to be presented.
static const std::vector<std::string> serverEvents = {"AccountMergeReward",
                                                      "BigWinEvent",
                                                      "CardCollectExpirationPopup",
                                                      "CardCollectFeatureUnlocked",
                                                      "CardCollectPendingAlbumReward",
                                                      "CardCollectPendingSetReward",
                                                      "CardCollectPromoActivatedEvent",
                                                      "CardCollectPromoInfoPopup",
                                                      "EmailVerified",
                                                      "GameUnlocked",
                                                      "IntegratedAdReward",
                                                      "NewStoreSectionLevel",
                                                      "PopupOpenToAllPromo",
                                                      "PrivacyPopupEvent",
                                                      "ProgressiveJackpotHit",
                                                      "PromoLinkClaimed",
                                                      "PurchaseHourlyBonus",
                                                      "PurchasePiggyBank",
                                                      "PushNotificationsEnableInstructions",
                                                      "ReferralRewardClaimed",
                                                      "ReferralRewardPopup",
                                                      "RetentionIncentivePopup",
                                                      "RoomUnlocked",
                                                      "TaskSetKeepTheStreak",
                                                      "TaskSetPopup",
                                                      "TournamentUnlocked",
                                                      "TriggerAccountManagementScreenEvent",
                                                      "TriggerBigWinPromoActivate",
                                                      "TriggerBigWinPromoInfoPopup",
                                                      "TriggerBigWinPromoReward",
                                                      "TriggerBonusGamePowerUp",
                                                      "TriggerCommunityOutreachPopup",
                                                      "TriggerDailyBonus",
                                                      "TriggerDailyBonusPurchase",
                                                      "TriggerDealPopup",
                                                      "TriggerDiamondOnboarding",
                                                      "TriggerDoubleXpZandorActivate",
                                                      "TriggerDoubleXpZandorSaleInfoPopup",
                                                      "TriggerIdfaOptInPopup",
                                                      "TriggerMarketingPopup",
                                                      "TriggerOnboardingEconomyUpdatePopup",
                                                      "TriggerOnboardingPopup",
                                                      "TriggerPetFeatureUnlocked",
                                                      "TriggerPetResourceAllocation",
                                                      "TriggerPetSaleAwardPopup",
                                                      "TriggerPetUnlocked",
                                                      "TriggerPiggyBankPopup",
                                                      "TriggerProgressiveBetSelectorPopup",
                                                      "TriggerPromoBOGOInfoPopup",
                                                      "TriggerPromoBOGOPurchasePopup",
                                                      "TriggerPromoBOGORewardPopup",
                                                      "TriggerPromoGoodieBagActivate",
                                                      "TriggerPromoGoodieBagInfoPopup",
                                                      "TriggerPromoGoodieBagReward",
                                                      "TriggerPromoSaleInfoPopup",
                                                      "TriggerPromoSpinToWinProgressPopup",
                                                      "TriggerPromoSpinToWinRewardPopup",
                                                      "TriggerPromoVimbletonInfoPopup",
                                                      "TriggerPromoZubberLuneInfoPopup",
                                                      "TriggerReferralCodePopup",
                                                      "TriggerSalePopup",
                                                      "TriggerStickerCardPopup",
                                                      "TriggerSuperBetActive",
                                                      "TriggerTazzleBingoBallsAddedPopup",
                                                      "TriggerTazzleBingoUnlocked",
                                                      "TriggerUserMessagePopup",
                                                      "TriggerUserProfilePopup",
                                                      "VIPLevelUp",
                                                      "WelcomeBonusPromo"};

TEST_F(ShellTest, ADeviceThatKeepsNothingSaysSoOnce) {
  std::filesystem::create_directories(folder.path / "login/in-its-place");
  Open();
  const std::string notice = "Popup_NothingIsKept(Clone)";
  ASSERT_TRUE(CloseUntil(notice));
  player->Watch(1);
  State()->PurchaseSuccessEvent(ProductCurrencyType::USD);  // paid on the last visit
  EXPECT_TRUE(player->WaitFor("Dialog_Success_Purchase(Clone)"));
  player->Watch(5);
  Look("nothing is kept");
  ASSERT_TRUE(player->Tap("Okay"));
  CloseAllPopups();
  OpenTheGame();
  Spin("loss");
  EXPECT_FALSE(player->Find(notice));
  EXPECT_NE(TakeLog().find("cannot be written"), std::string::npos);
}

// Ten of each, in any order, half of them during a game. The player closes what he is shown, on a slow device.
TEST_F(ShellTest, NoEventOfTheServerStopsTheCasino) {
  Open();
  player.emplace(*world, 0.1f);
  std::vector<std::string> all;
  for (int i = 0; i < 5; ++i) all.insert(all.end(), serverEvents.begin(), serverEvents.end());
  Random random(7);
  int id = 0;
  for (const bool isInGame : {false, true}) {
    if (isInGame) OpenTheGame();
    random.Shuffle(all);
    const int first = id + 1;
    for (const std::string& command : all) {
      const bool hasView = random.Value() < 0.02f;
      Receive(command, ++id,
              hasView ? R"({"assetId": "casino_carousel/Popup_UnderMaintenance"})"
                      : R"({"assetId": "casino_nowhere/Popup"})");
    }
    const auto isQuiet = [] {
      return !Integration::ICasinoManager::Instance()->PopupActive() &&
             !ICasinoModel::Instance()->EventQueueModel()->NextEventIsPopup();
    };
    int shown = 0;
    for (; !isQuiet() && shown < 600; ++shown) {
      for (const char* way : {"Skip", "Close", "Button", "Okay", "Accept", "Cancel", "CollectWin"}) player->TapTop(way);
      player->Watch(0.5f);
    }
    EXPECT_GT(shown, 3);
    EXPECT_NE(TakeLog(), "") << "what cannot be shown is passed over with a word";
    TakeCaught();  // most events lack what they should tell
    if (!isQuiet()) Look("an event that stays");
    EXPECT_TRUE(isQuiet());
    for (int event = first; event <= id; ++event) {
      EXPECT_LE(server.Acknowledged("test-" + std::to_string(event)), 1) << all[static_cast<size_t>(event - first)];
    }
    ExpectTheBalanceOfTheServer();
  }
  Spin("loss");
}

TEST_F(ShellTest, JackpotsAndTodaysBonusStandBesideTheGame) {
  Open();
  OpenTheGame();
  ASSERT_TRUE(TapBeside("Side_Jackpots(Clone)"));
  ASSERT_TRUE(player->WaitFor("Panel_Jackpots(Clone)"));
  player->Watch(1);
  Look("jackpots beside the game");
  EXPECT_FALSE(player->Find("Side_Jackpots(Clone)"));
  for (const auto& [button, isTooLow] : {std::pair("DecreaseBet", true), {"IncreaseBet", false}}) {
    ASSERT_TRUE(player->Tap(button));
    player->Watch(1);
    EXPECT_EQ(player->Find("Major/Place/TooLow") != nullptr, isTooLow) << "as above the reels";
  }
  Spin("loss");
  EXPECT_TRUE(player->Find("Panel_Jackpots(Clone)")) << "the player's own choice stays";
  ASSERT_TRUE(player->Tap("Hide"));
  ASSERT_TRUE(player->WaitFor("Side_MysteryBonus(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Side_MysteryBonus(Clone)"));
  EXPECT_TRUE(player->WaitFor("Popup_DailyMysteryPrize(Clone)"));
  player->Watch(1);
  Look("today's bonus beside the game");
}

// Each day has another one. It goes with its day, and not with a prize.
TEST_F(ShellTest, PromotionsStandBesideTheGame) {
  Open();
  server.Give("PlayerLevel", 3);
  std::set<std::string> seen;
  for (int day = 0; day < 7 && seen.size() < 3; ++day) {
    Quit();
    server.PassTime(11 * 60 * 60);  // to noon
    Start();
    EnterTheLobby();
    CloseAllPopups();
    OpenTheGame();
    player->Watch(1);
    for (const std::string promotion : {"BigWinner", "GoodieBag", "SpinToWin"}) {
      const bool isOpen = player->Find("Panel_" + promotion + "(Clone)");
      if (!isOpen && player->Tap("Hide")) player->Watch(1);  // another one, such as that of the pet
      if (!isOpen && !player->Find("Side_" + promotion + "(Clone)")) continue;
      seen.insert(promotion);
      ASSERT_TRUE(isOpen || TapBeside("Side_" + promotion + "(Clone)"));
      ASSERT_TRUE(player->WaitFor("Panel_" + promotion + "(Clone)"));
      player->Watch(1);
      Spin("win");
      player->Watch(2);
      Look("promotion beside the game " + promotion);
      ASSERT_TRUE(player->Tap("Hide"));
      player->Watch(1);
      Look("promotion beside the game " + promotion + " small");
      if (promotion == "BigWinner") {
        Spin("big win");
        player->Watch(1);  // news may just have moved the menu
        ASSERT_TRUE(TapBeside("Side_BigWinner(Clone)"));
        player->Watch(1);
        const SceneObject* const coins = player->Find("Panel_BigWinner(Clone)/Amount");
        EXPECT_EQ(coins->Get<Label>()->text, "*2,000") << "though none have flown there";
        ASSERT_TRUE(player->Tap("Hide"));
        player->Watch(1);
      }
      if (promotion != "SpinToWin") continue;
      server.CountSpins("IvrKss_5R", 50, 0);
      GoHome();
      server.PassTime(4);
      ASSERT_TRUE(CloseUntil("Popup_SpinToWin_Reward(Clone)"));
      player->Watch(1);
      ASSERT_TRUE(player->Tap("Button"));
      CloseAllPopups();
      OpenTheGame();
      EXPECT_TRUE(player->WaitFor("Side_SpinToWin(Clone)", 5)) << "the next spins count for another prize";
    }
    server.PassTime(13 * 60 * 60);
    player->Watch(2);
    for (const std::string& promotion : seen) EXPECT_FALSE(player->Find("Side_" + promotion + "(Clone)")) << promotion;
  }
  EXPECT_EQ(seen.size(), 3u);
}

// He needs more levels for it on other days.
TEST_F(ShellTest, AGameIsOpenToAllForADay) {
  static constexpr double day = 24 * 60 * 60;
  const std::string game = "MrkTlss_5R";
  Open();
  server.Give("PlayerLevel", 4);
  const auto state = [&] {
    ICarouselController::Instance()->MoveTo(game, false);
    player->Watch(2);
    return StateOf(game);
  };
  const auto awaitDay = [&](const std::string& wanted) {
    for (int days = 0; days < 3 && state() != wanted; ++days) {
      server.PassTime(day);
      player->Watch(2);
      CloseThoseOfThisVisit();
    }
    EXPECT_EQ(state(), wanted);
  };
  awaitDay("Locked");
  awaitDay("Playable");
  Look("open to all");
  Quit();
  Start();
  EnterTheLobby();
  ASSERT_TRUE(CloseUntil("Popup_OpenToAll(Clone)"));
  player->Watch(1);
  Look("open to all popup");
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
}

TEST_F(ShellTest, NewsOfOthersJackpotsCoverNoButtonOfTheLobby) {
  for (const glm::vec2 size : {glm::vec2{844, 390}, {1334, 750}, {1024, 768}}) {
    Screen::Set(size);
    Open();
    CloseAllPopups();
    server.PassTime(11 * 60);
    ASSERT_TRUE(player->WaitUntil([&] {
      Practice::PutsAside(*player);  // a sale may begin meanwhile
      return player->Find("Toast_Jackpot_Winner(Clone)") != nullptr;
    }));
    player->Watch(1);
    const Rect notice = player->Find("Toast_Jackpot_Winner(Clone)")->Child("Body")->Rect()->WorldRect();
    for (const auto* const button : player->FindAll<Foundation::AnalyticButton>()) {
      EXPECT_FALSE(button->Owner().Rect()->WorldRect().Overlaps(notice)) << button->Owner().name << " at " << size.x;
    }
    Quit();
  }
}

TEST_F(ShellTest, AnAdvertOpensAGameForAWhile) {
  Open();
  LetFilmsPay();
  ASSERT_TRUE(player->Tap("HighLimit"));
  player->Watch(2);
  const auto tile = [&] { return player->Find("Carousel_Game_KlVnr_5R(Clone)"); };
  ASSERT_TRUE(tile());
  const auto isOpen = [&] {
    return tile()->Get<SlotItem>()->CarouselItemData().As<CarouselSlotItemData>()->State == "Playable";
  };
  Look("advert 1");
  EXPECT_FALSE(isOpen());
  ASSERT_TRUE(player->Tap(tile()->AllBelow<WatchAdIcon>()[0]->button->Owner()));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Watch(Clone)"));
  player->Watch(1);
  Look("advert 2");
  ASSERT_TRUE(player->Tap(*player->Find("Popup_IntegratedRewardsAds_Watch(Clone)")->Child("Watch")));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)", 60));
  player->Watch(1);
  Look("advert 3");
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil(isOpen, 5));
  player->Watch(2);
  Look("advert 4");
  EXPECT_FALSE(tile()->AllBelow<WatchAdIcon>().empty()) << "it says for how long";
  ASSERT_TRUE(player->Tap("Lobby"));
  player->Watch(2);
  EXPECT_TRUE(tile()->AllBelow<WatchAdIcon>().empty()) << "with low bets it is open anyway";
  server.PassTime(31 * 60);
  ASSERT_TRUE(player->Tap("HighLimit"));  // the answer tells the time
  player->Watch(2);
  EXPECT_FALSE(isOpen());
}

TEST_F(ShellTest, WhatAnAdvertHasOpenedClosesWhenItsTimeIsUp) {
  Open();
  server.AdWatched("GameUnlock", "KlVnr_5R");
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("HighLimit"));
  player->Watch(2);
  OpenTheGame("KlVnr_5R");
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
  server.PassTime(31 * 60);
  ComeHome();  // free games are his to play
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Watch(Clone)"));
  player->Watch(1);
  Look("the time of the advert is over");
  PressBackKey();
  player->Watch(2);
  EXPECT_FALSE(player->Find("Popup_IntegratedRewardsAds_Watch(Clone)")) << "who auto-plays is asked once, too";
  EXPECT_EQ(server.Coins(), coins);
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Watch(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("NoThanks"));
  EXPECT_TRUE(player->WaitUntil([] { return !Integration::IGameLayer::Instance()->Loaded(); })) << "it is over";
}

TEST_F(ShellTest, WhatThePlayerIsGivenOutlastsAnAdvert) {
  Open();
  server.AdWatched("GameUnlock", "KlVnr_5R");
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(1);
  server.Give("GameUnlock", 1);
  player->Watch(1);
  server.PassTime(31 * 60);
  ASSERT_TRUE(player->Tap("HighLimit"));  // the answer tells the time
  player->Watch(2);
  EXPECT_EQ(StateOf("KlVnr_5R"), "Playable");
  OpenTheGame("KlVnr_5R");
  Spin("loss");
  Spin("loss");
}

// Its tile stands on another page.
TEST_F(ShellTest, AGameThatThePlayerIsGivenOpensAtOnce) {
  Open();
  server.Give("PlayerLevel", 7);
  ASSERT_TRUE(CloseUntil("Popup_Message_Game(Clone)"));
  player->Watch(1);
  Look("a game is given");
  ASSERT_TRUE(player->Tap("Popup_Message_Game(Clone)/Button"));
  const auto isThere = [] { return Integration::IGameLayer::Instance()->Loaded(); };
  for (int others = 0; others < 5 && !player->WaitUntil(isThere, 5); ++others) Practice::PutsAside(*player);
  EXPECT_EQ(Integration::IGameLayer::Instance()->GameName(), "CynDrsl_5R");
}

// The higher tier at once, though he is in a game, and the coins a second time on Monday.
TEST_F(ShellTest, WhoeverBuysOnASundayHearsOfAllThatItBrings) {
  server.PassTime(24 * 60 * 60);
  Open();
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Buy"));
  ASSERT_TRUE(player->WaitFor("CoinsBest(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("CoinsBest(Clone)"));
  const auto hears = [&](const char* popup) {
    return player->WaitUntil([&] { return player->Find(popup) || (player->Tap("Later"), false); }, 20);
  };
  EXPECT_TRUE(hears("Popup_VipLevelUp(Clone)"));
  player->Watch(1);
  Look("a tier is bought");
  Quit();
  server.PassTime(24 * 60 * 60);
  Open();
  ASSERT_TRUE(CloseUntil("Popup_BuyOneGetOne_Reward(Clone)"));
  player->Watch(1);
  Look("coins come again");
  const std::int64_t again = Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Headline").substr(1));
  EXPECT_EQ(ICasinoModel::Instance()->GetVisibleCoinBalance(), server.Coins() - again);
  ASSERT_TRUE(player->Tap("Popup_BuyOneGetOne_Reward(Clone)/Button"));
  ExpectTheBalanceOfTheServer();
}

// It may take minutes until the server knows that a film was watched. The player may be in another game by then.
TEST_F(ShellTest, NewsOfAnAdvertLeaveTheButtonsToTheBonus) {
  Open();
  OpenTheGame("KlVnr_5R");
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return !OpenPicks().empty(); }));
  server.AdWatched("GameUnlock", "IvrKss_5R");
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_FALSE(State()->SpinActive()) << "the free games cannot begin before the player has chosen them";
}

TEST_F(ShellTest, PlayersChooseTheirJackpotsOnceADay) {
  Open();
  server.Give("PlayerLevel", 6);
  Quit();
  Open();
  CloseAllPopups();
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitFor("Popup_JackpotBets(Clone)"));
  player->Watch(1);
  Look("choose a jackpot");
  const auto firstNumeral = [&](const std::string& bet) {
    return player->Find(bet + "/Jackpot/Meter")->Get<MeshRenderer>()->uv.at(0);
  };
  EXPECT_NE(firstNumeral("Low0"), firstNumeral("Low1")) << "each bet says what it can win";
  ASSERT_TRUE(player->Tap("Low1"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_JackpotBets(Clone)"); }));
  const std::int64_t coins = server.Coins();
  Spin("loss");
  EXPECT_EQ(server.Coins(), coins - 500) << "the bet that was chosen";

  Quit();
  server.PassTime(24 * 60 * 60);
  Open();
  CloseAllPopups();
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitFor("Popup_JackpotBets(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_JackpotBets(Clone)"); }));
  const std::int64_t nextDay = server.Coins();
  Spin("loss");
  EXPECT_EQ(server.Coins(), nextDay - 500) << "who does not choose keeps his bet";
}

TEST_F(ShellTest, ANewGameIsOneTapAway) {
  const std::string game = "MrkTlss_5R";
  Open();
  ICarouselController::Instance()->MoveTo(game, false);
  player->Watch(2);
  Look("a game that opens later");
  EXPECT_EQ(StateOf(game), "Locked");
  server.Give("PlayerLevel", 11);
  CloseAllPopups();
  player->Watch(4);  // the toast of the level lies there
  ASSERT_TRUE(player->Tap("TopHud(Clone)/Body/Level"));
  EXPECT_TRUE(player->WaitFor("LevelUpItem_GameBadge_" + game + "(Clone)"));
  player->Watch(0.5f);
  Look("a new game with the next level");
  OpenTheGame("KlVnr_5R");
  server.Give("PlayerLevel", 1);
  GoHome();
  server.PassTime(4);
  ASSERT_TRUE(CloseUntil("Popup_SlotUnlock_" + game + "(Clone)"));
  player->Watch(1);
  Look("a new game");
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return Integration::IGameLayer::Instance()->GameName() == game; }, 10));
  ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  CloseAllPopups();
  GoHome();
  Look("home from a new game");
  EXPECT_EQ(StateOf(game), "Playable");
  const Rect tiles = ICarouselController::Instance()->CarouselItemBounds();
  const Rect tile = player->Find("Carousel_Game_" + game + "(Clone)")->Rect()->WorldRect();
  EXPECT_TRUE(tiles.Contains(tile.min) && tiles.Contains(tile.max)) << "he sees the game that he comes from";
}

TEST_F(ShellTest, ANewGameIsForVipsFirst) {
  Open();
  server.Give("PlayerLevel", 9);
  Quit();
  Open();
  LetFilmsPay();
  ASSERT_TRUE(CloseUntil("Popup_EarlyAccess(Clone)"));
  player->Watch(1);
  Look("vips first");
  ASSERT_TRUE(player->Tap("Watch"));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)", 60));
  player->Watch(1);
  Look("vips first, and who has watched a film");
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("HighLimit"));
  player->Watch(2);
  Look("a new game among the high limits");
  EXPECT_EQ(StateOf("PrlTde_5R"), "Playable");
}

TEST_F(ShellTest, BetsAreTenTimesAsHighAmongTheHighLimits) {
  Open();
  std::vector<std::int64_t> prices;
  for (const char* room : {"Lobby", "HighLimit"}) {
    CloseAllPopups();
    ASSERT_TRUE(player->Tap(room));
    player->Watch(2);
    OpenTheGame();
    const std::int64_t coins = server.Coins();
    Spin("loss");
    prices.push_back(coins - server.Coins());
    ExpectTheBalanceOfTheServer();
    ASSERT_TRUE(player->Tap("Home"));
    ASSERT_TRUE(player->WaitFor("HighLimit"));
    player->Watch(2);
  }
  EXPECT_EQ(prices[1], 10 * prices[0]);
}

TEST_F(ShellTest, WhoCannotPayForTheHighLimitsGoesOnInTheLobby) {
  Open();
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("HighLimit"));
  player->Watch(2);
  OpenTheGame();
  server.SetCoins(2700);
  Spin("loss");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("SwitchGame"));
  player->Watch(1);
  Look("another game for who has run out of coins");
  ASSERT_TRUE(player->Tap("SwitchGame"));
  const auto isThere = [] {
    const auto games = Integration::IGameLayer::Instance();
    return games->Loaded() && games->GameName() != "IvrKss_5R";
  };
  ASSERT_TRUE(player->WaitUntil(isThere));
  CloseAllPopups();
  const std::int64_t coins = server.Coins();
  Spin("loss");
  EXPECT_LT(server.Coins(), coins);  // he plays on there, whatever that game costs
}

TEST_F(ShellTest, TheNextLevelNamesTheBetsOfTheRoom) {
  Open();
  server.Give("PlayerLevel", 4);
  const auto highestBet = [] { return Player()->NextLevelRewards().NewBetStopUnlocked; };
  EXPECT_TRUE(player->WaitUntil([&] { return highestBet() == 2000; }, 5));
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("HighLimit"));
  player->Watch(2);
  server.PassTime(1);
  EXPECT_TRUE(player->WaitUntil([&] { return highestBet() == 20000; }, 5));
}

TEST_F(ShellTest, ANewGameOpensToAllAtMidnight) {
  Open();
  server.Give("PlayerLevel", 9);
  Quit();
  Open();
  ASSERT_TRUE(CloseUntil("Popup_EarlyAccess(Clone)"));
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("HighLimit"));
  player->Watch(2);
  ICarouselController::Instance()->MoveTo("PrlTde_5R", false);
  player->Watch(1);
  Look("a game that waits for midnight");
  EXPECT_EQ(StateOf("PrlTde_5R"), "Locked");
  server.PassTime(24 * 60 * 60);
  EXPECT_TRUE(player->WaitUntil([&] { return StateOf("PrlTde_5R") == "Playable"; }));
  player->Watch(2);
  Look("a game that has waited for midnight");
}
