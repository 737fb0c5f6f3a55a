#include "EventData.h"

namespace Vorq::Casino {

void EventData::AddSecondaryAssetBundle(const std::string& assetBundleId) {
  const auto& known = assetBundleDependencies;
  if (std::find(known.begin(), known.end(), assetBundleId) != known.end()) return;
  assetBundleDependencies.push_back(assetBundleId);
}

void EventData::ClearServerCallbacks() {
  serverCallbackObjects.clear();
  serverCallbackStrings.clear();
}

void EventData::ParseData(const INetworkData& data) {
  if (const INetworkData assetId = data["assetId"]) assetData = Integration::AssetData::FromId(assetId.GetStringData());
}

}  // namespace Vorq::Casino
