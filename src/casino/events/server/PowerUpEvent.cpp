/*
 * Reads a product offered on top of another popup; without a "powerUp" node the asset, the product
 * and ShowPowerUp stay as they were.
 */
#include "PowerUpEvent.h"

namespace Vorq::Casino {

void PowerUpEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  const INetworkData offer = data["powerUp"];
  if (!offer) return;
  PowerUpAssetId = Integration::AssetData::FromId(
      ReplaceAll(TextOf(offer["assetId"]), "casino_progressivejackpots", "casino_progressivejackpots_shared"));
  PowerUpProductData = ProductData::FromServer(offer["product"]);
  ShowPowerUp = true;
}

}  // namespace Vorq::Casino
