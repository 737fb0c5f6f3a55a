#include "../TitleInCasino.h"

namespace Games::PemberQuin {

class PemberQuinInCasinoTest : public TitleInCasino {};

// To be looked at: build/road/hangs *.png.
TEST_F(PemberQuinInCasinoTest, HangsPicturesInFramesOfTheirColour) {
  Open("PemberQuin");
  const std::tuple<const char*, const char*, const char*> pictures[] = {
      {"a straw hat with a mark", "M3_3", "frame_3"}, {"a scream on three reels", "M2_3", "frame_3"},
      {"a lady in the middle", "M4_3", "frame_3"},    {"a lady on the right", "M4_3", "frame_3"},
      {"a lady on four reels", "M4_4", "frame_4"},    {"a scream on four reels on the right", "M2_4", "frame_4"},
      {"a lady on five reels", "M4_5", "frame_5"}};
  for (const auto& [outcome, picture, frame] : pictures) {
    SCOPED_TRACE(outcome);
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitFor("Gallery/Hook"));
    player->Watch(1.2f);
    EXPECT_TRUE(player->Find(std::string("Hook/") + picture));
    EXPECT_TRUE(player->Find(std::string("Hook/") + frame));
    Look(std::string("hangs ") + outcome);
    ComeHome();
    EXPECT_FALSE(player->Find("Gallery/Hook"));
    ExpectTheBalanceOfTheServer();
  }
}

TEST_F(PemberQuinInCasinoTest, SellsPicturesAtTheAuction) {
  Deal("PemberQuin", "auction");
  player->Watch(3.5f);
  Look("auction hammers");
  const auto isGone = [&] {
    SceneObject* const mark = player->Find("Marks/Mark0/Look");
    return mark && mark->localScale.x < 0.01f;
  };
  EXPECT_TRUE(player->WaitUntil(isGone, 5)) << "the mark of a jackpot makes room for the hammers";
  Look("auction hammers alone");
  ASSERT_TRUE(player->WaitFor("Stamps/sold_2"));
  player->Watch(1.7f);
  Look("auction sold");
  ASSERT_TRUE(player->WaitFor("Stamps/sold_3"));
  player->Watch(1.7f);
  Look("auction sold last");
  ASSERT_TRUE(player->WaitFor("Summary/Winner/Panel"));
  player->Watch(1.2f);
  Look("auction over");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::PemberQuin
