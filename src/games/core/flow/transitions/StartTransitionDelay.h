#pragma once

#include "games/core/steps/Step.h"

namespace Games::Shared {

// Takes the game to where the server has sent it, in the middle of a flow. It may wait until the player is back.
class StartTransitionDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(waitForReturnTransition)); }

  bool waitForReturnTransition = false;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void TransitionFinished(const std::string& sceneName);
};

}  // namespace Games::Shared
