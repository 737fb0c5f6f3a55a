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

  Ref<AudioClip> clip;
  bool stopAfterScene = false;
  float volume = 1;

 protected:
  void Perform() override;

 private:
  void Play(int clipId, bool loaded);

  static inline int playbackIndex = -1;  // of the theme that began last
};

}  // namespace Games::Shared
