#pragma once

#include "FishingProgressiveOverlayController.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/extensions/DynamicExtensionDelay.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/wins/WinBoxContainer.h"

// What badges of a jackpot change where wins are shown.
namespace Games::Shared {

// That reel's badge has won.
class MarrelOzzoReelOverlayCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelIndex, overlayController)); }
  bool Passes() const override { return overlayController && overlayController->IsReelPartOfWin(reelIndex); }

  int reelIndex = 0;
  Ref<FishingProgressiveOverlayController> overlayController;
};

// Frames the badges that have won a jackpot, wherever they lie.
class MarrelOzzoWinBoxContainer : public WinBoxContainer {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<FishingProgressiveOverlayController> overlayController;

 private:
  // Nothing unless they have won it.
  std::vector<SymbolLocation> Badges(const IWinData& win) const;

  std::vector<SymbolLocation> framed;
};

// Jackpots stand in a list of their own.
class TempMRZWinsForwarder : public WinsForwarder {
 protected:
  void ParseWinTypes(const INetworkData& winnings, WinList& winEntries) override;
};

// The jackpot that the whole casino shares has nothing to show to a player who comes back to free games or a bonus.
class MarrelOzzoLinesGMJOverlayController : public Component, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(DisableGMJ)); }

  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override { Disable(); }
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {
    Disable();
  }

  Ref<DynamicExtensionDelay> DisableGMJ;

 private:
  void Disable();
};

}  // namespace Games::Shared
