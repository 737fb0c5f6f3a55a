#pragma once

#include "games/bonuses/overlays/OverlayController.h"
#include "games/bonuses/picks/reels/PickAReelConditions.h"
#include "games/core/anticipation/presentations/SmartSoundsPresentation.h"
#include "games/core/conditions/SetableCondition.h"

// Golden masks on the symbols. One that the player has picked a reel for arrives like nothing else.
namespace Games::TorveLissaPAR {

using namespace Shared;

class TorveLissaOverlay : public Overlay {
 public:
  void Describe(Fields& fields) override;

  void SetPARValues(int reel, bool inPAR);
  void OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) override;

  DelayObject onSpawnPARFlow;
  std::vector<Ref<SetableCondition>> reelSpawningConditions;  // by reel: one arrives there

 protected:
  const DelayObject& SpawnFlow(bool slammed) const override;
  void OnSpawnFlowFinished(IDelayElement& step) override;

 private:
  void TellSpawning(bool spawning);

  bool placedInPAR = false;
  int reelIndex = 0;
};

class TorveLissaOverlayController : public OverlayController {
 public:
  void Describe(Fields& fields) override;

  using OverlayController::PlaceOverlayOnReel;
  Ref<Overlay> PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                  bool slammed) override;

  std::vector<Ref<ReelIndexPickAReelConditional>> PARReelIndexConditions;  // by reel
  Ref<ProgressivePickAReelConditional> pickAReelConditional;

 protected:
  Ref<Overlay> GetOverlayFromPool(const std::string& overlayName) override;

 private:
  bool IsPicked(int reel) const;

  int reelToPlaceOn = 0;
};

// Symbols land in silence while something else is to be heard.
class TorveLissaSmartSoundsPresentation : public SmartSoundsPresentation {
 public:
  void Describe(Fields& fields) override;

  Ref<IConditional> conditionForSmart;

 protected:
  bool PlayHitCountClip(int hitCount, bool allReelsSlammed, bool lastReel) override;
};

}  // namespace Games::TorveLissaPAR
