#include <fmt/format.h>

#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "casino/features/Feature.h"
#include "casino/features/bingo/BingoEvents.h"
#include "casino/hub/CasinoModel.h"
#include "casino/model/TimeManager.h"
#include "casino/model/features/IBingoModel.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {
namespace {

// Bingo as the server's messages leave it. Its clock starts at 0.
class BingoModelTest : public Games::Shared::GameTest {
 protected:
  BingoModelTest() {
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    ICasinoModel::Use<CasinoModel>();
    World::Instance().MakePermanent<TimeManager>();
    Models().UpdateServerTime(0);
  }
  static ICasinoModel& Models() { return *ICasinoModel::Instance(); }
  static IBingoModel& Bingo() { return *Models().BingoModel(); }
  static void Say(const std::string& command, const std::string& data) {
    Models().NetworkDataReceivedHandler(FromJson(fmt::format(R"({{"command": "{}", "data": {}}})", command, data)));
  }
  // A card of three columns with the numbers 1 to 9, and the free square in the middle. Its corners count.
  static std::string Card(const std::string& more = "", int level = 1, const std::string& stamped = "000000000") {
    std::string columns;
    for (int column = 0; column < 3; ++column) {
      std::string squares;
      for (int row = 0; row < 3; ++row) {
        const int number = column * 3 + row + 1;
        squares += fmt::format(R"({}{{"displayName": "{}", "numberValue": {}, "stamped": {}, "patternEligible": {}}})",
                               row ? ", " : "", number == 5 ? "F" : std::to_string(number), number,
                               stamped[static_cast<size_t>(number - 1)] == '1', column != 1 && row != 1);
      }
      columns += (column ? ", [" : "[") + squares + "]";
    }
    return fmt::format(R"({{"duration": 60000, "bingoBalls": 10, "powerUpBalls": 3, "minPowerUpBalls": 30,
                            "currentPattern": {{"level": {}, "patternName": "Corners", "bingoSquares": [{}]}},
                            "patternList": ["101000101"], "assets": {{"bingoCard": "casino_bingo/Card"}} {}}})",
                       level, columns, more);
  }
  static const BingoSquareData& Square(size_t column, size_t row) {
    static BingoPatternData card;
    card = *Bingo().CurrentCardData();
    return card.BingoSquares.at(column).at(row);
  }
  static size_t TooltipsAfter(int balls) {
    Models().WidgetModel()->ClearWidgetTooltipQueue();
    Say("BingoBallsAdded", fmt::format(R"({{"bingoBalls": {}, "powerUpBalls": 0}})", balls));
    return Models().WidgetModel()->QueuedTooltips().size();
  }
  static size_t Lit(const BingoPatternData& pattern) {
    size_t lit = 0;
    for (const auto& column : pattern.BingoSquares)
      lit += static_cast<size_t>(std::ranges::count_if(column, &BingoSquareData::Highlighted));
    return lit;
  }
};

constexpr char blackout[] =
    R"(, "blackoutInfo": {"isBlackout": true, "blackoutPrizeAmount": 1000000, "spinsLeftForJackpot": 5, "squaresRemaining": 8})";

}  // namespace

TEST_F(BingoModelTest, ABallStampsItsSquareWhenTheCardIsStillTheOneThatItWasDrawnFor) {
  std::optional<BingoSquareData> told;
  int left = 0;
  Object writer;
  Bingo().BingoBallRedeemed.Add(
      {&writer, [&](int balls, const BingoBallData&, const std::optional<BingoSquareData>& square) {
         told = square;
         left = balls;
       }});
  const auto redeem = [](const std::string& command, const std::string& more) {
    Say(command,
        R"({"delivered": {"bingoBalls": 7, "currentBingoBall": {"column": 2, "displayName": "N", "numberValue": 7})" +
            more + "}}");
  };
  Say("BingoCardUpdate", Card());
  redeem("minigame/play/TazzleBingoGame", R"(, "stampedSquare": {"column": 2, "row": 0}, "highlights": "010000000")");
  EXPECT_TRUE(Square(2, 0).Stamped);
  EXPECT_TRUE(Square(1, 0).Highlighted) << "row by row";
  EXPECT_EQ(Lit(*Bingo().CurrentCardData()), 1u);
  EXPECT_EQ(left, 7);
  EXPECT_EQ(Lit(*Bingo().HighlightRemainingSquares()), 7u) << "neither the free square nor the stamped one";
  redeem("minigame/play/TazzleBingoGame", "");
  EXPECT_FALSE(told) << "it is not on the card";

  Say("BingoCardUpdate", Card(blackout));
  redeem("minigame/play/TazzleBingoGame", R"(, "stampedSquare": {"column": 2, "row": 0})");
  EXPECT_FALSE(Square(2, 0).Stamped);
  EXPECT_TRUE(told && told->Stamped);
}

TEST_F(BingoModelTest, BothGamesCountTheirOwnBalls) {
  Say("BingoCardUpdate", Card());
  Say("PurchaseBingo", R"({"delivered": {"balls": 3}})");
  Say("PurchaseBingo", R"({"delivered": {"balls": 1}})");
  EXPECT_EQ(Bingo().BingoBallCount(), 6) << "both packs will be counted before his eyes";
  Bingo().CompletePurchaseSequence();
  EXPECT_EQ(Bingo().BingoBallCount(), 10);
  Say("BingoCardUpdate", Card(blackout));
  EXPECT_EQ(Bingo().CurrentState(), BingoState::BlackoutBonusGame);
  Say("BingoBallsAdded", R"({"bingoBalls": 33, "powerUpBalls": 2})");
  EXPECT_EQ(Bingo().BingoBallCount(), 10) << "those of the dark";
  Say("PurchaseBingo", R"({"delivered": {"balls": 4}})");
  EXPECT_EQ(Bingo().BingoBallsPending(), 0) << "the bingo button adds them to those of the dark";
  EXPECT_EQ(Bingo().BlackoutSpinsLeftForJackpot(), 5);
  Bingo().CompletePoweringUpSequence();
  EXPECT_EQ(Bingo().BlackoutSpinsLeftForJackpot(), 7);

  // Each ball that is left has made the prize larger.
  Say("minigame/play/TazzleBingoBlackout",
      R"({"delivered": {"bingoBalls": 4, "patternComplete": true, "currentBingoBall": {"column": 0, "numberValue": 1}, "blackoutInfo": {"blackoutPrizeAmount": 1200000}}})");
  EXPECT_EQ(Bingo().BlackoutJackpotExtraBallBonus(), 50'000);
  EXPECT_EQ(Bingo().BlackoutJackpot(), 1'200'000);
  EXPECT_FALSE(Bingo().BlackoutSpinsLeftForJackpot());
  EXPECT_TRUE(Bingo().IsCompleted());

  Say("BingoCardUpdate", Card());
  EXPECT_EQ(Bingo().BingoBallCount() + Bingo().BingoBallsPending(), 10);
  EXPECT_TRUE(Models().EventQueueModel()->CheckEventQueueForType("TriggerBingoPopup")) << "the other hall opens";

  Say("PurchaseBingo", R"({"delivered": {"balls": 14}})");
  Say("BingoCardUpdate", Card());
  EXPECT_EQ(Bingo().BingoBallCount(), 0) << "the time of the last card has run out, and not all of them are left";
}

TEST_F(BingoModelTest, TellsOfManyBallsOnce) {
  EXPECT_EQ(TooltipsAfter(39), 0u);
  EXPECT_EQ(TooltipsAfter(41), 1u);
  EXPECT_EQ(TooltipsAfter(60), 0u);
  EXPECT_EQ(TooltipsAfter(75), 1u);
  EXPECT_EQ(TooltipsAfter(10), 0u);
  EXPECT_EQ(TooltipsAfter(80), 1u);
}

TEST_F(BingoModelTest, ExplainsWhatDoesNotCountUntilItIsUnderstood) {
  Say("BingoCardUpdate", Card("", 1, "101000000"));
  EXPECT_FALSE(Bingo().HideContributingBingoTooltip()) << "only the free square does not count";
  Say("BingoCardUpdate", Card("", 1, "010000000"));
  EXPECT_TRUE(Bingo().HideContributingBingoTooltip());
  Say("BingoCardUpdate", Card("", 1));
  EXPECT_TRUE(Bingo().HideContributingBingoTooltip()) << "it is the same level";
  Say("BingoCardUpdate", Card("", 2));
  EXPECT_FALSE(Bingo().HideContributingBingoTooltip());
  Say("BingoCardUpdate", Card(R"(, "hideContributingBingoTooltip": true)"));
  EXPECT_TRUE(Bingo().HideContributingBingoTooltip());
}

TEST_F(BingoModelTest, OffersMoreTimeBeforeTheEnd) {
  int offers = 0, ends = 0;
  Object writer;
  Say("account/login/email", R"({"player": {"accountId": "a player"}})");
  Bingo().ExtraChanceOffer.Add({&writer, [&] { ++offers; }});
  Bingo().BingoCardExpired.Add({&writer, [&] { ++ends; }});
  const auto say = [](std::int64_t end, const char* more = "") {
    Say("BingoCardUpdate",
        Card(fmt::format(R"(, "expiryTime": {}, "extraChanceOfferThreshold": 60000 {})", end, more)));
  };
  say(60'500);
  Frames(10, 1);
  EXPECT_EQ(offers, 0) << "there is no time for it";
  Models().UpdateServerTime(0);
  say(100'000);
  Frames(39, 1);
  EXPECT_EQ(offers, 0);
  Frames(3, 1);
  EXPECT_EQ(offers, 1);
  Models().UpdateServerTime(0);
  say(100'000);
  Queue(MakeCounted<TriggerBingoExtraChanceOfferPopupEvent>());
  Say("TriggerTazzleBingoBallsAddedPopup", R"({"newExpiryTime": 200000})");
  EXPECT_FALSE(Models().EventQueueModel()->CheckEventQueueForType("TriggerBingoExtraChanceOfferPopup"));
  Frames(45, 1);
  EXPECT_EQ(offers, 1) << "he was given more";
  Models().UpdateServerTime(0);
  say(100'000);
  Say("account/login/email", R"({"player": {"accountId": "a beginner", "level": 1}, "tazzleBingoUnlockLevel": 6})");
  Frames(45, 1);
  EXPECT_EQ(offers, 1) << "it is not his card";
  say(100'000);

  Models().UpdateServerTime(100'001);
  Frames(2);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(Bingo().IsFastPlay());
  say(200'000, blackout);
  Models().UpdateServerTime(200'001);
  Frames(2);
  EXPECT_EQ(ends, 2);
  EXPECT_TRUE(Bingo().IsFastPlay()) << "the rest is drawn by itself";
  say(300'000);
  Say("BingoCardBonus", R"({"assetId": "casino_bingo/Cake_Theme", "backupAssetIds": ["casino_bingo/Pie_Theme"],
                            "alreadyPicked": [5], "availablePicks": [5, 5, 10], "coinsAwarded": 5})");
  Models().UpdateServerTime(300'001);
  Frames(2);
  EXPECT_EQ(ends, 2) << "presents have no end";
  const BingoBonusGameData bonus = Bingo().BonusGameData();
  EXPECT_EQ(bonus.RemainingValues, (std::vector<std::int64_t>{5, 10}));
  ASSERT_EQ(bonus.AssetData.size(), 2u);
  EXPECT_EQ(bonus.AssetData[0].AssetId(), "casino_bingo_cake/Cake_Theme");
}

}  // namespace Vorq::Casino
