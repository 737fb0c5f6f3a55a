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

}  // namespace Games::TarnWisk7s
