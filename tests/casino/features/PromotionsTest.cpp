#include "PromotionsTest.h"

#include "casino/features/doublexp/DoubleXpZandorModel.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IDailyBonusModel.h"
#include "casino/model/features/IDailyChallengesModel.h"
#include "casino/model/features/IDealModel.h"
#include "casino/model/features/IGiftingModel.h"
#include "casino/model/features/IIntegratedAdsModel.h"
#include "casino/model/features/IPeriodicBonusModel.h"
#include "casino/model/features/IPetModel.h"
#include "casino/model/features/IPiggyBankModel.h"
#include "casino/model/features/IPromoBigWinnerBonusModel.h"
#include "casino/model/features/IPromoGoodieBagModel.h"
#include "casino/model/features/IPromoSpinAndWinModel.h"
#include "casino/model/features/IStickerCardModel.h"
#include "casino/model/features/ITournamentModel.h"
#include "casino/toasts/IToastQueueModel.h"

namespace Vorq::Casino {

TEST_F(PromotionsTest, ComeWithTheirFirstMessageAndGoWhenTheyEnd) {
  const auto spins = [](const std::string& account = "ann", double progress = 0.1) {
    Say("PromoSpinToWinProgressUpdate",
        fmt::format(R"({{"accountId": "{}", "expiryTime": 60000, "endedAssetId": "bundle/Over", "progressBar": {},
                        "spinCount": 3, "spinTarget": 30, "winCount": 2}})",
                    account, progress));
    return Models().PromoSpinAndWinModel();
  };
  Say("LevelUp", "{}");
  EXPECT_FALSE(Models().PromoSpinAndWinModel());
  ASSERT_TRUE(spins());
  EXPECT_EQ(spins()->SpinTarget(), 30);

  Say("TriggerPromoSpinToWinRewardPopup", "{}");
  EXPECT_FALSE(Models().PromoSpinAndWinModel());
  EXPECT_TRUE(IsQueued("TriggerPromoSpinToWinEndedPopup"));
  ASSERT_TRUE(spins()) << "it may come again";
  Wait(minute);
  EXPECT_FALSE(Models().PromoSpinAndWinModel());

  Wait(0);
  ASSERT_TRUE(spins());
  Say("account/authenticate", "{}");
  EXPECT_TRUE(Models().PromoSpinAndWinModel());
  ASSERT_TRUE(spins("bob"));
  Say("account/authenticate", "{}");
  EXPECT_FALSE(Models().PromoSpinAndWinModel()) << "it was somebody else's";

  // Each message tells of one step, the highest first.
  const auto widgets = Models().WidgetModel();
  for (int told = 0; told < 5; ++told) {
    widgets->ClearWidgetTooltipQueue();
    spins("ann", 0.55);
    EXPECT_EQ(widgets->QueuedTooltips().size(), 1u) << told;
  }
  widgets->ClearWidgetTooltipQueue();
  spins("ann", 0.55);
  EXPECT_TRUE(widgets->QueuedTooltips().empty());
}

TEST_F(PromotionsTest, TheLargestWinCountsUntilItsTimeIsUpAndTheSaleUntilItsOwn) {
  const auto start = [this](std::int64_t bonus, std::int64_t sale) {
    Wait(0);
    Say("BigWinPromoProgressUpdate", fmt::format(R"({{"accountId": "ann", "bigWinUntil": {}, "expiryTime": {},
                                                     "largestBigWin": 500, "maximumBonus": 9000}})",
                                                 bonus, sale));
  };
  const auto promotion = [] { return Models().PromoBigWinnerBonusModel(); };
  start(hour, 2 * hour);
  ASSERT_TRUE(promotion() && promotion()->PromotionActive());
  EXPECT_EQ(Wait(hour), "account/promo/refresh");
  ASSERT_TRUE(promotion());
  EXPECT_FALSE(promotion()->PromotionActive());
  EXPECT_EQ(promotion()->CurrentCoinValue(), 0);
  EXPECT_TRUE(promotion()->StoreSaleActive());
  EXPECT_EQ(Wait(2 * hour), "");
  EXPECT_FALSE(promotion());

  start(2 * hour, hour);
  Models().NetworkDataReceivedHandler(
      FromJson(R"({"type": "EVENT", "command": "TriggerBigWinPromoInfoPopup", "requestId": "2",
                   "data": {"accountId": "ann"}})"));
  EXPECT_TRUE(IsQueued("TriggerBigWinPromoInfoPopup"));
  EXPECT_EQ(Wait(hour), "");
  ASSERT_TRUE(promotion() && promotion()->PromotionActive());
  EXPECT_FALSE(promotion()->StoreSaleActive());
  EXPECT_FALSE(IsQueued("TriggerBigWinPromoInfoPopup")) << "nobody can buy his way into it any more";
  EXPECT_EQ(Wait(2 * hour), "account/promo/refresh");
  EXPECT_FALSE(promotion());

  Models().NetworkDataReceivedHandler(
      FromJson(R"({"type": "EVENT", "command": "TriggerBigWinPromoActivate", "requestId": "1",
                   "data": {"accountId": "ann", "bigWinUntil": 10800000}})"));
  Say("account/authenticate", "{}");
  EXPECT_TRUE(promotion()) << "a tunnel took it away before her first win";
  EXPECT_TRUE(IsQueued("TriggerBigWinPromoActivate"));
  Wait(3 * hour);
  EXPECT_FALSE(IsQueued("TriggerBigWinPromoActivate")) << "she comes home too late for it";
}

// She has heard of it, and has not bought anything.
TEST_F(PromotionsTest, NobodyIsPromisedWhatIsOver) {
  Say("TriggerBigWinPromoInfoPopup", R"({"accountId": "ann", "expiryTime": 3600000})");
  Say("TriggerPromoGoodieBagInfoPopup", R"({"accountId": "ann", "assetId": "a/Bag", "expiryTime": 3600000})");
  Say("account/authenticate", "{}");  // a tunnel takes nothing away
  EXPECT_EQ(Wait(hour - minute), "");
  EXPECT_TRUE(Models().PromoBigWinnerBonusModel());
  EXPECT_TRUE(Models().PromoGoodieBagModel());
  EXPECT_EQ(Wait(hour + minute), "");
  EXPECT_FALSE(Models().PromoBigWinnerBonusModel());
  EXPECT_FALSE(Models().PromoGoodieBagModel());
}

// Who plays on, or leaves the app open, comes home too late for it.
TEST_F(PromotionsTest, NewsOfWhatIsOverAreNotTold) {
  Models().ApplicationStateModel()->SetCurrentScene(ApplicationScene::Lobby);
  Say("StoreInventoryUpdate",
      R"({"coinStore": {"isSaleOn": true, "expiryTime": 3600000}, "coinStoreDefault": {"isSaleOn": false}})");
  Say("DoubleXpZandorProgressUpdate", R"({"accountId": "ann", "endTime": 3600000})");
  Say("PromoGoodieBagProgressUpdate", R"({"accountId": "ann", "expiryTime": 10800000,
                                          "purchases": [{"bonusPercent": 25, "expiryTime": 3600000}]})");
  const char* const news[] = {"TriggerSalePopup",
                              "TriggerPromoSaleInfoPopup",
                              "TriggerDoubleXpZandorSaleInfoPopup",
                              "TriggerPromoVimbletonInfoPopup",
                              "CardCollectPromoActivatedEvent",
                              "PopupOpenToAllPromo",
                              "TriggerDoubleXpZandorActivate",
                              "TriggerPromoGoodieBagActivate"};
  const auto say = [&](std::int64_t end) {
    for (const char* command : news) {
      Models().NetworkDataReceivedHandler(
          FromJson(fmt::format(R"({{"type": "EVENT", "command": "{0}", "requestId": "{0} {1}",
                                   "data": {{"accountId": "ann", "expiryTime": {1}}}}})",
                               command, end)));
    }
  };
  say(hour);
  Wait(hour - minute);
  for (const char* command : news) EXPECT_TRUE(IsQueued(command)) << command;
  Wait(hour + minute);
  for (const char* command : news) EXPECT_FALSE(IsQueued(command)) << command;
  say(2 * hour);
  for (const char* command : news) EXPECT_TRUE(IsQueued(command)) << command << " is on once more";
}

TEST_F(PromotionsTest, AGoodieBagIsPaidOutWhenItsLastPurchaseHasRunOut) {
  Say("PromoGoodieBagProgressUpdate",
      R"({"accountId": "ann", "expiryTime": 10800000, "goodieBagBalance": 1500.5, "purchases": [
          {"bonusPercent": 25, "expiryTime": 3600000}, {"bonusPercent": 10, "expiryTime": 7200000}]})");
  const auto bag = Models().PromoGoodieBagModel();
  ASSERT_TRUE(bag);
  EXPECT_EQ(bag->CurrentState(), GoodieBagState::Active);
  EXPECT_EQ(bag->CurrentBonusPercentage(), 25);
  EXPECT_EQ(Wait(hour + 1000), "");
  EXPECT_EQ(bag->CurrentBonusPercentage(), 10);
  EXPECT_EQ(Wait(2 * hour), "account/goodie/reward");
  EXPECT_EQ(bag->CurrentState(), GoodieBagState::Enabled);
  EXPECT_EQ(Wait(3 * hour + 1000), "");
  EXPECT_FALSE(Models().PromoGoodieBagModel());
}

// A beginner has no pet, no bingo card and no album yet, so the server says nothing of them.
TEST_F(PromotionsTest, WhoeverSignsInNextFindsNothingOfThePlayerBefore) {
  const auto event = [](const std::string& type, const std::string& command, const std::string& data) {
    Models().NetworkDataReceivedHandler(FromJson(fmt::format(
        R"({{"type": "{}", "command": "{}", "requestId": "{}", "data": {}}})", type, command, command, data)));
  };
  Say("TournamentConfig", R"({"byType": {"Default": {}}})");
  Say("PiggyBankUpdate", R"({"total": 700, "expiryTime": 3600000})");
  const struct {
    const char *type, *command, *data;
    bool (*isThere)();
  } cases[] = {
      {"UPDATE", "BingoCardUpdate",
       R"({"expiryTime": 3600000, "bingoBalls": 9, "blackoutInfo": {"isBlackout": true},
           "currentPattern": {"bingoSquares": []}, "patternList": []})",
       [] { return Models().BingoModel()->CurrentCardData().has_value(); }},
      {"RESPONSE", "account/authenticate",
       R"({"player": {"accountId": "ann", "defaultRoom": "high_roller"},
           "carouselData": {"assetId": "a/All", "rooms": [{"assetId": "a/High", "type": "high_roller"}]}})",
       [] { return Models().CarouselModel()->CurrentRoomId() == "high_roller"; }},
      {"UPDATE", "CardCollectUpdate",
       R"({"albums": [{"id": "Spring", "state": "archived"}], "inventory": {"CardCollectWildCard": 2}})",
       [] { return !Models().CardCollectModel()->ArchivedAlbumsData().empty(); }},
      {"UPDATE", "DailyBonusWheelValuesUpdate",
       R"({"default": {"wheelAmounts": [1]}, "nextCollectTime": 3600000, "countdownOffer": {"assetId": "a/Offer"}})",
       [] { return bool(Models().DailyBonusModel()->DailyBonusCountdownOfferPopupData()); }},
      {"UPDATE", "TaskSetUpdate",
       R"({"expiryTime": 3600000, "reward": 5, "rewardCollected": false, "complete": false, "numTasksCollected": 0,
           "numTasksComplete": 0, "tasks": [
           {"id": "a", "iconAssetId": "a/Icon", "reward": 1, "rewardCollected": false, "complete": false}]})",
       [] { return Models().DailyChallengesModel()->Set().Size() > 0; }},
      {"UPDATE", "StoreInventoryUpdate",
       R"({"dealButton": {"expiryTime": 3600000, "product": {"id": "deal", "storeId": "s", "deliverables": {}}}})",
       [] { return Models().DealModel()->ProductData().has_value(); }},
      {"UPDATE", "GiftsUpdate",
       R"({"gifting": {"maxCollectsPerDay": 30, "numAllowedToCollect": 30, "playingFriends": [{"fbId": "1"}]}})",
       [] { return !Models().GiftingModel()->SendGiftList().empty(); }},
      {"UPDATE", "IntegratedAdActiveRewards",
       R"({"byType": {"GameUnlock": {"item": "IvrKss_5R", "expiryTime": 3600000}}})",
       [] { return !Models().IntegratedAdsModel()->ActiveGameUnlockId().empty(); }},
      {"UPDATE", "PetCarouselUpdate",
       R"({"activePet": "Maple", "pets": [{"petId": "Maple", "status": "Playable", "resources": {
           "food": {"balancePercent": 50, "depletionRate": 50}, "love": {"balancePercent": 50, "depletionRate": 50}}}]})",
       [] { return Models().PetModel()->CurrentPetData().Unlocked; }},
      {"UPDATE", "StickerCardUpdate", R"({"expiryTime": 3600000, "total": 8, "count": 3})",
       [] { return Models().StickerCardModel()->StickerCardData().StickerCount > 0; }},
      {"EVENT", "TriggerSalePopup", R"({"accountId": "ann"})",
       [] { return bool(Models().CasinoStoreModel()->SaleInfoPopupEventData()); }},
      {"UPDATE", "TournamentsActive", R"({"byType": {"Default": {"expiryTime": 3600000}}})",
       [] {
         return Models().TournamentModel()->GetTournamentConfigurationByType(TournamentType::BrimVolt).CurrentlyEntered;
       }},
      {"NOTIFICATION", "PiggyBankCapped", "{}", [] { return Models().ToastQueueModel()->ToastsQueued(); }},
  };
  for (const auto& c : cases) {
    event(c.type, c.command, c.data);
    EXPECT_TRUE(c.isThere()) << c.command;
  }
  Say("account/login/email", R"({"player": {"accountId": "bob"}})");
  for (const auto& c : cases) EXPECT_FALSE(c.isThere()) << c.command;
  EXPECT_EQ(Wait(3 * hour), "") << "nobody asks for what becomes of it";
  EXPECT_EQ(Models().EventQueueModel()->ListOfQueuedEventsWithTotalCoins(), "");
}

TEST_F(PromotionsTest, ADealLastsUntilItIsBoughtOrTheServerHasAnother) {
  const auto offer = [](std::int64_t end) {
    Say("StoreInventoryUpdate",
        fmt::format(
            R"({{"clearData": true, "dealButton": {{"expiryTime": {}, "product": {{"id": "deal", "storeId": "s", "deliverables": {{}}}}}}}})",
            end));
  };
  const auto deal = Models().DealModel();
  offer(0);
  EXPECT_FALSE(deal->ExpiryTime()) << "over already";
  offer(hour);
  EXPECT_EQ(deal->ExpiryTime(), hour);
  ASSERT_TRUE(deal->ProductData());
  EXPECT_EQ(deal->ProductData()->ProductId, "deal");
  const auto tell = [] {
    Models().NetworkDataReceivedHandler(
        FromJson(R"({"type": "EVENT", "command": "TriggerDealPopup", "requestId": "1", "data": {}})"));
  };
  tell();
  EXPECT_TRUE(IsQueued("TriggerDealPopup"));
  EXPECT_EQ(Wait(hour), "account/promo/refresh");
  EXPECT_FALSE(deal->ExpiryTime());
  EXPECT_FALSE(IsQueued("TriggerDealPopup")) << "the player comes home too late for it";
  offer(2 * hour);
  tell();
  Say("PurchaseTimedPromo", "{}");
  EXPECT_FALSE(deal->ProductData());
  EXPECT_FALSE(IsQueued("TriggerDealPopup")) << "he has it";
}

TEST_F(PromotionsTest, ThePiggyBankRemindsThePlayerTwiceAndCallsHimAtItsEnd) {
  const auto bank = Models().PiggyBankModel();
  Say("PiggyBankUpdate",
      R"({"total": 700, "oldTotal": 500, "expiryTime": 7200000, "assetId": "casino_elements_1/Pig"})");
  Say("StoreInventoryUpdate",
      R"({"piggyBankData": {"inventory": {"id": "pig", "storeId": "s", "deliverables": {}}, "bonusPercent": "40"}})");
  EXPECT_EQ(bank->AssetData()->AssetId(), "casino_piggybank/Pig");
  const ProductDeliverableData coins = bank->ProductData().Deliverables.at(ProductDeliverableType::Coins);
  EXPECT_EQ(coins.Value, 700);
  EXPECT_EQ(coins.ValueRegular, 500);
  Say("PiggyBankUpdate", R"({"total": 800})");
  EXPECT_FALSE(bank->ProductData().Deliverables.at(ProductDeliverableType::Coins).ValueRegular) << "no promotion";
  const auto reminderAt = [this](std::int64_t time) {
    Wait(time);
    const auto toasts = Models().ToastQueueModel();
    EXPECT_FALSE(toasts->ToastsQueued()) << "it waits for the next spin";
    Say("machine/spin", "{}");
    const auto toast = toasts->GetNextToastData();
    return toast ? toast->AssetData.PrefabName : "";
  };
  EXPECT_EQ(reminderAt(hour - minute), "");
  EXPECT_EQ(reminderAt(hour), "Toast_PiggyBank_ExpiringMessage1_Promo");
  EXPECT_EQ(reminderAt(hour + 20 * minute), "");
  EXPECT_EQ(reminderAt(2 * hour - 10 * minute), "Toast_PiggyBank_ExpiringMessage2_Promo");
  EXPECT_FALSE(IsQueued("TriggerPiggyBankPopup"));
  EXPECT_EQ(reminderAt(2 * hour), "");
  EXPECT_TRUE(IsQueued("TriggerPiggyBankPopup"));

  Say("PiggyBankUpdate", R"({"total": 900, "expiryTime": 14400000})");
  Wait(3 * hour);
  Say("PiggyBankUpdate", R"({"total": 100, "expiryTime": 604800000})");
  EXPECT_EQ(reminderAt(3 * hour), "") << "the player has bought it out before the next spin";

  Say("PiggyBankUpdate", R"({"total": 900, "capped": true})");
  Models().NetworkDataReceivedHandler(
      FromJson(R"({"type": "NOTIFICATION", "command": "PiggyBankCapped", "data": {}})"));
  Models().NetworkDataReceivedHandler(
      FromJson(R"({"type": "EVENT", "command": "TriggerPiggyBankPopup", "requestId": "1", "data": {"total": 800}})"));
  EXPECT_TRUE(IsQueued("TriggerPiggyBankPopup"));
  Models().NetworkDataReceivedHandler(
      FromJson(R"({"type": "NOTIFICATION", "command": "PiggyBankCapped", "data": {}})"));
  EXPECT_TRUE(Models().ToastQueueModel()->ToastsQueued());
  Say("PiggyBankUpdate", R"({"total": 100})");
  EXPECT_FALSE(Models().ToastQueueModel()->ToastsQueued()) << "nor before he has read that it is full";
  EXPECT_FALSE(IsQueued("TriggerPiggyBankPopup"));
}

TEST_F(PromotionsTest, CoinsThatWaitAreNotSoldWhenTheServerHasNoNewPlan) {
  const auto bonus = Models().PeriodicBonusModel();
  Say("HourlyBonusUpdate", R"({"periods": [{"collectTime": 0, "total": 2500}]})");
  EXPECT_EQ(bonus->CurrentState(), PeriodicBonusState::Collect);
  Say("HourlyBonusUpdate", R"({"periods": []})");
  EXPECT_EQ(bonus->CurrentState(), PeriodicBonusState::Collect);
  EXPECT_NE(TakeCaught(), "") << "it makes no sense";
}

TEST_F(PromotionsTest, TheLockOfTheDoubleExperienceGoesWithTheLevelThatItNames) {
  const auto promotion = Models().DoubleXpZandorModel().As<DoubleXpZandorModel>();
  Say("GenericAccountConfig", R"({"doubleXpZandorUnlockLevel": 10})");
  Say("account/login/auto", R"({"player": {"accountId": "ann", "level": 9}})");
  EXPECT_EQ(promotion->CurrentState(), DoubleXpZandorState::Locked);
  Say("LevelUp", R"({"player": {"level": 10}})");
  EXPECT_EQ(promotion->CurrentState(), DoubleXpZandorState::Hidden);
}

TEST_F(PromotionsTest, APurchaseDoublesTheExperienceOnlyDuringItsSale) {
  const auto promotion = Models().DoubleXpZandorModel().As<DoubleXpZandorModel>();
  const auto sellCoins = [](bool isSale) {
    Say("StoreInventoryUpdate", fmt::format(R"({{"coinStore": {{"isSaleOn": {}, "tabs": []}}}})", isSale));
  };
  Frames(1);
  sellCoins(true);
  Say("TriggerDoubleXpZandorSaleInfoPopup", R"({"upToMax": 60000})");
  Say("CasinoWidgetPanelUpdate",
      R"({"forLobby": false, "sidePanel": [{"name": "DoubleXpZandorSale", "assetId": "casino_widgets/Sale"}]})");
  EXPECT_TRUE(promotion->PurchaseActivatesDoubleBetZandor());
  EXPECT_EQ(Models().WidgetModel()->WidgetPanelMenuButtons().size(), 1u);
  sellCoins(false);
  EXPECT_TRUE(Models().WidgetModel()->WidgetPanelMenuButtons().empty());
  sellCoins(true);
  EXPECT_FALSE(promotion->PurchaseActivatesDoubleBetZandor()) << "another sale";
}

TEST_F(PromotionsTest, WhoCanPayForTheLowestBetIsNotOutOfCoins) {
  const auto canPay = [](int coins, const char* premium, int qualifyingBet) {
    Say("MaxBetStopUpdate", fmt::format(R"({{"casinoMinBetIndices": {{"game": {}}}}})", qualifyingBet));
    Say("machine/info",
        fmt::format(R"({{"player": {{"coins": {}}}, "machineId": "game", "casinoProgressiveActive": true,
                        "machineInfo": {{"bonusBetPremium": {}, "BetStops": [{{"totalWager": 1000}}]}}}})",
                    coins, premium));
    return Models().CrashOutModel()->HasEnoughBet();
  };
  EXPECT_TRUE(canPay(1000, "1.5", 2)) << "only higher bets take part in the jackpot";
  EXPECT_FALSE(canPay(1499, "1.5", 0));
  EXPECT_FALSE(canPay(1149, "1.15", 0));
  EXPECT_TRUE(canPay(1150, "1.15", 0));
  Say("BetStopsUpdate", R"({"freeSpinType": "MinBet"})");
  EXPECT_TRUE(Models().CrashOutModel()->HasEnoughBet()) << "it says nothing of the bets, so they cost the same";
}

TEST_F(PromotionsTest, AGameThatAnAdvertHasOpenedStaysOpenWhileThePlayerIsInIt) {
  const auto reward = [](const char* game, std::int64_t end) {
    Say("IntegratedAdReward", fmt::format(R"({{"advertisementId": "{}", "state": "Granted", "item": "{}",
                                              "expiryTime": {}}})",
                                          "GameUnlock", game, end));
  };
  const auto adverts = Models().IntegratedAdsModel();
  reward("TestGame", 0);
  EXPECT_EQ(adverts->ActiveGameUnlockId(), "") << "over already";
  reward("OtherGame", hour);
  reward("TestGame", minute);
  EXPECT_EQ(adverts->ActiveGameUnlockId(), "TestGame");
  EXPECT_EQ(adverts->PreviousGameUnlockId(), "OtherGame");
  EXPECT_EQ(adverts->GameUnlockExpirationTime(), hour) << "the longer one counts";
  const auto games = Integration::IGameLayer::Instance();
  games->FinishedLoading("TestGame");
  Wait(hour);
  EXPECT_EQ(adverts->ActiveGameUnlockId(), "TestGame");
  games->FinishedUnloading("TestGame");
  Wait(hour);
  EXPECT_EQ(adverts->ActiveGameUnlockId(), "");
}

}  // namespace Vorq::Casino
