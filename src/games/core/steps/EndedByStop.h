#pragma once

#include "Step.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

// A step that ends when the player presses STOP. What is made of several steps has a "Stoppable" in its scene instead.
template <std::derived_from<Step> T>
class EndedByStop : public T {
 public:
  void PerformDelayAction(const DelayCallback& delayFinished) override {
    Hear(true);
    T::PerformDelayAction(delayFinished);
  }
  void InterruptReset(bool callDelayFinished) override {
    Hear(false);
    T::InterruptReset(callDelayFinished);
  }

 private:
  // Only while it goes on: the STOP that lands the reels isn't meant for what follows them at once.
  void Hear(bool hear) {
    const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
    if (!cabinet) return;
    cabinet->SlamSpinEvent.Remove(this, &EndedByStop::StopHandler);
    if (hear) cabinet->SlamSpinEvent.Add(this, &EndedByStop::StopHandler);
  }
  void StopHandler() {
    if (this->IsAwaited()) this->Finish();
  }
};

}  // namespace Games::Shared
