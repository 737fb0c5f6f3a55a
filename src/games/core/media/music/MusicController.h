#pragma once

#include "games/core/media/GameLayerAudio.h"

namespace Games::Shared {

// The music of a game. One piece plays at a time, and the next one fades into it. Pieces that are versions of each
// other, calmer or wilder, stay in step.
class MusicController : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(crossFadeDuration, maxMusicVolume, softerDuringSpins, allPossibleClipsToLoad));
  }

  // While the pieces are still being loaded, it begins when all are there.
  virtual void PlayMusic(const Ref<AudioClip>& newMusic, bool loop);
  // Ends the music with a last piece. While the pieces are still being loaded, none begins.
  virtual void TerminateMusic(const Ref<AudioClip>& musicTerminator);
  virtual void FadeOut() { PlayMusic({}, true); }
  // All pieces are there, and none is fading.
  bool CanPlayMusic() const { return IsLoaded() && remainingCrossFade <= 0; }

  float crossFadeDuration = 0;  // in seconds
  float maxMusicVolume = 1;
  // As the casino's own music is, and also while something covers the game. What has music itself silences it anyway.
  bool softerDuringSpins = false;
  std::vector<Ref<AudioClip>> allPossibleClipsToLoad;

 protected:
  void OnEnabled() override;
  void Update() override;
  void OnDisabled() override;

  virtual bool MatchPositionOnMusicChange() const { return !terminatingMusic; }

 private:
  struct Music {
    Ref<AudioClip> clip;
    int playback = -1;
  };

  float AllowedShare() const;
  bool IsLoaded() const { return !clipsToUnload.empty() && clipsLoaded >= clipsToUnload.size(); }
  void OnLoadComplete(int clipId, bool loaded);
  Music Start(const Ref<AudioClip>& clip, bool loop) const;
  void CrossFadeMusic(const Ref<AudioClip>& music, bool loop);
  Routine CrossFade();
  void EndCrossFade();
  void SetVolumes(float share) const;
  static void Stop(Music& music);

  Music currentMusic;
  Music crossFadingMusic;  // that comes
  float remainingCrossFade = 0;
  float allowedShare = 0;  // of the full volume: follows what the casino allows
  bool terminatingMusic = false;
  std::vector<int> clipsToUnload;
  size_t clipsLoaded = 0;
};

}  // namespace Games::Shared
