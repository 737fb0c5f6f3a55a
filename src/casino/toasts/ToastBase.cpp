#include "ToastBase.h"

#include "casino/model/TimeManager.h"
#include "engine/input/PointerDispatcher.h"

namespace Vorq::Casino {

static const Registered<ToastBase> registeredToastBase;

void ToastBase::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("CTAButton", ctaButton);
}

void ToastBase::OnCreated() {
  AnimatedComponent::OnCreated();
  clickAnalytic = Get<Integration::ClickAnalytic>();
  UpdateAnalyticData();
}

void ToastBase::OnEnabled() {
  AnimatedComponent::OnEnabled();
  if (ctaButton) ctaButton->ClickEvent.AddUnique(this, &ToastBase::CTAButtonClickHandler);
}

void ToastBase::ComponentShowing() {
  AnimatedComponent::ComponentShowing();
  PointerDispatcher::Renew(this);  // a tap as it slides in is meant for what it covers
}

void ToastBase::OnDisabled() {
  AnimatedComponent::OnDisabled();
  if (ctaButton) ctaButton->ClickEvent.Remove(this, &ToastBase::CTAButtonClickHandler);
}

void ToastBase::OnDestroyed() {
  AnimatedComponent::OnDestroyed();
  for (std::string* id : {&delayAutoHideId, &forceToastReadyId, &showToastWhenReadyId, &releaseBlockingAnimationId}) {
    StopTimer(*id);
  }
  if (isBlocking) ReleaseBlockingAnimation();
}

void ToastBase::SetDataModel(const ToastData& toastData) {
  dataModel = toastData;
  UpdateAnalyticData();
  isReady = true;
}

void ToastBase::Show(bool autoHide) {
  if (isReady) return AnimatedComponent::Show(autoHide);
  StartTimer(forceToastReadyId, maxDelayToLoadImage);
  StartTimer(showToastWhenReadyId, 0);
}

void ToastBase::Hide() {
  if (delayAutoHide) {
    StartTimer(delayAutoHideId, 0);
  } else {
    AnimatedComponent::Hide();
  }
}

void ToastBase::StartBlockingAnimation(float duration) {
  isBlocking = true;
  StartBlockingAnimationEvent();
  StartTimer(releaseBlockingAnimationId, duration);
}

void ToastBase::ReleaseBlockingAnimation() {
  isBlocking = false;
  ReleaseBlockingAnimationEvent();
}

void ToastBase::OnInputClick() {
  if (clickAnalytic) clickAnalytic->Send();
  ClickEvent();
}

void ToastBase::StartTimer(std::string& id, float duration) {
  StopTimer(id);
  id = TimeManager::AddListener(duration);
  TimeManager::OnTimeComplete.AddUnique(this, &ToastBase::TimeCompleteHandler);
}

void ToastBase::StopTimer(std::string& id) {
  if (!id.empty()) TimeManager::RemoveListener(std::exchange(id, {}));
}

void ToastBase::TimeCompleteHandler(const std::string& id) {
  if (id == delayAutoHideId && !delayAutoHide) {
    StopTimer(delayAutoHideId);
    AnimatedComponent::Hide();
  } else if (id == forceToastReadyId) {
    isReady = true;
  } else if (id == releaseBlockingAnimationId) {
    ReleaseBlockingAnimation();
  } else if (id == showToastWhenReadyId && isReady) {
    StopTimer(showToastWhenReadyId);
    AnimatedComponent::Show(true);
  }
}

}  // namespace Vorq::Casino
