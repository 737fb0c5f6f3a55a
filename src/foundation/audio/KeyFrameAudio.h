#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino::Extras::Audio {

// Gives an animated object its sounds: its clips call these operations by name, each with a sound of the list.
//
//   "events": [ [0.2, "KFA_PlaySound", "whoosh"] ]
class KeyFrameAudio final : public Component {
 public:
  void Describe(Fields& fields) override;

  // A sound that is still being loaded plays as soon as it is there.
  void KFA_PlaySound(const Ref<AudioClip>& clip) { Play(clip->SoundId(), false); }
  void KFA_PlayLoopSound(const Ref<AudioClip>& clip) { Play(clip->SoundId(), true); }
  void KFA_StopSound(const Ref<AudioClip>& clip);

  std::vector<Ref<AudioClip>> audioClips;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Play(int clipId, bool loop);
  void OnAudioLoadHandler(int clipId, bool loaded);

  std::map<int, bool> playClipsOnLoad;  // whether each then loops
};

}  // namespace Vorq::Casino::Extras::Audio
