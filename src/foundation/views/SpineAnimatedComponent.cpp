/*
 * Wraps a skeleton: animations go to its track 0, sprites into its slots, and its events come back
 * through virtual handlers that derived classes can replace. Without a skeleton the calls do
 * nothing.
 */
#include "SpineAnimatedComponent.h"

namespace Foundation {

static const Registered<SpineAnimatedComponent> registeredSpineAnimatedComponent;
static const Registered<RandomSpineAnimatedComponent> registeredRandomSpineAnimatedComponent;

// Looked up before OnStarted, which needs it to subscribe.
void SpineAnimatedComponent::OnCreated() { skeleton = Owner().GetBelow<Skeleton>(true); }

void SpineAnimatedComponent::OnStarted() {
  if (!skeleton) return;
  skeleton->Completed.Add(this, &SpineAnimatedComponent::AnimationCompleteHandler);
  skeleton->Ended.Add(this, &SpineAnimatedComponent::AnimationEndHandler);
  skeleton->KeyFrame.Add(this, &SpineAnimatedComponent::AnimationEventHandler);
  skeleton->Interrupted.Add(this, &SpineAnimatedComponent::AnimationInterruptHandler);
  skeleton->Started.Add(this, &SpineAnimatedComponent::AnimationStartHandler);
}

void SpineAnimatedComponent::AnimationCompleteHandler(TrackEntry& entry) {
  // Set by the first Play and not cleared by Stop, the flag holds back completions of what the
  // skeleton played before that.
  if (played) CompleteEvent(entry);
}

void SpineAnimatedComponent::Play(const Ref<Clip>& animation, bool loop) {
  played = true;
  if (skeleton) skeleton->SetAnimation(0, animation, loop);
}

void SpineAnimatedComponent::Stop() {
  if (skeleton) skeleton->ClearTrack(0);
}

Ref<Sprite> SpineAnimatedComponent::SetAttachment(const Skeleton::Attachment& skinEntry) {
  // Read before the change, or the new sprite would be returned.
  const Ref<Sprite> before = skeleton ? skeleton->GetAttachment(skinEntry.slot) : nullptr;
  SetAttachment(skinEntry.slot, skinEntry.sprite);
  return before;
}

void SpineAnimatedComponent::SetAttachment(int slotIndex, const Ref<Sprite>& attachment) {
  if (skeleton) skeleton->SetAttachment(slotIndex, attachment);
}

void SpineAnimatedComponent::RemoveAttachment(const Skeleton::Attachment& skinEntry) {
  // A sprite that has since been put in the same slot by someone else stays.
  if (skeleton && skeleton->GetAttachment(skinEntry.slot) == skinEntry.sprite) SetAttachment(skinEntry.slot, nullptr);
}

void RandomSpineAnimatedComponent::Play() {
  // With an empty list nothing plays, and what was playing goes on. The drawn clip runs once,
  // without a loop.
  if (!animations.empty()) Play(animations[Random::Shared().Range(0, static_cast<int>(animations.size()))], false);
}

}  // namespace Foundation
