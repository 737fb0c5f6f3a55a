/*
 * Pairs the last forwarded wins with the symbols on the stopped reels, and uses those pairs to
 * shift winning symbols in depth for a while. Once OnStarted has subscribed, the forwarder fills
 * currentWinData, which WinToSymbols reads on demand. The step asks for the pairs in Perform,
 * applies the first rule that fits a win and notes the old depths, from which Cleanup restores
 * them.
 */
#include "WinningSymbols.h"

#include "games/core/data/wins/SymbolsOfWin.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

static const Registered<WinningSymbols> registeredWinningSymbols;
static const Registered<DelayedWinningSymbolZ> registeredDelayedWinningSymbolZ;

void WinningSymbols::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinningSymbols::WinsForwarder_ForwardWins);
}

auto WinningSymbols::WinToSymbols() const -> std::vector<WinSymbols> {
  std::vector<WinSymbols> all;
  if (!reelContainer || !Is(reelContainer->State(), ReelState::Stopped)) return all;
  const auto window = reelContainer->DisplayingSymbols();
  for (const auto& win : currentWinData) {
    all.push_back({win, SymbolsOf(*win, window)});
    // Empty references go, so that Fits can dereference what is left and symbolCount is compared
    // with symbols that are really there.
    std::erase_if(all.back().symbols, [](const Ref<Symbol>& symbol) { return !symbol; });
  }
  return all;
}

bool DelayedWinningSymbolZ::ZSpaceWin::Fits(const WinningSymbols::WinSymbols& win) const {
  const bool hasSymbol = symbolName.empty() || std::any_of(win.symbols.begin(), win.symbols.end(), [this](auto& each) {
                           return each->symbolName == symbolName;
                         });
  return hasSymbol && (symbolCount == -1 || symbolCount == static_cast<int>(win.symbols.size())) &&
         win.win->WinName.find(winName) != std::string::npos;
}

void DelayedWinningSymbolZ::Perform() {
  // A second Perform before Cleanup finishes without shifting the symbols again.
  if (!std::exchange(modified, true)) MoveSymbols();
  Finish();
}

// One that belongs to two wins moves twice, and back to where it was before both.
void DelayedWinningSymbolZ::MoveSymbols() {
  const auto wins = winningSymbols ? winningSymbols->WinToSymbols() : std::vector<WinningSymbols::WinSymbols>();
  for (const auto& win : wins) {
    const auto rule =
        std::find_if(winsToUpdate.begin(), winsToUpdate.end(), [&](const ZSpaceWin& each) { return each.Fits(win); });
    if (rule == winsToUpdate.end()) continue;
    for (const Ref<Symbol>& symbol : win.symbols) {
      float& depth = symbol->Owner().localPosition.z;
      symbolToOriginalZSpaceValue.emplace_back(symbol, depth);
      depth += rule->zSpaceShift;
    }
  }
}

void DelayedWinningSymbolZ::Cleanup() {
  modified = false;
  const auto moved = std::exchange(symbolToOriginalZSpaceValue, {});
  // Backwards, because a symbol may be noted twice: from 0 with two shifts of -1 the entries hold
  // 0 and -1, and the 0 must be written last.
  for (auto each = moved.rbegin(); each != moved.rend(); ++each) {
    if (each->first) each->first->Owner().localPosition.z = each->second;
  }
}

}  // namespace Games::Shared
