/*
 * Scales the figure evenly to the largest size that fits its rectangle, and tells listeners only
 * when that scale has changed.
 */
#include "SpineTransformScaler.h"

namespace Vorq::Casino {

static const Registered<SpineTransformScaler> registeredSpineTransformScaler;

void SpineTransformScaler::Fit() {
  const Rect area = Owner().Rect() ? Owner().Rect()->LocalRect() : Rect();
  // An area of 200 by 420 gives min(0.5, 1), so 0.5.
  const float fitting = std::min(area.Size().x / size.x, area.Size().y / size.y);
  if (!figure || !(fitting > 0)) return;
  figure->localScale = glm::vec3(fitting);
  figure->localPosition = {(area.min.x + area.max.x) / 2, area.min.y + fitting * size.y / 2, 0};
  if (std::exchange(scale, fitting) != fitting) ScaleChangedEvent(scale);
}

}  // namespace Vorq::Casino
