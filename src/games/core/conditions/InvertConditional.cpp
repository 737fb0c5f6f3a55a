#include "InvertConditional.h"

namespace Games::Shared {

static const Registered<InvertConditional> registeredInvertConditional;

void InvertConditional::OnCreated() {
  if (!conditionalToInvert) return;
  conditionalToInvert->ConditionChangedEvent.Add(this, &InvertConditional::ConditionalToInvert_ConditionChangedEvent);
}

}  // namespace Games::Shared
