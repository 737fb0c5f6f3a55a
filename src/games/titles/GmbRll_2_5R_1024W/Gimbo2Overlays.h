#pragma once

#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/bonuses/overlays/progressive/OverlaysBesideModule.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/flow/powerhit/KeptForEachBet.h"
#include "games/core/reels/SpinMoments.h"

// Lanterns float past on the reels. Three side by side win a jackpot.
namespace Games::GmbRll_2_5R_1024W {

using namespace Shared;

// Reads them from one flag for each reel.
class Gimbo2OverlayDataForwarder final : public OverlayDataForwarderBase, public virtual IDataForwarderPathSettings {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override { OverlayDataForwarderBase::ForwardData(data); }

 protected:
  Counted<IOverlayDataParameters> ExtractData(const INetworkData& data) override;
};

// One that floats over its reel already when that lands stays as it is.
class DriftingLantern final : public FishingOverlaySymbol {
 public:
  float DisplayOverlay(bool animate) override;
};

// Hangs up new ones as their reels land. Those of the last spin float to the next reel while all of them turn. Each bet
// has its own.
class Gimbo2ProgressiveOverlayController final
    : public KeptForEachBet<INetworkData, FishingLinesProgressiveOverlayController> {
 public:
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& node) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<OverlayDataForwarderBase> overlayDataForwarder;  // knows the rows, if there is one

 protected:
  void OnCreated() override;
  std::optional<INetworkData> ReadState(const INetworkData& savedState) const override;
  int RowFor(int reel) const override;
  std::optional<int> SecondBestRow(int reel) const override;
  void Slammed(int reel) override;
  void BetChosen() override;

 private:
  void PlacesKnown(const Counted<IOverlayDataParameters>& overlays);
  void Drift();

  const Owned<SpinMoments> spin = Make<SpinMoments>();
  INetworkData lanterns;    // as the server has last told of them
  std::map<int, int> rows;  // by reel
};

}  // namespace Games::GmbRll_2_5R_1024W
