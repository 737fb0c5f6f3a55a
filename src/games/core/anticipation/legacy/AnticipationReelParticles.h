#pragma once

#include "LegacyAnticipationPresentationBase.h"
#include "games/core/legacyreels/LegacyReel.h"
#include "games/core/media/GameLayerAudioPlayer.h"

namespace Games::Shared {

// A reel with something that burns around it.
class IParticleReel {
 public:
  virtual ~IParticleReel() = default;
  virtual int ParticleReelIndex() const = 0;

  Ref<SceneObject> reelParticles;
};

class ParticleReel : public LegacyReel, public virtual IParticleReel {
 public:
  void Describe(Fields& fields) override;
  int ParticleReelIndex() const override { return ReelIndex(); }
};

// Lets it burn around the reels that may still bring the win, with a sound.
class AnticipationReelParticles : public LegacyAnticipationPresentationBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<IParticleReel>> particleReels;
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
  void EndSound();
  void SwitchOff(int reel) const;  // all of them for -1
  Routine FadeOut();

  bool canPlayParticles = false;
  bool particlesPlaying = false;
  int reelAnticipating = -1;
};

}  // namespace Games::Shared
