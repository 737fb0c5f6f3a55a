#pragma once

#include "SpriteSequence.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Waits for as long as a flip-book takes, whether it plays or not.
class DelayedWaitForSpriteSequenceDuration final : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<SpriteSequence> spriteSequence;

 protected:
  void Perform() override;
  void Rest() override;
  void OnStarted() override;

 private:
  Routine WaitForSequence();

  float sequenceWait = 0;
};

}  // namespace Games::Shared
