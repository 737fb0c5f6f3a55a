#pragma once

#include "IToastData.h"
#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// The toasts that wait for their turn, in the order in which they came.
class IToastQueueModel : public virtual IDataUpdateModel {
 public:
  virtual bool ToastsQueued() const { return {}; }
  virtual std::int64_t TotalCoinsFromQueuedToasts() const { return {}; }
  virtual void AddToastDataToQueue(const ToastData& toastData) {}
  // Takes the first toast out.
  virtual std::optional<ToastData> GetNextToastData() { return {}; }
  // What they say is no longer so.
  virtual void RemoveToasts(const std::string& type) {}

  // Of which toasts that is true. The one that the player sees may be among them.
  using Condition = std::function<bool(const ToastData&)>;
  Event<const Condition&> ToastsRemovedEvent;
};

}  // namespace Vorq::Casino
