#pragma once

#include "StackRules.h"
#include "games/bonuses/kingstacks/KingStackShow.h"
#include "games/core/media/sounds/AudioHolderSteps.h"
#include "games/core/reels/IReelController.h"

namespace Games::Shared {

// Warns of a stack that five reels can't have: there is a clip for each width and side of the others.
void CheckShape(const KingStackInfo& info);

// Celebrates a king stack: high symbols with a picture and a sound of their own, and with a badge for the reels full of
// wilds. Low ones are celebrated only where they cover all reels, and the symbols below make room for that.
class DrvProgKingStackAnimationController : public KingStackShow, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { StopSound(); }

  Ref<IReelController> reelController;
  std::vector<Ref<SceneObject>> highSymbols, lowSymbols;  // with the names of the symbols
  std::vector<Ref<AudioClip>> kingStackSoundClips;        // by the number of the jackpot
  std::vector<Ref<ClipPlayer>> multiplierAnimations;      // the badges
  Ref<WinsForwarder> winData;                             // how many times the win pays, to be written on them

 protected:
  void OnCreated() override;
  void PlayKingStack(const KingStackInfo& info) override;
  void StopKingStack() override;
  // Shows the symbol, and what it multiplies.
  float ShowSymbol(const std::string& symbol) override;

  virtual bool Celebrates(const KingStackInfo& info) const { return info.stackedSymbol != StackSymbols::wild; }
  // The badge that the stack has earned; -1 for none.
  virtual int BadgeOf(const KingStackInfo& info) const { return info.wildStackCount - 1; }
  virtual void StopSound();

  std::int64_t multiplier = 0;  // the largest one among the wins of the spin

 private:
  void ProcessWins(const WinList& wins);
  // Shows it until the step ends, with its own clip. Tells how many seconds that takes.
  float ShowAmong(const std::vector<Ref<SceneObject>>& objects, const std::string& symbol, const std::string& clip);
  void PlaySound(int jackpot);
  void ForSymbols(const std::function<void(ClipPlayer&)>& what) const;

  bool symbolsMadeRoom = false;
  int activeSound = -1, activeSoundInstance = -1;
};

// Plays the sound of the stacked symbol, for games that have it loaded only then.
class DrvProgKingStackAudioHelper : public EndedByStop<Step> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(delayedPlayAudio, kingStackController, kingStackAudioClips)); }

  Ref<DelayedPlayAudio> delayedPlayAudio;  // what its holder plays is chosen here
  Ref<KingStackController> kingStackController;
  std::vector<Ref<AudioClip>> kingStackAudioClips;  // by the number of the jackpot

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void OnAudioComplete(IDelayElement&) { Finish(); }
};

}  // namespace Games::Shared
