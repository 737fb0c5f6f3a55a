#pragma once

#include "Mouth.h"
#include "games/bonuses/respins/HoldAndRespinReels.h"
#include "games/core/steps/TimedStep.h"

namespace Games::SgrBx_15 {

using namespace Shared;

// Opens all boxes that have stayed, the lightest first, so that each holds more than the one before. The heaviest box
// of coins isn't there: Aunt Eater has swallowed it. She has to give it back when all others are open, and it lets the
// player wait once more: it shakes.
class BoxesByWeight : public TimedStep {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(holdAndRespinDataForwarder, reelContainer, mouth, boxes, beforeHeaviest, shakes));
  }

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<IReelContainer> reelContainer;
  Ref<Mouth> mouth;
  std::vector<DelayObject> boxes;  // what opens each, by cell
  DelayObject beforeHeaviest;
  Ref<Clip> shakes;

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  std::vector<int> ClosedCells() const;
  Ref<HoldAndRespinOrbSymbol> BoxIn(int cell) const;
  Routine Await(DelayObject step);
  void StepOver(IDelayElement&) { current = {}; }
  void Shake(int cell) const;

  DelayObject current;
};

}  // namespace Games::SgrBx_15
