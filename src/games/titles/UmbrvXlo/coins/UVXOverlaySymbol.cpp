/*
 * Switches a symbol between its own sprite and the one for a jumped wild, and makes it visible
 * again. A missing renderer or sprite leaves the picture unchanged.
 */
#include "UVXOverlaySymbol.h"

namespace Games::UmbrvXlo {

static const Registered<UVXOverlaySymbol> registeredUVXOverlaySymbol;

void UVXOverlaySymbol::Describe(Fields& fields) {
  OverlaySymbol::Describe(fields);
  fields(NAMED(spriteRenderer, originalSymbolSprite, jumpingWildSpinOffSprite));
}

// Puts the original sprite back, since SwapToGoldSprite leaves its own in the renderer.
void UVXOverlaySymbol::OnSpawn() {
  if (!spriteRenderer) return;
  if (originalSymbolSprite) spriteRenderer->sprite = originalSymbolSprite;
  spriteRenderer->SwitchOn(true);
}

void UVXOverlaySymbol::SpinOff() {
  SwapToGoldSprite();
  if (spriteRenderer) spriteRenderer->SwitchOn(true);
}

void UVXOverlaySymbol::SwapToGoldSprite() {
  if (spriteRenderer && jumpingWildSpinOffSprite) spriteRenderer->sprite = jumpingWildSpinOffSprite;
}

}  // namespace Games::UmbrvXlo
