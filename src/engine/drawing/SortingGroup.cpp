#include "SortingGroup.h"

namespace Engine {

static const Registered<SortingGroup> registeredSortingGroup;

void SortingGroup::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields(NAMED(mask));
}

bool SortingGroup::Enter(Scope& scope) const {
  DrawOrder order{0, 0, scope.toScreen[3].z};
  Renderer::Appear(scope, order);
  scope.order = order;
  if (mask) scope.mask = mask.Get();
  return scope.isGroup = true;
}

}  // namespace Engine
