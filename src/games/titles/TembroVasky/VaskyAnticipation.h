#pragma once

#include "games/core/anticipation/AnticipationController.h"
#include "games/core/anticipation/presentations/ExtendedReelSpinPresentation.h"
#include "games/core/anticipation/presentations/SmartSoundsPresentation.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

namespace Games::TembroVasky {

using namespace Shared;

// Looks at near wins only while its scene is seen. Reels that are stopped all at once are greeted one by one.
class VaskyAnticipationController : public AnticipationController {
 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
};

// Lets the next reel run on in a light and with a sound of its own. Both answer when it has brought what was hoped for.
class VaskyBonusAnticipationPresentation : public ExtendedReelSpinPresentation {
 public:
  struct AnticipationReel {
    int reelIndex = 0;
    Ref<ClipPlayer> anticipationAnimationHolder;
    void Describe(Fields& fields) { fields(NAMED(reelIndex, anticipationAnimationHolder)); }
  };

  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;

  std::vector<AnticipationReel> animationReels;  // others don't run on
  Ref<Clip> anticipationSpinAnimation, anticipationSuccessAnimation, anticipationResetAnimation;
  Ref<AudioHolder> anticipationSpinSound, anticipationSuccessSound;

 protected:
  static constexpr float TIME_FOR_BOUNCE = 0.33f;  // in which a reel lands that is let go

  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
  Routine ExtendSpinTime() override;
  virtual void HoldForAnticipation(bool hold) { HoldReels(hold); }
  void ChooseReel(int reel);
  // The reel that has run on lands.
  void ShowResult();
  // Those that cheer end by themselves, and so does the sound of it.
  void ResetLights() const;
  void StopSounds() const;

  std::optional<AnticipationReel> reelToAntic;
  bool reelToAnticSuccess = false;

 private:
  bool HasBroughtIt(int reel) const;

  bool resultIsShown = false;
};

// Each bonus symbol that brings the free games nearer sounds, and moves in step with those before it.
class VaskyBonusSmartPresentation : public SmartSoundsPresentation {
 public:
  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;

  Ref<ReelContainerBase> reelContainer;
  Ref<Clip> smartAnimationClip;
  std::string bonusSymbolName = "B1";
  Ref<SyncedSymbolAnimationPlayer> smartAnim;  // plays that clip

 private:
  bool PlayAnim(int reelIdx);

  std::vector<Ref<Symbol>> moving;
};

}  // namespace Games::TembroVasky
