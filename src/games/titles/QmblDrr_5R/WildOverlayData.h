#pragma once

#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/flow/powerhit/KeptForEachBet.h"

namespace Games::QmblDrr_5R {

using namespace Shared;

using OverlaysOfSpin = Counted<IOverlayDataParameters>;

// What lies on the reels after a spin, by reel and row: wilds, or the multiplier that has just come.
//
//   "WildOverlays": { "2": [ [], [ "WD" ], [], [ "WD" ] ] }
class QODOverlayDataForwarder : public OverlayDataForwarder {
 public:
  enum class OverlayType { WildOverlays, FutureMultiplierOverlays };

  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string& command) override;

  // Empty where nothing lies on the reel.
  Counted<IOverlaySymbolInfo> FirstOn(int reel) const;

  OverlayType overlayType = OverlayType::WildOverlays;

 protected:
  // Nothing where the state says nothing of them, not even an empty list.
  OverlaysOfSpin Parse(const INetworkData& state) const;
  OverlaysOfSpin ExtractData(const INetworkData& state) override;
  void ResetDataRecevied() override;
};

// Also knows what the player has left there with each bet.
class QodWIldOverlayDataForwarder final : public KeptForEachBet<OverlaysOfSpin, QODOverlayDataForwarder>,
                                          public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  // From then on spins are kept for that bet. Below 0 it is the same as before.
  void SetCurrentBetIndex(int index, bool invokeData);
  // Those of the bet. Empty when there are none.
  OverlaysOfSpin Overlays() const;

  std::string stateName = "BaseState";

 protected:
  std::optional<OverlaysOfSpin> ReadState(const INetworkData& savedState) const override;

 private:
  int currentBetIndex = 0;
};

}  // namespace Games::QmblDrr_5R
