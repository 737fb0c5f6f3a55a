/*
 * Sets up the shared side panel pot for the match-three chips: its panel, its storage names and
 * its coin numbers. Reels and cameras come from staticReferences, which the start or a later added
 * object fills in.
 */
#pragma once

#include "BaseGameReferences.h"
#include "games/bonuses/coinpot/sidepanel/SidePanelCoinPotControllerBase.h"

namespace Games::Shared {

// The pot into which the chips of the match-three jackpots throw coins, wherever the game has reels.
class Match3CoinPotController : public SidePanelCoinPotControllerBase {
 public:
  static constexpr int MIN_CELEBRATION_COINS = 10;

 protected:
  void OnStarted() override;

  std::vector<Ref<IReelContainer>> ReelContainers() const override;
  Ref<Camera> ActiveCamera() const override;
  Integration::CabinetInterface::CrossLayerAnimationId PanelId() const override {
    return Integration::CabinetInterface::CrossLayerAnimationId::QuarroJackpotsPanel;
  }
  std::string PersistentDataPath() const override { return "CoinsInPotMatch3"; }
  std::string PersistentDataKey() const override { return "Match3SidePanel"; }
  Ref<Overlay> TryGetOverlay(const OverlaySymbol& overlaySymbol) const override;
  int MinCelebrationCoins() const override { return MIN_CELEBRATION_COINS; }
  int CoinsOfBonus() const override { return 3; }

 private:
  void ObjectAddedHandler(const std::string& name, SceneObject& object);
  void ReferencesMergedHandler(Match3BaseGameReferences&, const Pick3PotReferenceEventArgs& merged) {
    // Only the new containers, as the earlier ones were registered when the references were found.
    RegisterReelContainers(merged.newReelContainers);
  }

  // Null until the references are found; until then there are no reels and no camera.
  Ref<Match3BaseGameReferences> staticReferences;
};

}  // namespace Games::Shared
