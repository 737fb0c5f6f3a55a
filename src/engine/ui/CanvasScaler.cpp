/*
 * Works out a canvas's scale by comparing the pixels with a reference size.
 */
#include "CanvasScaler.h"

#include <cmath>

#include "engine/drawing/DrawingSettings.h"

namespace Engine {

static const Registered<CanvasScaler> registeredCanvasScaler;

void CanvasScaler::Describe(Fields& fields) { fields(NAMED(referenceSize, matchWidthOrHeight)); }

float CanvasScaler::FactorFor(glm::vec2 pixels) const {
  const glm::vec2 reference = referenceSize.x > 0 ? referenceSize : DrawingSettings::Current().referenceSize;
  const glm::vec2 factor = pixels / reference;
  // Factors of 2 and 1 give 2 at match 0, 1 at match 1 and about 1.41 halfway.
  return std::pow(factor.x, 1 - matchWidthOrHeight) * std::pow(factor.y, matchWidthOrHeight);
}

}  // namespace Engine
