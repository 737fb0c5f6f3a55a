#pragma once

#include "games/bonuses/wilds/crashing/CrashingWildWinCycle.h"

namespace Games::TubbleNRoo_5R {

using namespace Shared;

// Spreads a picnic blanket beneath the single wild when its reel has landed. The spin goes on behind it.
class TNRCollidingWildBackgroundDelay : public Step, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(reelContainer, container, fadeInBackgroundAnimation, wildBackgroundObject));
  }
  void AllDataForwarded(const std::string& command) override;

  Ref<ReelContainerBase> reelContainer;
  Ref<QRLCollidingWildObjectContainer> container;
  Ref<Clip> fadeInBackgroundAnimation;
  Ref<SceneObject> wildBackgroundObject;

 protected:
  void OnCreated() override;
  void Perform() override { StartRoutine(FinishBehindBackground()); }

 private:
  void AllReelsStarted();
  void ReelStopped(int reelIndex);
  Routine FadeIn();
  Routine FinishBehindBackground();

  int wildReelIndex = -1;
  bool waitForWildBackground = false;
};

// Wilds that lead to the bonus say so before it comes.
class TNRBonusWildIntroAnimations : public QRLCrashingWildWinCycleDelay {
 public:
  void Cleanup() override { SnapAnimations(true); }

 protected:
  void Perform() override;
  void Rest() override { SnapAnimations(false); }

 private:
  void SnapAnimations(bool postBonus);
  Routine FinishAfter(float seconds);
};

// And it is still to be seen behind it.
class TNRSnapCollidingWildBonusText : public QRLCrashingWildWinCycleDelay {
 protected:
  void Perform() override;
};

}  // namespace Games::TubbleNRoo_5R
