#pragma once

#include "games/bonuses/jackpotmarks/dice/FLGDOverlays.h"
#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotSceneController.h"
#include "games/core/effects/BonusSymbolDimDelay.h"

// Before the waves come it gets dark, so that only the surfboards are seen.
namespace Games::Pellucine {

using namespace Shared;

// Covers all other symbols, and has the surfboards dance.
class PLCBonusSymbolDimDelay : public BonusSymbolDimDelay {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ReelContainerBase> reelContainer;

 protected:
  void ActivateDimmerObjects() override;
  bool StaysBright(const std::string& symbolName) const override { return symbolName.find('B') != symbolName.npos; }

 private:
  void AnimateSymbol(const SymbolLocation& location);

  std::vector<Ref<ClipPlayer>> playingAnimations;
};

// Takes the light off the marks of the jackpots, or gives it back.
class PLCBonusInitiatedGMJOverlayDimDelay : public Step {
 public:
  void Describe(Fields& fields) override;

  bool Dim = false;
  std::vector<Ref<SpriteDimEffect>> GMJDimmers;
  Ref<LegacyGrommundJackpotCelebrationController> GMJCelebrationController;
  Ref<LegacyGrommundJackpotOverlayController> GMJOverlayController;

 protected:
  void Perform() override;
};

// And off the dice.
class PLCDelayedDimFLPOverlays : public DelayedDimFLPOverlays {
 protected:
  bool ConcernsPictures() const override { return true; }
};

}  // namespace Games::Pellucine
