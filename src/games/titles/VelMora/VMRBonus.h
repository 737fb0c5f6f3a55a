#pragma once

#include "games/bonuses/jackpotmarks/MarkFade.h"
#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/reels/IReelController.h"

namespace Games::VelMora {

using namespace Shared;

// Finds the stacks of the copy shop, as everywhere.
class VMRKingStackController : public KingStackController {};

// All jams on the reels rattle before the free games.
class VMRBonusSymbolAnimationController : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelController, symbolAnimationClip, waitForCompletion)); }

  Ref<IReelController> reelController;
  Ref<Clip> symbolAnimationClip;
  bool waitForCompletion = false;

 protected:
  Routine DelayForTime() override;
};

// Takes the marks of the jackpots off the reels of a stack. They are back in the end, unless free games begin.
class VMRGMJOverlayFadeOut : public MarkFade {
 public:
  void Describe(Fields& fields) override;

  bool IsFreeGamesInitiation() const;

  std::vector<Ref<ClipPlayer>> overlayAnimations;  // the marks
  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  std::string fadeOutClipName = "GMJ_KS_Fade", fadeOutFGClipName = "GMJ_KS_Fade_FG";

 protected:
  float Fade(int reel) override;
  void Rest() override;

 private:
  const std::string& ClipName() const { return IsFreeGamesInitiation() ? fadeOutFGClipName : fadeOutClipName; }
};

// Whoever comes back from the free games has seen their winnings counted: there are no others.
class VMRDashDataUpdater : public BonusCompleteDashDataUpdater {
 protected:
  void ReturnFromFeature() override;
};

}  // namespace Games::VelMora
