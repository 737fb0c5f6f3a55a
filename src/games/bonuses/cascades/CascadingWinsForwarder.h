#pragma once

#include "CascadingWinsOverlayDataForwarder.h"
#include "games/bonuses/overlays/OverlayWinForwarders.h"

namespace Games::Shared {

// The wins of a spin after which symbols fall. Those of the spin itself are told as always, and all that follows along
// with them.
class CascadingWinsForwarder : public OverlayWinForwarder {
 public:
  CascadingWinsForwarder() = default;
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& resultData) override;

  Event<const Counted<CascadesData>&> ForwardCascadeWins;  // comes behind ForwardWins

  std::string totalWinPath = "SpinResult\\Winnings\\Total";

 protected:
  void OnStarted() override;
  void InvokeFowardWins(const WinList& winsData) override;
  void AddWinEntries(WinList& winEntries, const INetworkData& wins) override;

 private:
  void ParseCascadingData(const INetworkData& resultData, const INetworkData& spinResult);
  CascadeWinData ReadCascade(const INetworkData& cascade);
  // What overlays win is shown where they have come to lie, whichever fall has brought them.
  void ModifyOverlayWinLocations(const WinList& winEntries) const;

  Ref<CascadingWinsOverlayDataForwarder> cascadingOverlayForwarder;
  Overlays combinedOverlayList;
  Counted<CascadesData> currentCascadesData;
};

}  // namespace Games::Shared
