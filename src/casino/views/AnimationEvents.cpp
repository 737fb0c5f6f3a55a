#include "AnimationEvents.h"

#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

static const Registered<SimpleAnimatedComponent> registeredSimpleAnimatedComponent;
static const Registered<AnimationEventDispatcher> registeredAnimationEventDispatcher;

void SimpleAnimatedComponent::Describe(Fields& fields) {
  fields(NAMED(blockPopups));
  fields("AnimationStart", &SimpleAnimatedComponent::AnimationStart);
  fields("AnimationComplete", &SimpleAnimatedComponent::AnimationComplete);
}

void SimpleAnimatedComponent::HoldBackPopups(bool hold) {
  if (std::exchange(holdsBackPopups, hold) != hold) ICasinoModel::Instance()->SetWaitOnAnimation(hold);
}

void SimpleAnimatedComponent::AnimationStart() { HoldBackPopups(blockPopups); }

void SimpleAnimatedComponent::AnimationComplete() {
  HoldBackPopups(false);
  AnimationCompleteEvent();
}

// Nobody waits for an animation that was taken away.
void SimpleAnimatedComponent::OnDisabled() { HoldBackPopups(false); }

}  // namespace Vorq::Casino
