#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// What flows do with the sounds of a scene.
namespace Games::Shared {

class AudioHolderStep : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(audioHolder)); }

  Ref<AudioHolder> audioHolder;

 protected:
  void Perform() override;
  // Begins the step. Comes only when there is a sound.
  virtual void Begin(AudioHolder& audio) = 0;
  void HolderFinished(AudioHolder&) { Finish(); }
};

// Plays a sound and waits for its end, unless it loops. One that had to be loaded is released afterwards.
class DelayedPlayAudio : public AudioHolderStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  float volume = 1;
  bool waitForClipEnd = true;
  bool stopOnInterrupt = true;

 protected:
  void Begin(AudioHolder& audio) override;
  void Rest() override;

 private:
  void Play(AudioHolder& audio);
  void PlayedHandler(AudioHolder&);
  void Release();

  bool wasAlreadyLoaded = true;
  bool isOver = true;  // finished or interrupted
};

// Plays it over whatever it plays already.
class DelayedPlayAudioHolderOneShot final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;

  float volume = -1;  // that of the sound itself

 protected:
  void Begin(AudioHolder& audio) override;
};

// Lets a sound go on after a pause, or begin.
class DelayedPlayContinuousAudio final : public AudioHolderStep {
 protected:
  void Begin(AudioHolder& audio) override;
};

// Pauses a sound, also when the flow passes over this step.
class DelayedPauseContinuousAudio final : public AudioHolderStep {
 protected:
  void Begin(AudioHolder&) override { Finish(); }
  void Rest() override;
};

class DelayedStopAudio final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;

  bool stopAllInstances = false;  // also what others play of it

 protected:
  void Begin(AudioHolder& audio) override;
};

class DelayedFadeAudio final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;

  float startVol = -1;  // where the sound is
  float endVol = 0;
  float fadeDuration = 0.5f;
  bool useDynamicDuration = false;  // half of the way takes half of the time
  bool snapVolumeInInterrupt = true;
  bool verifyIsPlaying = false;  // else a silent sound begins

 protected:
  void Begin(AudioHolder& audio) override;
  void Rest() override;
};

class DelayedSetVolume : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;

  float volume = 0;

 protected:
  void Begin(AudioHolder& audio) override;
};

// Plays the next sound of a row each time, and begins again after the last.
class DelayedIncrementalAudio : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { currentSoundIndex = 0; }

  std::vector<Ref<AudioHolder>> audioHolders;
  bool waitForAudio = false;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void PlayedHandler(AudioHolder&) { Finish(); }

  size_t currentSoundIndex = 0;
  bool playsOn = false;  // the step ends and its sound doesn't
};

class DelayedLoadAudio final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;

  bool waitForLoadToFinish = true;

 protected:
  void Begin(AudioHolder& audio) override;
};

class DelayedUnloadAudio final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;

  bool waitForUnloadToInterrupt = false;  // until the sound has left memory, unless others need it

 protected:
  void Begin(AudioHolder& audio) override;
};

// Leaves the sound to the holder of another scene.
class DelayedClearAudioReferences final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;
  void InterruptReset(bool callDelayFinished) override;

  bool performInInterupt = false;

 protected:
  void Begin(AudioHolder& audio) override;
};

class DelayedWaitForAudioHolder final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;

  bool stopOnInterrupt = true;

 protected:
  void Begin(AudioHolder& audio) override;
  void Rest() override;

 private:
  Routine WaitUntilSilent();
};

class DelayedWaitForAudioLoaded final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override { fields("audio", audioHolder); }

 protected:
  void Begin(AudioHolder& audio) override;
  void Rest() override { StopRoutines(); }

 private:
  Routine WaitUntilLoaded();
};

// Waits for a share of the sound's length, whether it plays or not.
class DelayedWaitForAudioTime final : public AudioHolderStep {
 public:
  void Describe(Fields& fields) override;

  float percentPlayedTime = 1;  // 0.5 is half of it

 protected:
  void Begin(AudioHolder& audio) override;
  void Rest() override { StopRoutines(); }

 private:
  Routine WaitFor(float seconds);
};

}  // namespace Games::Shared
