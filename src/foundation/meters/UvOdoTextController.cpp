/*
 * Finds the part of the numeral picture that a wheel shows, by sliding a window one numeral high
 * down from uvTop.
 */
#include "UvOdoTextController.h"

namespace Integration::ProgressiveInterface {

static const Registered<UvOdoTextController> registeredUvOdoTextController;

void UvOdoTextController::Describe(Fields& fields) {
  fields("TextureAtlasDimensions, TextureAtlasVerticalPadding, NumeralCount", textureAtlasDimensions,
         textureAtlasVerticalPadding, numeralCount);
  fields("UvLeft, UvRight, UvTop, TopUvCrop, BottomUvCrop", uvLeft, uvRight, uvTop, topUvCrop, bottomUvCrop);
  fields(NAMED(maxWidth, maxHeight));
}

// Below the 9 the picture is repeated, and the 0 comes again.
Rect UvOdoTextController::Window(int numeral, float turned) const {
  const float height = (1 - textureAtlasVerticalPadding / textureAtlasDimensions.y) / static_cast<float>(numeralCount);
  // With the defaults a numeral is about 0.0996 high, so a 3 half way to the 4 reaches from about
  // 0.651 down to 0.552.
  const float top = uvTop - height * (static_cast<float>(numeral) + turned);
  return {{uvLeft, top - height + bottomUvCrop}, {uvRight, top - topUvCrop}};
}

}  // namespace Integration::ProgressiveInterface
