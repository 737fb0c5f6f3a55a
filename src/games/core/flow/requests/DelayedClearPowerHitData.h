#pragma once

#include "games/core/steps/Step.h"

namespace Games::Shared {

// Forgets how far a feature had come, because the player has seen all of it. Doesn't wait for the server.
class DelayedClearPowerHitData : public Step {
 protected:
  void Perform() override;
};

}  // namespace Games::Shared
