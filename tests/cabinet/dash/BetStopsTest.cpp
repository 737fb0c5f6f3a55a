#include <fmt/format.h>
#include <gtest/gtest.h>

#include "FromJson.h"
#include "cabinet/dash/BetStops.h"

namespace Vorq::Cabinet {

// A machine with ten bets of a million coins and more. The jackpot of the casino is played for from the sixth on, which
// costs a tenth more.
class BetStopsTest : public testing::Test {
 protected:
  void Open(int unlocked) {
    std::string stops;
    for (int i = 0; i < 10; ++i) {
      stops += fmt::format(R"({}{{"perLine":1,"serverIndex":{},"level":{},"totalWager":{}}})", i > 0 ? "," : "", 10 + i,
                           5 * i, 1'000'000 + i);
    }
    bets.SetPlayer(FromJson(R"({"level":12})"));
    bets.SetUnlockLevels(FromJson(R"({"tazzleBingoUnlockLevel":20,"cardCollectUnlockLevel":10})"));
    bets.SetMaxBetStop(FromJson(fmt::format(R"({{"index":{},"casinoMinBetIndices":{{"Roses":5}}}})", unlocked - 1)));
    bets.SetMachine("Roses", FromJson(R"({"casinoProgressiveActive":true,"casinoModuleMachineInfo":{},
                                      "machineInfo":{"bonusBetPremium":1.1,
                                      "DefaultBetStop":3,"BetStops":[)" +
                                      stops + "]}}"));
  }
  // What the player is told of a change: "jackpot+" when the new bet takes part, "jackpot-" when it no longer does.
  std::string News(int from, int to) {
    const auto news = bets.Compare(from, to);
    std::string text;
    for (const auto& [name, change] :
         {std::pair("bingo", news.bingo), {"cards", news.bestCardChance}, {"jackpot", news.progressive}}) {
      if (change) text += std::string(name) + (*change ? "+ " : "- ");
    }
    return text;
  }

  BetStops bets;
};

TEST_F(BetStopsTest, GoesAsFarAsTheServerAllows) {
  EXPECT_FALSE(bets.AreUnlocked());
  for (int opening = 0; opening < 2; ++opening) {
    Open(1);
    EXPECT_TRUE(bets.AreUnlocked());
    EXPECT_EQ(bets.Last(), 0) << "another machine may have gone further";
    Open(5);
  }
  EXPECT_EQ(bets.Last(), 4);
  EXPECT_EQ(bets.Clamp(12), 4);
  EXPECT_EQ(bets.NextBetUnlock()->level, 15);
  EXPECT_EQ(bets.IndexOf(14), 4) << "by the server's own count";
  EXPECT_EQ(bets.IndexOf(15), std::nullopt);
  bets.SetPlayer(FromJson(R"({"nextBetStopUnlocked":{"level":14,"totalWager":5}})"));
  EXPECT_EQ(bets.NextBetUnlock()->level, 14);
  bets.SetPlayer(FromJson(R"({"level":14})"));
  EXPECT_EQ(bets.NextBetUnlock()->level, 15) << "the player has got there";
  for (const char* const all : {R"({"index":20})", R"({"index":2147483647})"}) {
    bets.SetMaxBetStop(FromJson(all));
    EXPECT_EQ(bets.Last(), 9);
  }
  bets.SetMaxBetStop(FromJson(R"({"index":0})"));
  EXPECT_EQ(bets.Last(), 9) << "that says nothing";
}

TEST_F(BetStopsTest, TakesALittleMoreForTheJackpot) {
  Open(5);
  EXPECT_EQ(bets.DefaultIndex(false), 3) << "where the server says";
  Open(10);
  EXPECT_EQ(bets.DefaultIndex(false), 0) << "the player finds the way up to the jackpot";
  EXPECT_EQ(bets.DefaultIndex(true), 3);
  EXPECT_EQ(bets.WagerAt(4), 1'000'004);
  EXPECT_EQ(bets.WagerAt(5), 1'100'005);
  bets.CloseMachine();
  EXPECT_EQ(bets.WagerAt(5), 1'000'005);
}

TEST_F(BetStopsTest, TellsWhatANewBetTakesPartIn) {
  Open(10);
  EXPECT_EQ(News(0, 1), "cards- ") << "bingo opens at a higher level";
  EXPECT_EQ(News(4, 5), "jackpot+ ");
  EXPECT_EQ(News(5, 6), "");
  EXPECT_EQ(News(6, 9), "cards+ ");
  EXPECT_EQ(News(9, 4), "cards- jackpot- ");
  bets.SetPlayer(FromJson(R"({"level":20})"));
  bets.SetBingoChances(FromJson(R"({"bingoMinBetIndices":{"0":{"chance":0},"1":{"chance":0},"2":{"chance":0.25}}})"));
  EXPECT_EQ(News(4, 1), "bingo- ");
  EXPECT_EQ(News(1, 9), "bingo+ cards+ jackpot+ ");
  Open(10);
  EXPECT_EQ(News(9, 9), "cards+ ") << "once in each machine";
}

}  // namespace Vorq::Cabinet
