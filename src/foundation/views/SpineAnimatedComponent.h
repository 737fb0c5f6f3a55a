#pragma once

#include "engine/Engine.h"
#include "engine/animation/Skeleton.h"

namespace Foundation {

// Plays the animations of the skeleton on the same object or below it, dresses it, and passes on what it tells. Pets
// and bingo daubers build on it.
class SpineAnimatedComponent : public Component {
 public:
  // Takes the place of what plays.
  void Play(const Ref<Clip>& animation, bool loop);
  void Stop();

  // Returns what the slot has shown before.
  Ref<Sprite> SetAttachment(const Skeleton::Attachment& skinEntry);
  void SetAttachment(int slotIndex, const Ref<Sprite>& attachment);
  // Only when it is what the slot shows.
  void RemoveAttachment(const Skeleton::Attachment& skinEntry);

  Event<TrackEntry&> CompleteEvent;  // only of what was played here
  Event<TrackEntry&> EndEvent;
  Event<TrackEntry&> InterruptEvent;
  Event<TrackEntry&> KeyframeEvent;
  Event<TrackEntry&> StartEvent;

 protected:
  void OnCreated() override;
  void OnStarted() override;

  virtual void AnimationCompleteHandler(TrackEntry& entry);
  virtual void AnimationEndHandler(TrackEntry& entry) { EndEvent(entry); }
  virtual void AnimationEventHandler(TrackEntry& entry, const ClipEvent& /*event*/) { KeyframeEvent(entry); }
  virtual void AnimationInterruptHandler(TrackEntry& entry) { InterruptEvent(entry); }
  virtual void AnimationStartHandler(TrackEntry& entry) { StartEvent(entry); }

  Ref<Skeleton> skeleton;

 private:
  bool played = false;
};

// Plays one of its animations, drawn anew each time.
class RandomSpineAnimatedComponent : public SpineAnimatedComponent {
 public:
  void Describe(Fields& fields) override { fields("Animations", animations); }

  using SpineAnimatedComponent::Play;
  virtual void Play();

 protected:
  std::vector<Ref<Clip>> animations;
};

}  // namespace Foundation
