/*
 * Runs the flows behind a covering animation and reports two moments: when the scenes may be
 * swapped and when all is over. The base class keeps both handlers and the loaded audio; the
 * subclasses decide when each handler is called, with a timer inside one flow or between two
 * flows.
 */
#include "TransitionElement.h"

#include "games/core/media/GameLayerAudio.h"

namespace Games::Shared {

static const Registered<SingleFlowTransitionElement> registeredSingleFlowTransitionElement;
static const Registered<MultiFlowTransitionElement> registeredMultiFlowTransitionElement;

void TransitionElementBase::Describe(Fields& fields) {
  fields(NAMED(fromScene, toScene, fromSceneSwapTime, toSceneSwapTime, content, audioToPreLoad));
}

void TransitionElementBase::Preload() {
  // Clips that are still loaded are not loaded again; Cleanup empties the list and so allows the
  // next load.
  if (!loadedClips.empty()) return;
  for (const Ref<AudioClip>& clip : audioToPreLoad) {
    if (clip) loadedClips.push_back(GameLayerAudio::Grouping().LoadAudioClip(clip));
  }
}

void TransitionElementBase::Cleanup() {
  for (const int id : std::exchange(loadedClips, {})) GameLayerAudio::Grouping().UnloadAudioClip(id);
}

void TransitionElementBase::Perform(const Event<>& sceneSwapReady, const Event<>& transitionComplete) {
  // Both handlers are stored before the flow starts, since it may finish within the call.
  sceneSwapHandler.Add(sceneSwapReady);
  transitionCompleteHandler.Add(transitionComplete);
  Perform();
}

// One flow

void SingleFlowTransitionElement::Describe(Fields& fields) {
  TransitionElementBase::Describe(fields);
  fields(NAMED(transitionDelay, timeBeforeSceneSwap));
}

void SingleFlowTransitionElement::Perform() {
  sceneSwapOccured = false;
  transitionDelay->PerformDelayAction({this, &SingleFlowTransitionElement::TransitionDelayFinished});
  // If the flow ended at once, TransitionDelayFinished has already reported the swap and no timer
  // is needed.
  if (!sceneSwapOccured) StartRoutine(SwapScenes());
}

Routine SingleFlowTransitionElement::SwapScenes() {
  if (timeBeforeSceneSwap > 0) co_await Seconds(timeBeforeSceneSwap);
  sceneSwapOccured = true;
  InvokeSceneSwapReady();
}

void SingleFlowTransitionElement::TransitionDelayFinished(IDelayElement&) {
  // The swap is always reported before the end. With timeBeforeSceneSwap at 2, a flow of 3 seconds
  // swaps at 2, while one of 1.5 seconds swaps at 1.5 and stops the timer, which would otherwise
  // report it again.
  if (!std::exchange(sceneSwapOccured, true)) {
    StopRoutines();
    InvokeSceneSwapReady();
  }
  InvokeTransitionComplete();
}

// Two flows

void MultiFlowTransitionElement::Describe(Fields& fields) {
  TransitionElementBase::Describe(fields);
  fields(NAMED(preSceneSwapDelay, postSceneSwapDelay));
}

void MultiFlowTransitionElement::Perform() {
  preSceneSwapDelay->PerformDelayAction({this, &MultiFlowTransitionElement::PreSceneSwapDelayFinished});
}

void MultiFlowTransitionElement::PreSceneSwapDelayFinished(IDelayElement&) {
  // The swap is reported before the second flow starts, so that this flow plays after the handler
  // has been called.
  InvokeSceneSwapReady();
  postSceneSwapDelay->PerformDelayAction({this, &MultiFlowTransitionElement::PostSceneSwapDelayFinished});
}

}  // namespace Games::Shared
