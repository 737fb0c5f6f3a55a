#pragma once

#include "games/core/media/GameLayerAudio.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Plays a sound that belongs to the step alone, and ends as soon as it is heard. One that is still being loaded is
// waited for.
class DelayedOneShotAudio : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  // Silences what it has played last, or everybody who plays the same.
  void Cleanup() override;

  Ref<AudioClip> audioClip;
  bool loop = false;
  bool loadOnEnable = true;  // else somebody else loads the sound
  float volumeLevel = 1;
  bool stopAllOnCleanup = false;
  bool unloadOnDestroy = true;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void Perform() override;

  virtual void AfterGameLoaded();
  virtual void OnLoadCallback(int clipId, bool loaded);
  virtual void PlayAudio();

 private:
  void Release();

  int clipId = -1;  // while it holds the clip
  bool isLoaded = false;
  bool playOnLoadComplete = false;
  int playbackInstance = -1;
};

}  // namespace Games::Shared
