#pragma once

#include <deque>

#include "ClipCoordinator.h"
#include "platform/sound/AudioSource.h"

namespace Foundation {

// How one playback starts:  {.volume = 0.5f, .loop = true}
struct AudioPlaybackParameters {
  float volume = 1;
  float pitch = 1;
  bool loop = false;
  float startTime = 0;  // in seconds
  // The playback has ended by itself or was stopped. Comes in a later frame.
  Event<int /*clip*/, int /*playback*/> playbackFinished = {};
};

// Plays one category of sounds, such as those of the casino or those of the open game, with a volume of its own.
//
// Clips are loaded first and addressed by the id that this returns. Each play returns the id of that playback; a later
// one may have the same id again, so both ids are needed to reach a playback. What no longer plays is left alone: then
// setters return false and getters 0.
class AudioGrouping final : public Component {
 public:
  // Every call takes one reference, to be given back with UnloadAudioClip. The callbacks come in a later frame.
  int LoadAudioClip(const Ref<AudioClip>& clip, const ClipCoordinator::Loaded& callback = {});
  void UnloadAudioClip(int clipId, const ClipCoordinator::Unloaded& callback = {});
  static int GetAudioClipIdentifier(const Ref<AudioClip>& clip) { return clip->SoundId(); }
  // In whichever grouping it was loaded.
  static bool IsClipLoaded(int clipId);

  // Returns -1 when the clip is not loaded.
  int PlayClip(int clipId, const AudioPlaybackParameters& parameters = {});
  void PausePlayback(int clipId, int playbackId);
  void ResumePlayback(int clipId, int playbackId);
  void StopPlayback(int clipId, int playbackId);
  void StopAllPlayback(int clipId);
  // True until the playback has ended and everybody knows it, also during a pause.
  bool IsClipPlaying(int clipId, int playbackId) const { return Find(clipId, playbackId); }
  bool IsClipPlaying(int clipId) const { return !GetPlaybackInstances(clipId).empty(); }
  std::vector<int> GetPlaybackInstances(int clipId) const;

  float GetPlaybackVolume(int clipId, int playbackId) const;
  float GetPlaybackPitch(int clipId, int playbackId) const;
  bool GetPlaybackLoop(int clipId, int playbackId) const;
  float GetPlaybackTime(int clipId, int playbackId) const;  // in seconds
  bool SetPlaybackVolume(int clipId, int playbackId, float value);
  bool SetAllPlaybackVolume(int clipId, float value);
  bool SetPlaybackPitch(int clipId, int playbackId, float value);
  bool SetPlaybackLoop(int clipId, int playbackId, bool value);
  bool SetPlaybackTime(int clipId, int playbackId, float seconds);

  // Of all playbacks of this grouping.
  float GetVolume() const { return volume; }
  void SetVolume(float value);

  // Silences everything at once, without any callback, and gives back every clip. For a game that ends.
  void UnloadGroup();

 protected:
  void Update() override;

 private:
  // What one playback comes out of. When that has ended, it waits for the next.
  struct AudioSpeaker {
    Platform::AudioSource source;
    Ref<AudioClip> clip;
    int clipId = 0;  // 0 when it waits
    float volume = 1;
    bool paused = false;
    bool isEcho = false;  // of an equal one that began with it, and is heard for both
    long changed = 0;     // the frame in which it was started or stopped
    Event<int, int> playbackFinished;
  };

  AudioSpeaker* Find(int clipId, int playbackId) const;
  void ApplyVolume(AudioSpeaker& speaker) const;
  void ClearSpeaker(AudioSpeaker& speaker);

  std::vector<std::unique_ptr<AudioSpeaker>> speakers;  // in use
  std::deque<std::unique_ptr<AudioSpeaker>> pool;
  std::map<int, int> loadCounts;
  float volume = 1;
};

}  // namespace Foundation
