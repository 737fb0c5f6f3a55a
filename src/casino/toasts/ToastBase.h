#pragma once

#include "IToastData.h"
#include "engine/input/IPointerHandler.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/views/AnimatedComponent.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

// The view of a toast. It appears when its content is ready, or after a moment without it, and goes by itself, unless
// somebody wants it to stay. The player may tap on it.
class ToastBase : public Foundation::AnimatedComponent, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  // An override calls its base. Where it waits for a picture, it sets isReady to false, and to true when that is there.
  virtual void SetDataModel(const ToastData& toastData);
  const ToastData& DataModel() const { return dataModel; }

  void Show() override { Show(true); }
  void Show(bool autoHide) override;
  void Hide() override;
  // While this is set, a toast that should go stays.
  void PreventAutoHide(bool prevent) { delayAutoHide = prevent; }
  // Holds back the casino's popups for so many seconds.
  virtual void StartBlockingAnimation(float duration);
  // Of gifts: the player can take no more of them today.
  virtual void RestrictCollectingGifts(bool /*limitReached*/) {}

  Event<> ClickEvent;
  Event<> StartBlockingAnimationEvent;
  Event<> ReleaseBlockingAnimationEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void ComponentShowing() override;
  void OnPointerClick(const PointerEvent&) override { OnInputClick(); }

  virtual void OnInputClick();
  virtual void CTAButtonClickHandler(Foundation::IAnalyticButton&) { OnInputClick(); }
  // Says in clickAnalytic what a tap means.
  virtual void UpdateAnalyticData() {}

  Ref<Foundation::AnalyticButton> ctaButton;  // what the toast calls upon the player to do
  Ref<Integration::ClickAnalytic> clickAnalytic;
  bool isReady = false;

 private:
  static constexpr float maxDelayToLoadImage = 0.5f;

  // The toast is switched off while it waits, so it cannot run routines.
  void StartTimer(std::string& id, float duration);
  static void StopTimer(std::string& id);
  void TimeCompleteHandler(const std::string& id);
  void ReleaseBlockingAnimation();

  ToastData dataModel;
  bool delayAutoHide = false;
  bool isBlocking = false;
  std::string delayAutoHideId, forceToastReadyId, showToastWhenReadyId, releaseBlockingAnimationId;  // of timers
};

}  // namespace Vorq::Casino
