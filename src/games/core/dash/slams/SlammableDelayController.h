#pragma once

#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/sequences/DelayController.h"

namespace Games::Shared {

// A sequence that can be cut short, maybe with a last flourish.
class SlammableDelayController : public DelayController {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  // Ends the sequence now. Its callers are told that it finished.
  virtual void Slam();

  DelayObject onSlamDelay;
  bool waitForOnSlamDelay = false;  // the sequence goes on until the flourish is over

 protected:
  virtual void DelaySequenceFinished(IDelayElement&) { InterruptReset(true); }
  bool SequenceRunning() const { return dynamicDelayController && dynamicDelayController->SequenceRunning(); }

 private:
  DelayCallback DelayFinished;
  int run = 0;  // a flourish that outlasts its sequence doesn't end the next one
};

// Ends when all reels have stopped.
class ReelSlammableDelayController : public SlammableDelayController {
 public:
  void Describe(Fields& fields) override;

  Ref<IReelContainer> reelContainer;

 protected:
  void OnCreated() override;

 private:
  void ReelContainer_AllReelsStopped() { Slam(); }
};

}  // namespace Games::Shared
