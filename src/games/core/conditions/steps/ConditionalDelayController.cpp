#include "ConditionalDelayController.h"

#include "games/core/conditions/ConditionObject.h"

namespace Games::Shared {

static const Registered<ConditionalDelayController> registeredConditionalDelayController;

void ConditionalDelayController::SetupDelays() {
  dynamicDelayController->ClearDelayElements();
  for (const auto& [delayElement, waitForActiveDelays] : delays) {
    const auto step = delayElement.As<Component>();
    const ConditionObject condition(step ? step->Get<IConditional>() : nullptr);
    if (condition.Passes()) dynamicDelayController->AddDelayElement(delayElement, waitForActiveDelays);
  }
}

void ConditionalDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  SetupDelays();
  dynamicDelayController->PerformDelayAction(delayFinished);
}

}  // namespace Games::Shared
