#pragma once

#include "../coins/UVXOverlayController.h"
#include "UVXVSFeatureReelSceneController.h"

namespace Games::UmbrvXlo {

// Puts the wilds of the versus feature on the reels of one section as they land, beneath the coins that lie there.
class UVXVSWildOverlayController : public OverlayController, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  // After the scene has taken up where the player was.
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<UVXVSFeatureWildOverlayDataForwarder> wildOverlayDataForwarder;
  Ref<UVXVSFeatureReelSceneController> vsReelSceneController;
  Ref<UVXOverlayController> progressiveOverlayController;

 protected:
  void OnStarted() override;
  using OverlayController::PlaceOverlayOnReel;
  void PlaceOverlayOnReel(int reelIndex) override;

 private:
  void OverlayDataReceived(const IUVXWildOverlayDataParameters& data) { wildOverlayData = data.WildOverlayInfo; }
  void PlaceWilds(int reelIndex, size_t spin);

  std::vector<std::vector<SymbolLocation>> wildOverlayData;  // spin by spin
};

}  // namespace Games::UmbrvXlo
