/*
 * Directs sprite sequences to the first overlay of a symbol that has a player.
 */
#include "OverlaySymbolAnimations.h"

#include "OverlaySymbol.h"

namespace Games::Shared {

static const Registered<OverlayWinTypeSymbolAnimationHolder> registeredOverlayWinTypeSymbolAnimationHolder;
static const Registered<OverlaySymbolSpriteSequencePlayer> registeredOverlaySymbolSpriteSequencePlayer;

// Null both for a symbol without an OverlaySymbol and for one whose overlays have no player.
Ref<SpriteSequencePlayer> OverlaySymbolSpriteSequencePlayer::FindSpriteSequencePlayer(const Symbol& symbol) const {
  const auto* overlays = symbol.Get<OverlaySymbol>();
  return overlays ? overlays->GetSpriteSequencePlayer() : nullptr;
}

}  // namespace Games::Shared
