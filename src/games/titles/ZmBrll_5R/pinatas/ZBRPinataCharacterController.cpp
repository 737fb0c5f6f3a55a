/*
 * Plays the guests' animations as a small state machine. One step runs in currentDelay while one
 * more waits in queuedDelay, and CheckNextState moves the waiting one up and fills its place with
 * the idle loop. The play methods for hits and watching only change what waits, so the running
 * step can end first, whereas a slam cuts it short. A single queuedCallback serves whoever asked
 * last.
 */
#include "ZBRPinataCharacterController.h"

#include "platform/Log.h"

namespace Games::ZmBrll_5R {

using enum ZBRPinataCharacterController::CharacterState;

static const Registered<PinataCharacter> registeredPinataCharacter;
static const Registered<ZBRPinataCharacterController> registeredZBRPinataCharacterController;

void PinataCharacter::Describe(Fields& fields) {
  fields(NAMED(activeCondition, skeleton, loopAnimation, selectAnimation, stillAnimation, stillDimAnimation,
               celebrateAnimation, watchStartAnimation, watchSlamAnimation, watchEndAnimation, hitAnimations,
               walkOffAnimations));
}

// The steps are interrupted before the track is cleared, so that none of them leaves its pose on
// the skeleton.
void PinataCharacter::ResetAll() {
  if (skeleton) skeleton->Owner().SetActive(true);
  if (activeCondition) activeCondition->SetPasses(false);
  for (const auto* step :
       {&loopAnimation, &selectAnimation, &celebrateAnimation, &watchStartAnimation, &watchEndAnimation}) {
    (*step)->InterruptReset(false);
  }
  for (const auto* steps : {&hitAnimations, &walkOffAnimations}) {
    for (const DelayObject& step : *steps) step->InterruptReset(false);
  }
  if (skeleton) skeleton->ClearTrack(0);
}

// The choice

Ref<PinataCharacter> ZBRPinataCharacterController::CurrentActiveCharacter() const {
  const auto index = static_cast<size_t>(activeCharacterIndex);
  // The sign is tested first, because -1 turns into a huge number when cast to size_t.
  return activeCharacterIndex >= 0 && index < characters.size() ? characters[index] : nullptr;
}

// With three guests and index 1, guest 1 stands still and guests 0 and 2 are dimmed. The state
// remains CharacterPickIdling here, so BegAgain would go on if its routines weren't stopped.
void ZBRPinataCharacterController::SetPickedCharacter(int index) {
  activeCharacterIndex = index;
  StopRoutines();  // nobody begs any more
  for (size_t i = 0; i < characters.size(); ++i) {
    const Ref<PinataCharacter> character = characters[i];
    if (!character) continue;
    const bool isPicked = static_cast<int>(i) == index;
    if (character->activeCondition) character->activeCondition->SetPasses(isPicked);
    character->selectAnimation->InterruptReset(false);
    (isPicked ? character->stillAnimation : character->stillDimAnimation)->PerformDelayAction({});
  }
}

void ZBRPinataCharacterController::Perform() {
  StartCharacterPickLoop();
  // The step is over at once, while the guests go on begging in their own loop.
  Finish();
}

void ZBRPinataCharacterController::StartCharacterPickLoop() {
  StopRoutines();
  currentState = CharacterPickIdling;
  for (const auto& character : characters) {
    if (character) Beg(character);
  }
}

void ZBRPinataCharacterController::Beg(const Ref<PinataCharacter>& character) {
  character->selectAnimation->PerformDelayAction(
      {this, [this, character](IDelayElement&) { Component::StartRoutine(BegAgain(character)); }});
}

// The frame in between keeps a select animation that takes no time from calling itself endlessly.
Routine ZBRPinataCharacterController::BegAgain(Ref<PinataCharacter> character) {
  co_await NextFrame();
  if (character && currentState == CharacterPickIdling) Beg(character);
}

void ZBRPinataCharacterController::PlayCharacterPicked(const Event<>& callback) {
  const auto character = CurrentActiveCharacter();
  queuedCallback = callback;
  if (!character) return CheckNextState(false);
  // Begging doesn't run through currentDelay, so the celebration is put in place directly instead
  // of being queued. Idling is queued behind it.
  currentState = CharacterPicked;
  currentDelay = character->celebrateAnimation;
  SetNextStatePinataIdle(false);
  StopRoutines();
  for (const auto& each : characters) {
    if (each) each->selectAnimation->InterruptReset(false);
  }
  for (const DelayObject& walkOff : character->walkOffAnimations) walkOff->PerformDelayAction({});
  // Set before the step starts, since StepComplete compares against it and may be called right
  // away.
  startedAt = Clock::Now();
  currentDelay->PerformDelayAction({this, &ZBRPinataCharacterController::StepComplete});
}

// One after another

void ZBRPinataCharacterController::Queue(CharacterState state, const DelayObject& delay) {
  queuedState = state;
  queuedDelay = delay;
}

void ZBRPinataCharacterController::SetNextStatePinataIdle(bool start) {
  if (const auto character = CurrentActiveCharacter()) Queue(PinataPickIdling, character->loopAnimation);
  if (start) CheckNextState(false);
}

void ZBRPinataCharacterController::PlayHit(int pinataIndex, const Event<>& callback) {
  queuedCallback = callback;
  const auto character = CurrentActiveCharacter();
  if (!character) return CheckNextState(false);
  const auto& hits = character->hitAnimations;
  // Indexes beyond the list wrap around: with three hit animations, piñata 4 uses number 1.
  // Without any, the loop stands in under the state Hitting, so the callback still comes.
  Queue(Hitting, hits.empty() ? character->loopAnimation : hits[static_cast<size_t>(pinataIndex) % hits.size()]);
}

void ZBRPinataCharacterController::PlayWatchStart(const Event<>& callback) {
  queuedCallback = callback;
  const auto character = CurrentActiveCharacter();
  if (!character) return CheckNextState(false);
  Queue(Watching, character->watchStartAnimation);
}

void ZBRPinataCharacterController::PlayWatchEnd() {
  if (const auto character = CurrentActiveCharacter()) Queue(WatchEnding, character->watchEndAnimation);
  // A watching guest doesn't move on when its step ends, so the change has to be made here.
  CheckNextState(false);
}

void ZBRPinataCharacterController::SlamWatchStart() {
  queuedCallback = {};
  if (const auto character = CurrentActiveCharacter()) Queue(Watching, character->watchSlamAnimation);
  CheckNextState(true);
}

void ZBRPinataCharacterController::SlamHit() {
  // This also replaces a hit that is still waiting. Only a hit already under way has to be cut
  // short.
  SetNextStatePinataIdle(false);
  queuedCallback = {};  // the prize is shown already
  if (currentState == Hitting) CheckNextState(true);
}

void ZBRPinataCharacterController::SlamCharacterPicked() {
  if (const auto character = CurrentActiveCharacter()) {
    // The walk-offs run beside currentDelay, so CheckNextState wouldn't stop them.
    for (const DelayObject& walkOff : character->walkOffAnimations) walkOff->InterruptReset(false);
  }
  CheckNextState(true);
}

// Whoever waits for a guest that isn't there goes on without.
void ZBRPinataCharacterController::CheckNextState(bool slammed) {
  // A pending GoOnInTheNextFrame would otherwise move the queue on a second time.
  StopRoutines();
  // With false the step doesn't report that it has finished, which would lead back here through
  // StepComplete.
  if (currentDelay) currentDelay->InterruptReset(false);
  const auto character = CurrentActiveCharacter();
  if (!character) {
    Platform::Log::Error("ERROR - Missing CurrentActiveCharacter");
    return slammed ? void(queuedCallback.Take()) : PlayCallback();
  }
  if (slammed) {
    queuedCallback = {};
    if (character->skeleton) character->skeleton->ClearTrack(0);
  }
  // Taken before the states change, because the test needs the old ones. A celebration calls back
  // when it ends, a hit as it begins. For a guest that goes from idling to watching neither holds,
  // and the callback stays until StepComplete.
  const Event<> callback =
      currentState == CharacterPicked || queuedState == Hitting ? queuedCallback.Take() : Event<>();
  currentState = queuedState;
  currentDelay = queuedDelay;
  // Refilling the queue makes a hit play once and then give way to the loop, which repeats itself
  // until something else is queued.
  SetNextStatePinataIdle(false);
  startedAt = Clock::Now();
  if (currentDelay) {
    currentDelay->PerformDelayAction({this, &ZBRPinataCharacterController::StepComplete});
  } else {
    Platform::Log::Error("ERROR - Missing currentDelay");
  }
  // Called last, because the callback may queue the next action, and the idle loop set above would
  // overwrite that.
  callback();
}

// A guest that has watched stays as it sits. Steps that take no time would go on for ever.
void ZBRPinataCharacterController::StepComplete(IDelayElement&) {
  if (currentState == Watching) return PlayCallback();
  // A step begun at 10.0 that ends at 10.4 moves on directly. One that also ends at 10.0 waits for
  // the next frame.
  if (Clock::Now() > startedAt) return CheckNextState(false);
  Component::StartRoutine(GoOnInTheNextFrame());
}

Routine ZBRPinataCharacterController::GoOnInTheNextFrame() {
  co_await NextFrame();
  CheckNextState(false);
}

void ZBRPinataCharacterController::Cleanup() {
  StopRoutines();
  activeCharacterIndex = -1;
  currentState = queuedState = PinataPickIdling;
  currentDelay = queuedDelay = {};
  queuedCallback = {};
  for (const auto& character : characters) {
    if (character) character->ResetAll();
  }
}

}  // namespace Games::ZmBrll_5R
