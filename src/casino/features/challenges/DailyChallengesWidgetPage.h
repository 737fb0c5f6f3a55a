#pragma once

#include "casino/model/features/IDailyChallengesModel.h"
#include "casino/texts/CountdownClock.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// The face of the challenges' button for one kind of set.
class DailyChallengesWidgetPage final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetState(DailyChallengeStatus status);
  void SetCountdownClock(std::optional<std::int64_t> expiryTime);
  void ShowCompletedCheckMark(bool show);
  void SetNotificationCount(int count);
  void ShowNotificationCount(bool show);

  void SetTooltipMessage(const std::string& message);
  void ShowTooltip(bool showCountdown);
  void HideTooltip();
  bool HasTooltip() const { return bool(tooltip); }
  bool TooltipShowing() const { return tooltip && tooltip->ShownOrShowing(); }
  Event<> TooltipHiddenEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void TooltipHiddenHandler(Foundation::IVisualComponent&) { TooltipHiddenEvent(); }

  Ref<Animator> stateAnimator;
  Ref<SceneObject> completedCheckmark, notificationCountContainer, toolTipCountdownClockContainer;
  Ref<Foundation::TextFieldWrapper> notificationCountText, tooltipText;
  Ref<Casino::CountdownClock> countdownClock;
  Ref<Foundation::SelfClosingAnimatedComponent> tooltip;
  std::string animationToPlayOnLoad;  // while the button cannot be seen
};

}  // namespace Vorq::Casino
