#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino::Extras::Audio {

// Gives an animated object its sounds: its clips call these operations by name, each with a sound of the list.
//
//   "events": [ [0.2, "KFA_PlaySound", "whoosh"] ]
//
// In the list may stand another sound of that name, as when a game has its own in the place of a shared one.
class KeyFrameAudio final : public Component {
 public:
  void Describe(Fields& fields) override;

  // A sound that is still being loaded plays as soon as it is there.
  void KFA_PlaySound(const Ref<AudioClip>& clip) { Play(IdOf(clip), false); }
  void KFA_PlayLoopSound(const Ref<AudioClip>& clip) { Play(IdOf(clip), true); }
  void KFA_StopSound(const Ref<AudioClip>& clip);

  std::vector<Ref<AudioClip>> audioClips;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  int IdOf(const Ref<AudioClip>& clip) const;
  void Play(int clipId, bool loop);
  void OnAudioLoadHandler(int clipId, bool loaded);

  std::map<int, bool> playClipsOnLoad;  // whether each then loops
};

}  // namespace Vorq::Casino::Extras::Audio
