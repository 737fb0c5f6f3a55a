/*
 * Adapts shared parts to the minigames: a timer that starts automatic play, an idle controller
 * without a condition, a sound that may outlast its scene, reels with listed stops, and a test for
 * the way home. They share no state with one another. Each one changes a single decision and
 * leaves the rest to its base class.
 */
#include "MinigameScene.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::JorvaneProg {

using Integration::CabinetInterface::DashButtonType;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<JorvaneProgMinigameAutospinner> registeredJorvaneProgMinigameAutospinner{
    "Games.JorvaneProg.Shared.Scripts.JorvaneProgMinigameAutospinner"};
static const Registered<JorvaneProgMinigameIdleController> registeredJorvaneProgMinigameIdleController{
    "Games.JorvaneProg.Shared.Scripts.JorvaneProgMinigameIdleController"};
static const Registered<MultiSceneDelayedAudio> registeredMultiSceneDelayedAudio{
    "Games.JorvaneProg.Shared.Scripts.MultiSceneDelayedAudio"};
static const Registered<JorvaneProgFreeGamesReelController> registeredJorvaneProgFreeGamesReelController{
    "Assets.Games.JorvaneProg.Shared.Scripts.JorvaneProgFreeGamesReelController"};
static const Registered<JorvaneBonusCompleteDashDataUpdater> registeredJorvaneBonusCompleteDashDataUpdater{
    "Games.JorvaneProg.BaseGame.Scripts.JorvaneBonusCompleteDashDataUpdater"};

// The spins

void JorvaneProgMinigameAutospinner::Perform() {
  // An earlier countdown is dropped first, so that two of them never run side by side and the wait
  // begins anew.
  StopRoutines();
  StartRoutine(SpinLater());
}

Routine JorvaneProgMinigameAutospinner::SpinLater() {
  co_await Seconds(delayBeforeAutoSpin);
  // Rest() stops this routine, so a step that ends before the delay is over does not turn on
  // automatic play.
  ICabinetManager::Instance()->SetGameControlledAutoPlay(true, true);
  Finish();
}

// Gives the first enabled spin button that is a component. Without one the result is null, and
// WaitsForThePlayer() is then false as well.
SceneObject* JorvaneProgMinigameAutospinner::WhatToTouch() const {
  const auto dash = ICabinetManager::Instance()->DashButtons();
  if (!dash) return nullptr;
  for (const auto& button : dash->GetButtons(DashButtonType::Spin)) {
    if (const auto component = button.As<Component>(); component && button->Enabled()) return &component->Owner();
  }
  return nullptr;
}

void JorvaneProgMinigameIdleController::OnCreated() {
  // The condition must be emptied before the base class sets itself up, or the one from the
  // content could still be taken up there.
  condition = {};
  IdleController::OnCreated();
}

// The scene

void MultiSceneDelayedAudio::OnDisabled() {
  InterruptReset(true);
  // A sound that still plays is spared the cleanup, but this object gives up its own hold on the
  // clips in either case.
  if (!IsPlaying()) Cleanup();
  heldClips.ReleaseAll();
}

void JorvaneProgFreeGamesReelController::Describe(Fields& fields) {
  ReelController::Describe(fields);
  fields(NAMED(freeGamesColdStops));
}

void JorvaneProgFreeGamesReelController::ShowColdStops() {
  // OnEnabled() can come before Initialize(). Nothing is set then, and Initialize() calls this
  // again once the reels are there.
  if (!hasBeenInitialized || freeGamesColdStops.empty()) return;
  SetReelStops(freeGamesColdStops);
  CancelSpin();
}

void JorvaneProgFreeGamesReelController::Initialize(std::optional<int> reelHeight,
                                                    const Shared::SymbolNames& reelStrips,
                                                    const Shared::PaylinePatterns& paylinePatterns,
                                                    std::vector<int> coldReelStops) {
  // The base class gets the stops it was handed. The listed ones then replace them, unless the
  // list is empty.
  ReelController::Initialize(reelHeight, reelStrips, paylinePatterns, std::move(coldReelStops));
  ShowColdStops();
}

bool JorvaneBonusCompleteDashDataUpdater::TranisitionToBaseGameComplete() const {
  if (!featureNameDataForwarder) return false;
  const std::string here = featureNameDataForwarder->CurrentLocation(), next = featureNameDataForwarder->NextLocation();
  // Going from a minigame to "Base" counts. Staying in "Base", going on to another minigame or
  // coming from "FlambrelProgressivesBonus" does not.
  return next == "Base" && here != next && here != "FlambrelProgressivesBonus";
}

}  // namespace Games::JorvaneProg
