#pragma once

#include "games/core/media/GameLayerAudio.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Ends a music that somebody else has begun: fades it out, or waits for its end. Nobody has to wait for that.
class MusicTerminator : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(musicToTerminate, fadeOutDuration, unloadWhenComplete)); }

  virtual void TerminateMusic();
  // At once, if it has been asked to end the music before.
  virtual void ForceStop();
  void Cleanup() override { ForceStop(); }

  Ref<AudioClip> musicToTerminate;
  float fadeOutDuration = -1;      // in seconds; else it plays to its end
  bool unloadWhenComplete = true;  // gives back the reference of whoever has loaded it

 protected:
  void OnDisabled() override { ForceStop(); }
  void Perform() override;

  virtual Routine FadeOutMusic();
  virtual Routine StopSummaryMusicWhenComplete();

 private:
  bool IsPlaying() const { return GameLayerAudio::Grouping().IsClipPlaying(musicId); }
  void StopMusic(bool unload);

  int musicId = 0;  // of the music that it ends
};

}  // namespace Games::Shared
