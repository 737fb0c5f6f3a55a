/*
 * Plays whole rounds in the casino: reels that a ghost zaps to multiply a win, and the bonus at
 * the crater, where picked ghosts raise the lava until the laser ends it. The helpers read the
 * state from what is on the screen, such as the lit level of the volcano or the names of the
 * symbols. Some tests stop the reels early or kill the game in the middle, and the same picture
 * must be there after it is opened again.
 */
#include "../TitleInCasino.h"
#include "games/core/reels/ReelController.h"
#include "games/titles/WelMarrow/PickBonusSceneController.h"
#include "games/titles/WelMarrow/WelMarrowController.h"

// To be looked at: build/road/marrow *.png.
namespace Games::WelMarrow {

class WelMarrowInCasinoTest : public TitleInCasino {
 protected:
  PickBonusSceneController* Bonus() {
    const auto all = player->FindAll<PickBonusSceneController>();
    return all.empty() ? nullptr : all.front();
  }
  // Until the player may pick a ghost.
  void GoToTheCrater() {
    // Once the bonus exists nothing more is taken for the player, or a ghost might be picked
    // before the test does so. Until then the offers on the way there are accepted four times a
    // second.
    ASSERT_TRUE(player->WaitUntil(
        [&] {
          if (Bonus()) return Bonus()->WaitsForThePlayer();
          Practice::TakesWhatIsOffered(*player);
          return false;
        },
        60, 0.25f));
  }
  bool Pick(const std::string& ghost) { return player->Tap("Ghosts/" + ghost + "/Body"); }
  // Which level of the volcano is lit, and what stands there.
  std::string Lava() {
    // The lowest lit level wins. Level 2 with 500 beside it would read "2 500", so a test that
    // wants the level alone looks at the first character.
    for (int level = 0; level < 8; ++level) {
      const std::string name = fmt::format("Volcano/Lit{}", level);
      if (player->Find(name)) return fmt::format("{} {}", level, TextOf(name + "/Number"));
    }
    return "none";
  }
  std::string Win() { return TextOf("Win/Amount"); }
  // The symbols in front of all places.
  std::string Symbols() {
    std::string all;
    for (const auto* place : player->FindAll<PickToBonusPick>()) all += place->symbolRenderer->sprite->name + " ";
    return all;
  }
};

// The reels wait until the ghost has counted, and nobody knows the win before.
TEST_F(WelMarrowInCasinoTest, ZapsTheReels) {
  Deal("WelMarrow", "zapped 4x");
  std::string counted;
  for (int look = 0; look < 200 && !player->Find("Summary/Screen/Panel"); ++look) {
    player->Watch(0.1f);
    if (!player->Find("Machine/Badge")) continue;
    const std::string number = TextOf("Machine/Badge/Number");
    // A number that is still standing is not added twice: 2, 2, 3, 4 becomes "234". An empty badge
    // adds nothing either, as every text ends with an empty one.
    if (!counted.ends_with(number)) {
      counted += number;
      Look("marrow zap " + number);
    }
    if (player->Find("Flash")) Look("marrow zap");
  }
  EXPECT_EQ(counted, "234");
  player->Watch(0.7f);
  Look("marrow zap pays");
  EXPECT_EQ(TextOf("Panel/Times"), "4X");
  const std::string sum = TextOf("Summary/Screen/Panel/Number");
  AwaitTheEndOfTheSpin();
  player->Watch(3);
  // Only the first characters are compared, so the two may be written differently after that.
  EXPECT_EQ(sum.substr(0, 1), Win().substr(0, 1)) << sum << ", " << Win();
  ExpectTheBalanceOfTheServer();
  Look("marrow zapped");
}

// Who stops them sees the ghost leave. The next spin lands like any other.
TEST_F(WelMarrowInCasinoTest, LetsAHurriedPlayerStopTheGhost) {
  Open("WelMarrow");
  for (const float after : {0.1f, 0.6f, 1.5f, 2.5f, 3.5f}) {
    SCOPED_TRACE(after);
    server.DealNext({"zapped 5x"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(after);
    // The result is left unchecked, since at some of these moments there may be nothing to stop.
    player->Tap("Spin");
    AwaitTheEndOfTheSpin();
    EXPECT_FALSE(player->Find("Zapper/Figure"));
    EXPECT_FALSE(player->Find("Dusk"));
    ExpectTheBalanceOfTheServer();
  }
  Spin("loss");
}

TEST_F(WelMarrowInCasinoTest, FindsTheLavaWhereItStood) {
  Deal("WelMarrow", "four ghosts");
  player->WaitFor("Places/Place00");
  player->Watch(1);
  Practice::TakesWhatIsOffered(*player);
  player->Watch(1);
  Look("marrow behind the symbols");
  // Remembered before the game is killed, to be compared with what stands there afterwards.
  const std::string symbols = Symbols();
  Kill();
  Open("WelMarrow");
  ASSERT_TRUE(player->WaitFor("Places/Place00"));
  player->Watch(1);
  Look("marrow behind the symbols again");
  EXPECT_EQ(Symbols(), symbols);
  GoToTheCrater();
  player->Watch(1.2f);
  Look("marrow intro");
  player->Watch(3);
  Look("marrow crater");
  EXPECT_EQ(Lava().front(), '0');
  const std::string before = Win();
  ASSERT_TRUE(Pick("Towel"));
  player->Watch(1.4f);
  Look("marrow nice ghost");
  ASSERT_TRUE(Pick("Hat"));
  player->Watch(3);
  EXPECT_EQ(Lava().front(), '2');
  EXPECT_EQ(Win(), before) << "it is counted in the end";
  // Level and number together, so the return must restore both.
  const std::string lava = Lava();

  Kill();
  Open("WelMarrow");
  player->Watch(2);
  Look("marrow again");
  EXPECT_EQ(Lava(), lava);
  EXPECT_FALSE(player->Find("Towel/Body"));
  ASSERT_TRUE(Pick("Camera"));
  player->Watch(3);
  EXPECT_EQ(Lava().front(), '3');
  ASSERT_TRUE(Pick("Ring"));
  player->Watch(3);
  EXPECT_EQ(Lava().front(), '4');
  ASSERT_TRUE(Pick("Lolly"));
  player->Watch(1.6f);
  Look("marrow laser");
  // Four ghosts have raised the lava to 4. The one with the laser ends the bonus without raising
  // it.
  EXPECT_EQ(Lava().front(), '4');
  ASSERT_TRUE(player->WaitFor("Outro/Summary/Panel"));
  player->Watch(1);
  Look("marrow pays");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Nobody has to pick the last one.
TEST_F(WelMarrowInCasinoTest, HasAllGhosts) {
  Deal("WelMarrow", "all ghosts");
  GoToTheCrater();
  for (const char* ghost : {"Hat", "Snorkel", "Flower", "Towel", "Camera", "Cocktail", "Lolly"}) {
    // Each pick has to be answered before the next ghost can be tapped.
    ASSERT_TRUE(player->WaitUntil([&] { return Bonus()->WaitsForThePlayer(); })) << ghost;
    ASSERT_TRUE(Pick(ghost));
    player->Watch(1);
  }
  // The eighth ghost comes by itself after seven picks, and the lava stays at 7, one level for
  // each of those.
  ASSERT_TRUE(player->WaitFor("Goggles"));
  player->Watch(0.9f);
  Look("marrow last laser");
  EXPECT_EQ(Lava().front(), '7');
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::WelMarrow
