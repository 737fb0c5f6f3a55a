#pragma once

#include "games/bonuses/nudges/NudgeReelController.h"
#include "games/core/messages/MessageController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::MidvoLarro {

// The bear turns the last reels again until they win, and says a word each time. What comes after it finds the final
// window. The player who is in a hurry sees that at once.
class BearWithMe : public Shared::TimedStep, public virtual Shared::IDataForwarder, public virtual Shared::ICleanup {
 public:
  void Describe(Fields& fields) override;
  // Where the reels stand after each turn. Mostly there is none.
  void ForwardData(const Integration::INetworkData& landings) override;
  // His words go.
  void Cleanup() override;

  Ref<Shared::NudgeReelController> reelController;
  Ref<Shared::MessageController> words;
  Shared::DelayObject push;  // what he does to the reels
  int firstReel = 2;
  float pushTime = 0.4f;  // until they turn
  float turnTime = 0.6f;  // at least

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void Turn(const std::vector<int>& stops);
  void Hold(bool hold);

  std::vector<std::vector<int>> nextStops;
  bool isTurning = false;
};

}  // namespace Games::MidvoLarro
