/*
 * Plays the ghost's pictures as a step. Perform starts a loop that renews itself, as each sequence
 * calls LoopRandomSequence when it is done. The loop never finishes the step: PlayZap must replace
 * it with zap1, which leads to zap2 and then to Finish.
 */
#include "SplenVarAnimationController.h"

namespace Games::WelMarrow {

static const Registered<SplenVarAnimationController> registeredSplenVarAnimationController;

void SplenVarAnimationController::Describe(Fields& fields) {
  fields(NAMED(spriteSequencePlayer, loop, zap1, zap2, whiteScreen, randomSequences));
}

void SplenVarAnimationController::PlayOrEnd(const Ref<SpriteSequence>& sequence,
                                            void (SplenVarAnimationController::*next)()) {
  // When nothing can be played, next would never be called, so the step finishes here and whoever
  // waits for it can go on.
  const bool plays = spriteSequencePlayer && sequence && spriteSequencePlayer->Play(sequence, {this, next});
  if (!plays) Finish();
}

void SplenVarAnimationController::LoopRandomSequence() {
  if (!spriteSequencePlayer) return;
  const int next = Random::Shared().Range(0, static_cast<int>(randomSequences.size()));
  if (const auto& sequence = randomSequences[static_cast<size_t>(next)]) {
    spriteSequencePlayer->Play(sequence, {this, &SplenVarAnimationController::LoopRandomSequence});
  }
}

void SplenVarAnimationController::PlayZap() { PlayOrEnd(zap1, &SplenVarAnimationController::ZapOneComplete); }

void SplenVarAnimationController::ZapOneComplete() {
  Component::StartRoutine(Flash());
  PlayOrEnd(zap2, &SplenVarAnimationController::FinishSequence);
}

Routine SplenVarAnimationController::Flash() {
  if (whiteScreen) whiteScreen->SetActive(true);
  co_await Seconds(0.1f);
  if (whiteScreen) whiteScreen->SetActive(false);
}

void SplenVarAnimationController::Rest() {
  // This may cut Flash off during its 0.1 seconds, before it hides the white screen, so the next
  // line has to hide it.
  StopRoutines();
  if (whiteScreen) whiteScreen->SetActive(false);
  if (!spriteSequencePlayer) return;
  spriteSequencePlayer->Stop();
  spriteSequencePlayer->Owner().SetActive(false);
}

}  // namespace Games::WelMarrow
