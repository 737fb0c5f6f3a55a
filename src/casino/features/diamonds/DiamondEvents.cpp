#include "DiamondEvents.h"

#include "base/ReadEach.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerDiamondCrashoutEvent> shortage(ServerCommands::TriggerDiamondCrashout);

void TriggerDiamondCrashoutEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  assetData = Integration::AssetData{"casino_shared_prefabs", "Dialog_DiamondQuickPurchase"};
  if (!data["products"]) return;
  Products.clear();
  Integration::ReadEach(data["products"], [this](const INetworkData& child) {
    const Casino::ProductData product = Casino::ProductData::FromServer(child);
    if (!product.ProductId.empty()) Products.push_back(product);
  });
}

}  // namespace Vorq::Casino
