#include "EventData.h"

#include "casino/model/ICasinoModel.h"
#include "network/requests/AcknowledgeEventRequest.h"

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

void Queue(const Counted<IEventData>& event) {
  ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(event, true);
}

std::vector<INetworkData> AcknowledgementsOf(const IEventData& event) {
  using Integration::AcknowledgeEventRequest;
  std::vector<INetworkData> requests;
  for (const auto& object : event.ServerCallbackObjects()) requests.push_back(AcknowledgeEventRequest(object));
  for (const auto& text : event.ServerCallbackStrings()) requests.push_back(AcknowledgeEventRequest(text));
  return requests;
}

}  // namespace Vorq::Casino
