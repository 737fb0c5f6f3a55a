/*
 * Runs a bonus scene in which the player presses ghosts and the server says what each one brings.
 * A press shuts the buttons; when its delay is over, the ghost moves from remainingGhosts to
 * pickedGhosts and its name is sent. The reply comes in two parts: PickInfoReceived stores the
 * result, and AllDataForwarded then shows it or, if there is none, takes the pick back.
 * pickPending holds back the prompts while a pick is under way, and awaitsReply marks the shorter
 * time until the server has answered. For a returning player the lists are rebuilt from the stored
 * result.
 */
#include "PickBonusSceneController.h"

#include "CrossSceneMusic.h"
#include "base/commands/play/Machines.h"
#include "engine/scenes/Switch.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::WelMarrow {

static const Registered<PickBonusSceneController> registeredPickBonusSceneController;

static constexpr char FEATURE_NAME[] = "WMRBonus";

void PickBonusSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(themeMusic, bonusMusic, ghostSelectionCleanupDelay, powerHitControlDelay, ghosts,
               welMarrowVolcanoValueController, previousGhostPickedController, welMarrowDataForwarder));
  fields("pickFlowIdleDelayMono, introCleanupDelayMono, delayToReEnableButtonsMono", pickFlowIdleDelay,
         introCleanupDelay, delayToReEnableButtonsDelay);
  fields("pickFlowIntroDelayMono, powerHitDelayMono, slamInputDetectorMono", pickFlowIntroDelay, powerHitDelay,
         slamInputDetector);
}

void PickBonusSceneController::OnCreated() {
  SceneControllerBase::OnCreated();
  if (!welMarrowDataForwarder) return;
  welMarrowDataForwarder->WelMarrowParametersReceivedEvent.Add(this, &PickBonusSceneController::PickInfoReceived);
}

void PickBonusSceneController::OnStarted() {
  SceneControllerBase::OnStarted();
  std::erase_if(ghosts, [](const auto& ghost) { return !ghost; });
  for (const auto& ghost : ghosts) {
    ghost->GhostPressedEvent.Add(this, &PickBonusSceneController::ButtonPressed);
    ghost->GhostPressFinishedEvent.Add(this, &PickBonusSceneController::ButtonPressCompleted);
  }
  if (slamInputDetector) slamInputDetector->SlamInputReceived.Add(this, &PickBonusSceneController::SlamInputReceived);
}

void PickBonusSceneController::OnDestroyed() {
  CrossSceneMusicController::StopMusic();
  SceneControllerBase::OnDestroyed();
}

// The scene

void PickBonusSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  pickedGhosts.clear();
  remainingGhosts = ghosts;
  previouslyPickedGhost = {};
  pickPending = awaitsReply = false;
  TellPreviousPicks({});
  for (const auto& ghost : ghosts) {
    ghost->Show(true);
    Switch(ghost->animationPlayer);  // its clip may have taken it away
  }
  if (welMarrowVolcanoValueController) welMarrowVolcanoValueController->InitializeVolcanoTextData();
  GameLoadUtility::RunAfterGameReceivesControl({this, &PickBonusSceneController::PlayMusic});
}

void PickBonusSceneController::PlayMusic() {
  // Music that is already playing is only made loud again, so it does not start from the
  // beginning.
  if (CrossSceneMusicController::CheckForIsPlaying()) {
    CrossSceneMusicController::SetMusicVolume(1);
  } else {
    CrossSceneMusicController::PlayMusic(bonusMusic, true, 1);
  }
}

void PickBonusSceneController::OnTransitionInFlowComplete(IDelayElement& step) {
  SceneControllerBase::OnTransitionInFlowComplete(step);
  EnableButtons(true);
  PlayGhostPrompts(false);
  pickFlowIntroDelay->PerformDelayAction({this, &PickBonusSceneController::StartPrompt});
}

void PickBonusSceneController::HideScene() {
  EnableButtons(false);
  AllowSlam(false);
  pickedGhosts.clear();
  remainingGhosts.clear();
  pickedGhost = previouslyPickedGhost = {};
  latestPickResults.reset();
  awaitsReply = false;
  if (themeMusic) themeMusic->HideScene();
  SceneControllerBase::HideScene();
}

void PickBonusSceneController::StartPrompt(IDelayElement&) {
  if (!pickPending) pickFlowIdleDelay->PerformDelayAction({});
}

void PickBonusSceneController::PlayGhostPrompts(bool playSelectionDelay) {
  if (pickPending) return;
  if (playSelectionDelay) pickFlowIdleDelay->PerformDelayAction({});
  for (const auto& ghost : remainingGhosts) ghost->PlayGhostLoop();
}

void PickBonusSceneController::EnableButtons(bool enable) {
  for (const auto& ghost : ghosts) {
    // Only ghosts still to be picked get their button back, while the collider follows enable for
    // picked ones as well.
    ghost->SetEnabled(enable && std::ranges::count(remainingGhosts, ghost) > 0, enable);
  }
}

SceneObject* PickBonusSceneController::WhatToTouch() const {
  if (awaitsReply) return nullptr;
  for (const auto& ghost : remainingGhosts) {
    if (ghost->button && ghost->button->Running()) return &ghost->button->Owner();
  }
  return nullptr;
}

void PickBonusSceneController::TellPreviousPicks(const std::vector<Ref<Ghost>>& picks) {
  if (previousGhostPickedController) previousGhostPickedController->UpdatePreviouslyPickedGhost(picks);
}

// Picks

void PickBonusSceneController::ButtonPressed(Ghost&) {
  EnableButtons(false);
  pickPending = true;
  pickFlowIdleDelay->InterruptReset(true);
  // pickedGhosts is filled only in ButtonPressCompleted, so it is still empty on a first press. It
  // is empty again after that pick has been taken back, and the cleanup then runs once more.
  if (pickedGhosts.empty()) introCleanupDelay->PerformDelayAction({});
}

void PickBonusSceneController::ButtonPressCompleted(Ghost& ghost) {
  previouslyPickedGhost = pickedGhost;
  // This comes before the push, so the list holds the earlier picks without the present one.
  if (previouslyPickedGhost) TellPreviousPicks(pickedGhosts);
  pickedGhosts.push_back(&ghost);
  SendPick(&ghost);
  ghostSelectionCleanupDelay->PerformDelayAction({});
}

void PickBonusSceneController::SendPick(const Ref<Ghost>& ghost) {
  pickPending = awaitsReply = true;
  pickedGhost = ghost;
  std::erase(remainingGhosts, ghost);
  ghost->UpdateGhostToDeactivate(previouslyPickedGhost);
  EnableButtons(false);
  // Cleared before sending, so that an empty value in AllDataForwarded means this pick got no
  // result, and an older one cannot pass for it.
  latestPickResults.reset();
  PowerHitFlows::SendPick(ghost->Name(), {});
}

void PickBonusSceneController::ProcessError(const INetworkData& error) {
  if (awaitsReply && Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) TakeBackPick();
}

void PickBonusSceneController::TakeBackPick() {
  std::erase(pickedGhosts, pickedGhost);
  remainingGhosts.push_back(pickedGhost);
  // The pick before becomes the current one again. With A shown and B refused, pickedGhost goes
  // from B to A and previouslyPickedGhost becomes empty.
  pickedGhost = std::exchange(previouslyPickedGhost, {});
  pickPending = awaitsReply = false;
  EnableButtons(true);
  PlayGhostPrompts(true);
}

// Replies

void PickBonusSceneController::PickInfoReceived(const PickInfo& info) {
  latestPickResults = info;
  // During a pick the ghost is known already. Only when none is, as for a returning player, the
  // last name in the list decides.
  if (pickedGhost || info.currentGhostPicks.empty()) return;
  const auto last =
      std::ranges::find_if(ghosts, [&](const auto& ghost) { return ghost->Name() == info.currentGhostPicks.back(); });
  if (last != ghosts.end()) pickedGhost = *last;
}

void PickBonusSceneController::AllDataForwarded(const std::string& command) {
  // awaitsReply drops as soon as a result is shown, so spin data forwarded again does not show it
  // twice.
  if (Integration::IsSpin(command) && Owner().ActiveInScene() && pickedGhost && awaitsReply) {
    latestPickResults ? ShowPickResults() : TakeBackPick();
  }
  SceneControllerBase::AllDataForwarded(command);
}

void PickBonusSceneController::ShowPickResults() {
  awaitsReply = false;
  if (latestPickResults->finalPick) {
    pickPending = true;
    const DelayCallback complete(this, &PickBonusSceneController::PresentationComplete);
    // The picked ghost has left remainingGhosts by now, so an empty list means that it was the
    // last one of all.
    return remainingGhosts.empty() ? pickedGhost->LosingGhostNotPicked(complete)
                                   : pickedGhost->LosingGhostReceived(complete);
  }
  // The earlier win may still be on show, as the buttons come back on a delay of their own.
  // pickPending is still set from SendPick, so if that win ends here, WinningGhostPickComplete
  // neither closes the slam nor prompts.
  if (previouslyPickedGhost) previouslyPickedGhost->SlamWinningGhostInProgress();
  pickedGhost->SetWin(latestPickResults->pickValue);
  AllowSlam(true);
  // Of three ghosts, the first win leaves two and the player goes on; the second leaves one, so
  // the buttons stay shut and TopAwardGhostPicked follows the win.
  pickPending = remainingGhosts.size() == 1;
  if (pickPending) {
    return pickedGhost->WinningGhostReceived({this, &PickBonusSceneController::TopAwardGhostPicked});
  }
  delayToReEnableButtonsDelay->PerformDelayAction({this, [this](IDelayElement&) { EnableButtons(!pickPending); }});
  pickedGhost->WinningGhostReceived({this, &PickBonusSceneController::WinningGhostPickComplete});
}

void PickBonusSceneController::WinningGhostPickComplete(IDelayElement&) {
  individualPickComplete();
  // The player has pressed the next ghost while this win was shown, so prompts and slam are left
  // to that pick.
  if (pickPending) return;
  AllowSlam(false);
  PlayGhostPrompts(true);
}

void PickBonusSceneController::TopAwardGhostPicked(IDelayElement&) {
  AllowSlam(false);
  EnableButtons(false);
  pickFlowIdleDelay->InterruptReset(true);
  if (remainingGhosts.empty()) return;
  previouslyPickedGhost = pickedGhost;
  SendPick(remainingGhosts.front());
}

// The player is in a hurry

void PickBonusSceneController::AllowSlam(bool allow) {
  if (!slamInputDetector) return;
  if (allow) slamInputDetector->Initialize();
  slamInputDetector->Enable(allow);
  if (!allow) slamInputDetector->Cleanup();
}

void PickBonusSceneController::SlamInputReceived() {
  AllowSlam(false);
  // The braces copy both references, so a callback that changes pickedGhost during the loop does
  // not alter who is slammed. A ghost with no win on show ignores the call.
  for (const Ref<Ghost>& ghost : {previouslyPickedGhost, pickedGhost}) {
    if (ghost) ghost->SlamWinningGhostInProgress();
  }
}

// The player comes back

void PickBonusSceneController::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                                    const INetworkData&) {
  if (featureName != FEATURE_NAME) return;
  EnableButtons(false);
  pickedGhosts.clear();
  remainingGhosts.clear();
  for (const auto& ghost : ghosts) {
    const bool isPicked =
        latestPickResults && std::ranges::count(latestPickResults->currentGhostPicks, ghost->Name()) > 0;
    (isPicked ? pickedGhosts : remainingGhosts).push_back(ghost);
    // With ghosts A, B and C, picks B and A, and pickName A, this hides B, keeps A in sight and
    // leaves only C to be picked.
    if (isPicked && ghost->Name() != latestPickResults->pickName) ghost->Show(false);
  }
  TellPreviousPicks(pickedGhosts);
  if (welMarrowVolcanoValueController) welMarrowVolcanoValueController->InitializeVolcanoTextData();
  powerHitDelay->PerformDelayAction({});
  powerHitDelay->InterruptReset(true);
}

void PickBonusSceneController::OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData&,
                                                             const INetworkData&) {
  if (featureName != FEATURE_NAME) return;
  powerHitControlDelay->PerformDelayAction({});
  Integration::CabinetInterface::ICabinetManager::Instance()->DisableDash();
  Integration::ICasinoManager::Instance()->EnableCasinoHud(false, false);
  PlayMusic();
  // The last pick is known, so its result is shown again, and ShowPickResults decides when the
  // buttons come back, if at all.
  if (pickedGhost && latestPickResults) return ShowPickResults();
  EnableButtons(true);
  PlayGhostPrompts(true);
}

}  // namespace Games::WelMarrow
