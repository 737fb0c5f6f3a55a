#pragma once

#include "../UVXConstants.h"
#include "../UVXWinEntry.h"
#include "games/bonuses/overlays/OverlayWinForwarders.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// The wins of both sections in one list, the zozidu's first. Those that coins bring are where the coins lie, so the
// list waits until that is known of both.
class UVXWinsForwarder : public OverlayWinForwarderBase {
 public:
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& resultData) override;
  void PreDataForwarded(const std::string& command) override;

  Ref<OverlayDataForwarder> zoziduOverlayDataForwarder, duvodOverlayDataForwarder;

 protected:
  void OnStarted() override;

  bool PositionsReceived() const override;
  Counted<IWinData> CreateWinEntry() override;
  void AddWinEntries(WinList& winEntries, const INetworkData& wins) override;

 private:
  void OnZoziduOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& positions);
  void OnDuvodOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& positions);

  Counted<IOverlayDataParameters> zoziduOverlayData, duvodOverlayData;
  bool zoziduOverlayPostionsReceived = false;
  bool duvodOverlayPostionsReceived = false;
  UVXConstants::ReelSection readSection = UVXConstants::ReelSection::ZOZIDU;  // while its wins are read
};

}  // namespace Games::UmbrvXlo
