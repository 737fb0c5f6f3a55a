/*
 * Switches dark covers on over the reel dividers and the symbols of the last window received. That
 * window has to arrive before Perform(), which finishes at once and leaves the covers on until
 * Cleanup().
 */
#include "BonusSymbolDimDelay.h"

namespace Games::Shared {

static const Registered<BonusSymbolDimDelay> registeredBonusSymbolDimDelay{"Games.WelMarrow.BonusSymbolDimDelay"};

static void SwitchAll(const std::vector<Ref<SceneObject>>& covers, bool on) {
  for (const auto& cover : covers) {
    if (cover) cover->SetActive(on);
  }
}

void BonusSymbolDimDelay::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, symbolDimObjectContainer, reelDividerDimObjects, symbolToHighlight));
}

void BonusSymbolDimDelay::OnCreated() {
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &BonusSymbolDimDelay::SymbolWindowChanged);
}

void BonusSymbolDimDelay::Perform() {
  ActivateDimmerObjects();
  Finish();
}

void BonusSymbolDimDelay::ActivateDimmerObjects() {
  // The shorter one decides: with 5 reels in the window and covers for 3, the last two stay
  // uncovered.
  for (size_t reel = 0; reel < std::min(symbolWindow.size(), symbolDimObjectContainer.size()); ++reel) {
    const auto& rows = symbolDimObjectContainer[reel].dimPosition;
    for (size_t row = 0; row < std::min(symbolWindow[reel].size(), rows.size()); ++row) {
      // Also switches covers off, so another run with a new window uncovers what is now
      // highlighted.
      if (rows[row]) rows[row]->SetActive(!StaysBright(symbolWindow[reel][row]));
    }
  }
  SwitchAll(reelDividerDimObjects, true);
}

void BonusSymbolDimDelay::Cleanup() {
  // Goes over all covers, since the window may have changed after they were switched on.
  for (const auto& reel : symbolDimObjectContainer) SwitchAll(reel.dimPosition, false);
  SwitchAll(reelDividerDimObjects, false);
}

}  // namespace Games::Shared
