/*
 * Starts the win animation of coins that lie on a winning place. AnimateSymbol looks for the coin
 * among the active overlays and plays it unless it is already on the list of those played, which
 * is emptied when new overlay positions are calculated.
 */
#include "UVXSymbolAnimationController.h"

namespace Games::UmbrvXlo {

static const Registered<UVXSymbolAnimationController> registeredUVXSymbolAnimationController;

void UVXSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(overlayDataForwarder, overlayController));
}

void UVXSymbolAnimationController::OnStarted() {
  // Without this forwarder the list is not emptied, and a coin on it does not play again.
  if (!overlayDataForwarder) return;
  overlayDataForwarder->OverlayPositionsCalculated.Add(this,
                                                       &UVXSymbolAnimationController::OnOverlayPositionsCalculated);
}

void UVXSymbolAnimationController::AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>&,
                                                 const WinCyclePresentationCallback&) {
  if (!overlayController) return;
  // Runs over a copy, so changes to the active overlays during the loop do no harm.
  for (const auto& active : std::vector(overlayController->GetActiveOverlays())) {
    const auto symbol = active.As<UVXOverlaySymbol>();
    const auto coin = symbol && symbol->IsAt(location.reel, location.row) ? symbol->GetOverlayObject() : nullptr;
    const bool turnsOver = coin && coin->symbolUnderCoinWinDelay;
    if (!turnsOver || std::ranges::count(alreadyPlayingOverlay, symbol) > 0) continue;
    alreadyPlayingOverlay.push_back(symbol);
    coin->PlaySymbolUnderCoinWin();
  }
}

}  // namespace Games::UmbrvXlo
