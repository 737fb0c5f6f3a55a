#include "DelayedAutoRollupAndWait.h"

#include "games/core/steps/FlowUtility.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::GameLayerCategory;
using Integration::ICasinoManager;
using namespace Integration::CabinetInterface;

static const Registered<DelayedAutoRollupAndWait> registeredDelayedAutoRollupAndWait;

static constexpr float autoPlaySpinDelay = 0.4f;  // seconds

void DelayedAutoRollupAndWait::Describe(Fields& fields) {
  fields(NAMED(featureName, featureNameForwarder, disableNonSpinButtonsDelay, muteRollupAudio,
               waitBeforeAutoPlayCondition));
}

bool DelayedAutoRollupAndWait::TransitioningAfterRollup() const {
  if (!featureNameForwarder) return false;
  const std::string next = featureNameForwarder->NextLocation();
  return featureNameForwarder->CurrentLocation() != next && featureName != next;
}

void DelayedAutoRollupAndWait::PerformDelayAction(const DelayCallback& delayFinished) {
  const auto cabinet = ICabinetManager::Instance();
  delayComplete.Add(delayFinished);
  cabinet->MuteRollupSounds(muteRollupAudio);
  cabinet->DisableDash();
  const bool waits = TransitioningAfterRollup() || cabinet->GetCurrentDashConfiguration().AutoPlayEnabled;
  if (!waits) {
    cabinet->PlayWinRollupAnimation();
    return Finish(true);
  }
  TakeDashButtonControl();
  rollingUp = true;
  cabinet->WinRollupCompleteEvent.AddUnique(this, &DelayedAutoRollupAndWait::RollupCompleteHandler);
  cabinet->PlayWinRollupAnimation();
}

void DelayedAutoRollupAndWait::RollupCompleteHandler(bool interrupted) {
  rollingUp = false;
  ICabinetManager::Instance()->WinRollupCompleteEvent.Remove(this, &DelayedAutoRollupAndWait::RollupCompleteHandler);
  if (TransitioningAfterRollup()) return Finish(false);
  StartRoutine(WaitAutoPlayTime(interrupted));
}

Routine DelayedAutoRollupAndWait::WaitAutoPlayTime(bool interrupted) {
  co_await Until([this] { return !waitBeforeAutoPlayCondition || !waitBeforeAutoPlayCondition->Passes(); });
  const bool goesOn = !interrupted && ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled;
  if (goesOn) co_await Seconds(autoPlaySpinDelay);
  Finish(true);
}

// With auto-play on, an enabled dash spins again.
void DelayedAutoRollupAndWait::Finish(bool enableDash) {
  ReleaseDashButtonControl();
  if (!ICasinoManager::Instance()->PopupActive()) {
    const auto cabinet = ICabinetManager::Instance();
    if (enableDash) {
      cabinet->EnableDash(true);
    } else {
      cabinet->DisableDash();
    }
    disableNonSpinButtonsDelay->PerformDelayAction({});
  }
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, true);
}

void DelayedAutoRollupAndWait::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  const auto cabinet = ICabinetManager::Instance();
  cabinet->WinRollupCompleteEvent.Remove(this, &DelayedAutoRollupAndWait::RollupCompleteHandler);
  ReleaseDashButtonControl();
  if (std::exchange(rollingUp, false)) cabinet->SlamRollup();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

void DelayedAutoRollupAndWait::TakeDashButtonControl() {
  if (std::exchange(hasControl, true)) return;
  const auto buttons = ICabinetManager::Instance()->DashButtons();
  if (!buttons) return;
  buttons->ControlButton<GameLayerCategory>(DashButtonType::Spin, true);
  buttons->RegisterButtonClick(DashButtonType::Spin, {this, &DelayedAutoRollupAndWait::SpinButtonPressedHandler});
}

void DelayedAutoRollupAndWait::ReleaseDashButtonControl() {
  if (!std::exchange(hasControl, false)) return;
  const auto buttons = ICabinetManager::Instance()->DashButtons();
  if (!buttons) return;
  buttons->UnregisterButtonClick(DashButtonType::Spin, {this, &DelayedAutoRollupAndWait::SpinButtonPressedHandler});
  buttons->ReleaseButton<GameLayerCategory>(DashButtonType::Spin);
}

void DelayedAutoRollupAndWait::SpinButtonPressedHandler(IDashButton&) {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->StopAutoPlay();
  if (rollingUp) {
    cabinet->SlamRollup();
  } else {
    StopRoutines();
    Finish(true);
  }
}

}  // namespace Games::Shared
