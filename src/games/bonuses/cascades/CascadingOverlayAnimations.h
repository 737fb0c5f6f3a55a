#pragma once

#include "CascadingWinsOverlayController.h"
#include "games/core/anticipation/presentations/SmartAnimationPresentation.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

// What moves when overlays win or are about to: the places in which they lie, not the symbols behind them.
namespace Games::Shared {

class CascadingOverlaysSymbolAnimationController : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<CascadingWinsOverlayController> overlayController;

 protected:
  Ref<Symbol> GetSymbol(const SymbolLocation& location) const override;
};

class CascadingOverlaysSmartAnimationPresentation : public SmartAnimationPresentation {
 public:
  void Describe(Fields& fields) override;

  Ref<CascadingWinsOverlayController> overlayController;

 protected:
  bool PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern, int stoppedReel) override;

 private:
  bool AnimatePlace(int reel, int row, const Ref<IAnticipationPattern>& pattern);
};

}  // namespace Games::Shared
