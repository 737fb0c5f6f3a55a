#pragma once

#include "engine/Engine.h"

namespace Foundation {

// Goes on with a picture where the view of the main camera ends: left and right of it on a long phone, and behind
// rounded corners. On other screens nothing of it would be seen, and it is not there.
class ViewSurroundings final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(surroundings)); }

 protected:
  void Update() override;

 private:
  Ref<SceneObject> surroundings;  // with a camera of its own, whose depth is less
};

}  // namespace Foundation
