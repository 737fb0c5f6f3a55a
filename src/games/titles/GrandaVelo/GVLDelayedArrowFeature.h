#pragma once

#include "engine/text/Label.h"
#include "games/bonuses/arrows/DelayedArrowFeaturePresentation.h"

namespace Games::GrandaVelo {

// The shots are flown. All globes come in first, and then a plane leaves each of them. Where the last one lands
// elsewhere than the first, the numbers are put together in the end.
class GVLDelayedArrowFeature : public Shared::DelayedArrowFeaturePresentation {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<Clip> targetHitClip;
  // In frames of 1/24 s, from the start of the flight.
  int framesIntoFireToPlayTargetHit = 108;
  int framesUntil2ndPlane = 42, framesUntil3rdPlane = 84;
  Shared::DelayObject bowFire2, bowFire3;  // their sounds
  Ref<ClipPlayer> combineAnimation;
  Ref<Clip> combineAnimationClip;
  std::vector<Ref<Label>> totalMultiplierTextAreas;

 protected:
  void Perform() override;
  void DetermineReelsToPlayOn() override;
  void SetWithTotalMultiplier(int totalMultiplier) override;
  void StartArrowPresentation() override;
  void ArrowPresentationFinished() override;
  void OnSlamDetected() override;
  void PlayReelBowSmartSound() override { SmartDelayOf(currentGlobeEnterIndex)->PerformDelayAction({}); }
  // After the last flight.
  void CheckForWinCycleStart() override;
  void PlayArrowPresentation(const Shared::BowObject& globe) override { StartRoutine(Fly(globe)); }

  virtual void StartGlobeEntries();
  virtual Routine PlayGlobeIn(Shared::BowObject globeObject);
  virtual void PlayNextGlobe();
  virtual void OnGlobeEnterSlammed();
  virtual Routine PlayPlaneSounds();
  virtual Routine PlayTotalMultiplierSequence();
  virtual void MultiplierSequenceFinished();
  virtual void OnMultiplierSequenceSlammed();

 private:
  Routine Fly(Shared::BowObject globe);
  int Globes() const { return static_cast<int>(globeObjectToPlayOrder.size()); }

  std::vector<Shared::BowObject> globeObjectToPlayOrder;
  int currentGlobeEnterIndex = 0;
};

}  // namespace Games::GrandaVelo
