/*
 * Resets the listed clips on the animation player beside it when it is created, enabled or
 * started, as its flags say, and does nothing without a player or for an empty entry.
 */
#include "AnimationResetHelper.h"

namespace Games::DOV_GiftBox {

static const Registered<AnimationResetHelper> registeredAnimationResetHelper;

void AnimationResetHelper::OnCreated() {
  if (resetOnAwake) Reset();
}

void AnimationResetHelper::OnEnabled() {
  if (resetOnEnable) Reset();
}

void AnimationResetHelper::OnStarted() {
  if (resetOnStart) Reset();
}

void AnimationResetHelper::Reset() {
  auto* const player = Get<Shared::AnimationPlayer>();
  for (const Ref<Clip>& clip : clipsToReset) {
    if (player && clip) player->Reset(clip->name);
  }
}

}  // namespace Games::DOV_GiftBox
