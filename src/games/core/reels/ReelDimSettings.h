#pragma once

#include "games/core/conditions/ConditionObject.h"

namespace Games::Shared {

// Stands on a reel and says when it is darkened, and with what.
class ReelDimSettings : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dimCondition, dimmers)); }

  ConditionObject dimCondition;
  std::vector<Ref<SceneObject>> dimmers;  // one for each visible row, from the top
};

}  // namespace Games::Shared
