/*
 * Draws one view per show, remembers its index and sends the later hide to the same view. The
 * events of all its views are passed on as its own, while the Component methods here look after
 * state, analytics and automatic closing without raising events themselves.
 */
#include "RandomAnimatedComponent.h"

namespace Foundation {

static const Registered<RandomAnimatedComponent> registeredRandomAnimatedComponent;

void RandomAnimatedComponent::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("Animations", animations);
  fields("Loop", loop);
}

void RandomAnimatedComponent::OnCreated() {
  // PlayAnimation uses the animator without a check, so one has to exist from here on.
  if (!componentAnimator) componentAnimator = &Owner().Add<Animator>();
  // PlayAnimation also calls the drawn entry without a check, so none may be null.
  std::erase(animations, nullptr);  // a view that is missing can't be drawn
  for (const auto& child : animations) {
    child->ComponentShowingEvent.Add(this, &RandomAnimatedComponent::ShowingHandler);
    child->ComponentShownEvent.Add(this, &RandomAnimatedComponent::ShownHandler);
    child->ComponentHidingEvent.Add(this, &RandomAnimatedComponent::HidingHandler);
    child->ComponentHiddenEvent.Add(this, &RandomAnimatedComponent::HiddenHandler);
  }
  AnimatedComponent::OnCreated();
}

void RandomAnimatedComponent::PlayAnimation(Animation animation) {
  if (animation == Animation::Show && !animations.empty()) {
    currentAnimationIndex = Random::Shared().Range(0, static_cast<int>(animations.size()));
    animations[currentAnimationIndex]->Show();
  } else if (animation == Animation::Hide && currentAnimationIndex >= 0) {
    animations[currentAnimationIndex]->Hide();
  }
  componentAnimator->Evaluate();
}

// The view that was drawn raises the events.
void RandomAnimatedComponent::ComponentShowing() {
  if (const auto analytic = OpenAnalytic()) analytic->Send();
}

void RandomAnimatedComponent::ComponentShown() {
  visualState = ComponentState::Shown;
  if (const auto analytic = OpenAnalytic()) analytic->parameters.Auto = false;
  // The time until it closes by itself counts from here, when it is fully shown, and not from the
  // start of showing.
  if (triggerAutoHide) RestartAutoClose();
}

void RandomAnimatedComponent::ComponentHiding() {
  if (const auto analytic = CloseAnalytic()) analytic->Send();
}

// The view may take longer to go than what is around it.
void RandomAnimatedComponent::ComponentHidden() {
  const auto view = currentAnimationIndex >= 0 ? animations[currentAnimationIndex] : nullptr;
  // The owner stays active only while this runs and the drawn view is still hiding. Without a
  // drawn view there is nothing to wait for, and it goes at once.
  if (!Running() || !view || view->visualState != ComponentState::Hiding) Owner().SetActive(false);
  visualState = ComponentState::Hidden;
}

}  // namespace Foundation
