#pragma once

#include "LegacyAnticipationPresentationBase.h"

namespace Games::Shared {

// Lets the reels run on that may still bring the win, and land one after another.
class AnticipationIncreaseSpinTime : public LegacyAnticipationPresentationBase {
 public:
  void Describe(Fields& fields) override;

  float increasedSpinTime = 3;
  float modifiedReelSpeed = -1;  // of the next reel; 0 or less leaves it as it is
  float bounceAnimationSpeedModifier = -1;
  bool cancelIncreasedTimeOnSlam = true;
  bool onlyAnticipateEligible = false;

 protected:
  void OnStarted() override;
  void OnDisabled() override { AnticipationCleared(); }
  void AnticipationSetup(const std::string& pattern, int possibleReelHits) override;
  void AnticipationCleared() override;
  void EligibleReelProcess(const AnticipationStatus& status) override;
  void FirstReelStarted() override { canIncreaseSpinTime = true; }
  void ReelSlammed(int reel) override;
  bool IsIncreasingSpinTime() const { return isIncreasingSpinTime; }
  void HoldReels(const std::vector<int>& reels);  // all of them when none is named
  // Lets the next one go after its time.
  virtual Routine ReleaseReel();

  bool reelsAreHeld = false;  // some of them already from when the reply came
  bool canIncreaseSpinTime = false;
  bool isIncreasingSpinTime = false;  // for the next reel
  int reelAnticipating = -1;

 private:
  bool OnlyHeldReelsSpin() const;
  void ReelStopped(int reel);
};

}  // namespace Games::Shared
