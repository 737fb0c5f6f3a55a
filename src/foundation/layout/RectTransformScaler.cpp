/*
 * Derives one scale from the root canvas and gives the view the size that, so scaled, covers all
 * its pixels.
 */
#include "RectTransformScaler.h"

namespace Foundation {

static const Registered<RectTransformWidthScaler> registeredRectTransformWidthScaler;
static const Registered<RectTransformHeightScaler> registeredRectTransformHeightScaler;
static const Registered<ParticleSystemRectTransformScaler> registeredParticleSystemRectTransformScaler;

void RectTransformScaler::OnCreated() { Owner().EnsureRect().SetAnchors({0, 0}, {1, 1}); }

void RectTransformScaler::ApplyScale() {
  RectTransform* const rect = Owner().Rect();
  Canvas* const canvas = rect ? Canvas::Above(Owner()) : nullptr;
  if (!canvas) return;
  const glm::vec2 pixels = canvas->Root()->PixelRect().Size();
  float scale = referenceSize > 0 ? pixels[referenceAxis] / referenceSize : 1;
  // With 2400 by 1080 pixels, a reference width of 1200 gives 2; a least height of 720 lowers that
  // to 1.5, and the view becomes 1600 by 720.
  if (leastHeight > 0) scale = std::min(scale, pixels.y / leastHeight);
  if (scale <= 0) return;
  const glm::vec2 size = pixels / scale;
  // Without a change there is no event, and a call that comes back through OnRectChanged ends
  // here.
  if (rect->Size() == size && Owner().localScale == glm::vec3(scale)) return;
  Owner().localScale = glm::vec3(scale);
  rect->SetSize(size);
  ScaleFactorUpdated(scale);
}

}  // namespace Foundation
