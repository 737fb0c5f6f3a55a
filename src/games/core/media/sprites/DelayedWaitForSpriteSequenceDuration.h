#pragma once

#include "SpriteSequence.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// Waits for as long as a flip-book takes, whether it plays or not.
class DelayedWaitForSpriteSequenceDuration final : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  Ref<SpriteSequence> spriteSequence;

 protected:
  void OnStarted() override;
  Routine DelayForTime() override;

 private:
  float sequenceWait = 0;
};

}  // namespace Games::Shared
