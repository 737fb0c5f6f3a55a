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
  const bool moves = Owner().ActiveInScene() && componentAnimator && componentAnimator->HasState(showAnimation);
  if (!moves) return AnimationComplete();
  componentAnimator->Play(showAnimation);
  componentAnimator->Evaluate();
}

// Somebody waits for the moment at which the screen is covered, also when the clip does not tell it.
void FullscreenTransition::AnimationComplete() {
  if (visualState == Foundation::ComponentState::Showing) AnimationScreenCovered();
  ComponentHidden();
}

void FullscreenTransition::AnimationScreenCovered() {
  visualState = Foundation::ComponentState::Hiding;
  ScreenObscuredEvent();
}

}  // namespace Vorq::Casino
