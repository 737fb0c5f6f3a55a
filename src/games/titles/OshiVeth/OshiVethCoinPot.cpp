#include "OshiVethCoinPot.h"

namespace Games::OshiVeth {

static const Registered<OshiVethFakeBindController> registeredOshiVethFakeBindController;

void OshiVethFakeBindController::Describe(Fields& fields) {
  SidePanelCoinPotControllerBase::Describe(fields);
  fields(NAMED(reelContainer, Cameras));
}

int OshiVethFakeBindController::CoinsOfBonus() const {
  int coins = 0;
  for (const auto& reels : reelContainer) {
    for (int reel = 0; reels && reel < reels->ReelCount(); ++reel) {
      coins += static_cast<int>(OverlaysOn(*reels, reel).size());
    }
  }
  return coins;
}

}  // namespace Games::OshiVeth
