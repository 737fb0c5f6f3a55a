/*
 * Draws a random answer at most once per reply through the two listener calls, and once more
 * whenever it runs as a step.
 */
#include "RandomChanceCondition.h"

#include "engine/math/Random.h"

namespace Games::Shared {

static const Registered<RandomChanceCondition> registeredRandomChanceCondition;

void RandomChanceCondition::Describe(Fields& fields) {
  fields(NAMED(frequency));
  fields("UpdatePasses", &RandomChanceCondition::UpdatePasses);
}

void RandomChanceCondition::UpdatePasses() {
  const bool value = Random::Shared().Value() <= frequency;
  // The new answer is stored before the event, which is sent only on a change.
  if (std::exchange(passes, value) != value) ConditionChangedEvent(value);
}

void RandomChanceCondition::PreDataForwarded(const std::string&) {
  drawnBefore = true;
  UpdatePasses();
}

void RandomChanceCondition::AllDataForwarded(const std::string&) {
  // Clearing the flag readies it for the next reply.
  if (!std::exchange(drawnBefore, false)) UpdatePasses();
}

void RandomChanceCondition::Perform() {
  UpdatePasses();
  Finish();
}

}  // namespace Games::Shared
