#pragma once

#include "engine/Engine.h"
#include "engine/animation/Skeleton.h"
#include "foundation/audio/Sound.h"

namespace Foundation {

// Lets the animations of a skeleton sound: where one has an event of that name, the sound of that row plays or stops.
class SpineAudioComponent : public Component {
 public:
  struct SpineAudioClip {
    std::string event;
    Sound sound;
    bool loop = false;  // until an animation of the skeleton ends
    bool stop = false;
    bool playOnLoad = false;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override { fields("SpineAudioClips", spineAudioClips); }

  // Of all its sounds, reached after that many seconds.
  void SetVolume(float volume, float duration);
  float GetTargetVolume() const { return targetVolume; }

 protected:
  void OnCreated() override;
  void OnDestroyed() override;
  void Update() override;

  virtual void AudioClipLoadedHandler(int clipIdentifier, bool loaded);

 private:
  void KeyFrameHandler(TrackEntry& entry, const ClipEvent& event);
  void AnimationEndHandler(TrackEntry& entry);
  void Play(SpineAudioClip& row);
  void ApplyVolume();

  std::vector<SpineAudioClip> spineAudioClips;
  float currentVolume = 1;
  float targetVolume = 1;
  float volumeChange = 0;  // a second
};

}  // namespace Foundation
