#include "FullscreenTransition.h"

namespace Vorq::Casino {

static const Registered<FullscreenTransition> registeredFullscreenTransition;

void FullscreenTransition::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("AnimationScreenCovered", &FullscreenTransition::AnimationScreenCovered);
}

void FullscreenTransition::Show(bool) {
  visualState = Foundation::ComponentState::Showing;
  Owner().SetActive(true);
  if (!componentAnimator) return;
  componentAnimator->Play(showAnimation);
  componentAnimator->Evaluate();
}

void FullscreenTransition::AnimationScreenCovered() {
  visualState = Foundation::ComponentState::Hiding;
  ScreenObscuredEvent();
}

}  // namespace Vorq::Casino
