/*
 * Plays a title through the player's taps against a server that is dealt named outcomes, and reads
 * the labels and symbols that the scene then shows. The fixture waits for open picks, taps one and
 * watches for a moment, and it can measure whether the buttons lie on the basket symbols of the
 * reels. The tests carry a round of picks across a kill and a reopening, stop a spin in place of
 * picking, and end at the balance of the server.
 */
#include "../TitleInCasino.h"
#include "games/core/reels/symbols/Symbol.h"

// To be looked at: build/road/sorel *.png.
namespace Games::SorelLinne {

class SorelLinneInCasinoTest : public TitleInCasino {
 protected:
  bool AwaitPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 60);
  }
  // It returns nothing because the ASSERT macros need a void function. A failure in here leaves
  // only this helper, and the test that called it goes on.
  void Pick(const std::string& basket) {
    ASSERT_TRUE(AwaitPicks());
    ASSERT_TRUE(player->Tap(basket));
    player->Watch(1.2f);
  }
  // How many baskets on the reels have a button right on them.
  int Covered() {
    int covered = 0;
    for (const Shared::Symbol* symbol : player->Find("Window/Reels")->AllBelow<Shared::Symbol>()) {
      if (symbol->symbolName != "BN") continue;
      const glm::vec2 place = symbol->Owner().WorldPosition();
      for (const auto* basket : OpenPicks()) {
        // Depth is dropped, so a button in front of its symbol still counts. Pairs are counted, so
        // a result of 3 says most beside a check that three picks are open.
        if (glm::distance(place, glm::vec2(basket->WhatToTouch()->WorldPosition())) < 1) ++covered;
      }
    }
    return covered;
  }
};

// Who was away after the first basket finds it open, and goes on with the second one.
TEST_F(SorelLinneInCasinoTest, PicksFreeGamesAndMoreOfThem) {
  Deal("SorelLinne", "free games and more");
  ASSERT_TRUE(AwaitPicks());
  Look("sorel shelves");
  Pick("Games/Buttons/Basket1");
  EXPECT_EQ(TextOf("Games/Buttons/Basket1/Value"), "5");
  ASSERT_TRUE(AwaitPicks());
  Look("sorel one basket");
  Kill();

  Open("SorelLinne");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(2);
  Look("sorel again");
  EXPECT_EQ(TextOf("Games/Buttons/Basket1/Value"), "5");
  EXPECT_EQ(TextOf("Games/Sign/Number"), "5");
  Pick("Times/Buttons/Basket0");
  EXPECT_EQ(TextOf("Times/Buttons/Basket0/Value"), "3x");

  ASSERT_TRUE(player->WaitFor("Counter/Total", 40));
  ASSERT_TRUE(AwaitPicks());
  Look("sorel baskets on reels");
  EXPECT_EQ(TextOf("Counter/Total"), "5") << "the new ones are still in the basket";
  EXPECT_EQ(OpenPicks().size(), 3u);
  EXPECT_EQ(Covered(), 3);
  SceneObject& machine = *player->Find("Machine");
  // The places are compared in world space, so buttons that did not follow the shrunken machine
  // would be more than one unit off.
  const glm::vec3 scale = std::exchange(machine.localScale, machine.localScale * 0.7f);
  EXPECT_EQ(Covered(), 3) << "the reels may have to make room for a panel";
  machine.localScale = scale;
  EXPECT_TRUE(player->Find("Board/Choose"));
  Pick("MorePicks/Buttons/Basket2");
  EXPECT_EQ(TextOf("MorePicks/Buttons/Basket2/Value"), "4");
  Look("sorel more games");
  // The 5 games picked before and the 4 picked now make 9.
  EXPECT_TRUE(player->WaitUntil([&] { return TextOf("Counter/Total") == "9"; }, 20));
  Look("sorel nine games");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Both lie where they have landed. Whoever presses STOP instead has won as much.
TEST_F(SorelLinneInCasinoTest, PicksHowManyTimesAWinPays) {
  Open("SorelLinne");
  for (const bool isImpatient : {false, true}) {
    SCOPED_TRACE(isImpatient);
    server.DealNext({"two baskets, five times"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(AwaitPicks());
    EXPECT_EQ(OpenPicks().size(), 2u);
    EXPECT_EQ(Covered(), 2);
    Look("sorel two baskets");
    if (isImpatient) {
      // No basket is tapped in this round, yet it has to leave no pick open and the same balance
      // as the server.
      ASSERT_TRUE(player->Tap("Spin"));
    } else {
      Pick("TimesPicks/Buttons/Basket1");
      EXPECT_EQ(TextOf("TimesPicks/Buttons/Basket1/Value"), "5x");
      Look("sorel five times");
    }
    AwaitTheEndOfTheSpin();
    EXPECT_TRUE(OpenPicks().empty());
    ExpectTheBalanceOfTheServer();
  }
}

// The games in the basket are his, though he has not picked it.
TEST_F(SorelLinneInCasinoTest, LeavesInFrontOfTheBaskets) {
  Deal("SorelLinne", "free games and more");
  Pick("Games/Buttons/Basket0");
  Pick("Times/Buttons/Basket2");
  ASSERT_TRUE(player->WaitFor("Counter/Total", 40));
  ASSERT_TRUE(AwaitPicks());
  Kill();

  Open("SorelLinne");
  // Nothing is tapped after the reopening, and still the total has to reach 9, as it did when a
  // basket was picked.
  EXPECT_TRUE(player->WaitUntil([&] { return TextOf("Counter/Total") == "9"; }, 20));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::SorelLinne
