#pragma once

#include "Overlay.h"
#include "games/core/wins/symbols/SymbolAnimationHolder.h"
#include "games/core/wins/symbols/SymbolSpriteSequencePlayer.h"

namespace Games::Shared {

// For the wins that overlays bring, whatever symbols they lie on.
class OverlayWinTypeSymbolAnimationHolder : public SymbolAnimationHolder {
 public:
  bool Validate(Symbol&, const Counted<IWinData>& win) const override { return win->WinType == WinType::OverlayWin; }
  bool IsFor(const Symbol& symbol) const override { return symbol.Owner().GetBelow<Overlay>() != nullptr; }
};

// Plays a flip-book on the overlay of each symbol, not on the symbol itself.
class OverlaySymbolSpriteSequencePlayer : public SymbolSpriteSequencePlayer {
 protected:
  Ref<SpriteSequencePlayer> FindSpriteSequencePlayer(const Symbol& symbol) const override;
};

}  // namespace Games::Shared
