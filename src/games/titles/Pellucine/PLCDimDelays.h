#pragma once

#include "games/bonuses/jackpotmarks/dice/FLGDOverlays.h"
#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotSceneController.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"

// Before the waves come it gets dark, so that only the surfboards are seen.
namespace Games::Pellucine {

using namespace Shared;

// Covers all other symbols, and has the surfboards dance.
class PLCBonusSymbolDimDelay : public Step, public virtual ICleanup {
 public:
  struct SymbolDimObjectContainer {
    std::vector<Ref<SceneObject>> dimPosition;  // by row
    void Describe(Fields& fields) { fields(NAMED(dimPosition)); }
  };

  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<ReelContainerBase> reelContainer;
  std::vector<SymbolDimObjectContainer> symbolDimObjectContainer;  // by reel
  std::vector<Ref<SceneObject>> reelDividerDimObjects;

 protected:
  void OnCreated() override;
  void Perform() override;
  virtual void ActivateDimmerObjects();

 private:
  void WindowHandler(const SymbolNames& window, bool) { symbolWindow = window; }
  void AnimateSymbol(const SymbolLocation& location);

  SymbolNames symbolWindow;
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
