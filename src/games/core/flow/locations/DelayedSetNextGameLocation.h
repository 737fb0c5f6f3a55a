#pragma once

#include "games/core/steps/Step.h"

namespace Games::Shared {

// Sends the player somewhere without the server having said so.
class DelayedSetNextGameLocation : public Step {
 public:
  void Describe(Fields& fields) override;

  std::string currentLocation;  // empty: the player stays here first
  std::string nextLocation;
  bool yieldsToServer = false;  // a reply may name another place from here

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
