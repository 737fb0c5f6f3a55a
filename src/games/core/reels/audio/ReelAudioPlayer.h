#pragma once

#include "games/core/data/reels/PaylinesForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/media/HeldClips.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::Shared {

// The sound of a reel area: a loop while the reels turn, a thud for each one that lands, and a single one when the
// player slams them all.
class ReelAudioPlayer : public Component {
 public:
  struct ReelBounceSound {
    std::string name;                        // for the authors
    bool soundPerReel = false;               // each reel has its own; else they are played one after another
    bool soundOnStop = false;                // when the reel rests; else when it lands
    std::vector<Ref<AudioClip>> soundClips;  // the last one is also that of a slam
    float soundClipVolume = 1;
    int NextSoundIndex = 0;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  // Once, by the reels that it belongs to.
  virtual void Init(Ref<IReelContainer> container, const PaylinePatterns& paylinePatterns);
  virtual void StopSpinSound() { StopSpinSound(fadeOutSpinSounds); }
  virtual void StopSpinSound(bool fadeOut);
  virtual void PauseSpinSound();
  virtual void ResumeSpinSound();

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  bool loadOnStart = false;  // the clips stay loaded until the end, not only while the component is active
  bool fadeOutSpinSounds = false;
  float fadeOutDuration = 1;
  float spinSoundsVolume = 1;
  std::vector<Ref<AudioClip>> spinSounds;  // one for each spin, in turn
  ReelBounceSound reelBounceSounds;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  virtual void InitSpinSounds();
  virtual void InitReelStopSounds();
  virtual void PlaySpinSound();
  virtual void PlayReelBounceSound(int reelIndex);
  virtual void ResetReelStopSounds();
  virtual void ReelSlammed(int reelIndex);
  virtual void SymbolWindowForwarder_SymbolWindowChanged(const SymbolNames& newWindow, bool reelStripsChanged);
  virtual void AfterGameLoaded();
  void UnloadAudio();

  static int Play(const Ref<AudioClip>& clip, float volume, bool loop = false);
  static bool IsPlaying(const Ref<AudioClip>& clip, int playback);
  static void Stop(const Ref<AudioClip>& clip, int playback);

  Ref<IReelContainer> reelContainer;
  SymbolNames symbolWindow;
  HeldClips heldClips;

 private:
  Routine PlaySpinSoundOnLoaded();
  Routine FadeOut();
  void EndSpinSound();
  Ref<AudioClip> SpinSound(size_t ahead = 0) const { return spinSounds[(spinSoundIndex + ahead) % spinSounds.size()]; }

  int spinPlaybackInstance = -1;
  size_t spinSoundIndex = 0;
  std::vector<int> reelBouncePlaybackInstances;  // by reel, or in the order in which they stopped
  bool playReelsSlammed = false;
};

}  // namespace Games::Shared
