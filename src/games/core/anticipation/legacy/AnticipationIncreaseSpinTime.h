#pragma once

#include "LegacyAnticipationController.h"
#include "games/core/legacyreels/LegacyReel.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/reels/ReelContainerBase.h"

namespace Games::Shared {

// Begins when enough symbols of its pattern have landed, and ends at the latest when all reels rest.
class LegacyAnticipationPresentationBase : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<LegacyAnticipationController> anticipationController;
  Ref<ReelContainerBase> reelContainer;
  std::string patternId;
  int requiredAnticipationHits = 0;
  bool waitForReelStopToPlay = false;  // until a reel is at rest; else it has landed when it bounces

 protected:
  void OnCreated() override;
  virtual void AnticipationSetup(const std::string& pattern, int possibleReelHits);
  virtual void AnticipationCleared() = 0;
  virtual void EligibleReelProcess(const AnticipationStatus& status) = 0;
  virtual void FirstReelStarted() {}
  virtual void ReelSlammed(int reel) = 0;
  bool IsEnough(const AnticipationStatus& status) const;
};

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
  void AnticipationSetup(const std::string& pattern, int possibleReelHits) override;
  void AnticipationCleared() override;
  void EligibleReelProcess(const AnticipationStatus& status) override;
  void FirstReelStarted() override { canIncreaseSpinTime = true; }
  void ReelSlammed(int reel) override;

 private:
  Routine ReleaseReel();
  void ReelStopped(int reel);

  bool canIncreaseSpinTime = false;
  bool isIncreasingSpinTime = false;
  int reelAnticipating = -1;
};

// A reel with something that burns around it.
class ParticleReel : public LegacyReel {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> reelParticles;
};

// Lets it burn around the reels that may still bring the win, with a sound.
class AnticipationReelParticles : public LegacyAnticipationPresentationBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<ParticleReel>> particleReels;
  GameLayerAudioPlayer anticipationSound;
  float anticipationSoundFadeTimeIfPresent = 0;  // how much softer it becomes in a second; 0 ends it at once
  bool playInSequence = false;                   // only around the next reel
  bool deactivateParticlesOnStop = false;        // when the reel is at rest; else when it has landed
  bool cancelReelParticlesOnSlam = true;

 protected:
  void OnCreated() override;
  void AnticipationSetup(const std::string& pattern, int possibleReelHits) override;
  virtual void StopAnticipationAudio() { anticipationSound.Stop(); }
  void AnticipationCleared() override;
  void EligibleReelProcess(const AnticipationStatus& status) override;
  void FirstReelStarted() override { canPlayParticles = true; }
  void ReelSlammed(int reel) override;

 private:
  void ReelLanded(int reel) { SwitchOff(reel); }
  void AllReelsStopped();
  void SwitchOff(int reel) const;  // all of them for -1
  Routine FadeOut();

  bool canPlayParticles = false;
  bool particlesPlaying = false;
  int reelAnticipating = -1;
};

}  // namespace Games::Shared
