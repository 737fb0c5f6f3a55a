#pragma once

#include "AnticipateNextReelBase.h"

namespace Games::Shared {

// Teases with one reel at a time: the next one has its turn when the first has landed and its last step is over. A flow
// may wait for the end of it all.
class QueuedAnticipateNextReelDelay : public AnticipateNextReelBase, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  // One for each reel: while it spins, when it has landed, and when it was stopped before its time.
  std::vector<DelayObject> anticipationDelays;
  std::vector<DelayObject> stoppedDelays;
  std::vector<DelayObject> cleanupDelays;

 protected:
  struct AnticipatingReel {
    int ReelIndex = -1;  // -1 is none
    Ref<IDelayElement> ActiveDelay;
  };

  void OnStarted() override;
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;

 private:
  void Activate(int reel);
  void OnActiveAnticipationComplete(IDelayElement&) { activeReel.ActiveDelay = nullptr; }
  void OnReelStopped(int reelIndex);
  void OnStoppedDelayComplete(IDelayElement&);
  void OnReelSlammed(int reelIndex);
  void CleanupActiveReel();

  AnticipatingReel activeReel;
  int queuedReel = -1;
  bool waitingQueueComplete = false;
  DelayCallback delayComplete;
};

}  // namespace Games::Shared
