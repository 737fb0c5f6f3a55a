#pragma once

#include "../UVXJumpingWildsDataForwarder.h"
#include "UVXOverlaySymbol.h"
#include "UVXSpinByOverlays.h"
#include "games/bonuses/overlays/OverlayController.h"

namespace Games::UmbrvXlo {

// Lays the coins of one section on its symbols, each with a copy of its symbol on the other side.
class UVXOverlayController : public OverlayController {
 public:
  void Describe(Fields& fields) override;

  // Nobody gets hold of the coin.
  Ref<Overlay> PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                  bool slammed) override;
  // A wild has taken the place of a symbol: the coins that lay there come again, with the wild beneath them.
  void PlaceOverlayOnReelAfterWild(int reelIndex, int row);
  void ReplaceProgressiveOverlays(int reelIndex, int row) { PlaceOverlayOnReelAfterWild(reelIndex, row); }
  // A wild has jumped beneath a coin: the one with that place among the active ones.
  void ReplaceSymbolUnderCoinWW(int location, int reel, int row);

  // What the coins have led to is over, and they say so.
  void SetOverlaysToBonusCompleteText() { SetToComplete("FreeGames", &UVXOverlay::setToBonusCompleteDelay); }
  void SetOverlaysToVSCompleteText() { SetToComplete("VS", &UVXOverlay::setToVSCompleteDelay); }

  const std::vector<Ref<OverlaySymbol>>& GetActiveOverlays() const { return activeOverlaySymbols; }
  // Those that are coins, symbol by symbol.
  std::vector<Ref<UVXOverlay>> ActiveCoins() const;
  void AllDataForwarded(const std::string& command) override;

  Event<const std::string&> OnOverlayLanded;

  UVXConstants::ReelSection reelSection = UVXConstants::ReelSection::ZOZIDU;
  Ref<UVXSpinByOverlayLogicController> spinByOverlayLogicController;
  Ref<UVXSpinByOverlayParticleController> spinByParticleController;  // else the one that another scene has made known
  Ref<UVXJumpingWildsDataForwarder> baseGameJumpingWildsForwarder;
  glm::vec3 FSymbolScales{0.5f, 0.5f, 1};  // of copies that are drawn larger than the others
  Ref<SceneObject> WW;                     // the wild that jumps; below "Multipliers" it has one child for each, "2"

 protected:
  using OverlayController::PlaceOverlayOnReel;
  void OnStarted() override;
  void ReelContainerSpinStart() override;
  void ReelSymbolSpawned(const SymbolSpawnEventArgs& spawnArgs) override;

 private:
  static constexpr const char* SpinByControllerName = "Overlay Spin By Particle Controller";

  void SetSymbolBeneath(UVXOverlay& coin, const Symbol& symbol, int reel, int row);
  SceneObject& SetWildBeneath(UVXOverlay& coin, int reel, int row);
  void ShowMultiplier(const SceneObject& wild, int reel, int row) const;
  void SetToComplete(std::string_view overlayName, DelayObject UVXOverlay::*flow) const;
  void SendOnOverlayLanded(const std::string& overlayName);

  void SlamSpinByParticles(int reel);
  void OnStaticObjectAdded(const std::string& name, SceneObject& object);
  void BaseGameJumpingWildsForwarderOnDataReceived(const IJumpingWildDataParameters& data) { jumpingWildsData = data; }

  bool supressLandedEvent = false;
  std::optional<IJumpingWildDataParameters> jumpingWildsData;
};

}  // namespace Games::UmbrvXlo
