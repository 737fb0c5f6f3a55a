#pragma once

#include "SpriteSequence.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Waits for as long as a flip-book takes, whether it plays or not.
class DelayedWaitForSpriteSequenceDuration final : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<SpriteSequence> spriteSequence;

 protected:
  void OnStarted() override;

 private:
  Routine WaitForSequence();

  float sequenceWait = 0;
  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
