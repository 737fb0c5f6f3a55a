/*
 * Runs a pick scene from the way in to the way out. A press sends the pick to the server while the
 * press flow plays; whichever of the two ends last starts the reveal, and the end of the reveal
 * completes the presentation. The stage keeps track of this, and callbacks that arrive in the
 * wrong stage are ignored. Names and win values from the forwarder have to be in the buttons
 * before AllDataForwarded starts the reveal. The slam button is taken over once the reply is in,
 * and given back by a slam, the way out or disabling.
 */
#include "BonusPickScreenSceneController.h"

#include "base/commands/play/Machines.h"
#include "engine/input/Collider2D.h"
#include "engine/text/Format.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<BonusPickScreenSceneController> registeredBonusPickScreenSceneController;

BonusPickScreenSceneController::BonusPickScreenSceneController() { disablePopups = disableDash = true; }

void BonusPickScreenSceneController::PickButton::Describe(Fields& fields) {
  fields(NAMED(pick, button, winTexts, buttonPressedDelay, dataReceivedDelay, transitionOutDelay));
}

void BonusPickScreenSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields("transitionIn", transitionInFlow);
  fields(NAMED(allowSlam, themeMusic, nagController, slamButton, pickDataForwarder, featureNameDataForwarder,
               pickButtons));
}

void BonusPickScreenSceneController::OnStarted() {
  for (int i = 0; i < int(pickButtons.size()); ++i) {
    if (!pickButtons[i].button) continue;
    // The index is captured by value, since the listener outlives the loop. It stays valid as long
    // as pickButtons keeps its order.
    pickButtons[i].button->ButtonPressed.Add({this, [this, i](const std::string&) {
                                                // Not while something still covers the scene on the way in.
                                                if (HasControl()) ButtonPicked(i);
                                              }});
  }
  if (pickDataForwarder) {
    pickDataForwarder->OnPickNamesReceived.Add(this, &BonusPickScreenSceneController::ProcessPickNames);
    pickDataForwarder->OnPickValuesReceived.Add(this, &BonusPickScreenSceneController::ProcessWinValues);
  }
  SceneControllerBase::OnStarted();
}

void BonusPickScreenSceneController::OnDisabled() {
  SceneControllerBase::OnDisabled();
  ReleaseSlamButton();
}

// The way in and out

void BonusPickScreenSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  EnableButtons(true);
  if (themeMusic) themeMusic->OnShowScene();
}

void BonusPickScreenSceneController::HideScene() {
  SceneControllerBase::HideScene();
  EnableButtons(false);
  if (themeMusic) themeMusic->HideScene();
}

void BonusPickScreenSceneController::PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) {
  // The scene may be entered again, so the last visit's pick has to go. Otherwise AllDataForwarded
  // would take a reply without a pick for an answer to the old one.
  stage = Stage::Waiting;
  pickedButton = -1;
  EnableButtons(false);
  SceneControllerBase::PerformSceneIntro(previousScene, transitionFinished);
}

void BonusPickScreenSceneController::OnTransitionInFlowComplete(IDelayElement& step) {
  SceneControllerBase::OnTransitionInFlowComplete(step);
  EnableButtons(true);
  // Slammed is shared by all pick screens. Cleared here, a skip on the way in doesn't also skip
  // the presentation of the pick.
  Slammed = false;
}

void BonusPickScreenSceneController::PerformSceneOutro(Ref<IScene>, const Event<>& transitionFinished) {
  EnableButtons(false);
  ReleaseSlamButton();
  // Stored before the flow starts, so that it is in place even if the flow ends within the call.
  transitionFlowCompleteHandler = transitionFinished;
  DelayObject wayOut;
  if (pickedButton >= 0) {
    // Carries the player's choice over to the way out: skippable steps there are skipped only if
    // this pick was slammed. Without a pick, wayOut stays empty and Slammed is left as it is.
    Slammed = Picked().slammed;
    wayOut = Picked().transitionOutDelay;
  }
  wayOut->PerformDelayAction({this, &BonusPickScreenSceneController::OnTransitionOutFlowComplete});
}

void BonusPickScreenSceneController::EnableButtons(bool enable) {
  for (const PickButton& each : pickButtons) {
    if (!each.button) continue;
    each.button->SwitchOn(enable);
    // The collider is switched along with the button, so that a closed button doesn't go on
    // catching touches.
    if (const auto collider = each.button->Get<Collider2D>()) collider->SwitchOn(enable);
  }
  if (nagController) nagController->Nag(enable);
}

// The pick

bool BonusPickScreenSceneController::WaitsForThePlayer() const {
  return Running() && HasControl() && stage == Stage::Waiting && WhatToTouch();
}

SceneObject* BonusPickScreenSceneController::WhatToTouch() const {
  const auto open =
      std::ranges::find_if(pickButtons, [](const PickButton& each) { return each.button && each.button->Running(); });
  return open == pickButtons.end() ? nullptr : &open->button->Owner();
}

void BonusPickScreenSceneController::ButtonPicked(int index) {
  pickedButton = index;
  // The stage has to be set before the press flow starts: PressShown does nothing in Waiting, so a
  // flow that ended at once would be lost and the reveal would never come.
  stage = Stage::Pressed;
  Picked().slammed = false;
  EnableButtons(false);
  Picked().buttonPressedDelay->PerformDelayAction({this, &BonusPickScreenSceneController::PressShown});
  GameController::Instance()->RequestManager().SendPick(Picked().pick);
}

// The player may pick again.
void BonusPickScreenSceneController::ProcessError(const INetworkData& error) {
  const bool awaitsReply = stage == Stage::Pressed || stage == Stage::PressShown;
  // Only a failed spin command while the reply is still due undoes the pick. Once the reply has
  // been taken, the presentation runs on.
  if (!awaitsReply || !Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) return;
  // The press flow is stopped without reporting its end. Setting the stage back to Waiting also
  // makes PressShown ignore a late report.
  Picked().buttonPressedDelay->InterruptReset(false);
  pickedButton = -1;
  stage = Stage::Waiting;
  EnableButtons(true);
}

void BonusPickScreenSceneController::ProcessPickNames(const std::vector<std::string>& names) {
  // Extra names are dropped, and buttons beyond the list keep what they had. The same holds for
  // the values below.
  for (size_t i = 0; i < std::min(names.size(), pickButtons.size()); ++i) pickButtons[i].pick = names[i];
}

void BonusPickScreenSceneController::ProcessWinValues(const std::vector<std::int64_t>& values) {
  for (size_t i = 0; i < std::min(values.size(), pickButtons.size()); ++i) {
    pickButtons[i].win = values[i];
    // Values below 1 are stored, but the texts stay untouched.
    if (values[i] < 1) continue;
    WriteInto(pickButtons[i].winTexts, FormatNumber(values[i], "n0"));
  }
}

void BonusPickScreenSceneController::AllDataForwarded(const std::string& command) {
  SceneControllerBase::AllDataForwarded(command);
  // Replies also pass through while the game is at another location; those must not move this
  // scene's stage.
  const bool isHere = featureNameDataForwarder && featureNameDataForwarder->CurrentLocation() == sceneName;
  if (!Integration::IsSpin(command) || !isHere) return;
  // Comes before the branch because PresentationComplete takes the listener off again. The other
  // way round, the slam button would stay connected after the end.
  EnableSlam();
  if (pickedButton >= 0) {
    Answered();
  } else {
    // A reply without a pick has nothing to reveal, so the scene reports its end straight away
    // instead of holding up the game.
    PresentationComplete();
  }
}

void BonusPickScreenSceneController::PressShown(IDelayElement&) {
  // The reply was faster, so the reveal has been waiting for this. In the opposite case PressShown
  // is noted and Answered starts the reveal.
  if (stage == Stage::PressedAndAnswered) {
    Reveal();
  } else if (stage == Stage::Pressed) {
    stage = Stage::PressShown;
  }
}

void BonusPickScreenSceneController::Answered() {
  if (stage == Stage::Pressed) {
    stage = Stage::PressedAndAnswered;
  } else if (stage == Stage::PressShown) {
    Reveal();
  }
}

void BonusPickScreenSceneController::Reveal() {
  stage = Stage::Revealing;
  Picked().dataReceivedDelay->PerformDelayAction({this, &BonusPickScreenSceneController::RevealComplete});
}

void BonusPickScreenSceneController::RevealComplete(IDelayElement&) {
  stage = Stage::Complete;
  PresentationComplete();
}

void BonusPickScreenSceneController::PresentationComplete() {
  // Only the listener goes. The button stays under this scene's control until ReleaseSlamButton.
  if (slamButton) slamButton->ButtonPressedEvent.Remove(this, &BonusPickScreenSceneController::Slam);
  InvokeAllPlayElementsFinished();
}

void BonusPickScreenSceneController::EnableSlam() {
  if (!allowSlam || !slamButton) return;
  slamButton->TakeControl(true);
  // AddUnique keeps a repeated reply from connecting Slam twice.
  slamButton->ButtonPressedEvent.AddUnique(this, &BonusPickScreenSceneController::Slam);
}

void BonusPickScreenSceneController::Slam() {
  slamButton->Enable(false);
  ReleaseSlamButton();
  if (pickedButton < 0) return;
  // The button's own flag lasts until the way out, which copies it back into Slammed; the shared
  // flag skips the steps that run now.
  Picked().slammed = Slammed = true;
  // The reveal hasn't begun, so no callback would finish the presentation; it is completed here by
  // hand. Stage Complete keeps PressShown from starting the reveal afterwards.
  if (stage == Stage::PressedAndAnswered) {
    Picked().buttonPressedDelay->InterruptReset(false);
    Picked().dataReceivedDelay->InterruptReset(false);
    stage = Stage::Complete;
    PresentationComplete();
  } else if (stage == Stage::Revealing) {
    // Here the reveal is running. Passing true lets it report its end, and RevealComplete does the
    // rest.
    Picked().dataReceivedDelay->InterruptReset(true);
  }
}

void BonusPickScreenSceneController::ReleaseSlamButton() {
  if (!slamButton) return;
  slamButton->ButtonPressedEvent.Remove(this, &BonusPickScreenSceneController::Slam);
  slamButton->ReleaseControl();
}

}  // namespace Games::Shared
