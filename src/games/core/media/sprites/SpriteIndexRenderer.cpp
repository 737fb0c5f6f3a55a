#include "SpriteIndexRenderer.h"

namespace Games::Shared {

static const Registered<SpriteAnimationRenderer> registeredSpriteAnimationRenderer;
static const Registered<ImageAnimationRenderer> registeredImageAnimationRenderer;

void SpriteIndexRenderer::Describe(Fields& fields) { fields(NAMED(spritesToRender, spriteIndex)); }

void SpriteIndexRenderer::OnCreated() {
  if (SpriteIndexValid()) return Apply();
  // It begins with what the object shows.
  const Ref<Sprite>* shown = Shown();
  const auto found = shown ? std::find(spritesToRender.begin(), spritesToRender.end(), *shown) : spritesToRender.end();
  if (found == spritesToRender.end()) return;
  spriteIndex = lastSpriteIndex = static_cast<int>(found - spritesToRender.begin());
}

void SpriteIndexRenderer::SetSpriteIndex(int index) {
  spriteIndex = index;
  Apply();
}

void SpriteIndexRenderer::SetSpriteIndexValid(bool valid) {
  const int last = static_cast<int>(spritesToRender.size()) - 1;
  SetSpriteIndex(valid && last >= 0 ? std::clamp(spriteIndex, 0, last) : -1);
}

void SpriteIndexRenderer::Apply() {
  if (spriteIndex == std::exchange(lastSpriteIndex, spriteIndex) || !SpriteIndexValid()) return;
  if (Ref<Sprite>* shown = Shown()) *shown = spritesToRender[spriteIndex];
}

Ref<Sprite>* SpriteAnimationRenderer::Shown() const {
  SpriteRenderer* renderer = Get<SpriteRenderer>();
  return renderer ? &renderer->sprite : nullptr;
}

Ref<Sprite>* ImageAnimationRenderer::Shown() const {
  Image* image = Get<Image>();
  return image ? &image->sprite : nullptr;
}

}  // namespace Games::Shared
