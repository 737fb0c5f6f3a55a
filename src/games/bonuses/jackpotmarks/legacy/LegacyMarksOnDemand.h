#pragma once

#include "LegacyGrommundJackpotSceneController.h"

namespace Games::Shared {

// Marks that are not seen while the reels land: they come all at once, when there is time for them.
class LegacyMarksOnDemand : public LegacyGrommundJackpotOverlayController {
 public:
  void Describe(Fields& fields) override;
  void Play() override { Play(true); }
  virtual void Play(bool playAnimation);

  int numberOfReels = 0;

 protected:
  void OnReelBounceStarted(int) override {}
  void OnReelSpinStarted() override { dataFromMachineInfo = false; }
  void ApplyOverlay(OverlayPlacement placement, int reelIndex, bool playSmarts) override;
};

// Brings them, and celebrates what they have won.
class LegacyMarksAppear : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(celebrationController, overlayController, PlayCelebration)); }
  void Cleanup() override;

  Ref<LegacyGrommundJackpotCelebrationController> celebrationController;
  Ref<LegacyMarksOnDemand> overlayController;
  bool PlayCelebration = true;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
