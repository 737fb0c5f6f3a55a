#pragma once

#include "ServerEventData.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

// May offer a product on top of what it tells.
class PowerUpEvent : public ServerEventData {
 public:
  void ParseData(const INetworkData& data) override;
  void SuppressPowerUp() { ShowPowerUp = false; }

  Integration::AssetData PowerUpAssetId;
  ProductData PowerUpProductData;
  bool ShowPowerUp = false;

 protected:
  using ServerEventData::ServerEventData;
};

}  // namespace Vorq::Casino
