#pragma once

#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/reels/audio/ReelSmartAudioPlayer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

// The lounge has a pianist. He plays while the reels turn, and pauses between two spins, but not while the game spins
// by itself.
namespace Games::WrenfoldVIP_QVX {

using namespace Shared;

// As a step it lets him pause when auto-play has ended meanwhile.
class AutoPlayReelAudio : public ReelSmartAudioPlayer, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  using ReelSmartAudioPlayer::StopSpinSound;
  void StopSpinSound() override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}

  GameLayerAudioPlayer reelAudio;
  float defaultVolume = 1;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void AfterGameLoaded() override;
  void Update() override;
  void PlaySpinSound() override;
  virtual void OnPopupBegin() { Pause(); }

 private:
  static bool AutoPlayActive();
  void Pause();

  bool playingContinuously = false;
  bool isPaused = false;
};

// Lets the music become louder or softer. When it has become silent, the clean-up ends it.
class DelayedAutoPlayMusicFade : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelAudio, startVolume, endVolume, fadeTime)); }

  void Cleanup() override;

  Ref<AutoPlayReelAudio> reelAudio;
  float startVolume = -1;  // below 0 it begins where the music is
  float endVolume = 0;
  float fadeTime = -1;  // in seconds

 protected:
  Routine DelayForTime() override;
};

// Begins a sound that goes on in the next scenes of the game.
class DelayedCrossSceneAudioStart : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(audioPlayer)); }
  void Cleanup() override { audioPlayer.Unload(); }

  GameLayerAudioPlayer audioPlayer;

 protected:
  void OnDestroyed() override { audioPlayer.Unload(); }
  void Perform() override;
};

// Ends it, wherever it has begun.
class DelayedCrossSceneAudioStop : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(audioPlayer)); }

  GameLayerAudioPlayer audioPlayer;

 protected:
  void OnDestroyed() override { audioPlayer.Unload(); }
  void Perform() override { Finish(); }
  void Rest() override { audioPlayer.Unload(); }
};

}  // namespace Games::WrenfoldVIP_QVX
