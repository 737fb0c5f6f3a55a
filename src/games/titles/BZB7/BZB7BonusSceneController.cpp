/*
 * Ties the ring's presentation to the life of its scene. Showing the scene resets the ring and
 * starts the intro; the end of the presentation starts the summary flow, and the end of that
 * reports the scene's play elements as finished. Errors and completed replies are passed on to the
 * presentation only if they belong to a spin. When a spin was already made before the game loaded,
 * the run and the summary are skipped.
 */
#include "BZB7BonusSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::BZB7 {

static const Registered<BZB7BonusSceneController> registeredBZB7BonusSceneController{
    "Games.BZB7.Bonus.Control.BZB7BonusSceneController"};

void BZB7BonusSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(bonusPresentationController, powerHitController));
  fields("summaryDelay", summaryFlow);
}

void BZB7BonusSceneController::SetButton(BZB7ButtonStates state) const {
  if (const auto& button = bonusPresentationController->SpinButton()) button->SetButtonState(state);
}

void BZB7BonusSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  // Has to come before the intro starts, because the reset stops all routines of the presentation
  // and would end the intro as well.
  bonusPresentationController->ResetBonus();
  bonusPresentationController->onPresentationComplete.AddUnique(this,
                                                                &BZB7BonusSceneController::OnBonusPresentationComplete);
  bonusPresentationController->BeginBonusIntro();
}

void BZB7BonusSceneController::HideScene() {
  SceneControllerBase::HideScene();
  // A presentation that ends after the scene is hidden must not start the summary.
  bonusPresentationController->onPresentationComplete.Remove(this,
                                                             &BZB7BonusSceneController::OnBonusPresentationComplete);
  SetButton(BZB7ButtonStates::NA);
}

void BZB7BonusSceneController::PerformSceneOutro(Ref<Shared::IScene> nextScene, const Event<>& transitionFinished) {
  SetButton(BZB7ButtonStates::NA);
  SceneControllerBase::PerformSceneOutro(nextScene, transitionFinished);
}

void BZB7BonusSceneController::OnTransitionOutFlowComplete(Shared::IDelayElement& step) {
  // The stored spin data and its condition are dropped once the scene has been left, before the
  // base class carries on.
  powerHitController->ClearPowerhitData();
  powerHitController->UpdateCondition(false);
  SceneControllerBase::OnTransitionOutFlowComplete(step);
}

void BZB7BonusSceneController::OnBonusPresentationComplete() {
  summaryFlow->PerformDelayAction({this, &BZB7BonusSceneController::OnSummaryComplete});
}

void BZB7BonusSceneController::ProcessError(const INetworkData& error) {
  // Only a refused spin gives the player the button back. Errors of other commands change nothing
  // here.
  if (Integration::IsSpin(Shared::DataForwarderUtility::TextAt(error, "command"))) {
    bonusPresentationController->SpinRefused();
  }
}

void BZB7BonusSceneController::AllDataForwarded(const std::string& command) {
  // Has an effect only if the light is still running without a prize.
  if (Integration::IsSpin(command)) bonusPresentationController->ReplyForwarded();
  SceneControllerBase::AllDataForwarded(command);
}

void BZB7BonusSceneController::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                                    const INetworkData&) {
  const bool hasSpun = featureName == sceneName && powerhitData;
  // The condition is set in either case, so a load without a spin for this scene also clears an
  // old one.
  powerHitController->UpdateCondition(hasSpun);
  if (!hasSpun) return;
  // Stops an intro that is under way, which would otherwise end by enabling the button for a spin
  // that has already been made.
  bonusPresentationController->ResetBonus();
  SetButton(BZB7ButtonStates::NA);
  InvokeAllPlayElementsFinished();
  // What he has won there is no longer counted, and stands in WIN.
  Shared::GameLoadUtility::RunAfterGameReceivesControl(
      {this, [] { Integration::CabinetInterface::ICabinetManager::Instance()->SlamRollup(); }});
}

}  // namespace Games::BZB7
