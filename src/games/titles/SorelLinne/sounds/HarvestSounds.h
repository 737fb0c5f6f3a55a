#pragma once

#include "games/core/media/music/CrossSceneMusic.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/sounds/LegacyWinSounds.h"

namespace Games::SorelLinne {

using namespace Shared;

using BonusMusicController = CrossSceneMusicController;

// The music of the stall goes on in the free games. Who asks for it while it plays changes nothing.
class DelayedMultiSceneBonusMusic : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonusMusic, stopBeforePlaying)); }
  void Cleanup() override;

  Ref<AudioClip> bonusMusic;  // without one it only ends what plays
  bool stopBeforePlaying = false;

 protected:
  void Perform() override;
};

// A spin sounds by its highest win, of which more than five symbols count as five. Conditions are not asked.
class WaysSymbolSoundController : public LegacySymbolSoundController {
 public:
  void AllDataForwarded(const std::string& command) override;

  int GetCurrentPlaybackInstance() const { return playback.second; }
  int GetCurrentClipID() const { return playback.first; }
};

// Lets that sound become softer.
class DelayedFadeOutSymbolSounds : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(fadeToVolume, fadeDuration, symbolSoundController, debug)); }

  float fadeToVolume = 0.5f;
  float fadeDuration = 2;  // in seconds
  Ref<WaysSymbolSoundController> symbolSoundController;
  bool debug = false;  // says in the log which sound that is

 protected:
  void Perform() override;
  void Rest() override { StopRoutines(); }

 private:
  Routine FadeAudio(int clipID, int playbackInstance);
};

// Baskets sound one after another as they land, each reel in its own way, as long as none is left out.
class SorelLinneSmartSoundPlayer : public Component {
 public:
  struct SmartSound {
    Ref<AudioClip> sound;
    bool hasPlayed = false, shouldPlay = false;  // in this spin
    void Describe(Fields& fields) { fields(NAMED(sound)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(reelContainer, symbolWindowForwarder, listOfSmartSounds)); }

  Ref<IReelContainer> reelContainer;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  std::vector<SmartSound> listOfSmartSounds;  // by reel

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDestroyed() override { heldClips.ReleaseAll(); }
  virtual void ReelStopped(int reelIndex);
  virtual void SymbolWindowChanged(const SymbolNames& symbolWindow, bool reelStripsChanged);
  virtual void PlaySmartSound(SmartSound& sound);

 private:
  HeldClips heldClips;
};

}  // namespace Games::SorelLinne
