#pragma once

#include "games/bonuses/overlays/OverlayDataForwarder.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// The coins of one section. Here a list may cover several rows: [ [ "VS", "Null" ] ] are two coins, one above the
// other.
class UVXOverlayDataForwarder : public OverlayDataForwarder {
 public:
  void Describe(Fields& fields) override;

  bool showDebug = false;  // writes where they are

 protected:
  Counted<IOverlayDataParameters> ExtractData(const INetworkData& data) override;
  void ReadCell(int column, int row, const INetworkData& cell) override;
};

}  // namespace Games::UmbrvXlo
