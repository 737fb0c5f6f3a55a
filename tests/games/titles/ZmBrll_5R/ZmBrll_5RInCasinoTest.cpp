#include "../TitleInCasino.h"
#include "Interpreter.h"
#include "games/titles/ZmBrll_5R/pinatas/ZBRPinataPickController.h"
#include "games/titles/ZmBrll_5R/walk/ZBRXandorController.h"
#include "practice/server/Json.h"

namespace Games::ZmBrll_5R {

// To be looked at: build/road/roach *.png.
class ZmBrll_5RInCasinoTest : public TitleInCasino {
 protected:
  ZBRXandorController& Walk() { return *player->FindAll<ZBRXandorController>().front(); }
  bool IsWalking() { return player->Find("Cucaracha"); }
  std::int64_t Win() { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Win/Amount")); }
  std::int64_t Balance() { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")); }
  // Where it is: reel and row.
  std::string Cell() { return fmt::format("{}{}", Walk().CurrentReel(), Walk().CurrentRow()); }
};

// Down one reel and up the next. WIN and balance never know more than it has found by then.
TEST_F(ZmBrll_5RInCasinoTest, WalksOverTheWholeTable) {
  Open("ZmBrll_5R");
  std::int64_t total = 0, found = 0;
  player->FindAll<ZBRXandorWinsForwarder>().front()->ForwardXandorWins.Add(
      {&Walk(), [&](const ZBRXandorWinsForwarder::XandorBonusData& walk) {
         total = walk.totalBonusWin;
         for (const auto& cell : walk.xandorWins) found += cell.totalWin;
       }});
  server.DealNext({"good walk"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return IsWalking(); }, 20, 0.02f));
  const std::int64_t before = Balance();
  const auto& cycle = *player->FindAll<ZBRXandorCycleWinsStep>().front();
  bool hasLooked = false;
  std::string way, last;
  std::int64_t shown = 0;
  while (IsWalking() && Walk().CurrentCockroachIndex() < 15) {
    if (const std::string cell = Cell(); cell != last) way += (last = cell) + " ";
    EXPECT_GE(Win(), shown);
    shown = Win();
    EXPECT_LE(Balance() - before, found);
    if (cycle.PresentingElements().size() > 1) {
      EXPECT_TRUE(player->Find("Plates/Plate" + Cell()));
      if (way.size() > 9 && !std::exchange(hasLooked, true)) Look("roach wins");
    }
    player->Watch(0.05f);
  }
  EXPECT_EQ(way, "00 01 02 12 11 10 20 21 22 32 31 30 40 41 42 ");
  EXPECT_EQ(found, total);
  ASSERT_TRUE(player->WaitFor("Sum/Panel"));
  player->Watch(0.5f);
  Look("roach has walked");
  ComeHome();
  EXPECT_EQ(Win(), total);
  ExpectTheBalanceOfTheServer();
}

// Each tap takes it to the next cell that pays.
TEST_F(ZmBrll_5RInCasinoTest, HurriesOverTheTable) {
  Deal("ZmBrll_5R", "good walk");
  ASSERT_TRUE(player->WaitUntil([&] { return IsWalking(); }, 20));
  int taps = 0;
  for (; IsWalking() && taps < 40; ++taps) {
    player->Tap("Spin");
    if (IsWalking() && Walk().CurrentCockroachIndex() < 15) {
      EXPECT_GT(Walk().CurrentWinData().totalWin, 0) << Cell();
    }
    player->Watch(0.2f);
  }
  EXPECT_LT(taps, 20);
  ComeHome();
  ExpectTheBalanceOfTheServer();
  Spin("loss");
}

TEST_F(ZmBrll_5RInCasinoTest, FindsTheCockroachWhereItWas) {
  Deal("ZmBrll_5R", "good walk");
  ASSERT_TRUE(player->WaitUntil([&] { return IsWalking() && Walk().CurrentCockroachIndex() == 7; }, 40, 0.02f));
  player->Watch(0.3f);
  Kill();
  Open("ZmBrll_5R");
  EXPECT_TRUE(IsWalking());
  EXPECT_GE(Walk().CurrentCockroachIndex(), 7);
  EXPECT_LE(Walk().CurrentCockroachIndex(), 10) << "it goes on while the player looks";
  Look("roach again");
  ComeHome();
  ExpectTheBalanceOfTheServer();
  TakeLog();  // the line broke when the app was closed
}

// The flag leads to one more round, which pays twice.
TEST_F(ZmBrll_5RInCasinoTest, HitsPinatasForAnotherRound) {
  Deal("ZmBrll_5R", "mas y mas pinatas");
  ASSERT_TRUE(player->WaitUntil([&] { return OpenPicks().size() == 3; }, 40));
  player->Watch(0.5f);
  Look("roach guests");
  player->Tap(OpenPicks().at(1)->GameObject());
  std::set<std::string> seen;
  int swings = 0;
  const auto look = [&](const char* object, const std::string& name) {
    if (!player->Find(object) || !seen.insert(name).second) return;
    player->Watch(0.4f);
    Look("roach " + name);
  };
  for (int i = 0; i < 1500 && !player->Find("Outro/Summary/Panel"); ++i) {
    player->Watch(0.1f);
    look("BigFlag", "extra round");
    look("Tray", "coins");
    if (player->Find("Candy")) look("Candy", "hit");
    const auto picks = OpenPicks();
    if (picks.empty()) continue;
    if (player->Find("Tray")) {
      player->Tap(picks.front()->GameObject());
      player->Watch(1.4f);
      Look("roach coin");
      continue;
    }
    if (swings == 2 || swings == 5) {
      player->Watch(0.4f);
      Look(fmt::format("roach after {} swings", swings));
    }
    player->Tap(picks.at(picks.size() / 2)->GameObject());
    ++swings;
  }
  EXPECT_EQ(swings, 3 + 3 + 3);
  player->Watch(0.8f);
  Look("roach party is over");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// One more flag, in a piñata that nobody hits.
class FlagIsLeft final : public Interpreter {
 public:
  FlagIsLeft() { onTheLine = this; }
  ~FlagIsLeft() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override {
    Practice::Json reply = Practice::Json::Parse(text);
    const Practice::Json rounds = std::as_const(reply)["data"]["spinResult"]["SpinResult"]["PinataBonus"]["Rounds"];
    if (!rounds || rounds.Items().size() < 2) return text;
    reply["data"]["spinResult"]["SpinResult"]["PinataBonus"]["Rounds"][1]["AvailablePicks"].Add(
        {{"PickType", "NextRound"}});
    return reply.Write();
  }
};

TEST_F(ZmBrll_5RInCasinoTest, HitsPinatasInTheNextRoundAlthoughAFlagIsLeft) {
  const FlagIsLeft asWell;
  Deal("ZmBrll_5R", "mas pinatas");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// A finger that is faster than the guest still has its way. Only the one that falls by itself may cost it a tap.
TEST_F(ZmBrll_5RInCasinoTest, HitsWhatIsTappedMeanwhile) {
  Deal("ZmBrll_5R", "five pinatas");
  ASSERT_TRUE(player->WaitUntil([&] { return OpenPicks().size() == 3; }, 40));
  player->Tap(OpenPicks().front()->GameObject());
  ASSERT_TRUE(player->WaitUntil([&] { return OpenPicks().size() == 15; }, 20));
  const auto& pinatas = player->FindAll<ZBRPinataPickController>().front()->pickButtons;
  int taps = 0;
  for (; TextOf("Left/Number") != "0" && taps < 10; ++taps) {
    ASSERT_TRUE(player->Tap(pinatas->AvailablePickButtons().front()->GameObject()));
    player->Watch(0.4f);
  }
  EXPECT_LE(taps, 6);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::ZmBrll_5R
