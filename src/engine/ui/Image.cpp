#include "Image.h"

#include "engine/drawing/Brush.h"

namespace Engine {

static const Registered<Image> registeredImage;

void Image::Describe(Fields& fields) {
  Graphic::Describe(fields);
  fields(NAMED(sprite, fillDirection, fillAmount, border, preserveAspect));
}

void Image::Draw(Brush& brush) const {
  if (sprite) brush.Draw(*sprite, Area(), color);
}

}  // namespace Engine
