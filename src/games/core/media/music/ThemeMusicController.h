#pragma once

#include "games/core/media/GameLayerAudio.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// The music of a scene, played over and over while the scene is shown. Scenes with the same theme hand it on without a
// break. As a step it loads the theme ahead of time.
class ThemeMusicController : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(clip, stopAfterScene, volume)); }

  virtual void OnShowScene();
  virtual void HideScene();
  virtual void Stop();
  virtual bool IsPlaying() const;
  virtual float Volume() const;  // 0 while it doesn't play
  virtual void SetVolume(float newVolume);

  Ref<AudioClip> clip;
  bool stopAfterScene = false;
  float volume = 1;

 protected:
  void Perform() override;

 private:
  void Play(int clipId, bool loaded);

  static inline int playbackIndex = -1;  // of the theme that began last
};

// Fades the theme of a scene in or out. One that has become silent ends.
class ThemeMusicFadeDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(musicController, fadeLength, startVolume, endVolume)); }

  Ref<ThemeMusicController> musicController;
  float fadeLength = 0;   // in seconds
  float startVolume = 0;  // below 0 it begins where the theme is
  float endVolume = 0;

 protected:
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

 private:
  Routine Fade();

  bool isFading = false;
};

}  // namespace Games::Shared
