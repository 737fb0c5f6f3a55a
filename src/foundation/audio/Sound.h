#pragma once

#include "AudioManager.h"

namespace Foundation {

// A sound that a component plays now and then, and has loaded while it is active:
//
//   void AnalyticButton::Describe(Fields& fields) { fields("AudioDown", audioDown.clip); }
//   void AnalyticButton::OnEnabled() { audioDown.Load(); }
//   void AnalyticButton::OnInputClick() { audioDown.Play(); }
//
// Without a clip it does nothing.
class Sound {
 public:
  Ref<AudioClip> clip;

  void Load(const ClipCoordinator::Loaded& callback = {});
  void Unload();
  // Returns the playback, or -1 when there is none.
  int Play(const AudioPlaybackParameters& parameters = {}) const;
  void Stop() const;
  bool IsPlaying() const;
  int Id() const { return id; }

 private:
  int id = 0;  // while it is loaded
};

}  // namespace Foundation
