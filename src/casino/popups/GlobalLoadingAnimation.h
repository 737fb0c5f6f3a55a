#pragma once

#include "casino/views/ScreenDim.h"

namespace Vorq::Casino {

// Turns in the middle of the screen, and keeps touches off it, while something is on its way.
class GlobalLoadingAnimation : public Component {
 public:
  void Show();
  void Hide();

 protected:
  void OnCreated() override;

 private:
  Ref<Foundation::AnimatedComponent> loadingAnimation;
  Ref<ScreenDim> background;
};

}  // namespace Vorq::Casino
