#include "WelMarrowSteps.h"

namespace Games::WelMarrow {

static const Registered<BonusSymbolDimDelay> registeredBonusSymbolDimDelay;
static const Registered<CycleMessageDelay> registeredCycleMessageDelay;
static const Registered<LegacyAnimator> registeredLegacyAnimator;

// Dimming

void BonusSymbolDimDelay::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, symbolDimObjectContainer, reelDividerDimObjects, symbolToHighlight));
}

void BonusSymbolDimDelay::OnCreated() {
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &BonusSymbolDimDelay::SymbolWindowChanged);
}

void BonusSymbolDimDelay::Perform() {
  ActivateDimmerObjects();
  Finish();
}

void BonusSymbolDimDelay::ActivateDimmerObjects() {
  for (size_t reel = 0; reel < std::min(symbolWindow.size(), symbolDimObjectContainer.size()); ++reel) {
    const auto& rows = symbolDimObjectContainer[reel].dimPosition;
    for (size_t row = 0; row < std::min(symbolWindow[reel].size(), rows.size()); ++row) {
      if (rows[row]) rows[row]->SetActive(symbolWindow[reel][row] != symbolToHighlight);
    }
  }
  for (const auto& divider : reelDividerDimObjects) {
    if (divider) divider->SetActive(true);
  }
}

void BonusSymbolDimDelay::Cleanup() {
  const auto brighten = [](const auto& objects) {
    for (const auto& object : objects) {
      if (object) object->SetActive(false);
    }
  };
  for (const auto& reel : symbolDimObjectContainer) brighten(reel.dimPosition);
  brighten(reelDividerDimObjects);
}

// Messages

void CycleMessageDelay::PerformDelayAction(const DelayCallback& delayFinished) {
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
    co_await Seconds(std::max(cycleDelayTime, 0.01f));
  }
}

// Flip-books

void LegacyAnimator::LateUpdate() {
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
