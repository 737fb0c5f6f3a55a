#pragma once

#include "games/bonuses/coinpot/sidepanel/SidePanelCoinPotControllerBase.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::OshiVeth {

using namespace Shared;

// The soup pot of the noodle stand. Whatever lies on the symbols falls into it.
class OshiVethFakeBindController : public SidePanelCoinPotControllerBase {
 public:
  static constexpr int MIN_CELEBRATION_COINS = 20;

  void Describe(Fields& fields) override;

  std::vector<Ref<ReelContainer>> reelContainer;
  std::vector<Ref<Camera>> Cameras;
  Ref<OverlayDataForwarderBase> overlayDataForwarder;

 protected:
  std::vector<Ref<IReelContainer>> ReelContainers() const override {
    return {reelContainer.begin(), reelContainer.end()};
  }
  Ref<Camera> ActiveCamera() const override { return FirstActive(Cameras); }
  Integration::CabinetInterface::CrossLayerAnimationId PanelId() const override {
    return Integration::CabinetInterface::CrossLayerAnimationId::GameTriggeredProgressivePanel;
  }
  Ref<Overlay> TryGetOverlay(const OverlaySymbol& overlaySymbol) const override {
    return overlaySymbol.OverlayObject();
  }
  int MinCelebrationCoins() const override { return MIN_CELEBRATION_COINS; }
  int CoinsOfBonus() const override;
};

}  // namespace Games::OshiVeth
