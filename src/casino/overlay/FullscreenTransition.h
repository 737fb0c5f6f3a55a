#pragma once

#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// A curtain that covers the screen, so that what is behind it can change, and then uncovers it again by itself.
class FullscreenTransition : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  using AnimatedComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override {}

  Event<> ScreenObscuredEvent;

 protected:
  void AnimationComplete() override { ComponentHidden(); }

 private:
  void AnimationScreenCovered();
};

}  // namespace Vorq::Casino
