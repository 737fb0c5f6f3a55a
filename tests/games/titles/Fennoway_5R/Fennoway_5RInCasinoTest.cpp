/*
 * Plays whole rounds of free games against a dealt course and checks that the cows on the reels
 * agree with the positions the controller holds. The tests find their way by the counter of played
 * games and by whether the reels rest, since the controller exists only while the free games are
 * open. One test also closes the game in the middle and opens it again, to see that the positions
 * come back.
 */
#include "games/core/reels/symbols/Symbol.h"
#include "games/titles/Fennoway_5R/GrizzelThrummController.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;
using Games::Fennoway_5R::GrizzelThrummController;

class Fennoway_5RInCasinoTest : public TitleInCasino {
 protected:
  // Throws when there is no controller, so ask FreeGamesAreOpen first. It is looked up anew each
  // time, because reopening the game makes another one.
  GrizzelThrummController& Cows() { return *player->FindAll<GrizzelThrummController>().at(0); }
  IReelContainer& Reels() { return *Cows().reelContainer; }
  bool FreeGamesAreOpen() { return !player->FindAll<GrizzelThrummController>().empty(); }
  int Played() {
    const std::string text = player->Find("FreeGames/Machine/Title/Counter/Used")->Get<Label>()->text;
    return std::atoi(text.c_str());
  }
  bool Rest() { return Is(Reels().State(), ReelState::Stopped); }
  void AwaitGame(int game) {
    // The order of the conditions matters: Played and Rest look into the free games, and may be
    // asked only once these are open. Since the reels must be moving, this returns during the
    // game, not after it.
    ASSERT_TRUE(player->WaitUntil([&] { return FreeGamesAreOpen() && Played() == game && !Rest(); }, 90)) << game;
  }
  std::string At(int reel) { return Reels().Reel(reel)->GetSymbol(0)->symbolName; }
  // Whoever is out stands on her cell, and nowhere else.
  void ExpectTheCowsInTheirPlaces() {
    const auto& positions = Cows().CurrentPositions();
    std::string expected, seen;
    for (int cell = 0; cell < Reels().ReelCount(); ++cell) {
      // Cell 12 is left out because a cow in the barn is not shown as WX or WY. Both texts grow in
      // the order of the cells, so they can be compared directly.
      if (cell != 12 && cell == positions.WxThrummReel()) expected += "WX at " + std::to_string(cell) + " ";
      if (cell != 12 && cell == positions.WyThrummReel()) expected += "WY at " + std::to_string(cell) + " ";
      if (At(cell) == "WX" || At(cell) == "WY") seen += At(cell) + " at " + std::to_string(cell) + " ";
    }
    EXPECT_EQ(seen, expected);
  }
  std::int64_t CowsRemaining() { return Cows().cowsRemainingMeter->CurrentDisplayValue(); }
};

TEST_F(Fennoway_5RInCasinoTest, IsFreeTillTheCowsComeHome) {
  Deal("Fennoway_5R", "free games");
  AwaitGame(2);
  player->Watch(2.2f);
  Look("the second cow leaves the barn");
  ASSERT_TRUE(player->WaitUntil([&] { return Rest(); }, 20));
  ExpectTheCowsInTheirPlaces();
  Look("both cows are out");
  AwaitGame(3);
  player->Watch(1);
  // The tap hurries the reels, so they get 5 seconds to rest here instead of 20.
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return Rest(); }, 5));
  ExpectTheCowsInTheirPlaces();
  Look("both cows are out, for who cannot wait");
  EXPECT_EQ(CowsRemaining(), 2);

  // The next day they go on from there.
  const auto before = Cows().CurrentPositions();
  Kill();
  Open("Fennoway_5R");
  AwaitGame(4);
  ASSERT_TRUE(player->WaitUntil([&] { return Cows().CurrentPositions().IsWxCenter(); }, 20));
  // The walk home must start where the cow stood before the game was closed, which shows that the
  // earlier places were restored too.
  EXPECT_EQ(Cows().PrevPositions().WxThrummReel(), before.WxThrummReel());
  EXPECT_EQ(Cows().PrevPositions().WyThrummReel(), before.WyThrummReel());
  player->Watch(0.3f);
  Look("the first cow goes home");

  AwaitGame(5);
  EXPECT_EQ(CowsRemaining(), 1);
  AwaitGame(6);
  ASSERT_TRUE(player->WaitUntil([&] { return Rest(); }, 20));
  EXPECT_EQ(CowsRemaining(), 0);
  // With both cows home, the barn's cell shows W5.
  EXPECT_EQ(At(12), "W5");
  Look("both cows are home");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(Fennoway_5RInCasinoTest, SupperIsReadyAfterTheTenthGame) {
  Deal("Fennoway_5R", "free games until supper");
  ASSERT_TRUE(player->WaitUntil([&] { return FreeGamesAreOpen(); }, 60));
  player->Watch(2.5f);
  Look("two cows are out");
  AwaitGame(10);
  ASSERT_TRUE(player->WaitUntil([&] { return Rest(); }, 20));
  ExpectTheCowsInTheirPlaces();
  const int wx = Cows().CurrentPositions().WxThrummReel();
  // The cow's cell changes its symbol when supper begins, so the cell is remembered beforehand and
  // watched from here.
  ASSERT_TRUE(player->WaitUntil([&] { return At(wx) != "WX"; }, 30));
  player->Watch(0.7f);
  Look("supper is ready");
  player->Watch(2.5f);
  Look("what the free games paid");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
