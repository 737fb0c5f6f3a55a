#pragma once

#include "IToastQueueModel.h"
#include "casino/model/DataUpdateModel.h"

namespace Vorq::Casino {

// Makes toasts from the server's notices, and drops those that the player can do nothing with any more.
class ToastQueueModel : public DataUpdateModel, public virtual IToastQueueModel {
 public:
  void UpdateData(const INetworkData& message) override;

  bool ToastsQueued() const override { return !toastQueue.empty(); }
  std::int64_t TotalCoinsFromQueuedToasts() const override;
  void AddToastDataToQueue(const ToastData& toastData) override;
  std::optional<ToastData> GetNextToastData() override;

 protected:
  void OnStarted() override;

 private:
  // False when the notice is none of ours.
  bool TakeNotification(const std::string& type, const INetworkData& data);
  void RemoveToasts(const std::string& type);
  void GiftingModelUpdateHandler();
  void PlayerModelUpdateHandler();

  std::vector<ToastData> toastQueue;
};

}  // namespace Vorq::Casino
