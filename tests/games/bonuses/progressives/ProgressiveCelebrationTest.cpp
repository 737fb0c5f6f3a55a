/*
 * Checks when the particles of a jackpot celebration start and stop. Land forwards a win and then
 * stops the reels, the controller starts the rain if the win names a jackpot, and the cabinet's
 * rollup event or deactivation ends it.
 */
#include "TestCabinet.h"
#include "games/bonuses/progressives/ProgressiveCelebrationController.h"
#include "games/core/reels/ReelArea.h"

namespace Games::Shared {

class ProgressiveCelebrationTest : public ReelArea {
 protected:
  ProgressiveCelebrationTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    // A looping system does not run out by itself, so a stop seen in the test comes from the
    // controller.
    rain->loops = true;
    celebration->winsForwarder = &wins;
    celebration->reelContainer = &reels;
    celebration->systemsToPlay = {rain};
    celebration->Owner().SetActive(true);
    Frames(1);
  }

  void Land(const std::string& jackpot) {
    const auto win = MakeCounted<IWinData>();
    win->ProgressiveLevelName = jackpot;
    // The win has to be known before the reels stop, as in a real spin.
    wins.ForwardWins({win});
    reels.AllReelsStopped();
  }

  WinsForwarder& wins = stage.Add<WinsForwarder>();
  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  Ref<ParticleSystem> rain = &stage.AddChild("Rain", false).Add<ParticleSystem>();
  Ref<ProgressiveCelebrationController> celebration =
      &stage.AddChild("Celebration", false).Add<ProgressiveCelebrationController>();
};

TEST_F(ProgressiveCelebrationTest, RainsForAJackpotUntilItIsCounted) {
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  Land("");
  EXPECT_FALSE(rain->IsEmitting()) << "an ordinary win";
  Land("Major");
  EXPECT_TRUE(rain->IsEmitting());
  cabinet->WinRollupCompleteEvent(true);
  EXPECT_FALSE(rain->IsEmitting()) << "also when the player has cut the count short";
  // A win without a level name must not start the rain again with the jackpot of the win before.
  Land("");
  EXPECT_FALSE(rain->IsEmitting()) << "the last jackpot doesn't count again";
  Land("Major");
  // No rollup event comes this time; switching the object off has to stop the rain alone.
  celebration->Owner().SetActive(false);
  EXPECT_FALSE(rain->IsEmitting()) << "nobody waits for the count any more";
}

}  // namespace Games::Shared
