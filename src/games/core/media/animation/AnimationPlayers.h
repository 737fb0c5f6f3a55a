#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Plays clips by their names for code that wants to know when they are over.
class AnimationPlayer : public Component {
 public:
  void Describe(Fields& fields) override;

  // The callback of the clip before is dropped. While the player's own object is switched off, it comes with Stop.
  void Play(const std::string& clipName, const Event<>& callBack = {});
  // Leaves the object as the clip ends, and calls back.
  void Stop(const std::string& clipName);
  void Reset(const std::string& clipName, float time = 0);
  float ClipDuration(const std::string& clipName) const;

  Ref<ClipPlayer> animationComponent;

 private:
  Routine WaitForEnd();
  void CallBack() { currentCallBack(); }

  Ref<Clip> currentClip;
  Event<> currentCallBack;
};

enum class AnimationClips { Intro, Outro, Loop, Reset };

// The clips of a thing that comes, stays and goes: a panel, a prize, a character.
class AnimationHandler : public Component {
 public:
  void Describe(Fields& fields) override;

  // Returns how many seconds it takes. The callback comes then, or at once when nothing can be played. Each kind of
  // clip has one callback under way.
  float PlayClip(AnimationClips clip, const Event<>& callback = {});
  // Nobody is told.
  void StopClip(AnimationClips clip);
  void StopAllClips();
  // Shows the clip at a time, or at its end.
  void ResetClip(AnimationClips clip, float time = -1);
  void Cleanup();
  bool IsAnimationObjectActive() const { return animationComponent->Owner().ActiveInScene(); }

  bool enableOnPlay = true;
  bool resetEnabledStateOnCleanup = true;
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> intro, outro, loop, reset;

 private:
  Ref<Clip> ClipFor(AnimationClips clip) const;
  Routine CallAfter(float seconds, Event<> callback);

  std::map<AnimationClips, RoutineHandle> activeWaits;
  bool previousEnabledState = false;
};

// Puts an object back to the beginning of its clip whenever it appears.
class AnimationClipResetter final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(defaultClip, animationComponent)); }

  Ref<Clip> defaultClip;
  Ref<ClipPlayer> animationComponent;  // else the one beside it

 protected:
  void OnEnabled() override;
};

}  // namespace Games::Shared
