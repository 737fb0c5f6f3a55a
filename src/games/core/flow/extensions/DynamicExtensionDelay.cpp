/*
 * Passes a step of a flow on to the extension's step of that delayName, or to NoDelay where no
 * builder is set, and tells those waiting once it finishes or is interrupted.
 */
#include "DynamicExtensionDelay.h"

#include "games/core/steps/FlowUtility.h"
#include "games/core/steps/NoDelay.h"

namespace Games::Shared {

static const Registered<DynamicExtensionDelay> registeredDynamicExtensionDelay;

IDelayElement& DynamicExtensionDelay::ExtensionStep() const {
  return dynamicExtensionBuilder ? dynamicExtensionBuilder->GetDelay(delayName) : NoDelay::Instance();
}

void DynamicExtensionDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  // Kept before the step starts, because NoDelay finishes at once and Finish then already needs
  // the callback.
  waiting.Add(delayFinished);
  ExtensionStep().PerformDelayAction({this, &DynamicExtensionDelay::Finish});
}

void DynamicExtensionDelay::Finish(IDelayElement&) { FlowUtility::ProcessDelayFinishedEvent(*this, waiting, true); }

void DynamicExtensionDelay::InterruptReset(bool) {
  ExtensionStep().InterruptReset(false);
  Finish(*this);
}

void DynamicExtensionDelay::Cleanup() {
  if (const auto step = dynamic_cast<ICleanup*>(&ExtensionStep())) step->Cleanup();
}

}  // namespace Games::Shared
