#include "RollupStepBase.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

void RollupStepBase::TakeDashButtonControl() {
  if (std::exchange(hasControl, true)) return;
  controlReference = InputUtility::SelectControl(InputUtility::DashButtonType::Spin);
  controlReference->Triggered.AddUnique(this, &RollupStepBase::SpinButtonHandler);
  controlReference->RequestDirectControl();
  controlReference->EnableButton();
}

void RollupStepBase::ReleaseDashButtonControl() {
  if (!std::exchange(hasControl, false)) return;
  controlReference->Triggered.Remove(this, &RollupStepBase::SpinButtonHandler);
  controlReference->ReleaseDirectControl();
}

void RollupStepBase::StartRollup() {
  rollingUp = true;
  ICabinetManager::Instance()->WinRollupCompleteEvent.AddUnique(this, &RollupStepBase::RollupCompleteHandler);
  ICabinetManager::Instance()->PlayWinRollupAnimation();
}

void RollupStepBase::ForgetRollup() {
  rollingUp = false;
  ICabinetManager::Instance()->WinRollupCompleteEvent.Remove(this, &RollupStepBase::RollupCompleteHandler);
}

void RollupStepBase::RollupCompleteHandler(bool interrupted) {
  ForgetRollup();
  OnRollupComplete(interrupted);
}

void RollupStepBase::SlamRollup() {
  rollingUp = false;
  ICabinetManager::Instance()->SlamRollup();
}

void RollupStepBase::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  ForgetRollup();
  ReleaseDashButtonControl();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

}  // namespace Games::Shared
