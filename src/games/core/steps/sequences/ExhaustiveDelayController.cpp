#include "ExhaustiveDelayController.h"

namespace Games::Shared {

static const Registered<ExhaustiveDelayController> registeredExhaustiveDelayController;

void ExhaustiveDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  const int count = int(delays.size());
  if (nextDelayIndex < 0 || nextDelayIndex >= count) return delayFinished(*this);
  const DelayObject delay = delays[nextDelayIndex];
  if (++nextDelayIndex == count) {
    nextDelayIndex = exceedBahavior == ExceedBehavior::RepeatLast ? count - 1
                     : exceedBahavior == ExceedBehavior::Restart  ? 0
                                                                  : -1;
  }
  const bool stillPlays = std::any_of(activeDelays.begin(), activeDelays.end(),
                                      [&](const ActiveDelay& active) { return active.delay == delay; });
  if (!allowSimultaneous || stillPlays) InterruptReset(true);
  const int number = ++lastNumber;
  activeDelays.push_back({number, delay, delayFinished});
  delay->PerformDelayAction({this, [this, number](IDelayElement&) { DelayFinished(number); }});
}

void ExhaustiveDelayController::DelayFinished(int number) {
  const auto active = std::find_if(activeDelays.begin(), activeDelays.end(),
                                   [&](const ActiveDelay& each) { return each.number == number; });
  if (active == activeDelays.end()) return;
  const DelayCallback delayFinished = active->delayFinished;
  activeDelays.erase(active);
  delayFinished(*this);
}

void ExhaustiveDelayController::InterruptReset(bool callDelayFinished) {
  for (const ActiveDelay& active : std::exchange(activeDelays, {})) {
    Guard(dynamic_cast<const Object&>(*active.delay), "InterruptReset", [&] { active.delay->InterruptReset(false); });
    if (callDelayFinished) active.delayFinished(*this);
  }
}

void ExhaustiveDelayController::Cleanup() {
  InterruptReset(false);
  nextDelayIndex = 0;
}

}  // namespace Games::Shared
