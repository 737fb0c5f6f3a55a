#pragma once

#include "games/core/media/HeldClips.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps with sounds of their own, which they keep loaded while they are active.
namespace Games::Shared {

// Plays a sound for as long as it takes from now on: what is lost while it is being loaded is lost at its end. One that
// loops plays on until the clean-up.
class DelayedAudio : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  bool IsPlaying() const { return playingAudio; }
  int ClipId() const { return playingAudio ? playingClipId : audioClip ? audioClip->SoundId() : -1; }
  int PlaybackInstance() const { return playbackInstance; }

  Ref<AudioClip> audioClip;
  bool loop = false;
  float volumeLevel = 1;
  bool useDefaultPlaybackParameters = false;  // only then the volume counts

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

  virtual void AfterGameLoaded();
  virtual Routine PlayAudio();

  HeldClips heldClips;

 private:
  void Silence();

  bool isStarted = false;
  bool playingAudio = false;
  int playingClipId = -1;  // there may be another one to play next
  int playbackInstance = -1;
};

// Fades the sound of such a step, or all that is heard of one sound.
class LegacyDelayedFadeAudio final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<DelayedAudio> initiatingAudio;
  Ref<AudioClip> clipToFade;  // when there is no such step
  float startVolume = 0;
  float endVolume = 0;
  float fadeDuration = 0;
  bool stopAudioWhenFadeComplete = false;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void SetVolume(float volume) const;
  Routine Fade();
};

// Plays sounds one after another, once or over and over.
class DelayedSequentialAudio : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  std::vector<Ref<AudioClip>> audioClips;
  bool loop = false;
  bool useDefaultPlaybackParameters = false;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override { Silence(); }

  virtual void AfterGameLoaded();
  virtual Routine PlayAudio();

 private:
  bool AllLoaded() const;
  void Silence();

  HeldClips heldClips;
  bool playingAudio = false;
  std::pair<int, int> playback{-1, -1};  // the sound and its playback
};

}  // namespace Games::Shared
