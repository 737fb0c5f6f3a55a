#pragma once

#include "ReelAudioPlayer.h"

namespace Games::Shared {

// Also lets a reel sound by what it shows: a scatter, a jackpot symbol on a line. For each reel the first sound of the
// list counts whose symbols it shows.
class ReelSmartAudioPlayer : public ReelAudioPlayer {
 public:
  struct SmartSound : ReelBounceSound {
    bool symbolPerReel = false;  // each reel has one symbol that counts; else any of them counts anywhere
    std::vector<std::string> applicableSymbols;  // none: whatever it shows
    bool mustBeOnPayline = false;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  // Without paylines it stays silent.
  void Init(Ref<IReelContainer> container, const PaylinePatterns& paylinePatterns) override;

  std::vector<SmartSound> smartSounds;
  bool smartSoundOnStop = false;  // when the reel rests; else when it lands

 protected:
  void InitReelStopSounds() override;
  void ResetReelStopSounds() override;
  void SymbolWindowForwarder_SymbolWindowChanged(const SymbolNames& newWindow, bool reelStripsChanged) override;
  void AfterGameLoaded() override;

  virtual void PlaySmartSounds(int reelIndex);
  // Chooses the sounds of all reels, once in a spin.
  virtual void ApplyReelStopsToSmartSounds();
  virtual bool IsSmartSoundValid(int reelIndex, const SmartSound& sound) const;
  virtual bool IsSmartSoundValidOnPayline(int reelIndex, int payline, const SmartSound& sound) const;

 private:
  // A sound that a reel will play, or plays.
  struct Choice {
    Ref<AudioClip> clip;
    int playback = -1;
  };

  PaylinePatterns paylines;
  std::vector<Choice> choices;  // by reel
  bool hasChosen = false;
};

}  // namespace Games::Shared
