#pragma once

#include "GameLayerAudio.h"

namespace Games::Shared {

// A sound in the data of a component: the tick of a wheel, the music of a summary. It may play several times at once;
// where nobody says which playback is meant, it is the one that was started first.
class GameLayerAudioPlayer : public Object {
 public:
  using Parameters = std::optional<Foundation::AudioPlaybackParameters>;

  void Describe(Fields& fields) { fields(NAMED(clip, defaultVolume)); }

  // The callback comes only when there was something to wait for.
  void Load(const Foundation::ClipCoordinator::Loaded& onLoadCallback = {});
  void Unload();
  bool IsLoaded() const { return clip && Foundation::AudioGrouping::IsClipLoaded(ClipIndex()); }

  // Returns the playback, or -1 when the sound is not there. Without parameters it plays once at its default volume.
  int Play(const Parameters& parameters = {});
  void LoadAndPlay(const Parameters& parameters = {});
  bool IsPlaying();

  void Stop();
  void Stop(int playbackIndex);
  void StopAll();  // also what others play of the same sound
  void Pause() { Pause(First()); }
  void Pause(int playbackIndex) { GameLayerAudio::Grouping().PausePlayback(ClipIndex(), playbackIndex); }
  void Resume() { Resume(First()); }
  void Resume(int playbackIndex) { GameLayerAudio::Grouping().ResumePlayback(ClipIndex(), playbackIndex); }
  void SetVolume(float volume) { SetVolume(volume, First()); }
  void SetVolume(float volume, int playbackIndex);
  void SetLoop(bool loop) { SetLoop(loop, First()); }
  void SetLoop(bool loop, int playbackIndex);
  // -1 when nothing plays.
  float GetPlayingVolume() const { return playbackIndices.empty() ? -1 : GetPlayingVolume(First()); }
  float GetPlayingVolume(int playbackIndex) const;

  int ClipIndex() const { return clip ? clip->SoundId() : -1; }
  float Duration() const { return clip ? clip->Length() : -1; }  // in seconds

  Ref<AudioClip> clip;
  float defaultVolume = 1;

 protected:
  virtual Foundation::AudioPlaybackParameters GenerateAudioParameters(const Parameters& passedParameters);
  virtual void OnAudioComplete(int clipId, int playbackIndex) { std::erase(playbackIndices, playbackIndex); }

 private:
  int First() const { return playbackIndices.empty() ? -1 : playbackIndices.front(); }

  bool holdsClip = false;
  std::vector<int> playbackIndices;  // that it has started and that have not ended
};

}  // namespace Games::Shared
