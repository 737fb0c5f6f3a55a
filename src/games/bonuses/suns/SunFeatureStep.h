#pragma once

#include "SunOrbs.h"
#include "SunOverlays.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

class QTAPostSpinStackMaker;

// The suns decide what all arrows on the reels become. They do so only when an arrow is part of a win, or multiplies
// one. Afterwards they stay lit, with the room that the casino has made for them, until the player taps or has looked
// long enough.
class QTADelayedArrowFeaturePresentation : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;
  // Everything as it is in the end.
  virtual void OnSlamDetected();

  Ref<ReelContainerBase> reelContainer;
  Ref<SetableCondition> spinHasMultiplier;  // and no sun that says so
  Ref<SetableCondition> autoPlayOn;         // nobody taps after this spin
  Ref<WinsForwarder> winsForwarder;
  ConditionObject bonusTriggered;
  Ref<QTAArrowFeatureForwarder> arrowFeatureForwarder;
  Ref<QTAOverlayGridController> overlayController;
  Ref<QTAOrbController> orbController;
  Ref<QTASpriteHolder> spriteHolder;
  Ref<ISlamInputDetector> slamInputDetector;
  Ref<SpriteRenderer> allWinsMessageMultiplier;
  std::vector<Ref<AudioHolder>> overlayInSounds;  // of an arrow that multiplies, by its place among them
  Ref<AudioHolder> noMultiplierOverlaySound;
  DelayObject hideTopHUDForFeature, defaultHUD;
  Ref<IConditional> tallCameraActive;  // there is room enough
  Ref<QTAPostSpinStackMaker> baseGameStackMaker;
  Ref<SetableCondition> featurePlayedCondition;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

  virtual void ResetHUD();
  virtual void StartSunFeaturePresentation();
  virtual void ProcessWins(const WinList& spinWins) { wins = spinWins; }
  virtual bool SpinHasNonBonusWins() const;
  // Whose tap ends the look at the suns.
  virtual Ref<ISlamInputDetector> HudDetector() const { return slamInputDetector; }
  // What the reels show at that place of the window.
  Ref<Symbol> GetSymbol(const SymbolLocation& place) const;

  std::optional<IQTAArrowFeatureParameters> arrowParams;
  int chosenOrb = -1;

 private:
  void ArrowFeatureForwarderOnDataReceived(const IQTAArrowFeatureParameters& told) { arrowParams = told; }
  void WinsHandler(const WinList& spinWins) { ProcessWins(spinWins); }
  void SlamHandler() { OnSlamDetected(); }
  void HudTapHandler() { ResetHUD(); }

  bool IsWorthIt() const;
  void ChooseOrb();
  bool BecomesBonus() const { return arrowParams->ReplacementSymbol == "B1"; }
  Ref<QTAOverlay> OverlayAt(size_t arrow) const;
  // The number of an arrow. False when it has none to show.
  bool Multiplies(size_t arrow) const { return !BecomesBonus() && (*arrowParams->Multipliers)[arrow] > 1; }
  void ShowMultiplier(size_t arrow);
  void NodAsWild(size_t arrow) const;
  Routine SunFeatureSequence(int selectedSun);
  Routine DelayInterrupt(float waitTime);
  Routine WaitToResetHUD();
  void DisableSlamming();
  void WaitForLastLook();

  std::vector<Ref<QTAOverlay>> activeOverlays;
  WinList wins;
  bool hasHiddenHud = false;  // the casino still makes room for the suns
};

// Whoever comes back from a bonus finds arrows and suns as he has left them.
class QTABonusCompleteSunFeatureDisplay : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonusCompleteSunFeaturePresentation)); }
  void Cleanup() override;

  Ref<QTADelayedArrowFeaturePresentation> bonusCompleteSunFeaturePresentation;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
