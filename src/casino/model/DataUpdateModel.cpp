#include "DataUpdateModel.h"

#include "ICasinoModel.h"

namespace Vorq::Casino {

bool DataExpirationModel::IsExpired() const {
  return dataExpiryTime && *dataExpiryTime <= ICasinoModel::Instance()->ServerTime();
}

void DataExpirationModel::Update() {
  if (IsExpired()) HandleDataExpiration();
}

void DataExpirationModel::HandleDataExpiration() {
  if (pauseDataExpiration) return;
  dataExpiryTime.reset();
  DispatchDataUpdateEvent();
}

}  // namespace Vorq::Casino
