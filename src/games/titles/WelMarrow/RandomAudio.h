#pragma once

#include "games/core/media/HeldClips.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Ghosts that giggle, each time another way.
namespace Games::WelMarrow {

using namespace Shared;

// What plays one of several sounds. They are loaded while its object is active.
class RandomAudioBase : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(audioClips, loop, volumeLevel)); }
  void Cleanup() override;

  std::vector<Ref<AudioClip>> audioClips;
  bool loop = false;
  float volumeLevel = 1;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void AfterGameLoaded();

  // Empty when there is none.
  Ref<AudioClip> ChooseClip() const;
  void Play(const Ref<AudioClip>& clip, const Foundation::AudioPlaybackParameters& parameters);

 private:
  HeldClips heldClips;
  int audioClipId = -1;
  int playbackInstance = -1;
};

// The flow goes on at once.
class DelayedOneShotRandomAudio : public RandomAudioBase {
 protected:
  void Perform() override;
  virtual void PlayAudio();
};

// The flow waits for the end of the sound, unless that goes round. Who asks meanwhile waits for the same one.
class DelayedRandomAudio : public RandomAudioBase {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  bool useDefaultPlaybackParameters = false;  // its own volume counts; else the sound plays at its full one

 protected:
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

 private:
  Routine PlayAudio();

  bool playingAudio = false;
};

}  // namespace Games::WelMarrow
