#include "Step.h"

#include "FlowUtility.h"

namespace Games::Shared {

void Step::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  if (!Guard(*this, "Perform", [this] { Perform(); })) Finish();
}

void Step::InterruptReset(bool callDelayFinished) {
  Guard(*this, "Rest", [this] { Rest(); });
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

RoutineHandle Step::StartRoutine(Routine routine) {
  if (Owner().ActiveInScene()) return Component::StartRoutine(UntilOver(std::move(routine)));
  Finish();
  return {};
}

Routine Step::UntilOver(Routine routine) {
  try {
    co_await std::move(routine);
  } catch (...) {
    Finish();
    throw;
  }
}

}  // namespace Games::Shared
