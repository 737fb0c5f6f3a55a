/*
 * Takes a throw through three delays, each started by the end of the one before: before the roll,
 * the roll, and after it. isPerforming spans the whole throw and keeps the player from leaving or
 * throwing again, while isRolling spans only the middle. A slam may come early, but works only
 * when the dice roll and the reply is there. So Slam() is tried from each place where one of these
 * conditions can come true, and does nothing until all of them hold.
 */
#include "RollaVeenSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "platform/Log.h"

namespace Games::RollaVeen {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<RollaVeenSceneController> registeredRollaVeenSceneController{
    "Games.RollaVeen.BaseGame.Control.RollaVeenSceneController"};

void RollaVeenSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(rollaVeenController, winCycleController, celebratedCondition));
  fields("preRollDelay", preRollFlow);
  fields("rollDelay", rollFlow);
  fields("postRollDelay", postRollFlow);
}

void RollaVeenSceneController::OnCreated() {
  SceneControllerBase::OnCreated();
  ICabinetManager::Instance()->SlamSpinEvent.Add({this, [this] {
                                                    // A slam outside a throw leaves this false, so it is
                                                    // not saved up for the next one.
                                                    isSlammed = isPerforming;
                                                    Slam();
                                                  }});
}

bool RollaVeenSceneController::PerformPlay() {
  // The end of the last throw is cut off before isPerforming is set. The other way round, a late
  // PostRollDelayFinished() would set it to false in the middle of the new throw.
  postRollFlow->InterruptReset(true);
  isPerforming = true;
  isSlammed = false;
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
  // Cleared before the flow starts, or a slam would take the last reply for the new one and stop
  // the dice too early.
  rollaVeenController->DataReceived = false;
  winCycleController->HideAllWinBoxes();
  winCycleController->StopWinCycle();
  winCycleController->ClearWins();
  preRollFlow->PerformDelayAction({this, &RollaVeenSceneController::PreRollDelayFinished});
  return true;
}

void RollaVeenSceneController::PreRollDelayFinished(Shared::IDelayElement&) {
  isRolling = true;
  rollFlow->PerformDelayAction({this, &RollaVeenSceneController::RollDelayFinished});
  // A slam from the time before the roll is made good here, if the reply has come by now. If not,
  // AllDataForwarded() tries again.
  Slam();
}

// The dice lie there at once.
void RollaVeenSceneController::Slam() {
  if (!isSlammed || !isRolling || !rollaVeenController->DataReceived) return;
  // The dice get their faces before the roll is cut off, so that what follows the roll finds the
  // result in place.
  rollaVeenController->SetRollaVeen();
  rollFlow->InterruptReset(true);
}

void RollaVeenSceneController::RollDelayFinished(Shared::IDelayElement&) {
  isRolling = false;
  postRollFlow->PerformDelayAction({this, &RollaVeenSceneController::PostRollDelayFinished});
}

void RollaVeenSceneController::PostRollDelayFinished(Shared::IDelayElement&) {
  // Nothing is called back: the wins go on cycling while the throw already counts as finished.
  winCycleController->PerformDelayAction({});
  isPerforming = false;
  InvokeAllPlayElementsFinished();
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  const auto cabinet = ICabinetManager::Instance();
  const bool isCelebrated = celebratedCondition && celebratedCondition->Passes();
  cabinet->MuteRollupSounds(isCelebrated);
  cabinet->PlayWinRollupAnimation();
  // The rollup is started in either case. With a celebration it is muted beforehand and cut short
  // right after.
  if (isCelebrated) cabinet->SlamRollup();
  if (!ICasinoManager::Instance()->PopupActive()) cabinet->EnableDash(true);  // otherwise its end does
}

// No reply will come. The dice lie where they are, and the player may leave or try again.
void RollaVeenSceneController::ProcessError(const Integration::INetworkData& errorData) {
  // A failure of another command leaves a running throw alone.
  if (!Integration::IsSpin(Shared::DataForwarderUtility::TextAt(errorData, "command"))) return;
  preRollFlow->InterruptReset(false);
  rollFlow->InterruptReset(false);
  isPerforming = isRolling = false;
}

void RollaVeenSceneController::AllDataForwarded(const std::string& command) {
  SceneControllerBase::AllDataForwarded(command);
  // Machine info that arrives during a throw must not lay the dice, since they are still on their
  // way.
  if (command == ServerCommands::GetMachineInfo && !isPerforming) {
    rollaVeenController->SetRollaVeen();  // they lie as he has left them
  } else if (Integration::IsSpin(command) && isPerforming && !rollaVeenController->DataReceived) {
    Platform::Log::Error("The reply to a throw does not say what the dice show.");
    // Counts as received all the same. Otherwise Slam() would turn back at each call and the
    // player could not cut the roll short.
    rollaVeenController->DataReceived = true;
  }
  Slam();
}

// The line was lost in the middle of a throw. The dash comes back at its end.
void RollaVeenSceneController::TakeControl(const std::vector<Shared::GameControlReason>& reasons) {
  SceneControllerBase::TakeControl(reasons);
  if (isPerforming) ICabinetManager::Instance()->DisableDash();
}

}  // namespace Games::RollaVeen
