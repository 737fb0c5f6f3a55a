#pragma once

#include "IToastData.h"
#include "casino/panels/ICasinoComponentController.h"

namespace Vorq::Casino {

// Shows the queued toasts, one at a time. They wait behind popups, while awards fly to the panels, and in scenes of a
// game that take the bars away. A spin or another bonus does not hold them back.
class IToastController : public virtual ICasinoComponentController, public Single<IToastController> {
 public:
  // The toast that is there goes at once, or stays until the queue goes on.
  virtual void PauseQueue(bool removeCurrentToast) = 0;
  // Forced, it also looks for toasts when it was not paused.
  virtual void ResumeQueue(bool forceShow) = 0;
  // The height over which tall toasts stretch at the right edge, in the world.
  virtual void SetCustomBoundsForVerticalToasts(const std::optional<Rect>& bounds) = 0;

  Event<const ToastData&> ToastClickEvent;
  Event<const ToastData&> ToastShownEvent;
  Event<const ToastData&> ToastHiddenEvent;  // it no longer holds back popups; it may still be there
};

}  // namespace Vorq::Casino
