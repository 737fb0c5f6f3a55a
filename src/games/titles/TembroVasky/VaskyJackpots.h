#pragma once

#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotSceneController.h"

// The shared jackpots. Their marks are not seen while the reels land: they come all at once, when there is time for
// them.
namespace Games::TembroVasky {

using namespace Shared;

class VaskyLegacyGrommundJackpotOverlayController : public LegacyGrommundJackpotOverlayController {
 public:
  void Describe(Fields& fields) override;
  void Play() override;

  int numberOfReels = 0;

 protected:
  void OnReelBounceStarted(int) override {}
  void OnReelSpinStarted() override {}
  void ApplyOverlay(OverlayPlacement placement, int reelIndex, bool playSmarts) override;
};

// Brings them, and celebrates what they have won.
class VaskyBonusCompleteGMJOverlayDisplay : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(celebrationController, overlayController)); }
  void Cleanup() override;

  Ref<LegacyGrommundJackpotCelebrationController> celebrationController;
  Ref<VaskyLegacyGrommundJackpotOverlayController> overlayController;

 protected:
  void Perform() override;
};

// Marks give way to a king stack for a while.
class VaskyDelayedGmjFadeController : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<ClipPlayer>> overlayAnimations;
  Ref<KingStackController> kingStackController;
  std::string gmj_fade_animation_name, gmj_reset_animation_name;

 protected:
  Routine DelayForTime() override { return PlayFadeOutAnimations(); }
  void Rest() override;

 private:
  Routine PlayFadeOutAnimations();
};

}  // namespace Games::TembroVasky
