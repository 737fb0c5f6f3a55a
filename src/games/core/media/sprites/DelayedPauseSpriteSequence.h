#pragma once

#include "SpriteSequencePlayer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Lets flip-books stand still at the frame they show, until the clean-up starts them anew.
class DelayedPauseSpriteSequence final : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  std::vector<Ref<SpriteSequencePlayer>> spriteSequencePlayer;

 private:
  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
