#include <fmt/format.h>

#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/dailybonus/DailyBonusPopup.h"
#include "casino/model/features/IDailyBonusModel.h"
#include "casino/model/features/IRetentionIncentiveModel.h"

using namespace Vorq::Casino;

// What brings players back every day. The server's clock moves on between their visits.
class DailyRewardsTest : public AppTest {
 protected:
  static constexpr double day = 24 * 60 * 60, hour = 60 * 60;

  // On a slow device, which makes long visits short.
  void Open() {
    Start();
    player.emplace(*world, 1 / 20.0f);
    EnterTheLobby();
  }
  void ComeBackTomorrow() {
    Quit();
    server.PassTime(day);
    Open();
  }
  bool IsOpen(const std::string& view) { return player->Find(view + "(Clone)") != nullptr; }
  void Await(const std::string& view) {
    const bool isThere = player->WaitFor(view + "(Clone)");
    if (!isThere) Look("instead of " + view);
    ASSERT_TRUE(isThere) << view;
    player->Watch(1);
  }
  // On a tablet, too.
  void LookOnScreens(const std::string& name) {
    const glm::vec2 phone = Screen::Size();
    Screen::Set({2048, 1536});
    player->Watch(0.5f);
    Look(name + " on a tablet");
    Screen::Set(phone);
    player->Watch(0.5f);
    Look(name);
  }
  static Ref<IDailyBonusModel> Bonus() { return ICasinoModel::Instance()->DailyBonusModel(); }
  // The wheel stands, and says what it has brought.
  void AwaitResult() {
    ASSERT_TRUE(player->WaitFor("Result", 25));
    player->Watch(2.5f);
  }
  // On a new player's first day the better wheel waits behind the button. Here it comes by itself, as on later ones.
  void OfferTheBetterWheel() { server.DistortNext("TriggerDailyBonusPurchase", "data.suppressPopup", "false"); }
  // It comes first. On some days a better one is for sale, and the calendar comes on the next visit.
  void TurnTheWheel(bool isBetterForSale = false, bool isInAHurry = false) {
    Await("DailyBonus");
    ASSERT_TRUE(player->Tap(isInAHurry ? "Hurry" : "Turn"));
    EXPECT_TRUE(!isInAHurry || player->WaitFor("Result", 5));
    AwaitResult();
    ASSERT_TRUE(player->Tap("Button"));
    if (!isBetterForSale) return;
    Await("DailyBonus_PowerUp");
    ASSERT_TRUE(player->Tap("Close"));
  }
  void TurnUntilTheBetterWheelComes() {
    Open();
    OfferTheBetterWheel();
    ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
    Await("DailyBonus");
    ASSERT_TRUE(player->Tap("Turn"));
    AwaitResult();
    ASSERT_TRUE(player->Tap("Button"));
    ASSERT_TRUE(player->WaitFor("DailyBonus_PowerUp(Clone)"));
  }
  // For diamonds.
  void TurnUntilOneMoreIsForSale() {
    ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
    Await("DailyBonus");
    server.DistortNext("TriggerDailyBonusPurchase", "data", R"({"productType": "DailyCountdown", "multiplier": 1,
        "wheelAmounts": [1500, 4000, 2000, 10000, 1500, 5000, 2500, 7500, 2000, 4000, 3000, 50000], "duration": 600000,
        "product": {"id": "daily_again", "productId": "daily_again", "storeId": "", "deliverables": {"DailyCountdown": {"amount": 1}},
                    "priceList": {"Diamonds": {"currency": "Diamonds", "amount": 2}}}})");
    ASSERT_TRUE(player->Tap("Turn"));
    AwaitResult();
    ASSERT_TRUE(player->Tap("Button"));
    Await("DailyBonus_Offer");
  }
};

TEST_F(DailyRewardsTest, TheWheelTurnsOnceADayAndOnceMoreForMoney) {
  Open();
  OfferTheBetterWheel();
  player->Watch(1);
  Look("daily footer");
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  Await("DailyBonus");
  LookOnScreens("daily wheel");
  const std::int64_t before = server.Coins();
  ASSERT_TRUE(player->Tap("Turn"));
  for (int picture = 0; picture < 6; ++picture) {
    player->Watch(1);
    Look("daily wheel turns " + std::to_string(picture));
  }
  AwaitResult();
  LookOnScreens("daily wheel result");
  const std::int64_t won = server.Coins() - before;
  EXPECT_GT(won, 0);
  EXPECT_EQ(TextOf("Total"), "*" + Integration::CoinUtils::ConvertNumberToCoinString(won));
  ASSERT_TRUE(player->Tap("Button"));

  Await("DailyBonus_PowerUp");
  LookOnScreens("daily wheel for money");
  EXPECT_EQ(Bonus()->CurrentState(), DailyBonusState::PowerUp);
  const std::int64_t afterFree = server.Coins();
  ASSERT_TRUE(player->Tap("Turn"));
  AwaitResult();
  Look("daily wheel for money result");
  EXPECT_GT(server.Coins(), afterFree + 10'000);
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitUntil([&] { return !IsOpen("DailyBonus_PowerUp"); }));
  player->Watch(4);
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(Bonus()->CurrentState(), DailyBonusState::Countdown);

  // Until tomorrow it costs diamonds.
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  Await("DailyBonus_Offer");
  LookOnScreens("daily wheel for diamonds");
  const std::int64_t afterOffer = server.Coins();
  server.SetSilent(true);
  ASSERT_TRUE(player->Tap("Turn"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > afterOffer; }));
  const std::int64_t afterTurn = server.Coins();
  player->Tap("Turn");
  player->Tap("Close");
  server.DropConnections();
  server.SetSilent(false);
  AwaitResult();  // he has paid for it
  EXPECT_EQ(server.Coins(), afterTurn) << "and not twice";
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitUntil([&] { return !IsOpen("DailyBonus_Offer"); }));
}

// The server opens the wheel before it tells what is on it, and its clock is ahead of the device's.
TEST_F(DailyRewardsTest, TheWheelShowsItsPrizesWheneverTheyCome) {
  server.DistortNext("DailyBonusWheelValuesUpdate", "command", "\"Lost\"");
  Open();
  const auto hear = [](const char* message) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(message));
  };
  hear(R"({"command": "TriggerDailyBonus", "type": "EVENT", "requestId": "first", "data": {}})");
  Await("DailyBonus");
  hear(R"({"command": "DailyBonusWheelValuesUpdate", "data": {"nextCollectTime": 32503680000000,
                                                              "default": {"wheelAmounts": [1,2,3,4,5,6,7,8,9,1,2,3]}}})");
  player->Watch(0.1f);
  EXPECT_TRUE(player->Find("Disc/Value6/7(Clone)"));
}

TEST_F(DailyRewardsTest, ThePlayerCanConnectWhereFriendsWouldHavePaid) {
  Open();
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  Await("DailyBonus");
  ASSERT_TRUE(player->Tap("Turn"));
  AwaitResult();
  ASSERT_TRUE(player->Tap("Result/Connect"));
  EXPECT_TRUE(player->WaitFor("Dialog_Processing_LoggingIn(Clone)", 5));
}

// Who taps on the price and on the way out at once may be leaving when the turn is paid.
TEST_F(DailyRewardsTest, ATurnThatNobodyHasSeenIsShownTheNextTime) {
  Open();
  OfferTheBetterWheel();
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  TurnTheWheel(true);
  const auto leaving = player->Find("DailyBonus_PowerUp(Clone)")->Get<DailyBonusPopup>();
  Bonus()->UpdateData(
      FromJson(R"({"command": "PurchaseDailyBonus", "data": {"delivered": {"total": 4000, "winningIndex": 2}}})"));
  leaving->HandlePurchaseDialogClosed();
  ASSERT_TRUE(player->WaitUntil([&] { return !IsOpen("DailyBonus_PowerUp"); }));
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  Await("DailyBonus_Offer");
  AwaitResult();
  EXPECT_EQ(TextOf("Total"), "*4,000");
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return !IsOpen("DailyBonus_Offer"); }));
}

// The player has read the thanks for his purchase. The server tells of the turn so long after its wheel has opened.
class PaidTurnTest : public DailyRewardsTest, public testing::WithParamInterface<float /*seconds*/> {};
INSTANTIATE_TEST_SUITE_P(DailyWheel, PaidTurnTest, testing::Values(0.2f, 1.0f));

TEST_P(PaidTurnTest, BeginsWhenTheServerTellsOfIt) {
  TurnUntilTheBetterWheelComes();
  player->Watch(GetParam());
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "PurchaseDailyBonus", "data": {"delivered": {"total": 4000, "winningIndex": 2}}})"));
  AwaitResult();
  EXPECT_EQ(TextOf("Total"), "*4,000");
  const auto popup = player->Find("DailyBonus_PowerUp(Clone)")->Get<DailyBonusPopup>();
  EXPECT_EQ(popup->VisualState(), Foundation::ComponentState::Shown) << "the wheel has come in before it turned";
}

TEST_F(DailyRewardsTest, TheBetterWheelWaitsOnATileWhileItIsForSale) {
  Open();
  OfferTheBetterWheel();
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  TurnTheWheel(true);
  const auto tile = [&] { return player->Find("DailyWheel(Clone)") != nullptr; };
  ASSERT_TRUE(player->WaitUntil(tile));
  player->Watch(1.5f);
  Look("daily wheel tile");
  ASSERT_TRUE(player->Tap("DailyWheel(Clone)"));
  Await("DailyBonus_PowerUp");
  ASSERT_TRUE(player->Tap("Turn"));
  AwaitResult();
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return !tile(); }));
}

// The wheel leaves its background to the next popup, which goes before it has quite come in.
TEST_F(DailyRewardsTest, TheLobbyIsSeenAfterALoginOverTheWheel) {
  TurnUntilTheBetterWheelComes();
  Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
  ASSERT_TRUE(player->WaitUntil([&] { return !IsOpen("DailyBonus_PowerUp"); }));
  ASSERT_TRUE(player->WaitUntil([] { return !ICasinoModel::Instance()->ApplicationStateModel()->DialogShowing(); }));
  ASSERT_TRUE(player->Tap("Footer_Gifting(Clone)"));  // which shows the popups' room again
  EXPECT_FALSE(player->Find("Stage"));
}

// A line that breaks can lose any message.
TEST_F(DailyRewardsTest, ACalendarThatGotLostKeepsNobody) {
  Open();
  Quit();
  server.PassTime(day);
  server.DistortNext("RetentionIncentiveUpdate", "command", "\"Lost\"");
  Open();
  TurnTheWheel();
  player->Watch(5);
  EXPECT_FALSE(IsOpen("Popup_Onboarding_UserRetention")) << "it waits for its days";
  const std::int64_t coins = server.Coins();
  server.DropConnections();
  Await("Popup_Onboarding_UserRetention");
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 2000; }, 5));
}

TEST_F(DailyRewardsTest, SevenDaysBringPresents) {
  Open();
  for (int visit = 1; visit <= 7; ++visit) {
    SCOPED_TRACE(visit);
    ComeBackTomorrow();
    TurnTheWheel(false, visit == 5);
    Await("Popup_Onboarding_UserRetention");
    if (visit == 7) {
      ASSERT_TRUE(player->Tap("Hurry")) << "six days have been stamped before";
      player->Watch(0.3f);
      EXPECT_FALSE(player->Find("Hurry"));
    }
    player->Watch(1);
    visit == 4 ? LookOnScreens("calendar 4") : Look("calendar " + std::to_string(visit));
    const std::int64_t coins = server.Coins();
    const auto diamonds = Player()->DiamondBalance();
    ASSERT_TRUE(player->Tap("Button"));
    player->Tap("Button");  // an impatient player
    ASSERT_TRUE(
        player->WaitUntil([&] { return player->Find("Close") || !IsOpen("Popup_Onboarding_UserRetention"); }, 15));
    player->Watch(1);
    Look("calendar " + std::to_string(visit) + " collected");
    const std::int64_t presents[] = {2000, 3000, 0, 6000, 0, 10000, 25000};
    EXPECT_EQ(server.Coins(), coins + presents[visit - 1]);
    EXPECT_EQ(Player()->DiamondBalance(), diamonds + (visit == 3 ? 5 : visit == 7 ? 20 : 0));
    player->Tap("Close");
    ASSERT_TRUE(player->WaitUntil([&] { return !IsOpen("Popup_Onboarding_UserRetention"); }));
    CloseAllPopups();
    ExpectTheBalanceOfTheServer();
    EXPECT_EQ(bool(ICasinoModel::Instance()->RetentionIncentiveModel()), visit < 7);
    if (visit != 2) continue;
    ASSERT_TRUE(player->Tap("Footer_Retention(Clone)"));
    Await("Popup_Onboarding_UserRetention_Info");
    player->Watch(1);
    LookOnScreens("calendar info");
    player->GoBack();
    EXPECT_TRUE(player->WaitUntil([&] { return !IsOpen("Popup_Onboarding_UserRetention_Info"); }, 3));
  }
  for (int visit = 0; visit < 2; ++visit) {
    OpenTheGame();
    ASSERT_TRUE(player->Tap("Home"));
    ASSERT_TRUE(player->WaitFor("Footer_DailyBonus(Clone)"));
    EXPECT_FALSE(player->Find("Footer_Retention(Clone)")) << "it is over for good";
    if (visit == 0) ComeBackTomorrow();
  }
}

TEST_F(DailyRewardsTest, AMessageBringsCoins) {
  Open();
  server.Give("PlayerLevel", 9);
  ASSERT_TRUE(CloseUntil("Popup_Message(Clone)"));
  player->Watch(1);
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap("Popup_Message(Clone)/Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 10'000; }));
  const auto isCelebrated = [&] { return player->Find("ItemCelebration_Coins(Clone)") != nullptr; };
  EXPECT_FALSE(player->WaitUntil(isCelebrated, 3)) << "he has read of them, and reaches for a game";
}

// The server may bring it by itself, and not only keep it behind the button.
TEST_F(DailyRewardsTest, OneMoreTurnIsSoldWhereverItIsOffered) {
  Open();
  TurnUntilOneMoreIsForSale();
  const auto priceAfter = [&](int price) {
    Bonus()->UpdateData(FromJson(fmt::format(
        R"({{"command": "DailyBonusWheelValuesUpdate", "data": {{"default": {{"wheelAmounts": [1]}}, "nextCollectTime": {},
             "countdownOffer": {{"product": {{"id": "daily_again", "productId": "daily_again", "storeId": "", "deliverables": {{"DailyCountdown": {{"amount": 1}}}},
                                              "priceList": {{"Diamonds": {{"currency": "Diamonds", "amount": {}}}}}}}}}}}}})",
        ICasinoModel::Instance()->ServerTime() + 3'600'000, price)));
    player->Frame();
    return TextOf("DailyBonus_Offer(Clone)/Turn");
  };
  EXPECT_EQ(priceAfter(30), R"(SPIN FOR <sprite name="Diamonds">30)") << "it says what is sold now";
  priceAfter(2);
  const auto diamonds = Player()->DiamondBalance();
  ASSERT_TRUE(player->Tap("Turn"));
  EXPECT_TRUE(player->WaitUntil([&] { return Player()->DiamondBalance() == diamonds - 2; }, 10));
  priceAfter(30);
  player->Watch(3);
  EXPECT_EQ(TextOf("DailyBonus_Offer(Clone)/Turn"), R"(SPIN FOR <sprite name="Diamonds">2)")
      << "it turns as it was sold";
  EXPECT_TRUE(TakeLog().starts_with("The daily wheel has 12 wedges, but there are 1 prizes\n"));
}

TEST_F(DailyRewardsTest, ATurnIsSoldOnceWhileTheServerHasYetToTellOfIt) {
  Open();
  TurnUntilOneMoreIsForSale();
  const auto diamonds = Player()->DiamondBalance();
  server.DistortNext("PurchaseDailyBonus", "command", "\"Lost\"");
  ASSERT_TRUE(player->Tap("Turn"));
  ASSERT_TRUE(player->WaitUntil([&] { return Player()->DiamondBalance() == diamonds - 2; }, 10));
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  ASSERT_TRUE(player->WaitUntil([&] { return !state->DialogShowing(); }));
  player->Watch(0.5f);
  player->Tap("Turn");
  player->Watch(3);
  EXPECT_EQ(Player()->DiamondBalance(), diamonds - 2);
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "PurchaseDailyBonus", "data": {"delivered": {"total": 4000, "winningIndex": 2}}})"));
  AwaitResult();
}

TEST_F(DailyRewardsTest, AVipRisesAndSeesWhatThatIsWorth) {
  Open();
  ASSERT_TRUE(player->Tap("Vip"));
  Await("Popup_VipRewards");
  LookOnScreens("vip status");
  ASSERT_TRUE(player->Tap("Benefits"));
  player->Watch(1);
  LookOnScreens("vip benefits");
  ASSERT_TRUE(player->Tap("Tip2"));
  player->Watch(0.5f);
  Look("vip tip");
  for (const char* page : {"2", "3"}) {
    ASSERT_TRUE(player->Tap("Next"));
    player->Watch(0.5f);
    Look(std::string("vip benefits ") + page);
  }
  ASSERT_TRUE(player->Tap("Lock"));
  player->Watch(0.5f);
  Look("vip host locked");
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);

  server.Give("VIPXP", 600);
  Await("Popup_VipLevelUp");
  LookOnScreens("vip level up");
  EXPECT_EQ(Player()->VipLevel(), VipLevel::Gold);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  server.Give("VIPXP", 60000);
  Await("Popup_VipLevelUp");
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Vip"));
  Await("Popup_VipRewards");
  Look("vip status diamond");
  EXPECT_EQ(TextOf("Total"), "60600 VIP points");
  ASSERT_TRUE(player->Tap("HostTab"));
  player->Watch(0.5f);
  LookOnScreens("vip host");
  ASSERT_TRUE(player->Tap("StatusTab"));
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Status/Buttons/Coins"));
  Await("Store_Default");
}

// Whatever is open when the day changes: its time ends once, and nobody is paid twice.
TEST_F(DailyRewardsTest, TheDayChangesWhileTheWheelIsOpen) {
  Open();
  OfferTheBetterWheel();
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  Await("DailyBonus");
  ASSERT_TRUE(player->Tap("Turn"));
  player->Watch(1);
  const std::int64_t won = server.Coins();
  server.PassTime(17 * hour);  // the next day has begun
  AwaitResult();
  EXPECT_EQ(server.Coins(), won);
  ASSERT_TRUE(player->Tap("Button"));
  Await("DailyBonus_PowerUp");
  server.PassTime(hour);  // the offer is over
  player->Watch(3);
  Look("daily wheel offer is over");
  const auto coins = server.Coins();
  player->Tap("Turn");
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(2);
  EXPECT_EQ(server.Coins(), coins);
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(Bonus()->CurrentState(), DailyBonusState::Collect) << "a new day, a new turn";
  ASSERT_TRUE(player->Tap("Footer_DailyBonus(Clone)"));
  Await("DailyBonus");
  ASSERT_TRUE(player->Tap("Turn"));
  AwaitResult();
  EXPECT_GT(server.Coins(), coins);
}

TEST_F(DailyRewardsTest, TheDayChangesWhileTheCalendarIsOpen) {
  Open();
  ComeBackTomorrow();
  TurnTheWheel();
  Await("Popup_Onboarding_UserRetention");
  const std::int64_t coins = server.Coins();
  server.PassTime(17 * hour);  // it is open over night
  player->Watch(3);
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(8);
  Look("calendar over night");
  EXPECT_LE(server.Coins(), coins + 3000) << "one present for one tap";
  EXPECT_GE(server.Coins(), coins + 2000);
}

TEST_F(DailyRewardsTest, ThePresentOfTheNextDayComesToWhoWaitsForIt) {
  Open();
  ComeBackTomorrow();
  TurnTheWheel();
  Await("Popup_Onboarding_UserRetention");
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitFor("Close", 15));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Close"));
  CloseAllPopups();
  const std::int64_t coins = server.Coins();
  server.PassTime(16 * hour);
  Await("Popup_Onboarding_UserRetention");
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 3000; }, 5));
}

// He lets each calendar stand until the next day, which brings its own one.
TEST_F(DailyRewardsTest, WhoeverReadsACalendarPastMidnightGetsOutOfTheNextOne) {
  Open();
  ComeBackTomorrow();
  TurnTheWheel();
  std::int64_t won = 0;
  for (int number = 1; number <= 7; ++number) {
    SCOPED_TRACE(number);
    ASSERT_TRUE(CloseUntil("Popup_Onboarding_UserRetention(Clone)"));
    player->Watch(1);
    const std::int64_t coins = server.Coins();
    ASSERT_TRUE(player->Tap("Button"));
    ASSERT_TRUE(
        player->WaitUntil([&] { return player->Find("Close") || !IsOpen("Popup_Onboarding_UserRetention"); }, 15));
    won = server.Coins() - coins;
    server.PassTime(day);
    player->Watch(1);
    player->Tap("Close");
    player->Watch(2);
  }
  EXPECT_EQ(won, 25'000);
}

// What is free comes again on his next visit.
TEST_F(DailyRewardsTest, NobodyMissesADayBecauseHisDeviceHasDied) {
  Open();
  ComeBackTomorrow();
  Await("DailyBonus");
  Kill();
  Open();
  TurnTheWheel();
  Await("Popup_Onboarding_UserRetention");
  Kill();
  Open();
  Await("Popup_Onboarding_UserRetention");
  const std::int64_t coins = server.Coins();
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 2000; }, 5));
}

TEST_F(DailyRewardsTest, APresentOfTheCalendarOutlastsALostLine) {
  Open();
  ComeBackTomorrow();
  TurnTheWheel();
  Await("Popup_Onboarding_UserRetention");
  const std::int64_t coins = server.Coins();
  server.SetSilent(true);
  ASSERT_TRUE(player->Tap("Button"));
  player->Watch(0.5f);
  server.DropConnections();
  server.SetSilent(false);
  ASSERT_TRUE(player->WaitFor("Close", 15)) << "nobody gets out of it otherwise";
  EXPECT_EQ(server.Coins(), coins + 2000);
  player->Watch(1);
  player->Tap("Close");
  CloseAllPopups();
  ExpectTheBalanceOfTheServer();
}

// He has closed a present before its answer was there, and stands in front of the next one.
TEST_F(DailyRewardsTest, AnAnswerToAnotherPresentLeavesTheCalendarAsItIs) {
  Open();
  ComeBackTomorrow();
  TurnTheWheel();
  Await("Popup_Onboarding_UserRetention");
  const std::int64_t coins = server.Coins();
  ICasinoModel::Instance()->NetworkDataReceivedHandler(
      FromJson(R"({"command": "account/login/collect", "type": "RESPONSE", "requestId": "before", "data": {}})"));
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 2000; }, 5));
}

TEST_F(DailyRewardsTest, ThePlayersAreAsked) {
  Open();
  ComeBackTomorrow();
  TurnTheWheel();
  ASSERT_TRUE(CloseUntil("Popup_CommunityOutreach(Clone)"));
  player->Watch(1);
  LookOnScreens("poll");
  server.PassTime(17 * hour);  // he sleeps on it
  ASSERT_TRUE(player->Tap("Answer3"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Okay"));
  EXPECT_TRUE(player->WaitUntil([&] { return !IsOpen("Popup_CommunityOutreach"); }));
}
