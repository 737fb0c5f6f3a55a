#include "../TitleInCasino.h"
#include "games/titles/TarnWisk7s/TW7Wilds.h"

namespace Games::TarnWisk7s {

class TarnWisk7sInCasinoTest : public TitleInCasino {
 protected:
  int Moths() {
    int count = 0;
    for (const auto* wilds : player->FindAll<TW7WildsOverlayController>()) {
      for (int place = 0; place < 20; ++place) count += wilds->PlaceAt(place / 4, place % 4)->HasOverlay();
    }
    return count;
  }
  int Holes() {
    int count = 0;
    for (int hole = 0; hole < 5; ++hole) count += player->Find("Tally/Mark" + std::to_string(hole)) != nullptr;
    return count;
  }
};

// To be looked at: build/road/sewn *.png.
TEST_F(TarnWisk7sInCasinoTest, SewsWhatDoesNotMatch) {
  Open("TarnWisk7s");
  const std::pair<const char*, const char*> stacks[] = {
      {"three reels on the left", "KS_5x3_Left"},   {"three reels in the middle", "KS_5x3_Center"},
      {"three reels on the right", "KS_5x3_Right"}, {"four reels on the left", "KS_5x4_Left"},
      {"four reels on the right", "KS_5x4_Right"},  {"five reels", "KS_5x5"}};
  for (const auto& [outcome, clip] : stacks) {
    SCOPED_TRACE(outcome);
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitFor("Machine/Quilt"));
    const auto* const quilt = player->Find("Machine/Quilt")->Get<ClipPlayer>();
    EXPECT_TRUE(quilt->IsPlaying(clip));
    player->Watch(0.5f);
    Look(std::string("sewn ") + clip + " 1");
    player->Watch(1);
    EXPECT_TRUE(player->Find("Sevens/Mixed7s"));
    Look(std::string("sewn ") + clip + " 2");
    ComeHome();
    EXPECT_FALSE(player->Find("Machine/Quilt"));
    ExpectTheBalanceOfTheServer();
  }
}

// Whoever wins nothing gets it back in the end, also on another day.
TEST_F(TarnWisk7sInCasinoTest, InsuresTheJumper) {
  Open("TarnWisk7s");
  EXPECT_TRUE(player->Find("Tally/Worth")) << "it hangs there before the first spin";
  const auto spin = [&](const std::string& outcome) {
    if (!outcome.empty()) server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ComeHome();
  };
  for (const char* outcome : {"loss", "small win", "loss with two holes", "loss with two reels of sevens"})
    spin(outcome);
  EXPECT_EQ(Holes(), 3) << "wins leave it alone";
  Kill();
  Open("TarnWisk7s");
  EXPECT_EQ(Holes(), 3);
  spin("loss");
  spin("loss");
  EXPECT_EQ(Holes(), 5);
  EXPECT_EQ(player->Find("Tally/Worth")->Get<Label>()->text, "400");
  Look("jumper with five holes");
  spin("");
  EXPECT_EQ(Holes(), 0) << "a new one";
  ExpectTheBalanceOfTheServer();
}

// The moths are where they were, and go on.
TEST_F(TarnWisk7sInCasinoTest, GoesOnWhereThePlayerHasLeft) {
  Deal("TarnWisk7s", "free games");
  ASSERT_TRUE(player->WaitUntil([&] { return Moths() == 3; })) << "out of the sevens with holes";
  Look("moths hatch");
  Kill();
  Open("TarnWisk7s");
  ASSERT_TRUE(player->WaitUntil([&] { return Moths() == 4; }));
  player->Watch(1);
  Look("moths hover");
  Kill();
  Open("TarnWisk7s");
  Look("moths again");
  ASSERT_TRUE(player->WaitUntil([&] { return Moths() == 7; }));
  player->Watch(2);
  Look("moths seven");
  EXPECT_EQ(player->Find("Counter/Used")->Get<Label>()->text, "7") << "the last of seven";
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Moths may still be in the air.
TEST_F(TarnWisk7sInCasinoTest, ReelsLandWheneverThePlayerStopsThem) {
  for (const float patience : {0.2f, 0.9f}) {
    SCOPED_TRACE(patience);
    Deal("TarnWisk7s", "free games");
    ASSERT_TRUE(player->WaitUntil([&] { return Moths() == 3; }));
    for (int tries = 0; tries < 200 && !Practice::ComeHome(*player, patience); ++tries) player->Tap("Spin");
    ComeHome();
    ExpectTheBalanceOfTheServer();
    Kill();
  }
}

}  // namespace Games::TarnWisk7s
