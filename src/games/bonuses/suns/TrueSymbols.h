#pragma once

#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/IWinData.h"

namespace Games::Shared {

// What the symbols on the reels count as, which is another thing where arrows lie.
struct TrueSymbols {
  void Describe(Fields& fields) {
    fields(NAMED(trueSymbolWindowForwarder, bonusCompleteSymbolWindowForwarder, bonusCompleteHandler));
  }

  // Empty while nobody has told it.
  std::string At(const SymbolLocation& place) const {
    const auto& forwarder = bonusCompleteHandler ? bonusCompleteSymbolWindowForwarder : trueSymbolWindowForwarder;
    const SymbolNames window = forwarder ? forwarder->SymbolWindow() : SymbolNames();
    const auto reel = static_cast<size_t>(place.reel), row = static_cast<size_t>(place.row);
    return reel < window.size() && row < window[reel].size() ? window[reel][row] : "";
  }

  Ref<SymbolWindowForwarder> trueSymbolWindowForwarder, bonusCompleteSymbolWindowForwarder;
  bool bonusCompleteHandler = false;  // for who has come back from a bonus
};

}  // namespace Games::Shared
