#pragma once

#include <vector>

#include "AnimatorController.h"
#include "ClipRun.h"
#include "engine/objects/Event.h"
#include "engine/scenes/Component.h"

namespace Engine {

// Plays the clip of the state that it is in. Popups, panels and tiles of the casino are shown and hidden with one:
//
//   componentAnimator->Play("Show");
//
// A clip that has run out holds its last pose. When the object is switched off, the animator forgets everything and
// begins anew.
class Animator final : public Component {
 public:
  void Describe(Fields& fields) override;

  float speed = 1;  // of all states; 0 holds the pose

  const Ref<AnimatorController>& Controller() const { return controller; }
  void SetController(Ref<AnimatorController> value);
  bool HasState(NameHash state) const;

  // Enters the state from its beginning, or where a share of its clip is over, even when it is in it already. Nothing
  // happens for an unknown state, or while the object is switched off.
  void Play(NameHash state, float normalizedTime = 0);
  // Shows the pose of this moment at once. No clip event fires.
  void Evaluate() { Advance(0); }
  // Moves on at once, besides the time that passes with the frame.
  void Advance(float seconds);

  struct StateInfo {
    NameHash name;
    float normalizedTime;  // 1 when the clip is over; looping ones go on from there
    float length;          // of the clip, in seconds
  };
  StateInfo CurrentState() const;
  Event<Animator&, const StateInfo&> StateEntered;
  Event<Animator&, const StateInfo&> StateExited;

  // Numbers, switches and triggers alike.
  float Get(NameHash parameter) const;
  template <class T>
  void Set(NameHash parameter, T value) {
    SetNumber(parameter, static_cast<float>(value));
  }

 protected:
  void OnDisabled() override;
  void Animate() override { Advance(Clock::FrameTime()); }

 private:
  bool Prepare() const;
  void Enter(size_t state, float normalizedTime);
  bool Follow(const std::vector<AnimatorController::Transition>& transitions, float timeBefore);
  bool Holds(const AnimatorController::Condition& condition) const;
  void SetNumber(NameHash parameter, float value);
  void Reset();

  Ref<AnimatorController> controller;
  size_t current = 0;
  using Runs = std::vector<ClipRun>;
  mutable std::shared_ptr<Runs> runs;  // for each state; shared with a step that is under way
  mutable std::vector<float> values;   // of the parameters
};

}  // namespace Engine
