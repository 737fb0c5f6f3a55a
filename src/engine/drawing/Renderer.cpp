#include "Renderer.h"

#include "DrawingSettings.h"

namespace Engine {

void Renderer::Describe(Fields& fields) { fields(NAMED(color, sortingLayer, sortingOrder)); }

bool Renderer::Appear(const Scope& scope, DrawOrder& order) const {
  order.layer = sortingLayer.empty() ? scope.order.layer : DrawingSettings::Current().RankOf(sortingLayer);
  order.order = sortingLayer.empty() ? scope.order.order + sortingOrder : sortingOrder;
  return true;
}

}  // namespace Engine
