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
  if (spriteRenderer) previousColor = spriteRenderer->color;
}

void SpriteDimEffect::ApplyDim() {
  Initialize();
  if (!spriteRenderer) return;
  previousColor = spriteRenderer->color;
  spriteRenderer->color = previousColor * Color{dimAmount, dimAmount, dimAmount, 1};
}

void SpriteDimEffect::ResetDim() {
  Initialize();
  if (spriteRenderer) spriteRenderer->color = previousColor;
}

void SetSpriteRendererColor::SetColor(Color color) {
  for (const auto& each : spriteRenderers) {
    if (each) each->color = color;
  }
}

}  // namespace Games::Shared
