/*
 * Leads a zapped spin from the server's word to the landing of the reels. The parameters arrive
 * while the reels spin, the reels are held, and each step starts the next through its callback,
 * until the ghost's end releases them. Callbacks check that the reels still spin, because the
 * player may stop them at any stage; AllReelsStopped then interrupts whatever is left. The
 * condition at the end follows the start event and turns it into something others can ask for.
 */
#include "SplenVarController.h"

namespace Games::WelMarrow {

static const Registered<SplenVarController> registeredSplenVarController;
static const Registered<SplenVarBonusActiveCondition> registeredSplenVarBonusActiveCondition;

void SplenVarController::Describe(Fields& fields) {
  fields(NAMED(splenVarDataForwarder, reelController, animationController, delayTimeToStartFeature));
  fields("preIntroMono, introMono, postIntroMono, multiplierControllerMono", preIntro, intro, postIntro, multiplier);
  fields("postMultiplierMono, onBonusCompleteMono, powerHitMono", postMultiplier, onBonusComplete, powerHit);
}

void SplenVarController::OnCreated() {
  if (!splenVarDataForwarder) return;
  splenVarDataForwarder->SplenVarParametersReceivedEvent.Add(this, &SplenVarController::SplenVarParametersReceived);
}

void SplenVarController::OnStarted() {
  reelController->ReelContainer()->AllReelsStopped.Add(this, &SplenVarController::AllReelsStopped);
}

void SplenVarController::HoldReels(bool hold) {
  reelController->SpinForever(hold);
  reelController->PreventIndividualReelSlam(hold);
}

bool SplenVarController::ReelsStillSpin() {
  if (reelController->IsSpinning()) return true;
  onBonusComplete->PerformDelayAction({});
  return false;
}

void SplenVarController::SplenVarParametersReceived(const ISplenVarParameters& parameters) {
  // Kept even when the reels no longer spin, because AllReelsStopped and OnPowerHitGameLoaded go
  // by it later.
  splenVarTriggered = parameters.SplenVarTriggered;
  if (!splenVarTriggered || !reelController->IsSpinning()) return;
  HoldReels(true);
  // The timer has to start before the pre-intro, whose end stops it. With a delay of 2 seconds, a
  // pre-intro of 1 second announces the start once, at 1; one of 3 seconds announces it at 2 and
  // again at 3, and SetSplenVarActive ignores the repeated value.
  StartRoutine(StartPresentationLater());
  preIntro->PerformDelayAction({this, &SplenVarController::OnPreIntroFinished});
}

Routine SplenVarController::StartPresentationLater() {
  co_await Seconds(delayTimeToStartFeature);
  InvokeStartPresentation();
}

void SplenVarController::OnPreIntroFinished(IDelayElement&) {
  if (!ReelsStillSpin()) return;
  StopRoutines();
  InvokeStartPresentation();
  intro->PerformDelayAction({this, &SplenVarController::OnIntroFinished});
}

void SplenVarController::OnIntroFinished(IDelayElement&) {
  if (!ReelsStillSpin()) return;
  postIntro->PerformDelayAction({});
  if (animationController) {
    animationController->PerformDelayAction({this, &SplenVarController::OnGhostAnimationsFinished});
  }
  multiplier->PerformDelayAction({this, &SplenVarController::OnMultiplierFinished});
}

void SplenVarController::OnMultiplierFinished(IDelayElement& step) {
  // Without a ghost there is no zap to wait for, so the reels are released as soon as the counting
  // is over.
  if (!animationController) return OnGhostAnimationsFinished(step);
  if (!reelController->IsSpinning()) return animationController->InterruptReset(true);
  postMultiplier->PerformDelayAction({});
  animationController->PlayZap();
}

void SplenVarController::OnGhostAnimationsFinished(IDelayElement&) {
  HoldReels(false);
  onBonusComplete->PerformDelayAction({});
}

// Whatever still goes on shows how it ends.
void SplenVarController::AllReelsStopped() {
  if (!splenVarTriggered) return;
  StopRoutines();
  HoldReels(false);
  for (const DelayObject& each : {preIntro, intro, postIntro, postMultiplier}) each->InterruptReset(true);
  if (animationController) animationController->InterruptReset(true);
  multiplier->InterruptReset(true);
}

void SplenVarController::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                              const INetworkData&) {
  const bool isHere = featureName == "BaseGame" || featureName == "Base";
  if (!splenVarTriggered || !isHere) return;
  // Started and interrupted in the same call, so the step isn't left to run its time.
  powerHit->PerformDelayAction({});
  powerHit->InterruptReset(true);
}

// Whether it goes on

void SplenVarBonusActiveCondition::OnCreated() {
  if (!splenVarController) return;
  splenVarController->splenVarStartPresentationEvent.Add(this, &SplenVarBonusActiveCondition::SetSplenVarActive);
}

void SplenVarBonusActiveCondition::SetSplenVarActive(bool value) {
  if (std::exchange(splenVarActive, value) != value) ConditionChangedEvent(Passes());
}

void SplenVarBonusActiveCondition::SetSplenVarEnded(bool value) {
  // Cleared first, so that taking back the end doesn't make the condition pass again. Active and
  // not ended passes; ending sets active to false and ended to true; Cleanup sets ended to false
  // and it still fails, until the next start event sets active.
  if (value) splenVarActive = false;
  if (std::exchange(splenVarEnded, value) != value) ConditionChangedEvent(Passes());
}

void SplenVarBonusActiveCondition::PerformDelayAction(const DelayCallback& delayFinished) {
  InterruptReset(false);
  delayFinished(*this);
}

void SplenVarBonusActiveCondition::InterruptReset(bool) { SetSplenVarEnded(true); }

}  // namespace Games::WelMarrow
