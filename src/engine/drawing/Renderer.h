#pragma once

#include <string>

#include "Drawable.h"
#include "Material.h"

namespace Engine {

// Draws something that stands in the world: a sprite, a line, coins that fly. It is sorted by layer, order and depth; a
// smaller z lies in front. Inside a canvas or group, layer and order go on from those of it.
class Renderer : public Drawable {
 public:
  void Describe(Fields& fields) override;

  Color color;
  Ref<Material> material;
  std::string sortingLayer;
  int sortingOrder = 0;

  bool Appear(const Scope& scope, DrawOrder& order) const override;

 protected:
  // Has the brush draw as the material wants it, and says in which colour.
  Color Dip(Brush& brush) const;
};

}  // namespace Engine
