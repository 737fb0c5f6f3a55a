/*
 * Plays DZB7_BW in the running game: two rounds go on to the clock and spin it, one counts the
 * strikes, and one has a spin refused. The clock may be tapped only after WaitForTheClock, since
 * the curtain covers the change of scene. The first three tests end by comparing the balance with
 * the server's.
 */
#include "../TitleInCasino.h"
#include "games/core/media/GameLayerAudio.h"

class DZB7_BWInCasinoTest : public TitleInCasino {
 protected:
  // To where the clock waits to be spun.
  void WaitForTheClock() {
    ASSERT_TRUE(
        player->WaitUntil([&] { return player->Find("WheelBonus/Stage/Mirror") && !player->Find("Curtain"); }, 240));
    player->Watch(3);
  }
};

// To be looked at: build/road/clock *.png.
TEST_F(DZB7_BWInCasinoTest, PaysWhatTheSumSays) {
  Deal("DZB7_BW", "five hands and two jackpots");
  ASSERT_TRUE(player->WaitFor("Machine/Flight", 60));
  player->Watch(0.3f);
  Look("clock gets a quarter");
  ASSERT_TRUE(player->WaitFor("Panel/Hands", 240));
  player->Watch(1);
  Look("clock overtime is over");
  WaitForTheClock();
  Look("clock with five hands");
  // Read right before the clock is spun, so that what was credited earlier in the round stays out
  // of the difference compared below.
  const std::int64_t before = server.Coins();
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Summary/Total/Text", 60));
  player->Watch(3);
  Look("clock pays");
  // Closed in between, it shows the same again.
  Kill();
  Open("DZB7_BW");
  ASSERT_TRUE(player->WaitFor("Summary/Second/Amount", 60));
  player->Watch(3);
  Look("clock has paid");
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Summary/Total")), server.Coins() - before);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(DZB7_BWInCasinoTest, CallsZorbixAtThirteen) {
  Deal("DZB7_BW", "it strikes thirteen");
  ASSERT_TRUE(player->WaitFor("Machine/Zorbix/Bird", 240));
  Look("clock strikes thirteen");
  WaitForTheClock();
  Look("clock with Zorbix");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Summary/Zorbix/Amount", 60));
  player->Watch(1);
  Look("clock and Zorbix pay");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(DZB7_BWInCasinoTest, OpensASafeWithEachStrike) {
  Deal("DZB7_BW", "three safes");
  int calls = 0;
  bool isOut = false;
  for (int i = 0; i < 400; ++i) {
    const bool wasOut = std::exchange(isOut, player->Find("Machine/Zorbix/Bird") != nullptr);
    // Counts the frames in which the bird appears, not those in which it is out: absent and then
    // present adds one, and staying out adds nothing.
    calls += isOut && !wasOut;
    if (calls == 2 && !wasOut && isOut) {
      player->Watch(0.25f);
      Look("clock strikes");
    }
    player->Frame();
  }
  EXPECT_EQ(calls, 3);
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}

// The server refuses a free game, and the game opens anew.
TEST_F(DZB7_BWInCasinoTest, IsHeardAgainAfterTheGameWasClosed) {
  const auto isHeard = [] {
    // Looked up anew at each call, as the bundle can be gone while the game is closed. Without it
    // nothing counts as heard.
    const auto bundle = Bundle::Loaded("game_dzb7_bw");
    const Ref<AudioClip> music = bundle ? bundle->Get<AudioClip>("wheel_music") : nullptr;
    return music && Games::Shared::GameLayerAudio::Grouping().IsClipPlaying(music->SoundId());
  };
  const auto isOpen = [] { return Integration::IGameLayer::Instance()->Loaded(); };
  Deal("DZB7_BW", "free games");
  ASSERT_TRUE(player->WaitUntil(isHeard, 60));
  // Set only when the music plays, so that it strikes a free game and not the spin that led there.
  server.RefuseNext("machine/spin");
  ASSERT_TRUE(player->WaitUntil([&] { return !isOpen(); }, 60));
  player->Watch(1);
  // The old music has to be silent first, or it could pass for the new one at the end.
  EXPECT_FALSE(isHeard());
  ASSERT_TRUE(player->Tap("Accept"));
  ASSERT_TRUE(player->WaitUntil(isOpen, 10));
  EXPECT_TRUE(player->WaitUntil(isHeard, 10));
}
