#include "ServerTest.h"
#include "base/commands/Session.h"
#include "base/commands/offers/BigWinner.h"
#include "base/commands/offers/BuyOneGetOne.h"
#include "base/commands/offers/Stickers.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Cards.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Pets.h"
#include "base/commands/players/Account.h"
#include "base/commands/players/Outreach.h"
#include "base/commands/rewards/DailyBonus.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "base/commands/rewards/Presents.h"
#include "base/commands/rewards/Retention.h"

namespace Practice {

// What the practice server offers its players, and when.
class PromotionsOnServerTest : public ServerTest {
 protected:
  void Spin(int times, const char* outcome = "loss", int betStop = 1) {
    for (int i = 0; i < times; ++i) {
      server.nextOutcomes = {outcome};
      Ask("machine/spin", {{"machineId", "KlVnr_5R"}, {"BetInformation", {{"ServerBetStopIndex", betStop}}}});
    }
  }
  // How much that outcome pays.
  std::int64_t Win(const char* outcome) {
    const std::int64_t before = Me().Has("Coins");
    Spin(1, outcome);
    return Me().Has("Coins") - before + 200;  // the bet
  }
  void Buy(const std::string& product, const std::string& storeId) {
    Ask("ecommerce/validate/receipt",
        {{"productId", product}, {"receipt", storeId + "/" + std::to_string(++receipts)}});
  }
  // To the next day on which that one is on.
  void WaitForDay(int day) {
    do server.PassTime(24 * 60 * 60);
    while (server.Today() % 3 != day);
  }
  // So often that he has heard of everything, as he hears of two things at a time.
  void EnterTheLobby(int visits = 12) {
    for (; visits > 0; --visits) {
      Ask("machine/exit");
      server.PassTime(4);
    }
  }
  bool Heard(const char* command) { return heard[client].erase(command) > 0; }

  int receipts = 0;
};

TEST_F(PromotionsOnServerTest, ADealComesToWhoHasPlayedAWhile) {
  server.PassTime(24 * 60 * 60);  // nothing is sold to who is new
  Me().Give({{"PlayerLevel", {{"amount", 1}}}});
  Spin(39);
  EXPECT_FALSE(Heard("TriggerDealPopup"));
  Spin(1);
  EXPECT_TRUE(Heard("TriggerDealPopup"));
  const std::int64_t before = Me().Has("Coins");
  Buy("deal", "practice.deal");
  EXPECT_EQ(Me().Has("Coins") - before, 288'000);
  EXPECT_TRUE(Heard("PurchaseTimedPromo"));
}

// He has closed the app over each of them, or the window.
TEST_F(PromotionsOnServerTest, GiftsAreOfferedUntilThePlayerTakesThem) {
  server.isTalkative = false;
  Me().Give({{"PlayerLevel", {{"amount", 10}}}});
  std::map<std::string, int> offered;
  for (int visit = 0; visit < 14; ++visit) {
    server.PassTime(3 * 24 * 60 * 60);
    SignIn("phone");
    Ask("machine/info", {{"machineId", "KlVnr_5R"}});
    Ask("machine/exit");
    ++offered[heard[client][ServerCommands::TriggerUserMessagePopup]["data"]["assetId"].Text()];
  }
  EXPECT_GT(offered["casino_offers/Popup_Message"], 2);
  EXPECT_GT(offered["casino_offers/Popup_Message_Game"], 2);
  EXPECT_GT(offered[""], 2) << "there is other news, too";
}

// Some features have news every day.
TEST_F(PromotionsOnServerTest, NobodyWaitsForEverForTheOthersNews) {
  Me().Give({{"PlayerLevel", {{"amount", 8}}}});
  std::set<std::string> waiting = {"TriggerDiamondOnboarding", "TournamentUnlocked"};
  for (int day = 0; day < 14; ++day) {
    server.PassTime(24 * 60 * 60);
    SignIn("phone");
    server.PassTime(4);
    Ask(ServerCommands::DailyBonusCollect);
    server.PassTime(1);  // the calendar follows
    Spin(20);
    EnterTheLobby(1);
    AnswerWhatIsAsked();
    std::erase_if(waiting, [this](const std::string& news) { return Heard(news.c_str()); });
  }
  EXPECT_TRUE(waiting.empty()) << *waiting.begin();
}

// Ten minutes each evening, with two short games. There is time for few words, but nothing that is his waits for them.
TEST_F(PromotionsOnServerTest, WhoeverComesEachEveningHasWhatIsHisAndHearsOfIt) {
  server.isTalkative = false;
  Me().Give({{"PlayerLevel", {{"amount", 5}}}});
  std::int64_t promised = 0;
  std::map<std::string, int> begun;
  for (int evening = 0; evening < 14; ++evening) {
    server.PassTime(24 * 60 * 60);
    const std::int64_t before = Me().Has("Coins"), balls = Me()["bingo"]["balls"].Long();
    const std::int64_t boughtAgain = Me()["buyOneGetOne"]["coins"].Long();
    SignIn("phone");
    EXPECT_EQ(Me().Has("Coins") - before, promised) << "evening " << evening;
    EXPECT_EQ(heard[client]["TriggerPromoBOGORewardPopup"]["data"]["coins"].Long(), boughtAgain)
        << "whoever has paid for coins hears at once that they are there, on evening " << evening;
    EXPECT_GT(Me()["bingo"]["balls"].Long(), balls) << "evening " << evening;
    Ask(ServerCommands::DailyBonusCollect);
    server.PassTime(1);
    Buy("coins_small", "practice.coins.small");  // some days have a second pack for it tomorrow
    for (int game = 0; game < 2; ++game) {
      Ask("machine/info", {{"machineId", "KlVnr_5R"}});
      Spin(1);
      if (game == 0) Me().Give({{"PlayerLevel", {{"amount", 1}}}});
      server.PassTime(4 * 60);
      Ask("machine/exit");
    }
    Me()["presents"]["open"] = {};  // he takes what he is given
    for (const char* offer : {"bigWinner", "spinToWin", "superBet"}) {
      if (Me()[offer]["day"] == Json(server.Today())) ++begun[offer];
    }
    Json& done = Me()["challenges"]["tasks"][0];
    done["count"] = done["goal"];
    promised = done["reward"].Long() + Me()["buyOneGetOne"]["coins"].Long();
  }
  EXPECT_LE(Me()["machines"]["news"].Items().size(), 2) << "only what the last evenings have brought";
  EXPECT_EQ(begun, (std::map<std::string, int>{{"bigWinner", 3}, {"spinToWin", 4}, {"superBet", 2}}))
      << "on their days, but for one that has a sale, whatever else he heard";
}

// Coins of which he hears later, or never, he takes for a present that got lost.
TEST_F(PromotionsOnServerTest, CoinsComeWithTheWordOfThemHoweverSeldomAPlayerComes) {
  server.isTalkative = false;
  for (const int days : {1, 4}) {
    const std::string device = "comes every " + std::to_string(days);
    std::int64_t all = 0;
    bool knowsAlbum = false;
    SignIn(device);
    for (int visit = 0; visit < 16; ++visit) {
      server.PassTime(days * 24 * 60 * 60);
      const auto hear = [&](const std::function<void()>& come) {
        std::int64_t told = 0;
        const std::int64_t before = Me().Has("Coins");
        const auto send = server.send;
        server.send = [&](GameServer::Client to, const std::string& text) {
          const Json frame = Json::Parse(text);
          const bool isHis = to == client && frame["type"].Text() == "EVENT";
          for (const char* coins : {"coins", "coinReward", "spinReward"}) told += isHis * frame["data"][coins].Long();
          send(to, text);
        };
        come();
        server.send = send;
        knowsAlbum = knowsAlbum || Heard(ServerCommands::TriggerCardCollectFeatureUnlockedPopup);
        heard[client].clear();
        EXPECT_EQ(told, Me().Has("Coins") - before) << device << ", visit " << visit;
        all += told;
      };
      hear([&] { SignIn(device); });
      Ask(ServerCommands::DailyBonusCollect);
      Ask(ServerCommands::CollectReward, {{"actionType", "Retention"}});
      Me()["presents"]["open"] = {};  // he takes what he is given
      Ask("machine/info", {{"machineId", "KlVnr_5R"}});
      Me().Give({{"PlayerLevel", {{"amount", 1}}}});
      Spin(50, "small win");
      if (visit % 2 == 0) hear([&] { Ask("machine/exit"); });
    }
    EXPECT_GT(all, 0) << device;
    EXPECT_TRUE(knowsAlbum) << device << ", and hears of other things, too";
  }
}

// The coins are there, and he would never know where from.
TEST_F(PromotionsOnServerTest, WhoeverClosesTheAppBeforeTheWordOfHisCoinsOpensHearsItAgain) {
  server.isTalkative = false;
  const std::int64_t before = Me().Has("Coins");
  Me()["challenges"]["earned"] = 500;
  for (const bool isSeen : {false, false, true}) {
    SignIn("phone");
    EXPECT_EQ(heard[client][ServerCommands::WelcomeBonusPromo]["data"]["coins"].Long(), 500);
    if (!isSeen) unseen.clear();
  }
  SignIn("phone");
  EXPECT_FALSE(Heard(ServerCommands::WelcomeBonusPromo));
  EXPECT_EQ(Me().Has("Coins") - before, 500);
}

// He never comes home from one, and on each visit there is something else to hear first.
TEST_F(PromotionsOnServerTest, WhoeverAlwaysClosesTheAppInAGameGetsTheCoinsForAFriendAllTheSame) {
  server.isTalkative = false;
  for (const int days : {1, 4}) {
    SignIn("comes every " + std::to_string(days));
    Me().Give({{"PlayerLevel", {{"amount", 5}}}});
    Me()["referrals"]["earned"] = 5000;
    int visits = 0;
    for (; visits < 10 && Me()["referrals"]["earned"]; ++visits) {
      server.PassTime(days * 24 * 60 * 60);
      SignIn("comes every " + std::to_string(days));
      Ask(ServerCommands::DailyBonusCollect);
      Ask("machine/info", {{"machineId", "KlVnr_5R"}});
      Spin(5);
    }
    EXPECT_LT(visits, 10) << "every " << days;
  }
}

// What he has reached by playing waits until he is at home.
TEST_F(PromotionsOnServerTest, WhoeverPaysForATierHearsOfItWhereHeIs) {
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  Me().Give({{"VIPXP", {{"amount", 100}}}});
  EXPECT_FALSE(Heard("VIPLevelUp"));
  Buy("coins_treasury", "practice.coins.treasury");
  EXPECT_EQ(heard[client]["VIPLevelUp"]["data"]["endLevel"].Text(), "Gold");
  heard[client].clear();
  EnterTheLobby();
  EXPECT_FALSE(Heard("VIPLevelUp")) << "nobody wants to hear then that he was silver before";
}

// It was just a moment ago that he was stopped on his way home, and other news has to wait.
TEST_F(PromotionsOnServerTest, ThereIsAlwaysTimeForCoinsThatWereEarned) {
  server.isTalkative = false;
  Me().Give({{"PlayerLevel", {{"amount", 3}}}});  // so today he may spin for another prize
  const std::int64_t before = Me().Has("Coins");
  Me()["challenges"]["earned"] = 500;
  Me()["spinToWin"]["prize"] = 200;
  Me()["referrals"]["earned"] = 5000;
  Me()["stoppedAt"] = server.Now();
  SignIn("phone");
  EXPECT_EQ(heard[client][ServerCommands::WelcomeBonusPromo]["data"]["coins"].Long(), 500);
  EXPECT_EQ(heard[client]["TriggerPromoSpinToWinRewardPopup"]["data"]["spinReward"].Long(), 200);
  EXPECT_EQ(Me().Has("Coins"), before + 700) << "he doesn't know yet that a friend has used his code, and it can wait";
}

// He may look into the album at once, and would find it empty.
TEST_F(PromotionsOnServerTest, TheFirstCardsComeWithTheAlbum) {
  for (const int packs : {2, 2}) {
    Me().Give({{"PlayerLevel", {{"amount", 3}}}});
    EXPECT_EQ(Me().Has("CardCollectBoosterPackSmall"), packs);
  }
  EnterTheLobby(2);
  EXPECT_TRUE(Heard(ServerCommands::TriggerCardCollectFeatureUnlockedPopup));
  EXPECT_EQ(Me().Has("CardCollectBoosterPackSmall"), 2);
}

// He had reached their level before they came with it, and closed the app in his game.
TEST_F(PromotionsOnServerTest, TheFirstCardsComeAtLastWithTheNewsOfThem) {
  Me()["has"]["PlayerLevel"] = 8;
  EnterTheLobby(2);
  EXPECT_TRUE(Heard(ServerCommands::TriggerCardCollectFeatureUnlockedPopup));
  EXPECT_EQ(Me().Has("CardCollectBoosterPackSmall"), 2);
}

// Else trading them would cost what the season's end brings for them.
TEST_F(PromotionsOnServerTest, ASpareCardIsWorthNoMoreWhenTheSeasonEnds) {
  Me().Give({{"PlayerLevel", {{"amount", 1}}}});
  Me()["cards"]["albums"]["Menagerie"]["cards"]["0.0"] = 3;
  server.PassTime(31 * 24 * 60 * 60);
  SignIn("phone");
  EnterTheLobby();
  EXPECT_EQ(heard[client][ServerCommands::TriggerCardCollectExpirationPopup]["data"]["coinReward"].Long(),
            500 + 2 * 20);
}

TEST_F(PromotionsOnServerTest, NobodyIsAskedToConnectAnAccountThatIs) {
  const auto isAsked = [&](bool isConnected) {
    Me()["outreach"]["told"] = 8;
    if (isConnected) Me()["account"]["isConnected"] = true;
    server.PassTime(24 * 60 * 60);
    Ask(ServerCommands::DailyBonusCollect);
    EnterTheLobby();
    return Heard("TriggerMarketingPopup");
  };
  EXPECT_TRUE(isAsked(false));
  EXPECT_FALSE(isAsked(true));
  EXPECT_TRUE(Heard("TriggerOnboardingPopup")) << "the next news";
}

TEST_F(PromotionsOnServerTest, TheHostIsWhomThePlayerHasChosen) {
  const auto greeting = [&] {
    Me()["outreach"]["told"] = 7;
    server.PassTime(24 * 60 * 60);
    Ask(ServerCommands::DailyBonusCollect);
    EnterTheLobby();
    return std::exchange(heard[client]["TriggerCommunityOutreachPopup"], {})["data"];
  };
  EXPECT_FALSE(greeting()) << "nobody before he has";
  Ask(ServerCommands::CommunityOutreachSubmitPoll, {{"messageId", "host"}, {"response", 3}});
  EXPECT_TRUE(greeting()["titleImage"].Text().ends_with("lola.png"));
}

TEST_F(PromotionsOnServerTest, OnlyWhoHasANumberIsAskedWhatMayBeSentToIt) {
  Me()["outreach"]["told"] = 13;
  const auto asked = [&] {
    server.PassTime(24 * 60 * 60);
    Ask(ServerCommands::DailyBonusCollect);
    EnterTheLobby();
    return std::exchange(heard[client]["TriggerAccountManagementScreenEvent"], {})["data"]["popupType"].Text();
  };
  EXPECT_EQ(asked(), "SecurityCheckUp") << "for the number, which brings coins";
  Me()["account"]["phone"]["number"] = "+1 5551234567";
  EXPECT_EQ(asked(), "") << "it may not be his";
  Me()["account"]["phone"]["isVerified"] = true;
  EXPECT_EQ(asked(), "OptIn");
}

// Else a spin would win more on average than it costs, after some weeks. And higher bets keep the greater ones.
TEST_F(PromotionsOnServerTest, JackpotsDoNotGrowForEver) {
  Ask("machine/info", {{"machineId", "IvrKss_5R"}});
  const auto major = [&] {
    const Json& jackpots = heard[client]["ProgressiveJackpotUpdate"]["data"]["currentState"];
    return jackpots["IvrKss_5R"]["GameTriggered"]["levels"]["Major"]["amountByBetStop"].ListOf<std::int64_t>();
  };
  EXPECT_EQ(major()[3], 500'000);
  for (const int days : {1, 6, 60}) {
    server.PassTime(days * 24 * 60 * 60);
    if (days != 6) SignIn("phone");  // others win also while the app stays open
    EXPECT_GT(major()[3], 500'000) << days;
    EXPECT_LT(major()[5], 5'000'000) << days;
    EXPECT_TRUE(std::ranges::is_sorted(major())) << days;
  }
}

// It counts with the bet: a level of many millions isn't made with small ones.
TEST_F(PromotionsOnServerTest, APetHelpsOnTheWayToALevel) {
  const auto progressOfTenSpins = [&] {
    Me()["levels"]["progress"] = 0.0;
    Spin(10);
    return Me()["levels"]["progress"].Double();
  };
  Me().Give({{"PlayerLevel", {{"amount", 30}}}});
  const double alone = progressOfTenSpins();
  Me()["pets"]["powerUps"]["IncreasedPlayerXP"] = 5;
  Ask("pet/action/powerUp/activate", {{"petId", "Maple"}, {"powerUpType", "IncreasedPlayerXP"}});
  const double withPet = progressOfTenSpins();
  EXPECT_GT(withPet, alone);
  EXPECT_LT(withPet, 1.1 * alone);
}

// Its time runs on during free games.
TEST_F(PromotionsOnServerTest, APetRaisesEveryWin) {
  Me()["pets"]["powerUps"]["IncreasedWins"] = 5;
  Ask("pet/action/powerUp/activate", {{"petId", "Maple"}, {"powerUpType", "IncreasedWins"}});
  server.nextOutcomes = {"free games"};
  Ask("machine/info", {{"machineId", "IvrKss_5R"}});
  std::int64_t freeWins = 0;
  for (int spin = 0; spin < 9; ++spin) {
    const std::int64_t before = Me().Has("Coins");
    Ask("machine/spin", {{"machineId", "IvrKss_5R"}});
    const Json& winnings = std::as_const(answer)["data"]["spinResult"]["SpinResult"]["Winnings"];
    const std::int64_t win = winnings["Total"].Long(), raised = win + (win * 2 + 99) / 100;
    if (spin == 0) continue;  // it costs a bet
    freeWins += win;
    EXPECT_EQ(Me().Has("Coins") - before, raised);
    if (raised > win) {
      EXPECT_EQ(winnings["AdjustedTotal"].Long(), raised) << "nobody sees it before the reels stand";
    }
  }
  EXPECT_GT(freeWins, 0);
}

TEST_F(PromotionsOnServerTest, APiggyBankSavesAPartOfEveryBet) {
  Spin(10);
  const std::int64_t before = Me().Has("Coins");
  Buy("piggy_bank", "practice.piggybank");
  EXPECT_EQ(Me().Has("Coins") - before, 120'000 + 10 * 40);
  Spin(1);
  EXPECT_EQ(heard[client]["PiggyBankUpdate"]["data"]["total"].Long(), 120'040) << "the next one is there";
}

// Also while everybody gets more in the store.
TEST_F(PromotionsOnServerTest, AnOfferHoldsMoreThanTheStoreSellsForThatMoney) {
  const auto coinsOf = [&](const char* product, const char* storeId) {
    const std::int64_t before = Me().Has("Coins");
    Buy(product, storeId);
    return Me().Has("Coins") - before;
  };
  const std::int64_t purse = coinsOf("coins_purse_sale", "practice.coins.purse.sale");
  EXPECT_GT(coinsOf("deal", "practice.deal"), purse);
  EXPECT_GT(coinsOf("coins_rescue", "practice.coins.rescue"), purse);
  const std::int64_t small = coinsOf("coins_small_sale", "practice.coins.small.sale");
  EXPECT_GT(coinsOf("piggy_bank", "practice.piggybank"), small * 299 / 199);
  EXPECT_GT(coinsOf("bonus_now", "practice.bonus"), small * 99 / 199);

  // And nobody has to go by way of diamonds.
  const std::int64_t usual = coinsOf("coins_small", "practice.coins.small"), before = Me().Has("Coins");
  Buy("diamonds_handful", "practice.diamonds.handful");
  for (int i = 0; i < 4; ++i) Ask("ecommerce/ingame/purchase", {{"productId", "coins_for_diamonds"}});
  EXPECT_LT(Me().Has("Coins") - before, usual);
}

// A pack may say how many points it brings. The others bring them by their price.
TEST_F(PromotionsOnServerTest, WhateverIsBoughtLeadsToTheNextVipTier) {
  Buy("coins_small", "practice.coins.small");
  EXPECT_EQ(Me().Has("VIPXP"), 20);
  Buy("deal", "practice.deal");
  EXPECT_EQ(Me().Has("VIPXP"), 70);

  // There every pack holds more, also one that is paid with diamonds.
  Me().Give({{"VIPXP", {{"amount", 500}}}});
  const std::int64_t before = Me().Has("Coins");
  Ask("ecommerce/ingame/purchase", {{"productId", "coins_for_diamonds"}});
  EXPECT_EQ(Me().Has("Coins") - before, 13'200);
}

TEST_F(PromotionsOnServerTest, ASaleIsAlsoForWhoIsOutOfCoins) {
  const auto offered = [&] {
    return heard[client]["StoreInventoryUpdate"]["data"]["crashoutPopup"]["products"][0]["deliverables"]["Coins"];
  };
  EXPECT_EQ(offered()["amount"].Long(), 800'000);
  server.PassTime(15 * 60);
  EXPECT_EQ(offered()["totalAmount"].Long(), 1'200'000);
}

TEST_F(PromotionsOnServerTest, EveryDayHasOneOfThem) {
  Me().Give({{"PlayerLevel", {{"amount", 5}}}});
  WaitForDay(0);
  EnterTheLobby();
  EXPECT_TRUE(Heard("TriggerPromoSpinToWinProgressPopup"));
  Spin(50);
  EnterTheLobby();
  EXPECT_EQ(heard[client]["TriggerPromoSpinToWinRewardPopup"]["data"]["spinReward"].Long(), 200);

  WaitForDay(1);
  EnterTheLobby();
  EXPECT_TRUE(Heard("TriggerPromoGoodieBagInfoPopup"));
  EXPECT_FALSE(Heard("TriggerPromoSpinToWinProgressPopup"));
  Buy("coins_small", "practice.coins.small");
  EXPECT_TRUE(Heard("TriggerPromoGoodieBagActivate"));
  const std::int64_t win = Win("huge win");
  const std::int64_t inBag = heard[client]["PromoGoodieBagProgressUpdate"]["data"]["goodieBagBalance"].Long();
  EXPECT_EQ(inBag, win / 5);
  const auto playFreeGames = [&] {
    server.nextOutcomes = {"free games"};
    Ask("machine/info", {{"machineId", "IvrKss_5R"}});
    std::int64_t won = 0;
    for (int spin = 0; spin < 9; ++spin) {
      Ask("machine/spin", {{"machineId", "IvrKss_5R"}});
      won += answer["data"]["spinResult"]["SpinResult"]["Winnings"]["Total"].Long();
    }
    return won;
  };
  playFreeGames();
  const std::int64_t withFreeGames = heard[client]["PromoGoodieBagProgressUpdate"]["data"]["goodieBagBalance"].Long();
  EXPECT_GT(withFreeGames, inBag) << "what free games win counts, too";
  const std::int64_t before = Me().Has("Coins");
  Ask("account/goodie/reward");
  EXPECT_EQ(Me().Has("Coins") - before, withFreeGames);

  WaitForDay(2);
  EnterTheLobby();
  EXPECT_TRUE(Heard("TriggerBigWinPromoActivate"));
  const std::int64_t inFreeGames = playFreeGames();
  EXPECT_EQ(heard[client]["BigWinPromoProgressUpdate"]["data"]["largestBigWin"].Long(), inFreeGames)
      << "all that they win is one win";
  const std::int64_t greatest = std::max(inFreeGames, Win("huge win"));
  Spin(1, "small win");
  EnterTheLobby();  // the challenges of the days before are paid
  server.PassTime(GameServer::day);
  const std::int64_t tonight = Me().Has("Coins");
  EnterTheLobby();
  EXPECT_EQ(Me().Has("Coins") - tonight, greatest);
}

TEST_F(PromotionsOnServerTest, NobodyIsShownAroundWhoHasGoneToARoomHimself) {
  Me().Give({{"PlayerLevel", {{"amount", 15}}}});
  const auto isShownAround = [&](const char* room) {
    Ask(ServerCommands::ChangeRoom, {{"roomId", room}});
    bool isShown = false;
    for (int visit = 0; visit < 8; ++visit) {  // other news may come first
      EnterTheLobby();
      isShown |= Heard(ServerCommands::TriggerCarouselRoomsTutorial);
    }
    return isShown;
  };
  EXPECT_FALSE(isShownAround("classic"));
  EXPECT_FALSE(isShownAround("lobby")) << "he knows where they are";
  SignIn("tablet");
  Me().Give({{"PlayerLevel", {{"amount", 15}}}});
  EXPECT_TRUE(isShownAround("lobby"));
}

// A new player hears of it once he has played a while.
TEST_F(PromotionsOnServerTest, TheLargestWinOfADayMayComeBeforeItsNews) {
  WaitForDay(2);
  const std::int64_t win = Win("huge win");
  Me().Give({{"PlayerLevel", {{"amount", 5}}}});
  EnterTheLobby();
  EXPECT_EQ(heard[client]["TriggerBigWinPromoActivate"]["data"]["largestBigWin"].Long(), win);
  server.PassTime(GameServer::day);
  server.isTalkative = false;
  Me()["stoppedAt"] = server.Now();  // so there is no time for other news
  const std::int64_t tonight = Me().Has("Coins");
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  Ask("machine/exit");
  EXPECT_EQ(Me().Has("Coins") - tonight, win);
  EXPECT_EQ(heard[client][ServerCommands::TriggerPromoBigWinnerBonusRewardPopup]["data"]["coinReward"].Long(), win)
      << "he was promised it, and waits for the word";
}

// Each purchase keeps it open for half an hour, also when the day ends meanwhile.
TEST_F(PromotionsOnServerTest, WhoBuysTwiceHasHisGoodieBagTwiceAsLong) {
  constexpr int minute = 60;
  const auto inBag = [&] { return Me()["goodieBag"]["coins"].Long(); };
  Me().Give({{"PlayerLevel", {{"amount", 5}}}});
  WaitForDay(1);
  server.PassTime(static_cast<double>(server.EndOfToday() - server.Now()) / 1000 - 2 * minute);
  Buy("coins_small", "practice.coins.small");
  Ask("ecommerce/notify/pending", {{"productId", "coins_small"}});
  server.PassTime(3 * minute);
  Buy("coins_small", "practice.coins.small");
  const auto& bag = heard[client]["PromoGoodieBagProgressUpdate"]["data"];
  EXPECT_LT(bag["expiryTime"].Long(), server.Now()) << "there are no others to be had today";

  server.PassTime(56 * minute);
  const std::int64_t win = Win("huge win");
  EXPECT_EQ(inBag(), win / 5);
  server.PassTime(2 * minute);
  Win("huge win");
  EXPECT_EQ(inBag(), win / 5) << "its hour is over";
}

// Those of a new player hold what makes a good beginning, but no less than what he has paid for. Of a card that came
// twice, the album couldn't say that it is new.
TEST_F(PromotionsOnServerTest, AGreatPackHoldsDifferentCardsAlsoWhenItIsTheFirst) {
  for (int pack = 0; pack < 40; ++pack) {
    Me().Give({{"CardCollectBoosterPackLarge", {{"amount", 1}}}});
    Ask("cardcollect/open/cardpack", {{"inventoryId", "CardCollectBoosterPackLarge"}});
    std::set<std::string> cards;
    for (const Json& card : answer["data"]["cards"].Items()) cards.insert(card.Write());
    EXPECT_EQ(cards.size(), 5U) << "pack " << pack;
  }
}

// Bingo may open long before it is its turn among the news.
TEST_F(PromotionsOnServerTest, NobodyHearsOfWhatHeHasFoundHimself) {
  const auto play = [&] {
    Ask("machine/info", {{"machineId", "KlVnr_5R"}});
    Me().Give({{"PlayerLevel", {{"amount", 10}}}});
  };
  play();
  for (int i = 0; i < 2; ++i) Ask("cardcollect/open/cardpack", {{"inventoryId", "CardCollectBoosterPackSmall"}});
  Ask(ServerCommands::BingoBallRedeem);
  Ask(ServerCommands::PetActionActivate, {{"petId", "Bubbles"}});
  EnterTheLobby();
  for (const char* news : {ServerCommands::TriggerCardCollectFeatureUnlockedPopup,
                           ServerCommands::TriggerTazzleBingoUnlocked, ServerCommands::TriggerPetUnlockedPopup}) {
    EXPECT_FALSE(Heard(news)) << news;
  }
  SignIn("tablet");
  play();
  EnterTheLobby();
  EXPECT_TRUE(Heard(ServerCommands::TriggerTazzleBingoUnlocked));
  EXPECT_TRUE(Heard(ServerCommands::TriggerPetUnlockedPopup));
}

// Balls go with a card whose time is up.
TEST_F(PromotionsOnServerTest, WhoeverBuysBingoBallsHasTheTimeToDrawThem) {
  Me().Give({{"PlayerLevel", {{"amount", 10}}}});
  const auto hoursLeft = [&] {
    return (heard[client][ServerCommands::BingoCardUpdate]["data"]["expiryTime"].Long() - server.Now()) / 3'600'000;
  };
  for (const char* const ball : {"miss", "hit"}) {
    server.nextOutcomes = {ball};
    Ask(ServerCommands::BingoBallRedeem);
    server.PassTime(8 * 24 * 60 * 60);
    EXPECT_EQ(hoursLeft() > 0, ball == std::string("miss")) << "a card without a stamp isn't begun";
  }
  Buy("balls_bag", "practice.balls.bag");
  EXPECT_GT(hoursLeft(), 24);
}

// An app that has lost the line on the way out of a game is home already when it comes back, and doesn't ask again.
TEST_F(PromotionsOnServerTest, WhoeverCameHomeWithoutALineHearsTheNewsAfterwards) {
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  Me()["referrals"]["earned"] = 5000;
  Ask(ServerCommands::AuthenticateUser, {{"machineId", "Lobby"}});
  server.PassTime(4);
  EXPECT_TRUE(Heard(ServerCommands::WelcomeBonusPromo));
}

TEST_F(PromotionsOnServerTest, TheFirstDiamondsComeWithTheNewsOfThem) {
  server.isTalkative = false;
  Me().Give({{"PlayerLevel", {{"amount", 6}}}});
  int told = 0;
  for (int visit = 0; visit < 5; ++visit) {
    const std::int64_t before = Me().Has("Diamonds");
    server.PassTime(5 * 60);
    Ask("machine/info", {{"machineId", "KlVnr_5R"}});
    Ask("machine/exit");
    const bool isTold = Heard(ServerCommands::TriggerDiamondOnboarding);
    EXPECT_EQ(Me().Has("Diamonds"), before + (isTold ? 20 : 0)) << visit;
    told += isTold;
  }
  EXPECT_EQ(told, 1);
}

// More coins than before, and not a word of them: he would look for a fault.
TEST_F(PromotionsOnServerTest, CoinsComeWithTheNewsOfThem) {
  Me().Give({{"PlayerLevel", {{"amount", 1}}}});
  Ask("cardcollect/open/cardpack", {{"inventoryId", "CardCollectBoosterPackSmall"}});
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  std::int64_t before = Me().Has("Coins");
  server.PassTime(31 * 24 * 60 * 60);
  Ask(ServerCommands::RefreshPromo, {{"promoId", "CardCollect"}});
  EXPECT_EQ(Me().Has("Coins"), before) << "he is playing";
  server.Leave(client);
  SignIn("phone");
  EXPECT_GT(Me().Has("Coins"), before);
  EXPECT_TRUE(Heard(ServerCommands::TriggerCardCollectExpirationPopup));
  Ask(ServerCommands::CardCollectExpiredAlbumCollect);
  EnterTheLobby();
  EXPECT_FALSE(Heard(ServerCommands::TriggerCardCollectExpirationPopup)) << "once";

  Ask(ServerCommands::AddEmail, {{"email", "anna@example.com"}, {"password", "a secret"}});
  const std::string link = Me()["account"]["link"].Text();
  server.Leave(client);
  before = Me().Has("Coins");
  server.OpenLink(link);
  EXPECT_EQ(Me().Has("Coins"), before + 10'000);
  SignIn("phone");
  server.PassTime(4);
  EXPECT_TRUE(Heard(ServerCommands::EmailVerified)) << "he had read his mail with the app closed";
}

// Who bets the most filled an album in one evening, and his packs were worth nothing for the rest of its season.
TEST_F(PromotionsOnServerTest, EachFurtherPackOfCardsOfADayTakesLonger) {
  static constexpr int highestBet = 5;
  Me().Give({{"PlayerLevel", {{"amount", 25}}}, {"Coins", {{"amount", 1'000'000}}}});
  EnterTheLobby();  // where the first two are a present
  std::vector<std::int64_t> packs;
  for (const int hours : {0, 0, 0, 0, 24}) {
    server.PassTime(hours * 60 * 60);
    Spin(25, "loss", highestBet);
    packs.push_back(Me().Has("CardCollectBoosterPackSmall"));
  }
  EXPECT_EQ(packs, (std::vector<std::int64_t>{3, 3, 4, 4, 5}));
}

TEST_F(PromotionsOnServerTest, AMissedDayOfChallengesIsForSaleOnceADay) {
  Json& challenges = Me()["challenges"];
  for (const int days : {1, 5}) {
    challenges["streak"] = days;
    server.PassTime(2 * 24 * 60 * 60);
    Ask("account/promo/refresh", {{"promoId", "Challenges"}});
    EnterTheLobby();
    EXPECT_EQ(Heard("TaskSetKeepTheStreak"), days > 1) << "a single one isn't worth diamonds";
  }
  EnterTheLobby();
  EXPECT_FALSE(Heard("TaskSetKeepTheStreak"));
  SignIn("phone");
  EnterTheLobby();
  EXPECT_TRUE(Heard("TaskSetKeepTheStreak")) << "he may not have seen it";
  Spin(1);
  SignIn("phone");
  EnterTheLobby();
  EXPECT_FALSE(Heard("TaskSetKeepTheStreak")) << "he has seen it";
  challenges["streak"] += 1;  // he has done today's first
  Ask("ecommerce/ingame/purchase", {{"productId", "keep_the_streak"}});
  EXPECT_EQ(challenges["streak"].Long(), 6);
}

// The app keeps a set with a prize that waits, and doesn't ask for the next one.
TEST_F(PromotionsOnServerTest, WhoHasNotCollectedGoesOnWithTheChallengesOfTheNewDay) {
  Json& tasks = Me()["challenges"]["tasks"];
  tasks[0]["count"] = tasks[0]["goal"];
  const std::int64_t prize = tasks[0]["reward"].Long();
  server.PassTime(24 * 60 * 60);
  heard.clear();
  Spin(1, "small win");
  const auto counts = [](const Json& task) { return task["counts"].Text() == "wins" && task["count"].Long() == 1; };
  EXPECT_TRUE(std::ranges::any_of(tasks.Items(), counts)) << tasks.Write();
  server.PassTime(4);
  EXPECT_TRUE(Heard("TaskSetUpdate"));
  const std::int64_t before = Me().Has("Coins");
  EnterTheLobby();
  EXPECT_EQ(Me().Has("Coins") - before, prize);
}

// Most play for some minutes, and come back on another day.
TEST_F(PromotionsOnServerTest, ADoneChallengeIsPaidTheNextDay) {
  Json& challenges = Me()["challenges"];
  std::int64_t promised = 5000;  // in the chest
  for (Json& task : challenges["tasks"].Items()) {
    task["count"] = task["goal"];
    promised += task["reward"].Long();
  }
  Ask("account/task/collect", {{"taskId", challenges["tasks"][0]["id"]}});
  promised -= challenges["tasks"][0]["reward"].Long();
  for (const std::int64_t coins : {promised, std::int64_t{0}}) {
    const std::int64_t before = Me().Has("Coins");
    server.PassTime(24 * 60 * 60);
    SignIn("phone");
    EnterTheLobby();
    EXPECT_EQ(Me().Has("Coins") - before, coins);
    EXPECT_EQ(challenges["streak"].Long(), coins > 0) << "he has done them all on the first day";
  }
}

// The time of an empty card passes unseen.
TEST_F(PromotionsOnServerTest, AStickerCardHasItsWholeTimeAndEndsWithAWord) {
  using namespace ServerCommands;
  constexpr std::int64_t week = 7 * GameServer::day;
  const auto told = [&]() -> const Json& { return heard[client][StickerCardUpdate]["data"]; };
  server.PassTime(6 * 24 * 60 * 60);
  Buy("coins_small", "practice.coins.small");
  EXPECT_EQ(told()["expiryTime"].Long(), server.Now() + week);
  server.Leave(client);
  server.PassTime(8 * 24 * 60 * 60);
  SignIn("phone");
  EXPECT_EQ(told()["count"].Int(), 1) << "his app asks for the next one, and says so";
  Ask(RefreshPromo, {{"promoId", "StickerCard"}});
  EXPECT_EQ(told()["count"].Int(), 0);

  Me()["stickers"]["count"] = 8;
  SignIn("phone");
  EXPECT_EQ(told()["expiryTime"].Long(), 0) << "his prize waits";
  server.PassTime(4);
  EXPECT_TRUE(Heard(TriggerStickerCardPopup));
}

// Also when the offer has ended while he paid, or before his app could tell of it.
TEST_F(PromotionsOnServerTest, WhoPaysGetsWhatHeWasOffered) {
  const auto begin = [&](const char* product) { Ask("ecommerce/notify/pending", {{"productId", product}}); };
  Spin(10);
  begin("piggy_bank");
  server.PassTime(8 * 24 * 60 * 60);
  SignIn("phone");
  std::int64_t before = Me().Has("Coins");
  Buy("piggy_bank", "practice.piggybank");
  EXPECT_EQ(Me().Has("Coins") - before, 120'000 + 10 * 40) << "the old bank, not the new one";

  const auto isSunday = [&] { return server.Today() % 7 == 3; };
  while (!isSunday()) server.PassTime(60 * 60);
  Me().Give({{"VIPXP", {{"amount", 600}}}});
  before = Me().Has("Coins");
  Ask("ecommerce/ingame/purchase", {{"productId", "coins_for_diamonds"}});
  EXPECT_EQ(heard[client]["TriggerPromoBOGOPurchasePopup"]["data"]["coinsTomorrow"].Long(), Me().Has("Coins") - before)
      << "with all that his tier adds";
  EXPECT_TRUE(Heard("TriggerPromoBOGOPurchasePopup")) << "diamonds were bought, too";
  begin("coins_small");
  while (isSunday()) server.PassTime(60 * 60);
  Buy("coins_small", "practice.coins.small");
  EXPECT_TRUE(Heard("TriggerPromoBOGOPurchasePopup"));
  Buy("coins_small", "practice.coins.small");
  EXPECT_FALSE(Heard("TriggerPromoBOGOPurchasePopup")) << "begun on Monday";

  SignIn("phone");
  Json& card = Me()["stickers"];
  card["count"] = 7;
  server.PassTime(static_cast<double>(card["until"].Long() - server.Now()) / 1000 - 20);
  begin("coins_small");
  server.PassTime(60);
  Ask("account/promo/refresh", {{"promoId", "StickerCard"}});
  EXPECT_EQ(card["count"].Long(), 0);
  Buy("coins_small", "practice.coins.small");
  EXPECT_EQ(card["count"].Long(), 8) << "his sticker was the last one of the old card";

  Json& challenges = Me()["challenges"];
  challenges["streak"] = 5;
  server.PassTime(2 * 24 * 60 * 60);
  Ask("account/promo/refresh", {{"promoId", "Challenges"}});
  for (int visits = 0; visits < 10 && !Heard("TaskSetKeepTheStreak"); ++visits) EnterTheLobby();  // among other news
  server.PassTime(24 * 60 * 60);
  Ask("account/promo/refresh", {{"promoId", "Challenges"}});
  Ask("ecommerce/ingame/purchase", {{"productId", "keep_the_streak"}});
  EXPECT_EQ(challenges["streak"].Long(), 5);

  for (Json& task : challenges["tasks"].Items()) task["count"] = task["goal"];
  before = Me().Has("Diamonds");
  for (const char* const useless : {"keep_the_streak", "skip_wins", "skip_coins"}) {
    Ask("ecommerce/ingame/purchase", {{"productId", useless}});
    EXPECT_EQ(Me().Has("Diamonds"), before) << useless;
  }
}

TEST_F(PromotionsOnServerTest, WhatWasPaidForComesOnce) {
  const Json request = {{"productId", "coins_small"}, {"receipt", "practice.coins.small/1"}};
  Ask("ecommerce/validate/receipt", request);
  EXPECT_TRUE(Heard("PurchaseValidationSuccess"));
  Ask("ecommerce/validate/receipt", request);
  EXPECT_TRUE(Heard("ClearPurchaseStoreId")) << "the app store would ask for ever";
  EXPECT_EQ(Me().Has("Coins"), 150'000);
}

TEST_F(PromotionsOnServerTest, AFriendsCodePaysBothOnce) {
  const std::string code = Ask("account/referral/code")["data"]["code"].Text();
  EXPECT_EQ(Ask("account/referral/redeem", {{"referralCode", code}})["data"]["error"].Text(), "UnknownCode")
      << "his own";
  const auto isAsked = [&](const std::string& device = "tablet") {
    SignIn(device);
    for (int visit = 0; visit < 4; ++visit) EnterTheLobby();  // other news come before
    return Heard("TriggerReferralCodePopup");
  };
  SignIn("tablet");
  Me().Give({{"PlayerLevel", {{"amount", 6}}}});
  EXPECT_TRUE(isAsked());
  EXPECT_TRUE(isAsked()) << "his app was closed before he could answer";
  const std::int64_t before = Me().Has("Coins");
  Ask("account/referral/redeem", {{"referralCode", code}});
  EXPECT_EQ(Me().Has("Coins"), before + 10'000);
  EXPECT_FALSE(isAsked());
  EXPECT_EQ(Ask("account/referral/redeem", {{"referralCode", code}})["data"]["error"].Text(), "UnknownCode");
  SignIn("phone");
  server.PassTime(4);
  EXPECT_EQ(Me().Has("Coins"), 110'000) << "he gets it when he comes by";

  SignIn("watch");
  Me().Give({{"PlayerLevel", {{"amount", 6}}}});
  for (int visit = 0; visit < 3; ++visit) EXPECT_TRUE(isAsked("watch"));
  EXPECT_FALSE(isAsked("watch")) << "he closes it each time: he has no code";
  SignIn("watch");
  EXPECT_TRUE(answer["data"]["flags"]["isReferralAvailable"].Bool()) << "he may get one yet";
}

// Nobody here hears that a player has sent one.
TEST_F(PromotionsOnServerTest, ACodeMayComeInALetter) {
  SignIn("phone");
  const std::string link = answer["data"]["player"]["emailReferralLink"].Text();
  SignIn("tablet");
  Me().Give({{"PlayerLevel", {{"amount", 2}}}});
  SignIn("tablet");
  EXPECT_TRUE(answer["data"]["flags"]["isReferralAvailable"].Bool());
  const std::int64_t before = Me().Has("Coins");
  Ask("account/referral/redeem", {{"referralCode", link.substr(link.find('=') + 1)}});
  EXPECT_EQ(Me().Has("Coins"), before + 10'000);
}

// Some days of the week have something of their own.
TEST_F(PromotionsOnServerTest, FreeCoinsComeSoonerAndPacksBringExperience) {
  Me().Give({{"PlayerLevel", {{"amount", 4}}}});
  const auto waitForDayOfWeek = [&](int day) {
    do server.PassTime(24 * 60 * 60);
    while (server.Today() % 7 != day);
  };
  const auto minutesToWait = [&] {
    Ask(ServerCommands::HourlyBonusCollect);
    return (heard[client]["HourlyBonusUpdate"]["data"]["periods"][0]["collectTime"].Long() - server.Now()) / 60'000;
  };
  EXPECT_EQ(minutesToWait(), 30);
  waitForDayOfWeek(6);
  EXPECT_EQ(minutesToWait(), 15);
  waitForDayOfWeek(1);
  EXPECT_EQ(minutesToWait(), 30);
  Heard("DoubleXpZandorProgressUpdate");
  Buy("coins_small", "practice.coins.small");
  EXPECT_TRUE(Heard("DoubleXpZandorProgressUpdate"));
  Ask("ecommerce/ingame/purchase", {{"productId", "coins_for_diamonds"}});
  EXPECT_TRUE(Heard("DoubleXpZandorProgressUpdate")) << "any pack brings it";
  Ask("ecommerce/notify/pending", {{"productId", "coins_small"}});
  waitForDayOfWeek(2);
  Buy("coins_small", "practice.coins.small");
  EXPECT_TRUE(Heard("DoubleXpZandorProgressUpdate")) << "he has paid over midnight";
  Buy("coins_small", "practice.coins.small");
  EXPECT_FALSE(Heard("DoubleXpZandorProgressUpdate"));
}

// As long as it lasts he can't see how far his level is.
TEST_F(PromotionsOnServerTest, DoubleExperienceComesOnlyNowAndThen) {
  Spin(1);
  std::string days;
  for (int day = 0; day < 6; ++day) {
    server.PassTime(24 * 60 * 60);
    Heard("DoubleXpZandorProgressUpdate");
    SignIn("phone");
    days += Heard("DoubleXpZandorProgressUpdate") ? "x" : "-";
  }
  EXPECT_EQ(days, "--x--x");
}

// He sees them on the button.
TEST_F(PromotionsOnServerTest, FreeCoinsThatAreReadyStayWhenTheirFastDayEnds) {
  Me().Give({{"PlayerLevel", {{"amount", 4}}}});
  do server.PassTime(24 * 60 * 60);
  while (server.Today() % 7 != 6);
  server.PassTime(11.5 * 60 * 60);
  Ask(ServerCommands::HourlyBonusCollect);
  for (int minutes : {20, 11}) server.PassTime(minutes * 60);
  const std::int64_t before = Me().Has("Coins");
  Ask(ServerCommands::HourlyBonusCollect);
  EXPECT_EQ(Me().Has("Coins") - before, 5000) << "half an hour that counts double, and a minute";
}

// Whoever misses some days, or leaves a present there, goes on where he was. Until the calendar is full, the better
// wheel waits behind its button.
TEST_F(PromotionsOnServerTest, TheCalendarGoesOnAndTheBetterWheelComesNowAndThen) {
  std::string calendar, offers;
  for (int visit = 0; visit < 14; ++visit) {
    server.PassTime((visit < 6 ? 2 : 1) * 24 * 60 * 60);
    SignIn("phone");
    server.PassTime(4);
    const std::int64_t day = heard[client]["RetentionIncentiveUpdate"]["data"]["consecutiveDay"].Long();
    Ask(ServerCommands::DailyBonusCollect);
    server.PassTime(1);
    const Json offer = heard[client]["TriggerDailyBonusPurchase"];
    offers += !offer ? "-" : offer["data"]["suppressPopup"].Bool() ? "x" : "X";
    const bool isInvited = Heard(ServerCommands::TriggerRetentionIncentivePopup);
    calendar += isInvited ? std::to_string(day) : "-";
    if (isInvited && visit != 2) Ask(ServerCommands::CollectReward, {{"actionType", "Retention"}});
  }
  EXPECT_EQ(calendar, "12334567------");
  EXPECT_EQ(offers, "x-x-x--x---X--");
}

// His app doesn't sign in again, and knows of no calendar yet that it could ask for, or of none any more.
TEST_F(PromotionsOnServerTest, TheCalendarBeginsAndEndsAlsoInAnAppThatIsLeftOpen) {
  const auto comes = [&] {
    server.PassTime(24 * 60 * 60);
    Ask(ServerCommands::DailyBonusCollect);
    server.PassTime(1);
    return Heard(ServerCommands::TriggerRetentionIncentivePopup);
  };
  EXPECT_TRUE(comes());
  Me()["retention"]["day"] = 7;
  Ask(ServerCommands::CollectReward, {{"actionType", "Retention"}});
  EXPECT_FALSE(comes());
}

TEST_F(PromotionsOnServerTest, NoGameIsBrandNewToWhoHasPlayedIt) {
  const auto praised = [&] {
    for (const Json& tile : heard[client]["CarouselUpdate"]["data"]["rooms"][0]["slots"].Items()) {
      for (const Json& promotion : tile["data"]["promos"].Items()) {
        if (promotion["data"]["newGame"].Bool()) return promotion["id"].Text();
      }
    }
    return std::string();
  };
  SignIn("phone");
  const std::string game = praised();
  heard.clear();
  Ask("machine/info", {{"machineId", game}});
  Ask("machine/exit");
  EXPECT_TRUE(heard[client].contains("CarouselUpdate")) << "he comes home from it";
  EXPECT_NE(game, "");
  EXPECT_EQ(praised(), "");
}

TEST_F(PromotionsOnServerTest, ANewGameIsNewForAWeek) {
  Me().Give({{"PlayerLevel", {{"amount", 15}}}});
  EnterTheLobby();
  std::string sashes;
  for (const int days : {0, 1, 7}) {
    server.PassTime(days * 24 * 60 * 60);
    SignIn("phone");
    for (const Json& tile : heard[client]["CarouselUpdate"]["data"]["rooms"][2]["slots"].Items()) {
      if (tile["id"].Text() == "PrlTde_5R") sashes += tile["data"]["sash"].Text() + "|";
    }
  }
  EXPECT_EQ(sashes, "EarlyAccessLocked|OpenToAll||");
}

// They are not worth a popup, and come where they are of use.
TEST_F(PromotionsOnServerTest, NewsInPassing) {
  server.PassTime(24 * 60 * 60);  // nothing is sold to who is new
  Ask("account/referral/code");
  for (int i = 0; i < 2; ++i) server.PassTime(25);
  EXPECT_TRUE(Heard("ReferralRewardReceived")) << "somebody has followed his link";
  Me()["piggyBank"]["coins"] = 239'999;
  Spin(2);
  EXPECT_TRUE(Heard("PiggyBankDealUpgrade"));
  EXPECT_FALSE(Heard("CrashOut"));
  Me().Take("Coins", Me().Has("Coins") - 1100);
  Spin(1, "loss");
  EXPECT_TRUE(Heard("CrashOut"));
  Spin(1, "loss");
  EXPECT_FALSE(Heard("CrashOut")) << "once a day";
  Me()["store"]["since"] = server.Now() - 60 * 60'000;
  Me()["store"]["reloadOffered"] = 0;
  Spin(1, "loss");
  EXPECT_EQ(heard[client]["CrashOut"]["data"]["product"]["storeId"].Text(), "practice.coins.rescue")
      << "it holds more than the packs of a sale, too";
  Me()["store"]["reloadOffered"] = 0;
  Spin(1, "huge win");
  EXPECT_TRUE(Heard("CrashOut")) << "or the others would be known to lose while the reels turn";
  EXPECT_FALSE(Heard("PiggyBankDealUpgrade"));

  Me()["cards"]["offerUntil"] = server.Now() + 60'000;
  SignIn("phone");
  EXPECT_EQ(heard[client]["CardCollectPromoActivatedEvent"]["type"].Text(), "UPDATE") << "it has had its popup";
}

}  // namespace Practice
