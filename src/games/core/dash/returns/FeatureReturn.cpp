/*
 * Finds the moment when the player is back from a feature, and counts the win then. Await marks
 * the wait, and the popup, scene and control handlers repeat Check until it passes and raises
 * PlayerIsBack. PerformDelayAction is a separate entry that starts the count; with auto-play on,
 * the dash stays off until GiveDashBack.
 */
#include "FeatureReturn.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/dash/cabinet/DashSwitch.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static constexpr float autoPlaySpinDelay = 0.4f;  // seconds

static bool AutoPlayEnabled() { return ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled; }

// Being back

void FeatureReturn::OnStarted() {
  const auto casino = ICasinoManager::Instance();
  casino->PopupOpenedEvent.Add(this, &FeatureReturn::PopupOpenedHandler);
  casino->PopupQueueFinishedEvent.Add(this, &FeatureReturn::PopupQueueFinishedHandler);
  if (const auto game = GameController::Instance()) {
    game->OnSceneControlChanged.Add(this, &FeatureReturn::SceneControlChangedHandler);
    game->TakingControl.Add(this, &FeatureReturn::TakingControlHandler);
  }
}

void FeatureReturn::Await() {
  isAwaited = true;
  Check();
}

void FeatureReturn::Check() {
  const auto game = GameController::Instance();
  if (!isAwaited || popupDisplaying) return;
  if (!GameLoadUtility::GameHasControl() || !game || !game->SceneHasControl()) return;
  // What may lead out of the game has waited for the end of the feature.
  const auto casino = ICasinoManager::Instance();
  // isAwaited stays set, so the end of the popup queue brings Check back here.
  if (casino->PopupQueued()) return casino->AllowPopups(true, false);
  // Cleared before the event, so that a handler which causes another Check can't raise it twice.
  isAwaited = false;
  ICabinetManager::Instance()->SetGameControlledAutoPlay(std::nullopt, false);
  PlayerIsBack();
}

void FeatureReturn::PopupQueueFinishedHandler() {
  popupDisplaying = false;
  Check();
}

void FeatureReturn::SceneControlChangedHandler(bool hasControl) {
  if (hasControl) Check();
}

void FeatureReturn::TakingControlHandler(const std::string&, bool initialLoad) {
  if (!initialLoad) Check();
}

// Counting

void FeatureReturn::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  if (AutoPlayEnabled()) {
    SwitchDash(false);
    TakeDashButtonControl();
    StartRollup();
  } else {
    // Without auto-play the count is started but not waited for.
    ICabinetManager::Instance()->PlayWinRollupAnimation();
    InterruptReset(true);
  }
}

void FeatureReturn::OnRollupComplete(bool interrupted) {
  // Asked again, as auto-play may have ended during the count; the pause is only for a spin that
  // follows by itself.
  if (interrupted || !AutoPlayEnabled()) return GiveDashBack();
  StartRoutine(SpinOn());
}

Routine FeatureReturn::SpinOn() {
  co_await Seconds(autoPlaySpinDelay);
  GiveDashBack();
}

// The win counts on.
void FeatureReturn::OnSpinButtonPressed() {
  // Has to come first: switching the dash on with auto-play still running would spin again.
  ICabinetManager::Instance()->StopAutoPlay();
  GiveDashBack();
}

void FeatureReturn::GiveDashBack() {
  ReleaseDashButtonControl();
  SwitchDash(true);
  InterruptReset(true);
}

}  // namespace Games::Shared
