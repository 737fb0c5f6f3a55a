/*
 * Picks the flows with which the nurse and Joe answer a pick, and plays them one after another.
 * Play grades the amount against the bet on a line and fills a stack of steps. GoOn then takes one
 * step from the back, and each step that finishes leads to GoOn again, until the stack is empty
 * and the caller hears back. Slam breaks this chain.
 */
#include "CharacterReactionController.h"

#include "HospitalChargesSceneConstants.h"
#include "engine/math/Random.h"

namespace Games::PttGrolle_6R {

static const Registered<CharacterReactionController> registeredCharacterReactionController;

void CharacterReactionController::Describe(Fields& fields) {
  fields(NAMED(pickController, threshholds, oddsReactionOccurs, nurseBodyMovements, nurseJump, nurseHighPickReactions,
               joeHighPickReactions, nurseMediumLowPickReactions, joeMediumPickReactions, joeLowPickReactions));
}

// With a bet of 10 on a line and limits of 5 and 20, an amount of 100 gives a ratio of 10, which
// is Medium. A missing scene, bet or round limit counts as Low, which also keeps the division away
// from zero.
CharacterReactionController::Grade CharacterReactionController::GradeOf(std::int64_t pickAmount) const {
  const auto scene = HospitalChargesSceneConstants::Instance();
  const int round = pickController ? pickController->CurrentRound() : -1;
  const std::int64_t perLine = scene ? scene->BetInfo().CreditsPerLine : 0;
  if (perLine <= 0 || round < 0 || round >= static_cast<int>(threshholds.size())) return Grade::Low;
  const double ratio = static_cast<double>(pickAmount) / static_cast<double>(perLine);
  const RoundThreshholds& limits = threshholds[static_cast<size_t>(round)];
  return ratio >= limits.high ? Grade::High : ratio >= limits.medium ? Grade::Medium : Grade::Low;
}

// How it turns out is new each time, also for who comes back.
bool CharacterReactionController::PerformCharacterReactions() const {
  return oddsReactionOccurs.size() == 2 && Random::Shared().Range(0, oddsReactionOccurs[1]) < oddsReactionOccurs[0];
}

void CharacterReactionController::Play(std::int64_t pickAmount, const Event<>& callback) {
  reactionCallback = callback;
  const Grade grade = GradeOf(pickAmount);
  if (grade == Grade::High) {
    // Played from the back: the nurse jumps, then she speaks, then Joe.
    steps = {joeHighPickReactions, nurseHighPickReactions, nurseJump};
  } else if (PerformCharacterReactions()) {
    steps = {grade == Grade::Medium ? joeMediumPickReactions : joeLowPickReactions, nurseMediumLowPickReactions,
             nurseBodyMovements};
  } else {
    steps = {nurseBodyMovements};
  }
  GoOn();
}

void CharacterReactionController::GoOn() {
  activeDelay = {};
  if (steps.empty()) return reactionCallback.Take()();
  const DelayObject next = activeDelay = steps.back();
  steps.pop_back();
  next->PerformDelayAction({this, &CharacterReactionController::StepComplete});
}

// Steps and callback are emptied before the running step is interrupted, so a completion it might
// still report finds nothing to start and nobody to tell.
void CharacterReactionController::Slam() {
  steps.clear();
  reactionCallback = {};
  const DelayObject running = std::exchange(activeDelay, {});
  if (running) running->InterruptReset(false);
}

}  // namespace Games::PttGrolle_6R
