/*
 * Changes the colours of sprites. SpriteDimEffect keeps a stack of earlier colours, so nested
 * dimming is undone step by step; SetSpriteRendererColor simply overwrites.
 */
#include "SpriteColors.h"

namespace Games::Shared {

static const Registered<SpriteDimEffect> registeredSpriteDimEffect;
static const Registered<SetSpriteRendererColor> registeredSetSpriteRendererColor;

void SpriteDimEffect::Describe(Fields& fields) {
  fields(NAMED(dimAmount));
  fields("ApplyDim", &SpriteDimEffect::ApplyDim);
  fields("ResetDim", &SpriteDimEffect::ResetDim);
}

void SpriteDimEffect::Initialize() {
  if (spriteRenderer) return;
  spriteRenderer = Get<SpriteRenderer>();
  if (spriteRenderer) brightColor = spriteRenderer->color;
}

void SpriteDimEffect::ApplyDim() {
  Initialize();
  if (!spriteRenderer) return;
  previousColors.push_back(spriteRenderer->color);
  // Alpha is kept. With 0.5, a channel of 0.8 goes to 0.4 and then 0.2; two resets bring back 0.4
  // and then 0.8.
  spriteRenderer->color = previousColors.back() * Color{dimAmount, dimAmount, dimAmount, 1};
}

void SpriteDimEffect::ResetDim() {
  Initialize();
  if (!spriteRenderer) return;
  if (!previousColors.empty()) {
    // Remembered so that a reset with nothing left on the stack gives the last restored colour
    // again.
    brightColor = previousColors.back();
    previousColors.pop_back();
  }
  spriteRenderer->color = brightColor;
}

void SetSpriteRendererColor::SetColor(Color color) {
  for (const auto& each : spriteRenderers) {
    if (each) each->color = color;
  }
}

}  // namespace Games::Shared
