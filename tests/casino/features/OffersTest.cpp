#include "OffersTest.h"

#include "casino/events/LaunchPopupEvent.h"
#include "casino/lobby/SlotItem.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/shelves/CasinoStoreThumbnail.h"
#include "engine/text/TextInput.h"
#include "platform/device/Device.h"
#include "platform/services/local/LocalPurchases.h"

TEST_F(OffersTest, SayWhatThePlayerGets) {
  const std::string end = InAnHour(), coins = R"("deliverables": {"Coins": {"amount": 180000, "totalAmount": 288000}})";
  const std::string deal =
      R"("product": {"id": "deal", "storeId": "practice.deal", "priceList": {"USD": {"currency": "USD", "amount": "$4.99"}}, )" +
      coins + "}";
  const std::string spins = R"("accountId": "x", "expiryTime": )" + end +
                            R"(, "progressBar": 0.4, "spinCount": 20, "spinTarget": 50, "winCount": 1)";
  const struct {
    const char* name;
    std::string command, data;
    const char* view;
    std::string texts;
  } cases[] = {
      {"deal", "TriggerDealPopup",
       R"("assetId": "casino_offers/Popup_Deal", "promoText": "+60% MORE", "expiryTime": )" + end + ", " + deal,
       "Popup_Deal", "JUST FOR YOU|288,000|T #|BUY FOR $4.99|instead of 180,000|+60%|MORE"},
      {"sale", "TriggerSalePopup", R"("assetId": "casino_offers/Popup_BonusSale", "promoText": "50% more coins")",
       "Popup_BonusSale", "TREASURE SALE|50% more coins|In the store, for a short time.|TO THE STORE"},
      {"welcome", "WelcomeBonusPromo", R"("assetId": "casino_offers/Popup_Welcome", "diamonds": 20)", "Popup_Welcome",
       "A GIFT!|A little something for you!|GREAT|+20 diamonds"},
      {"spin-to-win", "TriggerPromoSpinToWinProgressPopup", R"("assetId": "casino_offers/Popup_SpinToWin", )" + spins,
       "Popup_SpinToWin", "SPIN TO WIN|Spins to your prize: 30|Ends in #|LET'S SPIN|20 / 50 Spins"},
      {"goodie-bag", "TriggerPromoGoodieBagInfoPopup",
       R"("assetId": "casino_offers/Popup_GoodieBag", "maxBonusPercent": 20, "accountId": "x", "expiryTime": )" + end,
       "Popup_GoodieBag",
       "GOODIE BAG|Up to 20% more per win|Buy a coin pack, and your wins fill the bag.|Ends in #|TO THE STORE"},
      {"goodie-bag-open", "TriggerPromoGoodieBagActivate",
       R"("assetId": "casino_offers/Popup_GoodieBag_Activated", "goodieBagBonus": 20)", "Popup_GoodieBag_Activated",
       "GOODIE BAG|Wins pay 20% more!|When time is up, everything in the bag is yours.|LET'S SPIN"},
      {"goodie-bag-reward", "TriggerPromoGoodieBagReward",
       R"("assetId": "casino_offers/Popup_GoodieBag_Reward", "coinReward": 1234)", "Popup_GoodieBag_Reward",
       "GOODIE BAG|+1,234|That was in your bag.|COLLECT"},
      {"big-winner", "TriggerBigWinPromoActivate",
       R"("bigWinUntil": )" + end + R"(, "largestBigWin": 1500, "maximumBonus": 20000)",
       "Popup_Promo_BigWinnerBonus_Activated",
       "BIG WINNER|Up to 20,000 more!|Get your biggest win again! So far: 1,500|Ends in #|LET'S SPIN"},
      {"buy-one", "TriggerPromoBOGOInfoPopup", R"("assetId": "casino_offers/Popup_BuyOneGetOne", "expiryTime": )" + end,
       "Popup_BuyOneGetOne",
       "BUY ONE, GET ONE|Twice the coins!|Buy a coin pack today, and get it again tomorrow.|Ends in #|TO THE STORE"},
      {"buy-one-thanks", "TriggerPromoBOGOPurchasePopup",
       R"("assetId": "casino_offers/Popup_BuyOneGetOne_Thanks", "coinsTomorrow": 50000)", "Popup_BuyOneGetOne_Thanks",
       "BUY ONE, GET ONE|+50,000|Come back tomorrow to get these coins again!|I WILL"},
      {"buy-one-reward", "TriggerPromoBOGORewardPopup",
       R"("assetId": "casino_offers/Popup_BuyOneGetOne_Reward", "coins": 50000)", "Popup_BuyOneGetOne_Reward",
       "BUY ONE, GET ONE|+50,000|You bought 50,000 coins. Here they are again!|GREAT"},
      {"connected", "AccountMergeReward", R"("coins": 12000)", "Popup_Reward_AccountMerged",
       "BETTER TOGETHER|+12,000|Your account is connected. Thank you!|COLLECT"},
      {"friends-came", "ReferralRewardPopup", R"("rewardCount": 2, "totalAmount": 5000)", "Popup_Award_ShareAWin",
       "GOOD NEWS|+5,000|Thanks to your friends you have 5,000 more coins!|TO THE GIFTS"},
      {"message", "TriggerUserMessagePopup",
       R"("assetId": "casino_offers/Popup_Message", "message": "Good to have you here.", "cta": "COLLECT", "playerRewardData": {"actionType": "Promo", "rewards": [{"rewardType": "Coins", "value": "Coins", "amount": 10000},
            {"rewardType": "BingoBalls", "amount": 5}, {"rewardType": "VIPLevel", "value": "Gold", "amount": 1},
            {"rewardType": "PetToy", "value": "ToyBall", "amount": 1}]})",
       "Popup_Message",
       "GOOD NEWS!|Good to have you here.|COLLECT|<sprite name=\"Coin\"> 10,000|B5|VIP 3|"
       "<sprite name=\"Present\"> PET TOY"},
      {"room", "RoomUnlocked", R"("room": "high_roller")", "Popup_Onboarding_HighLimitRoom",
       "A NEW ROOM|Another room is open!|Come in and see what's behind the door!|TAKE ME THERE"},
      {"vip-points", "WelcomeBonusPromo", R"("assetId": "casino_offers/Popup_Welcome_Vip", "vipXP": 50)",
       "Popup_Welcome_Vip", "A GIFT!|+50 VIP points|Each VIP tier brings bigger bonuses.|GREAT"},
      {"free-coins", "TriggerPromoVimbletonInfoPopup",
       R"("assetId": "casino_periodicbonus/Popup_PeriodicBonus_Faster", "expiryTime": )" + end,
       "Popup_PeriodicBonus_Faster", "COIN RUSH|Free coins, faster!|The wait just got shorter.|Ends in #|GREAT"},
      {"diamonds", "TriggerDiamondOnboarding", R"("diamonds": 20)", "Popup_Onboarding_DiamondCurrency",
       "A GIFT!|+20 diamonds|Diamonds buy bingo balls, pet toys, and more!|"
       "SHOW ME"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    Say("EVENT", c.command, "{" + c.data + "}");
    const std::string view = std::string(c.view) + "(Clone)";
    ASSERT_TRUE(player->WaitFor(view));
    player->WaitUntil([&] { return TextsIn(view) == c.texts; }, 4);
    EXPECT_EQ(TextsIn(view), c.texts);
    LookOnScreens(c.name, view);
    const bool leadsAway = std::regex_search(c.texts, std::regex("STORE|BUY FOR|TAKE ME|TO THE GIFTS"));
    ASSERT_TRUE(player->Tap(leadsAway ? "Close" : "Button"));
    ASSERT_TRUE(player->WaitUntil([&] { return !player->Find(view); }));
  }
  EXPECT_TRUE(player->WaitFor("DiamondsHere")) << "where they are counted";
}

TEST_F(OffersTest, WhoeverIsShownHisDiamondsMayOpenAGameMeanwhile) {
  Say("EVENT", "TriggerDiamondOnboarding", R"({"diamonds": 20})");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_DiamondCurrency(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Onboarding_DiamondCurrency(Clone)/Button"));
  ASSERT_TRUE(player->WaitFor("DiamondsHere"));
  player->Watch(0.5f);
  ASSERT_TRUE(TapTheGame());
  EXPECT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }, 10));
}

TEST_F(OffersTest, NothingCoversTheHintWhereDiamondsAreCounted) {
  Say("EVENT", "TriggerDiamondOnboarding", R"({"diamonds": 20})");
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_DiamondCurrency(Clone)"));
  Say("EVENT", "WelcomeBonusPromo", R"({"assetId": "casino_offers/Popup_Welcome_Vip", "vipXP": 50})");
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Onboarding_DiamondCurrency(Clone)/Button"));
  ASSERT_TRUE(player->WaitFor("DiamondsHere"));
  player->Watch(2);
  Look("offer-diamonds-here");
  EXPECT_FALSE(player->Find("Popup_Welcome_Vip(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_Welcome_Vip(Clone)", 5)) << "it comes by itself";
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Welcome_Vip(Clone)/Button"));
  player->Watch(1);
  ExpectAllIsGivenBack();
}

// The server has closed the casino to it: behind the notice nothing would work. It need not say where the new one is.
TEST_F(OffersTest, TheNoticeThatTheAppIsTooOldStays) {
  Say("EVENT", "TriggerUserMessagePopup",
      R"({"assetId": "casino_offers/Popup_Message", "message": "There is a new version.", "cta": "GET IT",
          "terminate": true})");
  ASSERT_TRUE(player->WaitFor("Popup_Message(Clone)"));
  player->Watch(1);
  player->GoBack();
  EXPECT_FALSE(player->Tap("Close"));
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(Platform::Device::requests.link.starts_with("market://"));
  player->Watch(2);
  EXPECT_TRUE(player->Find("Popup_Message(Clone)"));
}

// The line breaks when the player has just taken them. There is no other way out of these popups.
TEST_F(OffersTest, PresentsAreTakenInATunnel) {
  const struct {
    const char *command, *data, *view, *first, *button;
  } cases[] = {
      {"TriggerUserMessagePopup",
       R"({"assetId": "casino_offers/Popup_Message", "message": "For you!", "cta": "COLLECT", "playerRewardData":
           {"actionType": "Promo", "rewards": [{"rewardType": "Coins", "value": "Coins", "amount": 10000}]}})",
       "Popup_Message(Clone)", "", "Button"},
      {"TriggerPetResourceAllocation", R"({"assetId": "casino_pet/Popup_PowerUpSelect", "powerUp": 2})",
       "Popup_PowerUpSelect(Clone)", "Evenly", "Share"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.view);
    Say("EVENT", c.command, c.data);
    ASSERT_TRUE(player->WaitFor(c.view));
    player->Watch(1);
    if (*c.first) player->Tap(c.first);
    server.SetSilent(true);
    ASSERT_TRUE(player->Tap(c.button));
    player->Watch(0.5f);
    server.DropConnections();
    server.SetSilent(false);
    EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(c.view); }, 15));
  }
  TakeLog();  // it tells of the lost line
}

// From the bar above, with one tap and a payment.
TEST_F(OffersTest, ThePiggyBankGivesWhatItHasSaved) {
  ASSERT_TRUE(player->Tap("PiggyBank"));
  ASSERT_TRUE(player->WaitFor("Popup_PiggyBank(Clone)"));
  player->Watch(1);
  EXPECT_EQ(TextsIn("Popup_PiggyBank(Clone)"),
            "PIGGY BANK|120,000|Every spin adds coins while it lasts.|Ends in 6 days 23 hrs|BUY FOR $2.99");
  LookOnScreens("piggy-bank", "Popup_PiggyBank(Clone)");
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == 220'000; }));
  ASSERT_TRUE(player->WaitFor("ItemCelebration_Coins(Clone)"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("ItemCelebration_Coins(Clone)"); }));
  EXPECT_FALSE(player->Find("Popup_PiggyBank(Clone)"));
  ExpectTheBalanceOfTheServer();
}

TEST_F(OffersTest, AnOfferAlsoClosesAfterASlowPayment) {
  Platform::LocalPurchases::Answer pay;
  Platform::LocalPurchases::askPlayer = [&](const std::string&, auto answer) { pay = std::move(answer); };
  ASSERT_TRUE(player->Tap("PiggyBank"));
  ASSERT_TRUE(player->WaitFor("Popup_PiggyBank(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(125);
  ASSERT_TRUE(pay);
  pay(true);
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_PiggyBank(Clone)"); })) << "he would pay twice";
}

TEST_F(OffersTest, AnOfferWithoutAnEndSaysNothingOfOne) {
  const struct {
    const char *command, *data, *view, *texts;
  } cases[] = {
      {"TriggerDealPopup",
       R"({"assetId": "casino_offers/Popup_Deal", "promoText": "+60% MORE", "product": {"id": "deal", "storeId":
           "practice.deal", "priceList": {"USD": {"amount": "$4.99"}}, "deliverables": {"Coins": {"amount": 288000}}}})",
       "Popup_Deal(Clone)", "JUST FOR YOU|288,000|BUY FOR $4.99|+60%|MORE"},
      {"TriggerDealPopup",
       R"({"assetId": "casino_offers/Popup_Deal", "promoText": "+60% MORE", "product": {"id": "deal", "storeId": "",
           "priceList": {"Diamonds": {"amount": 30}}, "deliverables": {"Coins": {"amount": 288000}}}})",
       "Popup_Deal(Clone)", "JUST FOR YOU|288,000|BUY FOR <sprite name=\"Diamonds\">30|+60%|MORE"},
      {"TriggerDoubleXpZandorSaleInfoPopup",
       R"({"assetId": "casino_onboarding_doublexpzandor/Popup_DoubleXpZandor_Sale", "upToMax": 3600000})",
       "Popup_DoubleXpZandor_Sale(Clone)", "Double XP with any coin pack: 1 hr |DOUBLE XP SALE|TO THE STORE"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.command);
    Say("EVENT", c.command, c.data);
    ASSERT_TRUE(player->WaitFor(c.view));
    player->Watch(2);
    EXPECT_EQ(TextsIn(c.view), c.texts);
    ASSERT_TRUE(player->Tap("Close"));
    player->Watch(1);
  }
}

// The piggy bank may be bought out a last time, and says so.
TEST_F(OffersTest, AnOfferThatIsLeftOpenGoesWithItsTime) {
  const std::string soon = std::to_string(Vorq::Casino::ICasinoModel::Instance()->ServerTime() + 3000);
  Say("EVENT", "TriggerPromoGoodieBagInfoPopup",
      R"({"assetId": "casino_offers/Popup_GoodieBag", "maxBonusPercent": 20, "accountId": "x", "expiryTime": )" + soon +
          "}");
  ASSERT_TRUE(player->WaitFor("Popup_GoodieBag(Clone)"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_GoodieBag(Clone)"); }, 6));

  ASSERT_TRUE(player->Tap("PiggyBank"));
  ASSERT_TRUE(player->WaitFor("Popup_PiggyBank(Clone)"));
  server.PassTime(7 * 24 * 60 * 60);
  player->Watch(2);
  EXPECT_EQ(TextsIn("Popup_PiggyBank(Clone)"),
            "PIGGY BANK|120,000|Every spin adds coins while it lasts.|This is your last chance!|BUY FOR $2.99");
  Look("piggy-bank-last-chance");
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == 220'000; }));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_PiggyBank(Clone)"); }));
}

TEST_F(OffersTest, TheCoinsOfAPurchaseAreSeen) {
  Say("EVENT", "PurchasePiggyBank", R"({"delivered": {"type": "Coins", "coins": 3500}})");
  const std::string view = "PurchaseAnimation_CoinFlourish(Clone)";
  ASSERT_TRUE(player->WaitFor(view));
  player->Watch(1);
  EXPECT_EQ(TextsIn(view), "+3,500");
  Look("offer-purchase");
  const auto overlay = Vorq::Casino::IAnimationOverlayController::Instance();
  EXPECT_TRUE(overlay->IsAnimationPlaying({Vorq::Casino::AnimationOverlayType::CoinStream}));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(view); }));
}

TEST_F(OffersTest, AGameThatIsOpenToAllIsOneTapAway) {
  Say("EVENT", "PopupOpenToAllPromo",
      R"({"assetId": "casino_games_trpostrano7/Popup_OpenToAll", "machines": ["TrpOstrano7"], "sash": "FeaturedGame"})");
  ASSERT_TRUE(player->WaitFor("Popup_OpenToAll(Clone)"));
  player->Watch(1);
  LookOnScreens("open-to-all", "Popup_OpenToAll(Clone)");
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitUntil([] { return InGame(); }));
  EXPECT_EQ(Integration::IGameLayer::Instance()->GameName(), "TrpOstrano7");
}

// Whether its lock has sprung open for it, or was never there.
TEST_F(OffersTest, AGameThatAnAdvertHadOpenedIsLockedAgain) {
  for (const char* state : {"Locked", "Playable"}) {
    SCOPED_TRACE(state);
    Say("UPDATE", "CarouselUpdate",
        fmt::format(R"({{"assetId": "casino_carousel/Carousel", "rooms": [
            {{"type": "lobby", "assetId": "casino_carousel/Room_Lobby", "slots": [
              {{"type": "Slot", "id": "KlVnr_5R", "assetId": "casino_games_klvnr_5r/Carousel_Game_KlVnr_5R",
               "data": {{"state": "{}", "unlockLevel": 20}}}}]}}]}})",
                    state));
    Say("UPDATE", "IntegratedAdActiveRewards",
        R"({"byType": {"GameUnlock": {"item": "KlVnr_5R", "expiryTime": )" + InAnHour() + "}}}");
    player->Watch(2);
    const auto casino = Vorq::Casino::ICasinoModel::Instance();
    casino->UpdateServerTime(casino->ServerTime() + 3'700'000);
    player->Watch(1);
    SceneObject& tile = *player->Find("Carousel_Game_KlVnr_5R(Clone)");
    ASSERT_FALSE(tile.AllBelow<Vorq::Casino::LockIcon>().empty());
    const SceneObject& lock = tile.AllBelow<Vorq::Casino::LockIcon>()[0]->Owner();
    EXPECT_EQ(lock.Child("Lock")->localScale.x, 1);
    ASSERT_TRUE(player->Tap(tile.AllBelow<Vorq::Casino::WatchAdIcon>()[0]->button->Owner()));
    ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Watch(Clone)", 3)) << "another film opens it again";
    player->Watch(1);
    PressBackKey();
  }
}

// In the lobby and in the game the offer stays at hand until its time is up.
TEST_F(OffersTest, ADealCanBeReadAgain) {
  const std::string start = R"("expiryTime": )" + InAnHour() +
                            R"(, "product": {"id": "deal", "storeId": "practice.deal", "priceList": {"USD": {"currency":
                               "USD", "amount": ")";
  const std::string end = R"("}}, "deliverables": {"Coins": {"amount": 288000}}})";
  Say("UPDATE", "StoreInventoryUpdate", R"({"dealButton": {)" + start + "$4.99" + end + "}}");
  Say("EVENT", "TriggerDealPopup",
      R"({"assetId": "casino_offers/Popup_Deal", "promoText": "+60% MORE", )" + start + "$4.99" + end + "}");
  for (const char* way : {"the news", "its button"}) {
    SCOPED_TRACE(way);
    ASSERT_TRUE(player->WaitFor("Popup_Deal(Clone)"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Close"));
    player->Watch(1);
    Look("offer-deal-lobby");
    // A new list of all that is on sale has the deal in it, or brings it afterwards, but not the news of it.
    Say("UPDATE", "StoreInventoryUpdate", R"({"clearData": true, "dealButton": {)" + start + "$3.99" + end + "}}");
    Say("UPDATE", "StoreInventoryUpdate", R"({"clearData": true})");
    Say("UPDATE", "StoreInventoryUpdate", R"({"dealButton": {)" + start + "$3.99" + end + "}}");
    ASSERT_TRUE(player->Tap("Deal"));
  }
  ASSERT_TRUE(player->WaitFor("Popup_Deal(Clone)"));
  player->Watch(1);
  EXPECT_NE(TextsIn("Popup_Deal(Clone)").find("BUY FOR $3.99"), std::string::npos);
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == 388'000; }));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Deal"); })) << "the way into the store is back";
  ExpectTheBalanceOfTheServer();
}

TEST_F(OffersTest, ADealMayBeForDiamonds) {
  Say("EVENT", "TriggerDealPopup",
      R"({"assetId": "casino_offers/Popup_Deal", "product": {"id": "coins_for_diamonds", "storeId": "",
          "priceList": {"Diamonds": {"currency": "Diamonds", "amount": 10}}, "deliverables": {"Coins": {"amount": 12000}}}})");
  ASSERT_TRUE(player->WaitFor("Popup_Deal(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  const auto overlay = Vorq::Casino::IAnimationOverlayController::Instance();
  EXPECT_TRUE(player->WaitUntil(
      [&] { return overlay->IsAnimationPlaying({Vorq::Casino::AnimationOverlayType::DiamondStream}); }, 5));
  EXPECT_EQ(server.Coins(), 112'000);
}

static std::string Deal(const std::string& end, const char* id, const char* storeId, const char* price, int coins) {
  return fmt::format(
      R"("expiryTime": {}, "product": {{"id": "{}", "storeId": "{}", "priceList": {{"USD": {{"currency":
                        "USD", "amount": "{}"}}}}, "deliverables": {{"Coins": {{"amount": {}}}}}}})",
      end, id, storeId, price, coins);
}

TEST_F(OffersTest, TheNextDealKeepsNothingOfTheLast) {
  const std::string first = Deal(InAnHour(), "deal", "practice.deal", "$4.99", 288000),
                    next = Deal(InAnHour(), "coins_small", "practice.coins.small", "$1.99", 50000);
  Say("EVENT", "TriggerDealPopup",
      R"({"assetId": "casino_offers/Popup_Deal", "promoText": "+60% MORE", )" + first + "}");
  ASSERT_TRUE(player->WaitFor("Popup_Deal(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  Say("UPDATE", "StoreInventoryUpdate", R"({"dealButton": {)" + next + "}}");
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Deal"));
  ASSERT_TRUE(player->WaitFor("Popup_Deal(Clone)"));
  player->Watch(1);
  EXPECT_EQ(TextsIn("Popup_Deal(Clone)"), "JUST FOR YOU|50,000|T #|BUY FOR $1.99|HOT|DEAL");

  const std::string endless = Deal("null", "coins_small", "practice.coins.small", "$1.99", 50000);
  State()->SetCurrentScene(Vorq::Casino::ApplicationScene::Game);  // where no deal disturbs him
  for (const std::string& waiting : {first, endless}) {
    Hear(R"({"type": "EVENT", "command": "TriggerDealPopup", "data": {"assetId": "casino_offers/Popup_Deal", )" +
         waiting + "}}");
  }
  State()->SetCurrentScene(Vorq::Casino::ApplicationScene::Lobby);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(3);
  EXPECT_EQ(TextsIn("Popup_Deal(Clone)"), "JUST FOR YOU|50,000|BUY FOR $1.99|HOT|DEAL");
}

TEST_F(OffersTest, ADealSaysWhenItIsNearlyOver) {
  const std::string soon = std::to_string(Vorq::Casino::ICasinoModel::Instance()->ServerTime() + 120'000);
  Say("UPDATE", "StoreInventoryUpdate",
      R"({"dealButton": {)" + Deal(soon, "deal", "practice.deal", "$4.99", 288000) + "}}");
  ASSERT_TRUE(player->WaitFor("EndsSoon"));
  LookOnScreens("deal-ends", "EndsSoon");
}

TEST_F(OffersTest, ADealIsNotForWhoeverSignsInNext) {
  const std::string deal = Deal(InAnHour(), "deal", "practice.deal", "$4.99", 288000);
  Say("UPDATE", "StoreInventoryUpdate", R"({"dealButton": {)" + deal + "}}");
  ASSERT_TRUE(player->WaitFor("Deal"));
  Say("RESPONSE", "account/login/email", R"({"player": {"accountId": "another"}})");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Deal"); }, 5));
}

// The server has changed the deal, and not the lobby yet.
TEST_F(OffersTest, ATileSellsWhatItShows) {
  Say("UPDATE", "CarouselUpdate",
      R"({"assetId": "casino_carousel/CarouselControls", "rooms": [{"type": "lobby", "assetId":
          "casino_carousel/Room_Lobby", "slots": [{"type": "PromoPanel", "id": "Promotions", "assetId":
          "casino_carousel/PromoPanel", "data": {"promos": [{"type": "PromoDiscountPurchase", "id": "Deal", "assetId":
          "casino_promo_lobby/Deal", "data": {)" +
          Deal(InAnHour(), "coins_small", "practice.coins.small", "$1.99", 50000) + "}}]}}]}]}");
  Say("UPDATE", "StoreInventoryUpdate",
      R"({"dealButton": {)" + Deal(InAnHour(), "deal", "practice.deal", "$4.99", 288000) + "}}");
  const std::int64_t before = server.Coins();
  player->Watch(2);
  EXPECT_EQ(TextOf("Deal(Clone)/Plate"), "O$$1.99") << "in its font \"O$\" is nothing to be seen";
  ASSERT_TRUE(player->Tap("Deal(Clone)"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() != before; }));
  EXPECT_EQ(server.Coins() - before, 50'000);
}

TEST_F(OffersTest, TheStoreHurriesNobodyWhoseStickerCardHasNoEnd) {
  Say("UPDATE", "StickerCardUpdate", R"({"total": 8, "count": 3, "expiryTime": 0})");
  for (const bool isFirst : {true, false}) {  // at first the store speaks of its levels
    if (!isFirst) player->GoBack();
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Coins"));
    ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
    player->Watch(1);
  }
  ASSERT_TRUE(player->Find("Stickers/Reminder/Tooltip"));
  EXPECT_EQ(TextOf("Stickers/Reminder/Tooltip/Text"), "Look at your sticker card!");
  EXPECT_FALSE(player->Find("Stickers/Reminder/Tooltip/Clock"));
}

TEST_F(OffersTest, AStickerCardHasAsManyPlacesAsItTakes) {
  const auto openStore = [&](int places) {
    player->GoBack();
    player->Watch(1);
    Say("UPDATE", "StickerCardUpdate",
        fmt::format(R"({{"themeId": "Garden", "total": {}, "count": 1, "expiryTime": 0}})", places));
    player->Tap("Coins");
    player->WaitFor("Store_Default(Clone)");
    player->Watch(1);
  };
  openStore(0);
  EXPECT_FALSE(player->Find("Stickers")) << "not every casino has some";
  openStore(6);
  ASSERT_TRUE(player->Tap("Stickers"));
  ASSERT_TRUE(player->WaitFor("Place11"));
  EXPECT_FALSE(player->Find("Place21"));
  player->Watch(1);
  player->GoBack();
  player->Watch(1);
  openStore(12);
  ASSERT_TRUE(player->Tap("Stickers"));
  ASSERT_TRUE(player->WaitFor("Place31"));
  EXPECT_EQ(TakeLog(), "The sticker card has 8 places for 12 stickers\n");
}

// Pages of the store come and go, and their tiles are used again.
TEST_F(OffersTest, TheStoreShowsWhatIsOnItsPages) {
  const auto page = [](const char* id, int coins, const char* more) {
    return fmt::format(
        R"({{"tab": "{}", "inventory": [{{"id": "pack", "storeId": "pack", "priceList": {{"USD": {{"currency": "USD",
             "amount": "$1.99"}}}}, "deliverables": {{"Coins": {{"amount": {}}}{}}}}}]}})",
        id, coins, more);
  };
  const auto sell = [](const std::string& pages) {
    Say("UPDATE", "StoreInventoryUpdate", R"({"coinStore": {"defaultTab": "Tab2", "tabs": [)" + pages + "]}}");
  };
  const auto open = [&](const std::string& pages) {
    sell(pages);
    ASSERT_TRUE(player->Tap("Coins"));
    ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
    player->Watch(1);
  };
  const std::string treasures = page("Tab1", 1000, R"(, "CardCollectBoosterPackSmall": {"amount": 1},
      "CardCollectBoosterPackLarge": {"amount": 2}, "VIPXP": {"amount": 1500})");
  open(treasures);
  EXPECT_EQ(TextOf("CoinsBest(Clone)/Amount"), "1,000") << "the page that the player had chosen is gone";
  EXPECT_EQ(TextOf("CoinsBest(Clone)/Small") + TextOf("CoinsBest(Clone)/Large") + TextOf("CoinsBest(Clone)/Vip"),
            "+1+2+1,500");
  EXPECT_FALSE(player->Find("HighRoller")) << "there is nothing to be had";
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  open(treasures + ", " + page("Tab2", 2000, ""));
  ASSERT_TRUE(player->Tap("Treasures"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("HighRoller"));
  player->Watch(1);
  EXPECT_EQ(TextOf("CoinsBest(Clone)/Amount"), "2,000");
  EXPECT_FALSE(player->Find("CoinsBest(Clone)/Goods")) << "only the other pack brings some";
  sell(treasures + ", " + page("Tab2", 3000, ""));
  player->Watch(1);
  EXPECT_EQ(TextOf("CoinsBest(Clone)/Amount"), "3,000") << "the server sells something else by now";
  const auto celebrate = [] {
    Say("EVENT", "TriggerAwardSequencePresentationEvent", R"({"deliverables": [{"type": "Diamonds", "amount": 10}]})");
  };
  celebrate();
  EXPECT_TRUE(player->WaitFor("ItemCelebration_Diamonds(Clone)")) << "though its purchase was over before";
  player->Watch(4);
  ASSERT_TRUE(player->Tap("Close", 0.02f));
  celebrate();
  player->Watch(1);
  EXPECT_TRUE(player->Find("ItemCelebration_Diamonds(Clone)")) << "though he was just leaving";
}

TEST_F(OffersTest, ALevelOpensPartsOfTheOpenStore) {
  ASSERT_TRUE(player->Tap("Coins"));
  ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("BingoTab"));
  player->Watch(0.5f);
  EXPECT_EQ(TextOf("BingoTab/Lock/Tooltip/Text"), "Opens at level 7");
  Look("store tab is locked");
  server.Give("PlayerLevel", 10);
  player->Watch(1);
  ASSERT_TRUE(player->Tap("BingoTab"));
  EXPECT_TRUE(player->WaitFor("StoreSection_Bingo(Clone)"));
}

TEST_F(OffersTest, TheStoreTellsOfTheLargestWin) {
  const auto win = [](int coins, const std::string& end) {
    Say("UPDATE", "BigWinPromoProgressUpdate",
        fmt::format(R"({{"accountId": "x", "bigWinUntil": {}, "largestBigWin": {}, "maximumBonus": 20000}})", end,
                    coins));
  };
  win(1500, InAnHour());
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Coins"));
  ASSERT_TRUE(player->WaitFor("Marquee_Promo_BigWinnerBonus(Clone)"));
  player->Watch(1);
  Look("offer-store-marquee");
  EXPECT_EQ(TextsIn("Marquee_Promo_BigWinnerBonus(Clone)"), "BIG WINNER|Yours again:|1,500|#");
  ASSERT_TRUE(player->Tap("Marquee_Promo_BigWinnerBonus(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_Promo_BigWinnerBonus_Activated(Clone)"));
  player->Watch(1);
  win(2500, std::to_string(Vorq::Casino::ICasinoModel::Instance()->ServerTime() + 5000));
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(1);
  EXPECT_EQ(TextsIn("Marquee_Promo_BigWinnerBonus(Clone)"), "BIG WINNER|Yours again:|2,500|#");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Marquee_Promo_BigWinnerBonus(Clone)"); })) << "it is over";
}

// Beside the game, too, where only the coins of a spin fly in.
TEST_F(OffersTest, TheLargestWinIsCountedThoughTheServerTellsOfItLate) {
  OpenTheGame();
  Say("UPDATE", "CasinoWidgetPanelUpdate",
      R"({"forLobby": false, "sidePanel": [{"name": "BigWinPromo", "assetId": "casino_interface/Side_BigWinner",
          "panelAssetId": "casino_widgets/Panel_BigWinner"}]})");
  Say("UPDATE", "BigWinPromoProgressUpdate", R"({"accountId": "x", "expiryTime": )" + InAnHour() + "}");
  EXPECT_TRUE(TapBeside("Side_BigWinner(Clone)"));
  player->Watch(1);
  EXPECT_TRUE(player->Find("Panel_BigWinner(Clone)/Offer")) << "he has yet to take part";
  const auto win = [](const std::string& coins) {
    Say("UPDATE", "BigWinPromoProgressUpdate",
        R"({"accountId": "x", "maximumBonus": 20000, "bigWinUntil": )" + InAnHour() + R"(, "largestBigWin": )" + coins +
            "}");
  };
  for (const std::string coins : {"0", "900"}) {
    win(coins);
    player->Watch(1);
    EXPECT_FALSE(player->Find("Panel_BigWinner(Clone)/Offer"));
    EXPECT_EQ(TextOf("Panel_BigWinner(Clone)/Amount"), "*" + coins);
  }

  server.DealNext({"win"});
  ASSERT_TRUE(player->Tap("Spin"));
  win("20000");
  player->Watch(0.5f);
  EXPECT_FALSE(player->Find("Panel_BigWinner(Clone)/Most")) << "the reels still turn";
  EXPECT_TRUE(player->WaitFor("Panel_BigWinner(Clone)/Most"));
  EXPECT_TRUE(player->WaitUntil([this] { return TextOf("Panel_BigWinner(Clone)/Amount") == "*20,000"; }));
}

TEST_F(OffersTest, APromotionMayBeginBeforeItsNumbersAreThere) {
  const std::string view = "Popup_Promo_BigWinnerBonus_Activated(Clone)";
  Say("EVENT", "TriggerBigWinPromoActivate", "{}");
  ASSERT_TRUE(player->WaitFor(view));
  Say("UPDATE", "BigWinPromoProgressUpdate",
      R"({"accountId": "x", "largestBigWin": 0, "maximumBonus": 20000, "bigWinUntil": )" + InAnHour() + "}");
  player->Watch(1);
  EXPECT_EQ(TextsIn(view), "BIG WINNER|Up to 20,000 more!|Get your biggest win again! So far: 0|Ends in #|LET'S SPIN");
}

// The server may say that it has begun before it says until when.
TEST_F(OffersTest, DoubleExperienceIsExplainedWhenItsPopupHasGone) {
  OpenTheGame();
  Say("EVENT", "TriggerDoubleXpZandorActivate",
      R"({"assetId": "casino_onboarding_doublexpzandor/Popup_DoubleXpZandor", "duration": 3600000})");
  player->Watch(2);
  EXPECT_FALSE(player->Find("DoubleXp/Tooltip")) << "nobody could read it there";
  Say("UPDATE", "DoubleXpZandorProgressUpdate",
      R"({"accountId": ")" + Player()->AccountId() + R"(", "endTime": )" + InAnHour() + "}");
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(2);
  Look("offer-double-xp");
  EXPECT_EQ(TextsIn("DoubleXp/Tooltip"), "Every spin earns double XP!");

  Say("UPDATE", "GenericAccountConfig", R"({"doubleXpZandorUnlockLevel": 10})");
  const auto casino = Vorq::Casino::ICasinoModel::Instance();
  casino->UpdateServerTime(casino->ServerTime() + 3'700'000);
  player->Watch(2);
  EXPECT_EQ(TextsIn("DoubleXp/Bar"), "DOUBLE XP AT LEVEL|10") << "no time is left, and nothing counts double";
  Say("EVENT", "TriggerDoubleXpZandorActivate",
      R"({"assetId": "casino_onboarding_doublexpzandor/Popup_DoubleXpZandor", "duration": 3600000})");
  player->Watch(2);
  EXPECT_TRUE(player->Find("Popup_DoubleXpZandor(Clone)")) << "the end of the last time is not that of this one";
}

// Who has just come back, or has won a prize, hears only how it goes on.
TEST_F(OffersTest, HowManySpinsAreLeftCanBeReadAtAnyTime) {
  OpenTheGame();
  Say("UPDATE", "PromoSpinToWinProgressUpdate",
      R"({"accountId": ")" + Player()->AccountId() +
          R"(", "progressBar": 0.5, "spinCount": 25, "spinTarget": 50, "winCount": 1,
             "assetId": "casino_offers/Popup_SpinToWin"})");
  Say("UPDATE", "CasinoWidgetPanelUpdate",
      R"({"forLobby": false, "sidePanel": [{"name": "SpinAndWin", "assetId": "casino_interface/Side_SpinToWin",
                                           "panelAssetId": "casino_widgets/Panel_SpinToWin"}]})");
  ASSERT_TRUE(player->WaitFor("Side_SpinToWin(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Side_SpinToWin(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Panel_SpinToWin(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_SpinToWin(Clone)"));
  EXPECT_EQ(TextsIn("Popup_SpinToWin(Clone)"), "SPIN TO WIN|Spins to your prize: 25|LET'S SPIN|25 / 50 Spins");
}

TEST_F(OffersTest, WhoLacksDiamondsBuysThemOnTheWay) {
  using namespace Vorq::Casino;
  server.Give("Diamonds", -45);
  player->Watch(1);
  Queue(MakeCounted<LaunchPopupEvent>("TriggerPetPurchaseSuperWhistlePopup"));
  const std::string view = "Popup_SuperWhistleOffer(Clone)";
  ASSERT_TRUE(player->WaitFor(view));
  player->Watch(1);
  Look("offer-whistle");
  const auto diamonds = [&] { return player->Find(view)->Child("Diamonds")->Child("Amount")->Get<Label>()->text; };
  EXPECT_EQ(diamonds(), "50") << "as far as he knows";
  for (const char* price : {"90", "10"}) {
    Say("UPDATE", "StoreInventoryUpdate",
        R"({"petStore": {"tabs": {"PetPerk": {"tab": "PetPerk", "inventory": [{"id": "pet_super_whistle", "productId":
            "pet_super_whistle", "storeId": "", "priceList": {"Diamonds": {"currency": "Diamonds", "amount": )" +
            std::string(price) + R"(}}, "deliverables": {"PetSuperWhistle": {"amount": 1}}}]}}}})");
    player->Watch(0.1f);
    EXPECT_EQ(TextOf(view + "/Button"), price) << "what the server takes now";
  }
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*player->Find("Bundles")->Children()[0]->Child("Buy")));
  EXPECT_TRUE(player->WaitUntil([&] { return player->Find(view) && diamonds() == "45"; }));
  player->Watch(1);
  Look("offer-whistle-diamonds");
  server.RefuseNext("ecommerce/ingame/purchase");
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(3);
  Say("EVENT", "TriggerDiamondCrashout", R"({"products": []})");
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)")) << "that is why, says the server now";
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Dialog_DiamondQuickPurchase(Clone)/Close"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button")) << "the offer still stands";
  EXPECT_TRUE(player->WaitFor("ItemCelebration_PetSuperWhistle(Clone)"));
}

// The coins are in the account already. They are shown with the win.
TEST_F(OffersTest, AGreatWinIsCollected) {
  OpenTheGame();
  Say("EVENT", "BigWinEvent", R"({"type": "GreatWinEvent", "amountWon": 30000})");
  ASSERT_TRUE(player->WaitFor("WinEvent_GreatWin(Clone)"));
  player->Watch(6);
  EXPECT_EQ(TextsIn("WinEvent_GreatWin(Clone)"), "GREAT WIN!|30,000|COLLECT");
  Look("offer-great-win");
  ASSERT_TRUE(player->Tap("CollectWin"));
  player->Watch(0.6f);
  Look("offer-great-win-collected");
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("WinEvent_GreatWin(Clone)"); }));
  Spin("loss");
}

TEST_F(OffersTest, APiggyBankWithoutAnEndHasNoLastChance) {
  Say("UPDATE", "PiggyBankUpdate", R"({"total": 700, "expiryTime": 0})");
  ASSERT_TRUE(player->Tap("PiggyBank"));
  ASSERT_TRUE(player->WaitFor("Popup_PiggyBank(Clone)"));
  player->Watch(1);
  EXPECT_EQ(TextsIn("Popup_PiggyBank(Clone)"), "PIGGY BANK|700|Every spin adds coins while it lasts.|BUY FOR $2.99");
}

// Its last chance was to follow, and the next bank has begun meanwhile.
TEST_F(OffersTest, ThePiggyBankMayEndBeforeThePlayersEyes) {
  ASSERT_TRUE(player->Tap("PiggyBank"));
  ASSERT_TRUE(player->WaitFor("Popup_PiggyBank(Clone)"));
  server.PassTime(7 * 24 * 60 * 60);
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Popup_PiggyBank(Clone)/Close"));
  player->Watch(1);
  ExpectAllIsGivenBack();
}

TEST_F(OffersTest, ThePiggyBankSaysWhenItIsFull) {
  OpenTheGame();
  Say("NOTIFICATION", "PiggyBankCapped", "{}");
  ASSERT_TRUE(player->WaitFor("Toast_PiggyBank_Full_Default(Clone)"));
  player->Tap("Toast_PiggyBank_Full_Default(Clone)");  // he has aimed at the level behind it
  player->Watch(1);
  Look("offer-piggy-toast");
  EXPECT_EQ(TextsIn("Toast_PiggyBank_Full_Default(Clone)"), "YOUR PIGGY IS FULL!|120,000 coins|$2.99");
  ASSERT_TRUE(player->Tap("Toast_PiggyBank_Full_Default(Clone)"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == 220'000; }));
}

// The toast waits behind the popup in which the player buys the bank out.
TEST_F(OffersTest, AFullPiggyBankIsSoldOnce) {
  OpenTheGame();
  Say("UPDATE", "PiggyBankUpdate", R"({"total": 400000, "capped": true})");
  Say("NOTIFICATION", "PiggyBankCapped", R"({"total": 400000})");
  ASSERT_TRUE(player->WaitFor("Toast_PiggyBank_Full_Default(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("PiggyBank"));
  ASSERT_TRUE(player->WaitFor("Popup_PiggyBank(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_PiggyBank(Clone)/Button"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() == 220'000; }));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Toast_PiggyBank_Full_Default(Clone)"); }, 1));
}

TEST_F(OffersTest, ThePiggyBankPromisesMoreOnlyUntilThatIsOver) {
  const auto promise = [&](const std::string& end) {
    Say("EVENT", "TriggerPromoZubberLuneInfoPopup",
        R"({"assetId": "casino_offers/Popup_BonusSale", "expiryTime": )" + end + "}");
    return player->WaitFor("Popup_BonusSale(Clone)", 1);
  };
  EXPECT_TRUE(promise(InAnHour()));
  CloseAllPopups();
  EXPECT_FALSE(promise("1000")) << "its news had to wait for too long";
}

// He found out twice that he was short of them. The second offer came up where he had just paid for the first.
TEST_F(OffersTest, DiamondsAreOfferedOnce) {
  for (const char* id : {"1", "2"}) {
    Hear(fmt::format(R"({{"type": "EVENT", "command": "TriggerDiamondCrashout", "requestId": "{}", "data": {{"products":
             [{{"id": "diamonds_handful", "productId": "diamonds_handful", "storeId": "practice.diamonds.handful",
                "priceList": {{"USD": {{"currency": "USD", "amount": "$1.99"}}}},
                "deliverables": {{"Diamonds": {{"amount": 40}}}}}}]}}}})",
                     id));
  }
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*player->Find("Bundles")->Children()[0]->Child("Buy")));
  ASSERT_TRUE(player->WaitFor("ItemCelebration_Diamonds(Clone)"));
  CloseAllPopups();
  EXPECT_EQ(Player()->DiamondBalance(), 90);
}

TEST_F(OffersTest, ThePiggyBankSaysSoDuringAPromotion) {
  OpenTheGame();
  Say("UPDATE", "PiggyBankUpdate", R"({"total": 9000, "oldTotal": 6000, "expiryTime": )" + InAnHour() + "}");
  Say("UPDATE", "StoreInventoryUpdate",
      R"({"piggyBankData": {"bonusPercent": "50", "inventory": {"id": "p", "storeId": "p", "deliverables": {},
          "priceList": {"USD": {"currency": "USD", "amount": "$2.99"}}}}})");
  Say("NOTIFICATION", "PiggyBankCapped", "{}");
  ASSERT_TRUE(player->WaitFor("Toast_PiggyBank_Full_Promo(Clone)"));
  player->Watch(1);
  EXPECT_EQ(TextsIn("Toast_PiggyBank_Full_Promo(Clone)"), "YOUR PIGGY IS FULL!|9,000 coins|$2.99");
}

// The friend finds a code in the message, with which both get coins.
TEST_F(OffersTest, AWinCanBeTold) {
  OpenTheGame();
  Say("EVENT", "BigWinEvent", R"({"type": "BigWinEvent", "amountWon": 30000, "referralReward": {"amount": 10000}})");
  ASSERT_TRUE(player->WaitFor("WinEvent_BigWin(Clone)"));
  player->Watch(2);
  Look("offer-share-win");
  ASSERT_TRUE(player->Tap("Tell"));
  player->Watch(1);
  Look("offer-share-friends");
  ASSERT_TRUE(player->Tap("Send"));
  player->Watch(1.5f);
  const std::string& message = Platform::Device::requests.clipboard;
  EXPECT_NE(message.find("I've won 30,000! Spin in Quenbury Slots* for 10,000 FREE coins!"), std::string::npos);
  EXPECT_NE(message.find("Your promo code is QUEN"), std::string::npos) << message;
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("WinEvent_BigWin(Clone)"); })) << "it is collected, too";
  Look("offer-share-copied");
  EXPECT_EQ(TextsIn("Note(Clone)"), "Copied|Paste it into a message to your friends.|OK");
  ASSERT_TRUE(player->Tap("Note(Clone)/Panel"));
  Spin("loss");
  EXPECT_FALSE(player->Find("Note(Clone)"));
}

TEST_F(OffersTest, AFriendsCodeIsTypedUntilItIsRight) {
  Say("EVENT", "TriggerReferralCodePopup", "{}");
  ASSERT_TRUE(player->WaitFor("Popup_ReferralCode_Entry(Clone)"));
  player->Watch(1);
  LookOnScreens("referral", "Popup_ReferralCode_Entry(Clone)");
  player->Find("Code")->Get<TextInput>()->SetText("nobody");
  ASSERT_TRUE(player->Tap("Redeem"));
  ASSERT_TRUE(player->WaitFor("Wrong"));
  player->Watch(1);
  Look("offer-referral-wrong");
  player->GoBack();
  player->Watch(1);
  ASSERT_TRUE(player->Find("Code")) << "he can mend it";
  player->Find("Code")->Get<TextInput>()->SetText("");
  ASSERT_TRUE(player->Tap("Redeem")) << "he has none after all";
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_ReferralCode_Entry(Clone)"); }, 5));
  using namespace Vorq::Casino;
  EXPECT_FALSE(IAnimationOverlayController::Instance()->IsAnimationPlaying({AnimationOverlayType::CoinStream}))
      << "none were offered";
}

// With the answer, whether he has typed a code or takes what there is without one.
TEST_F(OffersTest, AnInvitationClosesWhenItIsAnswered) {
  const std::string view = "Popup_ReferralCode_Entry(Clone)";
  for (const std::string button : {"Collect", "Redeem"}) {
    SCOPED_TRACE(button);
    Say("EVENT", "TriggerReferralCodePopup", R"({"amount": 5000})");
    ASSERT_TRUE(player->WaitFor(view));
    player->Watch(1);
    if (button == "Redeem") player->Find(view + "/Code")->Get<TextInput>()->SetText("friend");
    server.SetSilent(true);
    ASSERT_TRUE(player->Tap(view + "/" + button));
    player->Watch(1);
    EXPECT_TRUE(player->Find(view)) << "the code may be wrong";
    Say("RESPONSE", button == "Collect" ? "account/referral/none" : "account/referral/redeem", "{}");
    EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(view); }, 5));
    server.SetSilent(false);
  }
}

// Some popups go only when the server has paid. It may have done so already, and its answer got lost.
TEST_F(OffersTest, NobodyIsKeptByCoinsThatAreRefused) {
  const struct {
    const char *command, *data, *view, *button;
  } cases[] = {{"TriggerReferralCodePopup", R"({"amount": 5000})", "Popup_ReferralCode_Entry(Clone)", "Close"},
               {"CardCollectExpirationPopup", R"({"albumId": "Menagerie", "coinReward": 500})",
                "Popup_AlbumEnded_Prize(Clone)", "Button"},
               {"TriggerUserMessagePopup",
                R"({"assetId": "casino_offers/Popup_Message", "playerRewardData":
                    {"actionType": "Promo", "rewards": [{"rewardType": "Coins", "value": "Coins", "amount": 10}]}})",
                "Popup_Message(Clone)", "Button"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.view);
    Say("EVENT", c.command, c.data);
    ASSERT_TRUE(player->WaitFor(c.view));
    player->Watch(1);
    server.RefuseNext("account/referral/none");  // the others it knows nothing of
    ASSERT_TRUE(player->Tap(c.button));
    EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(c.view); }, 5));
    player->Watch(1);
  }
}

// Once a day, while the reels turn. Nobody buys it who only wants it out of the way.
TEST_F(OffersTest, WhoRunsOutOfCoinsIsOfferedAPack) {
  const std::string toast = "Toast_CrashOut(Clone)";
  for (const auto& [button, coins] : {std::pair("/Close", 700), {"/Pack", 288'700}}) {
    SCOPED_TRACE(button);
    server.PassTime(24 * 60 * 60);
    CloseAllPopups();
    if (!InGame()) OpenTheGame();
    server.SetCoins(900);
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitFor(toast));
    player->Watch(1);
    Look("offer-out-of-coins");
    ASSERT_TRUE(player->Tap(toast + button));
    EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(toast); }, 5));
    AwaitTheEndOfTheSpin();
    player->Watch(5);
    EXPECT_EQ(server.Coins(), coins);
  }
  CloseAllPopups();
  ExpectRightBalance();
}

// What each win adds to it is told when the reels stand.
TEST_F(OffersTest, AGoodieBagFillsBesideTheGame) {
  const std::string panel = "Panel_GoodieBag(Clone)";
  const auto tell = [this](const std::string& coins, const std::string& purchases) {
    Say("UPDATE", "PromoGoodieBagProgressUpdate",
        fmt::format(R"({{"accountId": "{}", "expiryTime": {}, "goodieBagBalance": {}, "purchases": [{}]}})",
                    Player()->AccountId(), InAnHour(), coins, purchases));
  };
  OpenTheGame();
  tell("0", "");
  Say("UPDATE", "CasinoWidgetPanelUpdate",
      R"({"forLobby": false, "sidePanel": [{"name": "GoodieBag", "assetId": "casino_interface/Side_GoodieBag",
          "panelAssetId": "casino_widgets/Panel_GoodieBag"}]})");
  ASSERT_TRUE(TapBeside("Side_GoodieBag(Clone)"));
  player->Watch(1);
  EXPECT_TRUE(player->Find(panel + "/Empty")) << "he has yet to buy one";
  const std::string purchase = R"({"bonusPercent": 20, "expiryTime": )" + InAnHour() + "}";
  tell("0", purchase);
  player->Watch(1);
  EXPECT_FALSE(player->Find(panel + "/Empty"));
  EXPECT_EQ(TextOf(panel + "/Amount"), "20%");
  tell("1700", purchase);
  ASSERT_TRUE(player->Tap(panel + "/Icon"));
  player->Watch(0.5f);
  Look("offer-goodie-bag");
  EXPECT_EQ(TextOf(panel + "/Tooltip"), "1,700");
}

// The popup goes, and what he has bought is celebrated.
TEST_F(OffersTest, WhoIsOutOfCoinsBuysThemOnTheSpot) {
  server.SetCoins(50);
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Popup_CrashOut(Clone)"));
  player->Watch(1);
  const auto packs = player->Find("Popup_CrashOut(Clone)")->AllBelow<Vorq::Casino::CasinoStoreThumbnail>();
  ASSERT_FALSE(packs.empty());
  ASSERT_TRUE(player->Tap(packs.back()->Owner()));
  EXPECT_TRUE(player->WaitFor("ItemCelebration_Coins(Clone)", 10));
  EXPECT_FALSE(player->Find("Popup_CrashOut(Clone)"));
  CloseAllPopups();
  ExpectPlayable();
}

// The server may open a popup before it tells what it sells there.
TEST_F(OffersTest, WhatIsForSaleIsShownWheneverTheServerTellsIt) {
  const std::string pack = R"({"id": "late", "storeId": "late", "deliverables": {"Coins": {"amount": 5000}},
                               "priceList": {"USD": {"currency": "USD", "amount": "$7.77"}}})";
  const auto offersIt = [&](const std::string& popup) {
    return player->WaitUntil([&] { return TextsIn(popup).find("$7.77") != std::string::npos; }, 1);
  };
  Say("UPDATE", "StoreInventoryUpdate", R"({"crashoutPopup": {"products": []}, "piggyBankData": {"inventory": {}}})");
  TakeLog();  // it misses the piggy bank
  Say("EVENT", "TriggerCrashoutPopup", "{}");
  ASSERT_TRUE(player->WaitFor("Popup_CrashOut(Clone)"));
  Say("UPDATE", "StoreInventoryUpdate", R"({"crashoutPopup": {"products": [)" + pack + "]}}");
  EXPECT_TRUE(offersIt("Popup_CrashOut(Clone)"));
  CloseAllPopups();
  ASSERT_TRUE(player->Tap("PiggyBank"));
  ASSERT_TRUE(player->WaitFor("Popup_PiggyBank(Clone)"));
  Say("UPDATE", "StoreInventoryUpdate", R"({"piggyBankData": {"inventory": )" + pack + "}}");
  EXPECT_TRUE(offersIt("Popup_PiggyBank(Clone)"));
}

TEST_F(OffersTest, AGoodieBagMayOpenBeforeTheServerTellsForHowLong) {
  Say("EVENT", "TriggerPromoGoodieBagActivate",
      R"({"assetId": "casino_offers/Popup_GoodieBag_Activated", "goodieBagBonus": 20, "numRewards": 1})");
  ASSERT_TRUE(player->WaitFor("Popup_GoodieBag_Activated(Clone)"));
  Say("UPDATE", "PromoGoodieBagProgressUpdate",
      R"({"accountId": "x", "purchases": [{"bonusPercent": 20, "expiryTime": )" + InAnHour() + "}]}");
  EXPECT_TRUE(player->WaitUntil(
      [&] { return TextsIn("Popup_GoodieBag_Activated(Clone)").find("Ends in #") != std::string::npos; }, 2));
}

// Those that wait together are praised once: the one among the high limits, or the largest.
TEST_F(OffersTest, OfSeveralJackpotsTheBestIsPraised) {
  OpenTheGame();
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  int hits = 0;
  for (const char* hit : {R"("topAwardWin": 3000, "machineName": "Any")",
                          R"("topAwardWin": 9000, "machineName": "High Roller Progressive")",
                          R"("topAwardWin": 20000, "machineName": "Any")"}) {
    Hear(fmt::format(R"({{"type": "EVENT", "command": "ProgressiveJackpotHit", "requestId": "{}",
                          "data": {{"assetId": "casino_winevents/WinEvent_BigWin", "topAward": "Level1", {}}}}})",
                     ++hits, hit));
  }
  ASSERT_TRUE(player->WaitFor("WinEvent_BigWin(Clone)"));
  EXPECT_TRUE(
      player->WaitUntil([this] { return TextsIn("WinEvent_BigWin(Clone)").find("9,000") != std::string::npos; }));
}

// What the player has closed he may read again.
TEST_F(OffersTest, ATileTellsOfItsPromotion) {
  const std::string view = "Popup_PeriodicBonus_Faster(Clone)";
  Say("EVENT", "TriggerPromoVimbletonInfoPopup",
      R"({"assetId": "casino_periodicbonus/Popup_PeriodicBonus_Faster", "expiryTime": )" + InAnHour() + "}");
  ASSERT_TRUE(player->WaitFor(view));
  player->Watch(1);
  player->GoBack();
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find(view); }, 5));
  Say("UPDATE", "CarouselUpdate",
      R"({"assetId": "casino_carousel/CarouselControls", "rooms": [{"type": "lobby", "assetId":
          "casino_carousel/Room_Lobby", "slots": [{"type": "PromoPanel", "id": "Promotions", "assetId":
          "casino_carousel/PromoPanel", "data": {"promos": [{"type": "PromoVimbleton", "id": "CoinRush", "assetId":
          "casino_promo_lobby/DoublePrize", "data": {"promoText": "Coin rush!"}}]}}]}]})");
  player->Watch(2);
  ASSERT_TRUE(player->Tap("DoublePrize(Clone)"));
  EXPECT_TRUE(player->WaitFor(view, 5));
  EXPECT_NE(TextsIn(view).find("Ends in #"), std::string::npos);
}
