#include "DailyChallengesWidgetPage.h"

namespace Vorq::Casino {

static const Registered<DailyChallengesWidgetPage> registeredDailyChallengesWidgetPage;

void DailyChallengesWidgetPage::Describe(Fields& fields) {
  fields("StateAnimator, CompletedCheckmark, NotificationCountContainer, NotificationCountText", stateAnimator,
         completedCheckmark, notificationCountContainer, notificationCountText);
  fields("CountdownClock, Tooltip, TooltipText, ToolTipCountdownClockContainer", countdownClock, tooltip, tooltipText,
         toolTipCountdownClockContainer);
}

void DailyChallengesWidgetPage::OnCreated() {
  if (!tooltip) return;
  tooltip->SetActive(false);
  tooltip->ComponentHiddenEvent.Add(this, &DailyChallengesWidgetPage::TooltipHiddenHandler);
}

void DailyChallengesWidgetPage::OnEnabled() {
  const std::string state = std::exchange(animationToPlayOnLoad, "");
  if (!state.empty() && stateAnimator && !(stateAnimator->CurrentState().name == state)) stateAnimator->Play(state);
}

void DailyChallengesWidgetPage::SetState(DailyChallengeStatus status) {
  static constexpr const char* states[] = {"State_Active", "State_CollectAvailable", "State_Complete"};
  const std::string state = states[static_cast<size_t>(status)];
  if (!Running()) {
    animationToPlayOnLoad = state;
  } else if (stateAnimator && !(stateAnimator->CurrentState().name == state)) {
    stateAnimator->Play(state);
    stateAnimator->Evaluate();
  }
}

void DailyChallengesWidgetPage::SetCountdownClock(std::optional<std::int64_t> expiryTime) {
  CountDown(countdownClock, expiryTime);
}

void DailyChallengesWidgetPage::ShowCompletedCheckMark(bool show) {
  if (completedCheckmark) completedCheckmark->SetActive(show);
}

void DailyChallengesWidgetPage::SetNotificationCount(int count) {
  if (notificationCountText) notificationCountText->SetText(std::to_string(count));
}

void DailyChallengesWidgetPage::ShowNotificationCount(bool show) {
  if (notificationCountContainer) notificationCountContainer->SetActive(show);
}

void DailyChallengesWidgetPage::SetTooltipMessage(const std::string& message) {
  if (tooltipText) tooltipText->SetText(message);
}

void DailyChallengesWidgetPage::ShowTooltip(bool showCountdown) {
  if (toolTipCountdownClockContainer) toolTipCountdownClockContainer->SetActive(showCountdown);
  if (tooltip) tooltip->Show(true);
}

void DailyChallengesWidgetPage::HideTooltip() {
  if (!tooltip) return;
  if (!Owner().ActiveInScene()) {
    tooltip->SetActive(false);
  } else if (tooltip->ShownOrShowing()) {
    tooltip->Hide();
  }
}

}  // namespace Vorq::Casino
