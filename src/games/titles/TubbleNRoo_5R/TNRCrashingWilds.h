#pragma once

#include "games/bonuses/wilds/crashing/CrashingWildReveal.h"

// Tubble and Roo slide down the reels. If somebody stands in the way, they bring a cake.
namespace Games::TubbleNRoo_5R {

using namespace Shared;

// Either of them may slide down a reel.
class TNRCollidingWildReel : public QRLCollidingWildReel {
 public:
  void Describe(Fields& fields) override;
  void PlayBuffaloRun(bool cameraTall, const Ref<Clip>& runningClip, int animalAnimationIndex,
                      const Ref<Clip>& resetAnimation);

  std::vector<Ref<ClipPlayer>> animalAnimationComponents;
  std::vector<Ref<SceneObject>> animalsWaiting;  // beside the reels, where nobody can be while he slides

 protected:
  void EndRun() override;
};

// Who slides is a matter of chance.
template <class Base>
class WithAnimals : public Base {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<Clip>> animalAnimationClips, animalCakeAnimationClips;  // Tubble's, and Roo's
  std::vector<Ref<AudioHolder>> tubbleSlideSounds, rooSlideSounds;
  Ref<Clip> cakeSplatAnimation;

  Event<> EnergyBallStarted;  // the single wild has landed behind a crash

 protected:
  void StartCrashAssets() override {}
  void StartBuffaloRun() override;
  void PlayCrash(bool snapCrash) override;
  void WildMoveFinished(bool isCrash, bool isSlam) override;
  void IndividualReelSlammed(int reelIndex, const Ref<SceneObject>& finishingLocation) override;
  void AllReelsSlammed(const Ref<SceneObject>& finishingLocation) override;

 private:
  void StopSlideSounds() const;
};

class TNRCrashingWildReelSpinDelay : public WithAnimals<QRLCrashingWildReelSpinDelay> {};

// In free games the single wild looks where it walks.
class TNRFGCrashingWildReelSpinDelay : public WithAnimals<QRLFGCrashingWildReelSpinDelay> {
 protected:
  void BeginSingleWildPresentation() override;
  void AllReelsSlammed(const Ref<SceneObject>& finishingLocation) override;
};

// The ball that the single wild has become opens, and tells how many times it pays.
class TNRCrashingWildRevealDelay : public QRLCrashingWildRevealDelay {
 public:
  void Describe(Fields& fields) override;

  Ref<TNRCrashingWildReelSpinDelay> bgReelSpinDelay;
  Ref<TNRFGCrashingWildReelSpinDelay> fgReelSpinDelay;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;
  void ReelStopped(int reelIndex) override;
  float RevealSingleWild(const std::string& symbolName) override;
  void ShowMultiplier() override;

 private:
  void EnergyBallStarted();
  void PlayHybridAnimations(bool snap) const;
  Routine WaitForSingleWild(float seconds);
  Routine FinishBehindSingleWild();
  Routine RevealMultiplier();

  bool waitingForSingleWildAnimations = false;
};

}  // namespace Games::TubbleNRoo_5R
