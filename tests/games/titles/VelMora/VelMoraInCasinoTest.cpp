/*
 * Plays dealt spins to see copies appear, pay and stay on the reels, and marks make room for them.
 * Objects are looked up by name while the game runs, and pictures are kept for the eye.
 */
#include "../TitleInCasino.h"

namespace Games::VelMora {

class VelMoraInCasinoTest : public TitleInCasino {};

// To be looked at: build/road/copies *.png.
TEST_F(VelMoraInCasinoTest, MakesCopiesWhichStayUntilTheNextSpin) {
  Deal("VelMora", "ten copies");
  ASSERT_TRUE(player->WaitFor("Counts/copies_10"));
  player->Watch(0.9f);
  Look("copies come out");
  ASSERT_TRUE(player->WaitFor("Stamp/stamp_10"));
  player->Watch(0.6f);
  Look("copies pay");
  ComeHome();
  Look("copies are paid");
  // The badge outlasts the payment while the stamp does not; it goes with the next spin.
  EXPECT_TRUE(player->Find("SubSymbol_10x"));
  EXPECT_FALSE(player->Find("Stamp"));
  ExpectTheBalanceOfTheServer();
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  ComeHome();
  EXPECT_FALSE(player->Find("SubSymbol_10x"));
}

TEST_F(VelMoraInCasinoTest, TakesMarksOffWhatIsCopied) {
  const auto sizeOfMark = [&] {
    SceneObject* const mark = player->Find("Marks/Mark0/Look");
    // -1 says that there is no mark at all, which differs from a mark shrunk to 0.
    return mark ? mark->localScale.x : -1;
  };
  Deal("VelMora", "three copies below a mark");
  ASSERT_TRUE(player->WaitFor("Counts/copies_3"));
  player->Watch(0.6f);
  EXPECT_NEAR(sizeOfMark(), 0, 0.01f);
  Look("copies below a mark");
  ComeHome();
  EXPECT_NEAR(sizeOfMark(), 0.78f, 0.2f) << "it is back";

  server.DealNext({"paper jam"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Machine/Bonus"));
  player->Watch(1);
  // In the bonus the mark is gone altogether, not just made small.
  EXPECT_EQ(sizeOfMark(), -1) << "free games begin";
  ComeHome();
  EXPECT_FALSE(player->Find("Machine/Bonus"));
  ExpectTheBalanceOfTheServer();
}

TEST_F(VelMoraInCasinoTest, ShowsWhoComesBackHowOftenTheLastStackHasPaid) {
  Deal("VelMora", "paper jam");
  ASSERT_TRUE(player->WaitFor("Stamp/stamp_3"));
  Kill();
  // The casino is opened step by step here, so that the watcher listens before the game loads. It
  // looks at each frame about to be drawn, as the badge may be seen only briefly before the next
  // game begins.
  Start();
  player.emplace(*world, 0.05f);
  Object watcher;
  bool isSeen = false;
  world->ReadyToDraw.Add({&watcher, [&] { isSeen = isSeen || player->Find("SubSymbol_3x"); }});
  EnterTheLobby();
  OpenTheGame("VelMora");
  EXPECT_TRUE(isSeen) << "before the next game begins";
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::VelMora
