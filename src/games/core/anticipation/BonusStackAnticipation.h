#pragma once

#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelBase.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/symbols/ISymbolAnimationPlayer.h"

namespace Games::Shared {

// Some reels lead to a bonus together, when each of them is full of its symbol. They are greeted as they land, the next
// one louder than the last, and when only one of them still turns, it runs on while the others wait for it. As a step
// it lets the symbols finish.
class BonusStackAnticipation : public Step {
 public:
  struct ReelReference {
    int reelIndex = 0;
    bool validBonusReel = false;  // it counts; the others only have to be out of the way
    Ref<ReelBase> reel;
    Ref<ClipPlayer> aniticpationAnimationComponent;
    Ref<Clip> aniticpationAnimation;

    void Describe(Fields& fields) {
      fields(NAMED(reelIndex, validBonusReel, reel, aniticpationAnimationComponent, aniticpationAnimation));
    }
    bool isSpinning = false;
    bool hasRunOn = false;  // in this spin
  };

  void Describe(Fields& fields) override;

  Ref<ReelContainerBase> reelContainer;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<ISymbolAnimationPlayer> bonusSmartAnimationPlayer;
  std::string bonusSymbol = "B1";
  float increasedAnticipationSpinTime = 1.5f;
  float aniticpationReelSpinSpeed = 1.5f;
  float stopTime = 0.25f;  // the others wait so long after it has been let go
  Ref<AudioHolder> anticipationAudio;
  std::vector<Ref<AudioHolder>> smartAudioHolders;  // the last one is for the last reel
  std::vector<ReelReference> allReels;

 protected:
  void OnStarted() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

 private:
  void WindowChanged(const SymbolNames& window, bool);
  void SpinStarted();
  void ReelStarted(int index);
  void ReelLanded(int index);
  void ReelSlammed(int index);

  bool HasStack(const ReelReference& reel) const;
  long StillComing() const;  // of the reels that count
  bool AllHaveStacks() const;
  void Greet(const ReelReference& reel);
  void SymbolGreeted(ISymbolAnimationPlayer& player, Symbol& symbol);
  void LetLastRunOn();
  Routine RunOn(int index);
  void LetAllLand();

  SymbolNames shown;
  std::vector<Ref<Symbol>> greeted;  // that still move
  int runningOn = -1;
  bool allReelsSlammed = false;
};

}  // namespace Games::Shared
