#pragma once

#include "AnticipateNextReelBase.h"

namespace Games::Shared {

// Lets the next reel run on, and with it those behind.
class ExtendedReelSpinPresentation : public AnticipateNextReelBase {
 public:
  void Describe(Fields& fields) override;
  // Lets them go at once when the landed reel has put an end to all hopes.
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;

  float extendedSpinDuration = 0;
  std::vector<int> reelIndexesToIgnore;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  bool PerformPerPattern() const override { return false; }
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
  virtual Routine ExtendSpinTime();
  void HoldReels(bool hold) { reelContainer->SpinForever(hold, std::vector<int>()); }

 private:
  void ReelContainer_AllReelsStopped() { Cleanup(); }

  RoutineHandle extension;  // the last one
};

}  // namespace Games::Shared
