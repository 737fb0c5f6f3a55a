#pragma once

#include "SpriteSequencePlayer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Lets flip-books stand still at the frame they show, until the clean-up starts them anew.
class DelayedPauseSpriteSequence final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;

  std::vector<Ref<SpriteSequencePlayer>> spriteSequencePlayer;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
