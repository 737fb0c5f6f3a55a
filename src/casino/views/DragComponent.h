#pragma once

#include "foundation/buttons/TouchDragComponent.h"

namespace Vorq::Casino {

// The pages of the casino's information screens, side by side.
class DragComponent : public Foundation::TouchDragComponent {
 protected:
  void OnCreated() override;
};

}  // namespace Vorq::Casino
