#pragma once

#include "../coins/UVXOverlayController.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

namespace Games::UmbrvXlo {

// Lets the coins of one section show what wins beneath them: each turns over once in a spin, however many wins it lies
// on. Other symbols it leaves alone.
class UVXSymbolAnimationController : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<OverlayDataForwarder> overlayDataForwarder;
  Ref<UVXOverlayController> overlayController;

 protected:
  void OnStarted() override;
  void AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                     const WinCyclePresentationCallback& complete) override;

 private:
  void OnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>&) { alreadyPlayingOverlay.clear(); }

  std::vector<Ref<UVXOverlaySymbol>> alreadyPlayingOverlay;
};

}  // namespace Games::UmbrvXlo
