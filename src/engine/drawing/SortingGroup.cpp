#include "SortingGroup.h"

namespace Engine {

static const Registered<SortingGroup> registeredSortingGroup;

bool SortingGroup::Enter(Scope& scope) const {
  DrawOrder order{0, 0, scope.toScreen[3].z};
  Renderer::Appear(scope, order);
  scope.order = order;
  return scope.isGroup = true;
}

}  // namespace Engine
