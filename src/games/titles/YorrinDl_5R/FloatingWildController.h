#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayObject.h"

namespace Games::YorrinDl_5R {

using namespace Shared;

// A blossom on its way from the tree to a cell: it floats there, lands, and tells when the symbol beneath it turns
// wild. There is one for each multiplier.
class FloatingWildController : public Component {
 public:
  struct FloatAnimationTimings {
    Ref<Clip> clip;
    float wideTiming = 0;  // where it begins on a wide screen, which shows less of the sky
    void Describe(Fields& fields) { fields(NAMED(clip, wideTiming)); }
  };

  void Describe(Fields& fields) override;

  // False when there is no way to that cell. One that floats already goes on.
  bool FloatToLocation(int reel, int row);
  // It is there at once.
  void SnapToLocation(int reel, int row);
  void Slam();
  // Back to the tree.
  void ResetFloatAnimation();

  Event<> LandStarted;
  Event<> ReadyToSwap;    // the blossom hides the symbol
  Event<> FloatComplete;  // it has landed, and another may fall

  Ref<ClipPlayer> floatAnimation;
  DelayObject multiplierFallAnimation, multiplierLandAnimation, onSlam;
  ConditionObject non43Condtiion;
  std::vector<FloatAnimationTimings> floatClips;  // for each cell, reel by reel
  float waitTimeForSwapWild = 0.6f;               // seconds, from the landing on

 private:
  void UpdateCurrentFloatClip(int reel, int row);
  Routine WaitForFloat(float animationDuration);
  void LandAnimationFinished(IDelayElement&);
  void FireLandStarted() { LandStarted(); }
  void FireReadyToSwap() { ReadyToSwap(); }
  void ReportMissingClip(int reel, int row) const;

  std::pair<Ref<Clip>, float> currentFloatClip;  // and where it begins; no clip while it hangs on the tree
};

}  // namespace Games::YorrinDl_5R
