/*
 * Two elements that act on the symbols in the places of a win. One reports Display as finished at
 * once and does its work in Stop, where it ends the symbols' animations. The other puts new
 * symbols on the reels in both calls, with names from two windows that arrive through forwarders
 * subscribed to in OnCreated. The latest window received counts, and until one has come there is
 * nothing to swap.
 */
#include "SymbolElements.h"

#include "games/core/data/wins/SymbolsOfWin.h"

namespace Games::Shared {

static const Registered<ResetWinSymbolsElement> registeredResetWinSymbolsElement;
static const Registered<SwapSymbolElement> registeredSwapSymbolElement;

void ResetWinSymbolsElement::Describe(Fields& fields) {
  fields(NAMED(defaultSprites));
  fields("reelContainerObject", reelContainer);
}

void ResetWinSymbolsElement::Stop(const Counted<IWinData>& win) {
  if (!reelContainer) return;
  for (const Ref<Symbol>& symbol : SymbolsOf(*win, reelContainer->DisplayingSymbols())) {
    for (const auto& holder : defaultSprites) {
      // Empty entries are passed over. The first holder that fits ends the search even if it has
      // no player, so later ones can't override it.
      if (!symbol || !holder || !holder->IsFor(*symbol)) continue;
      if (holder->animationPlayer) holder->animationPlayer->StopAnimation(*symbol);
      break;
    }
  }
}

void SwapSymbolElement::Describe(Fields& fields) {
  fields(NAMED(reelContainer));
  fields("showSymbolWindowForwarderObject", showSymbolWindowForwarder);
  fields("hideSymbolWindowForwarderObject", hideSymbolWindowForwarder);
}

void SwapSymbolElement::OnCreated() {
  if (showSymbolWindowForwarder) {
    showSymbolWindowForwarder->DataReceived.Add(this, &SwapSymbolElement::ShowWindowReceived);
  }
  if (hideSymbolWindowForwarder) {
    hideSymbolWindowForwarder->DataReceived.Add(this, &SwapSymbolElement::HideWindowReceived);
  }
}

void SwapSymbolElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback&) {
  ChangeSymbols(*win, showSymbolWindow);
}

void SwapSymbolElement::Stop(const Counted<IWinData>& win) { ChangeSymbols(*win, hideSymbolWindow); }

void SwapSymbolElement::ChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow) {
  for (const auto& [reel, row] : win.SymbolLocations) {
    // The reel is checked before the window is indexed with it. The smaller size decides: with 3
    // reels in the window and 5 in the container, a location on reel 3 is skipped.
    const bool isKnown = reel >= 0 && reel < std::min<int>(int(symbolWindow.size()), reelContainer->ReelCount()) &&
                         row >= 0 && row < int(symbolWindow[reel].size());
    // Places without a mount keep what they have.
    if (!isKnown || !reelContainer->reels[reel]->GetSymbolMount(row)) continue;
    reelContainer->reels[reel]->SpawnSymbol(row, symbolWindow[reel][row]);
  }
}

}  // namespace Games::Shared
