#pragma once

#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Reminds a player who hesitates: the presents of a bonus wiggle until one is picked.
class NagController : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void Nag(bool shouldNag);

  DelayObject preNagElement;  // once, before the first time
  DelayObject nagElement;
  DelayObject betweenNagsElement;  // the pause, if there is to be one

 protected:
  void OnDisabled() override { Nag(false); }

 private:
  void PlayNag(IDelayElement& step);
  void NagComplete(IDelayElement& step);
  void PauseComplete(IDelayElement& step);
  Routine PlayAgain();

  bool playing = false;
};

}  // namespace Games::Shared
