#pragma once

#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Sends the player somewhere without the server having said so.
class DelayedSetNextGameLocation : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  std::string currentLocation;  // empty: the player stays here first
  std::string nextLocation;

 private:
  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
