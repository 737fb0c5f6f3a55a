#pragma once

#include "ModelFor.h"
#include "base/TakeValue.h"

namespace Vorq::Casino {

using Integration::ChildrenOf;
using Integration::TakeValue;
using Integration::TextOf;
using Integration::ValueOr;

// What the models have in common. Each is a component beside the root model.
class DataUpdateModel : public Component, public virtual IDataUpdateModel {
 protected:
  // The others hear of it at the end of the frame: once, and when every model has seen the news.
  virtual void DispatchDataUpdateEvent();
  // What the server passes along with a message goes back to it, so that it need not say it again.
  static void AcknowledgePassThrough(const INetworkData& message);

 private:
  Routine Announce();

  RoutineHandle announcement;
};

// A model whose data holds until a certain server time.
class DataExpirationModel : public DataUpdateModel {
 public:
  virtual bool IsExpired() const;
  // While it is paused, what has run out is kept.
  virtual bool PauseDataExpiration() const { return pauseDataExpiration; }
  void SetPauseDataExpiration(bool pause) { pauseDataExpiration = pause; }

 protected:
  void Update() override;
  // The time has come. A model drops here what no longer holds, and calls its base.
  virtual void HandleDataExpiration();

  std::optional<std::int64_t> dataExpiryTime;

 private:
  bool pauseDataExpiration = false;
};

}  // namespace Vorq::Casino
