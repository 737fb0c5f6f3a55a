#pragma once

#include "games/bonuses/respins/HoldAndRespinReels.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::SgrBx_15 {

using namespace Shared;

// Opens all boxes that have stayed, the lightest first, so that each holds more than the one before. The heaviest is
// the last, and lets the player wait for it: it shakes.
class BoxesByWeight : public Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(holdAndRespinDataForwarder, reelContainer, boxes, beforeHeaviest, shakes));
  }

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<IReelContainer> reelContainer;
  std::vector<DelayObject> boxes;  // what opens each, by cell
  DelayObject beforeHeaviest;
  Ref<Clip> shakes;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void GoOn();
  void StepOver(IDelayElement&) {
    current = {};
    GoOn();
  }
  void Shake(int cell) const;

  std::vector<int> closed;  // cells, the heaviest first
  bool heaviestIsNext = false;
  DelayObject current;
};

}  // namespace Games::SgrBx_15
