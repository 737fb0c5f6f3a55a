#pragma once

#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

// The free games furnish the new house: each floor of it multiplies, and nobody knows how many times the one with the
// question mark does.
namespace Games::DovCrestle_5R {

using namespace Shared;

struct DovoCrestleMultiplierHolder {
  void Describe(Fields& fields) { fields(NAMED(multiplierAnimation, litText, dimText)); }

  Ref<ClipPlayer> multiplierAnimation;
  Ref<Label> litText, dimText;
};

class DovoCrestleMultiplierController : public Component,
                                        public virtual IWinCyclePresentationElement,
                                        public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& presentationCompleteCallBack) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;
  void ResetMultipliers() const;

  static constexpr float MYSTERY_REVEAL_TIME = 1;  // in seconds

  Ref<SetableCondition> mysteryMultiplierHit, anyMultiplierHit;
  Ref<GenericDataForwarderBase> mysteryMultiplierForwarder, multipliersForwarder;
  std::vector<DovoCrestleMultiplierHolder> multipliers;  // by line
  Ref<Shared::SymbolAnimationController> SymbolAnimationController;
  Ref<Clip> dimMultiplierClip, litMultiplierClip;

 protected:
  void OnCreated() override;

 private:
  void OnMultipliersDataReceived(const ForwarderData& data);
  void OnMysteryMultiplierDataReceived(const ForwarderData& data);
  Routine RevealMystery(Counted<IWinData> win, WinCyclePresentationCallback complete);
  std::string TextOf(size_t position) const;
  void HitNothing() const;

  int currentMysteryMultiplier = -1;
  std::vector<int> currentMultipliers;  // below 1: the mystery
};

// They are over when the next spin is in the base game.
class DVCFreeGamesPowerHitScene : public FreeGamesPowerHitScene {
 public:
  bool NoFreeGamesRemaining() const override;
};

// "1,234,567" becomes "1.2M".
class DelayedAbbreviateSummaryValue : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(meter)); }
  void Cleanup() override {}

  Ref<Label> meter;

 protected:
  void Perform() override;
};

}  // namespace Games::DovCrestle_5R
