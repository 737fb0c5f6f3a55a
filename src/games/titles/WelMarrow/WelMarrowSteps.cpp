/*
 * Changes what is seen as time passes: one class cycles through messages in a routine of its own,
 * the other turns an animated number into a sprite.
 */
#include "WelMarrowSteps.h"

namespace Games::WelMarrow {

static const Registered<CycleMessageDelay> registeredCycleMessageDelay;
static const Registered<LegacyAnimator> registeredLegacyAnimator;

// Messages

void CycleMessageDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  // A second call begins again at the first message, instead of letting two cycles fight over the
  // same objects.
  StopRoutines();
  if (!messagesToCycle.empty()) StartRoutine(Cycle());
  delayFinished(*this);
}

// Whoever has asked for it was answered at once.
void CycleMessageDelay::InterruptReset(bool) {
  StopRoutines();
  ShowOnly(-1);
}

void CycleMessageDelay::ShowOnly(int message) {
  for (int i = 0; i < std::ssize(messagesToCycle); ++i) {
    if (const auto& each = messagesToCycle[static_cast<size_t>(i)]) each->SetActive(i == message);
  }
}

Routine CycleMessageDelay::Cycle() {
  for (int message = 0;; message = (message + 1) % static_cast<int>(messagesToCycle.size())) {
    ShowOnly(message);
    // The lower limit keeps a time of 0 from switching messages without a pause.
    co_await Seconds(std::max(cycleDelayTime, 0.01f));
  }
}

// Flip-books

void LegacyAnimator::LateUpdate() {
  // Rounding down makes -0.5 a -1, which sets frame back to 0. With four sprites, 5.2 is brought
  // back to 4, and the sprite shown last stays.
  const int index = static_cast<int>(std::floor(frame));
  if (index < 0 || frames.empty()) {
    frame = 0;
  } else if (index >= std::ssize(frames)) {
    frame = static_cast<float>(frames.size());
  } else if (renderer) {
    renderer->sprite = frames[static_cast<size_t>(index)];
  }
}

}  // namespace Games::WelMarrow
