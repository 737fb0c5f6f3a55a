#include "Renderer.h"

#include "Brush.h"
#include "DrawingSettings.h"

namespace Engine {

static const RegisteredData<Material> registeredMaterial;

void Renderer::Describe(Fields& fields) { fields(NAMED(color, material, sortingLayer, sortingOrder)); }

Color Renderer::Dip(Brush& brush) const {
  if (!material) return color;
  brush.shines |= material->shines;
  return color * material->color;
}

bool Renderer::Appear(const Scope& scope, DrawOrder& order) const {
  order.layer = sortingLayer.empty() ? scope.order.layer : DrawingSettings::Current().RankOf(sortingLayer);
  order.order = sortingLayer.empty() ? scope.order.order + sortingOrder : sortingOrder;
  return true;
}

}  // namespace Engine
