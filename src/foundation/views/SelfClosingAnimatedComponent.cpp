#include "SelfClosingAnimatedComponent.h"

#include "engine/input/Input.h"

namespace Foundation {

static const Registered<SelfClosingAnimatedComponent> registeredSelfClosingAnimatedComponent;

void SelfClosingAnimatedComponent::Show() {
  AnimatedComponent::Show();
  shownThisFrame = true;
}

// The touch that opened it must not close it again.
void SelfClosingAnimatedComponent::Update() {
  if (std::exchange(shownThisFrame, false)) return;
  if (Input::Released() && ShownOrShowing()) Hide();
}

}  // namespace Foundation
