#pragma once

#include "GameLayerAudio.h"

namespace Games::Shared {

// One sound of a game's scene: the fanfare of a win, the noise of a wheel. Steps and features play, stop and fade it
// and hear when it is over.
class AudioHolder final : public Component {
 public:
  // Told once, when what was asked for is done.
  using Callback = Event<AudioHolder&>;

  void Describe(Fields& fields) override;

  // With waitForLoadToFinish the callback comes when the sound is there or has failed, else at once.
  void Load(bool waitForLoadToFinish, const Callback& callback = {});
  void Unload(const Callback& callback = {});
  bool IsClipLoaded() const { return Foundation::AudioGrouping::IsClipLoaded(clipId); }
  // Leaves clip and playback to whoever takes them over.
  void ClearClipReferences();

  // The callback comes when the sound is over, and at once when it cannot be played. While it plays already, it plays
  // on and only the callback changes.
  void Play(const Callback& callback = {}) { Play(volume, callback); }
  void Play(float playbackVolume, const Callback& callback = {});
  // Plays it over whatever it plays already. Nobody can stop that.
  void PlayOneShot() { PlayOneShot(volume); }
  void PlayOneShot(float playbackVolume);
  // Who waits is told only when performCallbacks is true, and forgotten either way.
  void Stop(bool performCallbacks);
  // Also what others play of the same sound.
  void StopAll(bool performCallbacks);
  void Pause();
  // Plays anew when there is nothing to go on with.
  void Continue();
  bool PlaybackExists() const { return GameLayerAudio::Grouping().IsClipPlaying(clipId, playbackInstance); }

  void SetPlaybackVolume(float newVolume);
  // A sound that doesn't play begins to. One that has become silent plays on.
  void StartFade(float startVol, float endVol, float fadeDuration, const Callback& callback = {});
  void StartFade(float endVol, float fadeDuration, const Callback& callback = {});
  // On half of the way it takes half of the time.
  void StartDynamicFade(float startVol, float endVol, float fadeDuration, const Callback& callback = {});
  // False when there is none.
  bool StopCurrentFade(bool performCallbacks);

  Ref<AudioClip> clip;
  bool loadOnEnable = false;  // while the holder is switched on
  bool loadOnStart = false;   // from its start to its end
  bool loop = false;
  float volume = 1;
  bool crossScene = false;  // takes over what the holder of another scene has started
  bool unloadOnDestroy = true;

  int clipId = -1;
  int playbackInstance = -1;
  bool isPlaying = false;

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 private:
  void InitializeCrossScene();
  void TakeClip();
  void GiveClipBack(const Foundation::ClipCoordinator::Unloaded& unloaded = {});
  void StartPlayback();
  float PlaybackVolume() const { return GameLayerAudio::Grouping().GetPlaybackVolume(clipId, playbackInstance); }
  void EndPlayback(bool performCallbacks);
  Routine WaitForEnd();
  Routine Fade(float startVol, float endVol, float fadeDuration);

  bool holdsClip = false;
  bool isPaused = false;
  Callback playAudioCallback;
  Callback fadeAudioCallback;
  RoutineHandle fadeRoutine;
};

}  // namespace Games::Shared
