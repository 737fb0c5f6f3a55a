#pragma once

#include "games/core/media/GameLayerAudio.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps that work on sounds without a holder, in older games.
namespace Games::Shared {

// Loads sounds for others, and waits for them. One that cannot be loaded holds nothing up.
class DelayedLoadAudioClips : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(clipsToLoad)); }
  void Cleanup() override;

  bool AllClipsLoaded() const { return clipsLoaded >= clipsToLoad.size(); }

  std::vector<Ref<AudioClip>> clipsToLoad;

 protected:
  void Perform() override;
  virtual void OnClipLoaded(int clipId, bool successfullyLoaded);

 private:
  std::vector<int> clipIds;  // that it holds
  size_t clipsLoaded = 0;
};

// Plays a sound that somebody else has loaded, unless it plays already. It may fade in, and out with the clean-up.
class DelayedPlayAudioClip : public Step, public virtual ICleanup {
 public:
  struct FadeInfo {
    bool fade = false;
    float startVol = 0;
    float endVol = 0;
    float fadeDuration = 0.5f;
    void Describe(Fields& fields) { fields(NAMED(fade, startVol, endVol, fadeDuration)); }
  };

  void Describe(Fields& fields) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  Ref<AudioClip> clip;
  bool stopOnInterrupt = false;
  bool loop = false;
  float volumeLevel = 1;
  FadeInfo fadeInSettings;
  FadeInfo fadeOutSettings;

 protected:
  void Perform() override;

  virtual void FadeInComplete() { Step::InterruptReset(true); }
  virtual void FadeOutComplete() {}
  virtual void Play();
  virtual void Stop();

 private:
  Routine FadeMusic(FadeInfo fadeSettings, bool fadesIn);

  int playbackIndex = -1;
};

// One sound goes and another one comes. What belonged to the first is cleaned up.
class DelayedCrossfadeAudio : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  float crossFadeTime = 0.5f;
  Ref<AudioClip> fadeFromAudioClip;
  Ref<AudioClip> fadeToAudioClip;
  std::vector<Ref<SceneObject>> elementsToCleanUp;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

 private:
  Routine CrossFade();
  Routine FadeOut();
  void CleanUpElements() const;

  bool isFading = false;
  int fadeToPlayback = -1;
};

}  // namespace Games::Shared
