/*
 * Declares what a toast carries and how others deal with the controller: they hold or release its
 * queue through the methods and hear of toasts through the events.
 */
#pragma once

#include "casino/panels/ICasinoComponentController.h"
#include "engine/Engine.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// A notice that slides in and goes by itself.
struct ToastData {
  std::string Type;
  Integration::AssetData AssetData;
  std::string Id;
  std::int64_t CoinsToAward = 0;
};

class IToastController : public virtual ICasinoComponentController, public Single<IToastController> {
 public:
  virtual void PauseQueue(bool removeCurrentToast) = 0;
  virtual void ResumeQueue(bool forceShow) = 0;
  virtual void SetCustomBoundsForVerticalToasts(const std::optional<Rect>& bounds) = 0;

  // These events pass a reference; a handler that needs the data later must copy it.
  Event<const ToastData&> ToastClickEvent;
  Event<const ToastData&> ToastShownEvent;
  Event<const ToastData&> ToastHiddenEvent;
};

}  // namespace Vorq::Casino
