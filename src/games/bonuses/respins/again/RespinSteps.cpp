/*
 * Steps that play a respin around the turning reels. Intro, loop and outro each hand their
 * elements to a delay controller and finish when it reports back. The intro, or a reposition that
 * is activated, calls CheckForRespinTriggered; loop, outro and symbol animations rely on that
 * having happened.
 */
#include "RespinSteps.h"

namespace Games::Shared {

static const Registered<RespinIntroController> registeredRespinIntroController{
    "Games._Cascarel_ReSpin.Control.RespinIntroController"};
static const Registered<RespinLoopController> registeredRespinLoopController{
    "Games._Cascarel_ReSpin.Control.RespinLoopController"};
static const Registered<RespinOutroController> registeredRespinOutroController{
    "Games._Cascarel_ReSpin.Control.RespinOutroController"};
static const Registered<RespinSymbolRepositionComponent> registeredRespinSymbolRepositionComponent{
    "Games._Cascarel_ReSpin.Control.RespinSymbolRepositionComponent"};
static const Registered<DelayedSymbolRespinAnimation> registeredDelayedSymbolRespinAnimation{
    "Games._Cascarel_ReSpin.Control.DelayedSymbolRespinAnimation"};
static const Registered<SlammableCleanupElement> registeredSlammableCleanupElement{
    "Games._Cascarel_ReSpin.Control.SlammableCleanupElement"};

void RespinDelayComponent::Perform() {
  // The controller is kept from one run to the next, so old elements would play again beside the
  // new ones.
  dynamicDelayController->ClearDelayElements();
  // Asked once in each run, because in the intro the question itself starts or ends the respin.
  if (IsWanted()) {
    for (const DelayObject& element : Elements()) dynamicDelayController->AddDelayElement(element, false);
  }
  // Runs even when nothing was added, as Finish is called only from this callback.
  dynamicDelayController->PerformDelayAction({this, &RespinDelayComponent::RespinDelayFinished});
}

void RespinDelayComponent::Rest() {
  if (dynamicDelayController->SequenceRunning()) dynamicDelayController->InterruptReset(false);
}

void RespinIntroController::Describe(Fields& fields) {
  RespinDelayComponent::Describe(fields);
  fields(NAMED(respinSymbolIntroController, respinReelBezelIntroController, respinIntroSound));
}

void RespinLoopController::Describe(Fields& fields) {
  RespinDelayComponent::Describe(fields);
  fields(NAMED(respinIntroSoundCleanup, respinSymbolLoopAnimation, respinBezelLoopAnimation, respinSpinSound));
}

void RespinOutroController::Describe(Fields& fields) {
  RespinDelayComponent::Describe(fields);
  fields(NAMED(respinReelBezelOutroController, respinSymbolOutroController));
}

void RespinSymbolRepositionComponent::Perform() {
  // Without activateReposition the check is not made, so moving the symbols back leaves a played
  // respin as it is. The step does not wait for the clips in either case.
  if (activateReposition && respinController->CheckForRespinTriggered()) {
    respinController->PlayRespinSymbolReposition();
  } else {
    respinController->ResetRespinSymbolReposition();
  }
  Finish();
}

void DelayedSymbolRespinAnimation::Perform() {
  if (!animationClip) return Finish();
  StartRoutine(PlayAnimation());
}

Routine DelayedSymbolRespinAnimation::PlayAnimation() {
  respinController->PlayRespinAnimation(animationClip->name);
  // A clip of 1.5 seconds holds the step that long, even if no respin is played; one that loops
  // lets it finish at once.
  if (!animationClip->loops) co_await Seconds(animationClip->length);
  Finish();
}

void DelayedSymbolRespinAnimation::Rest() {
  // Stopped first, so that a waiting routine cannot finish the step later. A looping clip runs on
  // until Cleanup.
  StopRoutines();
  if (animationClip && !animationClip->loops) respinController->StopRespinAnimation(animationClip->name);
}

void DelayedSymbolRespinAnimation::Cleanup() {
  StopRoutines();
  if (animationClip) respinController->StopRespinAnimation(animationClip->name);
}

void SlammableCleanupElement::InterruptReset(bool callDelayFinished) {
  // Comes before the base class handles the interruption. A looping symbol animation among the
  // targets is stopped here.
  for (const auto& target : targetObjects) {
    if (target) target->Cleanup();
  }
  CleanupElement::InterruptReset(callDelayFinished);
}

}  // namespace Games::Shared
