#include "DataUpdateModel.h"

#include "ICasinoModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/AcknowledgeEventRequest.h"

namespace Vorq::Casino {

void DataUpdateModel::DispatchDataUpdateEvent() {
  if (!announcement) announcement = StartRoutine(Announce());
}

Routine DataUpdateModel::Announce() {
  co_await EndOfFrame();
  announcement = {};
  DataUpdateEvent();
}

void DataUpdateModel::AcknowledgePassThrough(const INetworkData& message) {
  const INetworkData passThrough = message["passThrough"];
  if (!passThrough) return;
  if (passThrough.DataType() == Integration::DataType::Object) {
    Integration::INetworkManager::Send(Integration::AcknowledgeEventRequest(passThrough));
  } else if (passThrough.DataType() == Integration::DataType::String) {
    Integration::INetworkManager::Send(Integration::AcknowledgeEventRequest(passThrough.GetStringData()));
  }
}

bool DataExpirationModel::IsExpired() const {
  return dataExpiryTime && *dataExpiryTime <= ICasinoModel::Instance()->ServerTime();
}

void DataExpirationModel::Update() {
  if (IsExpired()) HandleDataExpiration();
}

void DataExpirationModel::HandleDataExpiration() {
  if (PauseDataExpiration()) return;
  dataExpiryTime.reset();
  DispatchDataUpdateEvent();
}

}  // namespace Vorq::Casino
