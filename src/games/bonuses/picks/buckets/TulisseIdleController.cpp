/*
 * Keeps a dancer moving while a choice is open, by playing one move after another and pointing at
 * the goal after a drawn number of them. The loop can be stopped softly, which lets the current
 * move end first, or slammed, which cuts it off. Both normally end in FinishIdleSequence, which
 * resets the loop and raises IdleSequenceEnded. The animation controller starts a fitting idle
 * once the bucket is down, and the steps start, stop or adjust it from a sequence.
 */
#include "TulisseIdleController.h"

namespace Games::Shared {

static const Registered<TulisseIdleController> registeredTulisseIdleController;
static const Registered<TulisseAnimationController> registeredTulisseAnimationController;
static const Registered<DelayedStartTulisseIdle> registeredDelayedStartTulisseIdle;
static const Registered<DelayedStopTulisseIdle> registeredDelayedStopTulisseIdle;
static const Registered<DelayedResetNag> registeredDelayedResetNag;
static const Registered<DelayedSetSkipGACIntroIdle> registeredDelayedSetSkipGACIntroIdle;

void TulisseIdleController::Describe(Fields& fields) {
  fields(
      NAMED(skipGrabACrabIntro, danceDelay, twistDelay, bucketPointDelay, grabACrabPointDelay, grabACrabIntroSequence));
}

// Begins another dance in the place of the one that goes on.
void TulisseIdleController::Loop(const DelayObject& nag) {
  // The old move and any waiting GoOn must end first, or two loops would run side by side. A stop
  // that was asked for but not yet carried out is dropped with the old loop.
  EndMove();
  playingGrabACrabIntro = waitingOnIdleAnimationElement = false;
  idlePlaying = true;
  nagDelayElement = nag;
  LoopIdleRecursively();
}

void TulisseIdleController::LoopSubBonusPickIdle(BucketSubBonus subBonus) {
  // Any other sub-bonus starts nothing and leaves her as she is.
  if (subBonus == BucketSubBonus::GrabCrab) RunGrabACrabSequence();
  if (subBonus == BucketSubBonus::ShrimpShack) LoopBasicIdle();
  if (subBonus == BucketSubBonus::PlayAgain) LoopBucketPickIdle();
}

void TulisseIdleController::RunGrabACrabSequence() {
  if (skipGrabACrabIntro) return LoopGrabACrabPickIdle();
  EndMove();
  idlePlaying = playingGrabACrabIntro = true;
  Play(grabACrabIntroSequence, &TulisseIdleController::OnGrabACrabIntroComplete);
}

void TulisseIdleController::Play(const DelayObject& move, void (TulisseIdleController::*over)(IDelayElement&)) {
  currentIdleElement = move;
  move->PerformDelayAction({this, over});
}

void TulisseIdleController::EndMove() {
  StopRoutines();
  std::exchange(currentIdleElement, {})->InterruptReset(false);
}

// A move may take no time.
Routine TulisseIdleController::GoOn() {
  // The frame between moves keeps moves of no length from calling each other endlessly. A stop may
  // be asked for during it, so the flag is looked at again afterwards.
  co_await NextFrame();
  waitingOnIdleAnimationElement ? FinishIdleSequence() : LoopIdleRecursively();
}

void TulisseIdleController::LoopIdleRecursively() {
  // Drawn once per round and only when there is something to point at. The counter rises by one
  // from zero and is reset together with this number, so the comparison for equality can't miss
  // it.
  if (nagDelayElement && ddtElementsBeforeNag == -1) ddtElementsBeforeNag = Random::Shared().Range(3, 5);
  if (nagDelayElement && ddtElementsPlayed == ddtElementsBeforeNag) {
    return Play(nagDelayElement, &TulisseIdleController::OnNagItemComplete);
  }
  // Starting from -1 this gives 0, 1, 2: dance, dance, twist. If 4 was drawn, she dances, dances,
  // twists, dances and then points. Pointing doesn't advance the index, so the next move is the
  // second dance.
  ddtIndex = (ddtIndex + 1) % 3;
  Play(ddtIndex == 2 ? twistDelay : danceDelay, &TulisseIdleController::OnDdtItemComplete);
}

void TulisseIdleController::OnDdtItemComplete(IDelayElement&) {
  if (waitingOnIdleAnimationElement) return FinishIdleSequence();
  if (nagDelayElement) ++ddtElementsPlayed;
  StartRoutine(GoOn());
}

void TulisseIdleController::OnNagItemComplete(IDelayElement&) {
  if (waitingOnIdleAnimationElement) return FinishIdleSequence();
  // Without the reset the counter would still match, and she would point again and again.
  ResetNag();
  StartRoutine(GoOn());
}

void TulisseIdleController::OnGrabACrabIntroComplete(IDelayElement&) {
  // Cleared before going on, since the loop that follows sets idlePlaying anew.
  idlePlaying = playingGrabACrabIntro = false;
  waitingOnIdleAnimationElement ? FinishIdleSequence() : LoopGrabACrabPickIdle();
}

bool TulisseIdleController::StopCurrentIdle() {
  // Only leaves a note that the end of the current move picks up. The result tells the caller
  // whether an end is still to come.
  if (idlePlaying) waitingOnIdleAnimationElement = true;
  return idlePlaying;
}

bool TulisseIdleController::SlamCurrentIdle() {
  if (!idlePlaying) return false;
  EndMove();
  // A slammed intro goes on into the pointing loop unless a stop was already asked for, so she may
  // still be idling when this returns true.
  playingGrabACrabIntro ? OnGrabACrabIntroComplete(NoDelay::Instance()) : FinishIdleSequence();
  return true;
}

void TulisseIdleController::ResetNag() {
  ddtElementsPlayed = 0;
  ddtElementsBeforeNag = -1;
}

void TulisseIdleController::FinishIdleSequence() {
  // Everything is reset before the event, so a listener can start a new idle from inside it
  // without having it wiped out.
  waitingOnIdleAnimationElement = idlePlaying = false;
  currentIdleElement = {};
  ddtIndex = -1;
  ResetNag();
  IdleSequenceEnded();
}

// After the bucket

void TulisseAnimationController::OnStarted() {
  // Both must be set, because the handlers use tulisseIdleController without asking again.
  if (!tulisseBucketController || !tulisseIdleController) return;
  tulisseBucketController->BucketDownSubBonus.Add(this, &TulisseAnimationController::BucketDownSubBonus);
  tulisseBucketController->BucketDownLastToss.Add(this, &TulisseAnimationController::BucketDownLastToss);
}

void TulisseAnimationController::BucketDownSubBonus() {
  const auto pick = CurrentPick();
  if (pick && pick->SubBonusData) tulisseIdleController->LoopSubBonusPickIdle(pick->SubBonusData->Bonus);
}

// Steps

void DelayedStartTulisseIdle::Describe(Fields& fields) {
  TulisseIdleStep::Describe(fields);
  fields(NAMED(idleStartType));
}

void DelayedStartTulisseIdle::Tell(TulisseIdleController& tulisse) {
  switch (idleStartType) {
    case IdleStartType::BucketPick:
      return tulisse.LoopBucketPickIdle();
    case IdleStartType::GrabACrabPick:
      return tulisse.RunGrabACrabSequence();
    case IdleStartType::ShrimpShackPick:
    case IdleStartType::BasicIdle:
      return tulisse.LoopBasicIdle();
  }
}

void DelayedStopTulisseIdle::Describe(Fields& fields) {
  TulisseIdleStep::Describe(fields);
  fields(NAMED(slam));
}

void DelayedStopTulisseIdle::Perform() {
  if (!tulisseIdleController) return Finish();
  if (slam) {
    tulisseIdleController->SlamCurrentIdle();
    return Finish();
  }
  // Listens first and then asks for the stop. If she makes no move, no event will come, so the
  // step finishes itself.
  tulisseIdleController->IdleSequenceEnded.AddUnique(this, &DelayedStopTulisseIdle::Ended);
  if (!tulisseIdleController->StopCurrentIdle()) Finish();
}

void DelayedStopTulisseIdle::Rest() {
  // Unsubscribes, so the end of a later idle doesn't reach a step that is already over.
  if (tulisseIdleController) {
    tulisseIdleController->IdleSequenceEnded.Remove(this, &DelayedStopTulisseIdle::Ended);
  }
}

void DelayedSetSkipGACIntroIdle::Describe(Fields& fields) {
  TulisseIdleStep::Describe(fields);
  fields(NAMED(shouldSkip));
}

}  // namespace Games::Shared
