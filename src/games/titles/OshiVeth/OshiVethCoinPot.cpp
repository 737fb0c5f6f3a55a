#include "OshiVethCoinPot.h"

namespace Games::OshiVeth {

static const Registered<OshiVethFakeBindController> registeredOshiVethFakeBindController;

void OshiVethFakeBindController::Describe(Fields& fields) {
  SidePanelCoinPotControllerBase::Describe(fields);
  fields(NAMED(reelContainer, Cameras, overlayDataForwarder));
}

// Where the game opens in the bonus, nothing is laid on reels that nobody sees.
int OshiVethFakeBindController::CoinsOfBonus() const {
  int coins = 0;
  for (const auto& reels : reelContainer) {
    for (int reel = 0; reels && reel < reels->ReelCount(); ++reel) {
      const int known = overlayDataForwarder && overlayDataForwarder->ReelContainsOverlay(reel) ? 1 : 0;
      coins += std::max(known, static_cast<int>(OverlaysOn(*reels, reel).size()));
    }
  }
  return coins;
}

}  // namespace Games::OshiVeth
