#pragma once

#include "OverlayController.h"
#include "games/core/media/AudioHolder.h"

namespace Games::Shared {

// The more reels in a row show an overlay, the more excited it sounds, as long as there may be enough of them for a
// win.
class OverlayControllerWithSmartSounds : public OverlayController {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<AudioHolder>> smartSounds;  // the first one sounds for so many overlays:
  int numberOfOverlaysToStartPlayingSounds = 0;
  int numberOfOverlaysRequiredForWin = 0;
  bool winsAnywhere = false;  // else only overlays on neighboring reels count
  // When overlays scroll in with their symbols.
  bool playSmartSoundOnBounce = false;
  bool playSmartSoundOnStop = false;

 protected:
  void ReelContainerSpinStart() override;
  void ReelContainerOnReelStopped(int reelIndex) override;
  void ReelContainerOnReelBounce(int reelIndex) override;
  void PerformAdditionalOverlayPresentation(int reelIndexOverlayPlaced) override {
    PlaySmartSound(reelIndexOverlayPlaced);
  }
  virtual void PlaySoundOnSymbolSpawn(int reelIndex);
  void PlaySmartSound(int reelIndex);

 private:
  int consecutiveOverlayCount = 0;
  int lastOverlayPlacedIndex = 0;
};

}  // namespace Games::Shared
