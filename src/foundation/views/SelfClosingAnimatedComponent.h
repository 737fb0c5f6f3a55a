#pragma once

#include "AnimatedComponent.h"

namespace Foundation {

// A tooltip: it goes when the player touches anything.
class SelfClosingAnimatedComponent : public AnimatedComponent {
 public:
  using AnimatedComponent::Show;
  void Show() override;

 protected:
  void Update() override;

 private:
  bool shownThisFrame = false;
};

}  // namespace Foundation
