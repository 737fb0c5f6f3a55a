#pragma once

#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// What a near win looks and sounds like. It is asked whenever a reel has landed.
class IAnticipationPresentation : public virtual ICleanup {
 public:
  // False when there was nothing to present.
  virtual bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) = 0;
};

}  // namespace Games::Shared
