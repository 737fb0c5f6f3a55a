#pragma once

#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/bonuses/overlays/progressive/OverlaysBesideModule.h"
#include "games/core/data/IDataForwarderPathSettings.h"

// Lanterns on the reels. Three side by side win a jackpot.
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

// Hangs them up.
class Gimbo2ProgressiveOverlayController final : public FishingLinesProgressiveOverlayController {
 public:
  void Describe(Fields& fields) override;

  Ref<OverlayDataForwarderBase> overlayDataForwarder;  // knows the rows, if there is one

 protected:
  void OnCreated() override;
  int RowFor(int reel) const override;
  std::optional<int> SecondBestRow(int reel) const override;
  void Slammed(int reel) override;

 private:
  void PlacesKnown(const Counted<IOverlayDataParameters>& overlays);

  std::map<int, int> rows;  // by reel
};

}  // namespace Games::GmbRll_2_5R_1024W
