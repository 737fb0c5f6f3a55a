/*
 * Plays a spin that nails down three reels and compares the active arrows with the reels that show
 * WX, once letting the reels run and once stopping them early.
 */
#include "games/titles/TitleInCasino.h"
#include "games/titles/VandroQuessel/HoldStill.h"

// Each target has its arrow, and nothing else has: also for whoever stops the reels before the moles are up.
class VandroQuesselHoldStillTest : public TitleInCasino, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(, VandroQuesselHoldStillTest, testing::Bool());

TEST_P(VandroQuesselHoldStillTest, NailsEachReelAtItsTarget) {
  Open("VandroQuessel");
  server.DealNext({"three reels are nailed down"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto* const feature = player->FindAll<Games::VandroQuessel::HoldStill>()[0];
  const auto& reels = *feature->reelContainer;
  const auto arrows = [&] {
    return std::ranges::count_if(feature->arrows, [](const auto& arrow) { return arrow->Owner().Active(); });
  };
  ASSERT_TRUE(player->WaitUntil([&] { return arrows() == 1; }));
  // With true, Spin is tapped again while one arrow is up, and all three must be there a moment
  // later. With false, the first reel must still be turning after 0.3 seconds.
  if (GetParam()) {
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(0.1f);
    EXPECT_EQ(arrows(), 3);
  } else {
    player->Watch(0.3f);
    EXPECT_FALSE(reels.reels[0]->IsIdle()) << "the others run on";
    Look("a reel is nailed down");
  }
  ASSERT_TRUE(player->WaitUntil([&] { return reels.State() == Games::Shared::ReelState::Stopped; }));
  EXPECT_EQ(arrows(), 3);
  for (int reel = 0; reel < reels.ReelCount(); ++reel) {
    const auto window = reels.SymbolWindow()[reel];
    // Compared reel by reel, because three arrows could be the right number and still hang over
    // the wrong reels.
    EXPECT_EQ(feature->arrows[reel]->Owner().Active(), std::ranges::count(window, "WX") > 0) << reel;
  }
  ComeHome();
  ExpectTheBalanceOfTheServer();
  // Arrows left over from the last spin would show here, as a loss brings no new ones.
  Spin("loss");
  EXPECT_EQ(arrows(), 0);
}
