/*
 * Three steps for the time after a spin: one answers to wins, one switches the casino's bar, one
 * turns objects on or off by the credits won. The first and the last listen to a forwarder from
 * OnStarted on and only store what it sends, so the data has to come before Perform uses it. Each
 * Perform acts at once and calls Finish without waiting for a clip it has started.
 */
#include "WinSteps.h"

#include "games/core/TellEach.h"
#include "games/core/data/generic/NumberOf.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::JorvaneProg {

static const Registered<JorvaneProgDelayedAnyWinAnimation> registeredJorvaneProgDelayedAnyWinAnimation{
    "Assets.Games.JorvaneProg.Shared.Scripts.JorvaneProgDelayedAnyWinAnimation"};
static const Registered<JorvaneProgDelayedEnableHud> registeredJorvaneProgDelayedEnableHud{
    "Games.JorvaneProg.BaseGame.Scripts.JorvaneProgDelayedEnableHud"};
static const Registered<DelayedGameObjectSetActiveIfCreditsWon> registeredDelayedGameObjectSetActiveIfCreditsWon{
    "Games.JorvaneProg.BaseGame.Scripts.DelayedGameObjectSetActiveIfCreditsWon"};

// Any win

void JorvaneProgDelayedAnyWinAnimation::Describe(Fields& fields) {
  fields(
      NAMED(animationComponent, animationClip, otherElementsToCleanupOnDelay, animatedObjectsToTurnOff, winsForwarder));
}

void JorvaneProgDelayedAnyWinAnimation::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &JorvaneProgDelayedAnyWinAnimation::ForwardWinsHandler);
}

void JorvaneProgDelayedAnyWinAnimation::Perform() {
  // The stored wins are emptied as they are tested, so one list plays the clip once. A second
  // Perform without new wins goes straight to Finish.
  if (!std::exchange(currentWins, {}).empty()) {
    TellEach(otherElementsToCleanupOnDelay, "Cleanup", [](Shared::ICleanup& element) { element.Cleanup(); });
    if (animationComponent && animationClip) animationComponent->Play(animationClip->name);
  }
  Finish();
}

void JorvaneProgDelayedAnyWinAnimation::Cleanup() {
  if (animationComponent && animationClip) animationComponent->Pose(animationClip->name, 0);
  for (const auto& object : animatedObjectsToTurnOff) {
    if (object) object->SetActive(false);
  }
}

// The bar

void JorvaneProgDelayedEnableHud::Perform() {
  Integration::ICasinoManager::Instance()->EnableCasinoHud(enableHud, false);
  Finish();
}

// Coins or none

void DelayedGameObjectSetActiveIfCreditsWon::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, winDataPieceName, targetSceneObjects, enableGameObjects));
}

void DelayedGameObjectSetActiveIfCreditsWon::OnStarted() {
  if (!winsForwarder) return;
  winsForwarder->onDataReceived.Add(this, &DelayedGameObjectSetActiveIfCreditsWon::DataReceivedHandler);
}

void DelayedGameObjectSetActiveIfCreditsWon::DataReceivedHandler(const Shared::ForwarderData& data) {
  // A piece that yields no number counts as 0, and so does a fraction of a credit.
  creditsWon = Shared::NumberOf(data[winDataPieceName]).value_or(0) >= 1;
}

void DelayedGameObjectSetActiveIfCreditsWon::Perform() {
  for (const auto& object : targetSceneObjects) {
    // With enableGameObjects false the objects show after a spin without credits. Both outcomes
    // are set, so nothing is left over from the spin before.
    if (object) object->SetActive(enableGameObjects == creditsWon);
  }
  Finish();
}

}  // namespace Games::JorvaneProg
