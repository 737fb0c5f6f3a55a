#pragma once

#include "IWinData.h"

namespace Games::Shared {

// What a window has in the places of a win, in their order: the names of its symbols, or the symbols themselves. Places
// outside of the window are left out.
template <class T>
std::vector<T> SymbolsOf(const IWinData& win, const std::vector<std::vector<T>>& window) {
  std::vector<T> symbols;
  for (const auto& [reel, row] : win.SymbolLocations) {
    const bool isSeen =
        reel >= 0 && reel < static_cast<int>(window.size()) && row >= 0 && row < static_cast<int>(window[reel].size());
    if (isSeen) symbols.push_back(window[reel][row]);
  }
  return symbols;
}

}  // namespace Games::Shared
