/*
 * Starts the messages over when the max bet condition changes under the one that asks for a higher
 * bet, and sets the cycle to move on at the next reel stop.
 */
#include "KvrMessages.h"

namespace Games::Kavarest_5R {

static const Registered<KvrFeatureNameForwarder> registeredKvrFeatureNameForwarder;
static const Registered<KvrAtMaxBetConditional> registeredKvrAtMaxBetConditional;
static const Registered<KvrMessageCycleManager> registeredKvrMessageCycleManager;

void KvrMessageCycleManager::Describe(Fields& fields) {
  PickAReelMessageCycleManager::Describe(fields);
  fields(NAMED(atMaxBetConditional));
}

void KvrMessageCycleManager::OnCreated() {
  PickAReelMessageCycleManager::OnCreated();
  if (!atMaxBetConditional) return;
  atMaxBetConditional->ConditionChangedEvent.Add(this, &KvrMessageCycleManager::MaxBetConditionChangedEvent);
}

void KvrMessageCycleManager::MaxBetConditionChangedEvent(bool) {
  const auto shown = Current();
  // A change under another message, or under none, leaves the cycle alone.
  if (!shown || shown->MessageName() != "BetUpMessage") return;
  StopCycle(false);
  SetNextMessage(0, true, true);
}

void KvrMessageCycleManager::Perform() {
  // Set ahead of the base call, so that it already holds when the base step runs.
  if (currentMessageState == MessageState::Start) cycleMessagesOnNextReelStop = true;
  PickAReelMessageCycleManager::Perform();
}

}  // namespace Games::Kavarest_5R
