#pragma once

#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

enum class StateMachineBehaviourEvent {
  StateEnter,
  StateUpdate,
  StateExit,
  StateMove,
  StateIK,
  StateMachineEnter,
  StateMachineExit
};

class AnimatorEventController;

// A step that is over when an animator enters a state:
//
//   AnimatorEventController::SelectStateEvent(wheel, NameHash("Stopped"), StateMachineBehaviourEvent::StateEnter)
//       .PerformDelayAction({this, &WheelBonus::WheelStopped});
struct AnimatorEventControllerReference : public virtual IDelayElement {
  AnimatorEventControllerReference(const Ref<AnimatorEventController>& controller, NameHash stateHash,
                                   StateMachineBehaviourEvent eventType)
      : ControllerReference(controller), StateHash(stateHash), EventType(eventType) {}

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  // The same animator, something else to wait for.
  AnimatorEventControllerReference SelectStateEvent(NameHash stateHash, StateMachineBehaviourEvent eventType) const {
    return {ControllerReference, stateHash, eventType};
  }

  Ref<AnimatorEventController> ControllerReference;
  NameHash StateHash;
  StateMachineBehaviourEvent EventType;
};

// Keeps who waits for which state of the animator beside it.
class AnimatorEventController : public Component {
 public:
  // Adds a controller to an object that has none.
  static AnimatorEventControllerReference SelectStateEvent(SceneObject& object, NameHash stateHash,
                                                           StateMachineBehaviourEvent eventType);
  // Tells who waits. Returns the controller, if there is one.
  static Ref<AnimatorEventController> TriggerAnimatorEvent(Animator& animator, NameHash stateHash,
                                                           StateMachineBehaviourEvent eventType);

 protected:
  friend struct AnimatorEventControllerReference;
  virtual void PerformDelayAction(NameHash stateHash, StateMachineBehaviourEvent eventType,
                                  const DelayCallback& delayFinished);
  virtual void InterruptReset(const AnimatorEventControllerReference& reference, bool callDelayFinished);

 private:
  struct EventIdentifier {
    int stateHash;
    StateMachineBehaviourEvent eventType;
    friend auto operator<=>(const EventIdentifier&, const EventIdentifier&) = default;
  };

  std::map<EventIdentifier, DelayCallback> delayFinishedDictionary;
};

// Hears when the animator beside it enters and leaves a state, or any state when none is named.
class StateMachineBehaviour : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(stateName)); }

  std::string stateName;

 protected:
  void OnCreated() override;
  virtual void OnStateEnter(Animator& /*animator*/, const Animator::StateInfo& /*state*/) {}
  virtual void OnStateExit(Animator& /*animator*/, const Animator::StateInfo& /*state*/) {}

 private:
  bool IsMeant(const Animator::StateInfo& state) const { return stateName.empty() || state.name == stateName; }
};

// Tells the steps that wait for a state.
class StateEnterEventBehaviour final : public StateMachineBehaviour {
 protected:
  void OnStateEnter(Animator& animator, const Animator::StateInfo& state) override;
};

// A component that follows the states of the animator beside it.
class IAnimatorStateHandler {
 public:
  virtual ~IAnimatorStateHandler() = default;
  virtual void OnStateEnter(Animator& animator, const Animator::StateInfo& state) = 0;
  virtual void OnStateExit(Animator& animator, const Animator::StateInfo& state) = 0;
};

// Tells it.
class AnimatorStateHandler : public StateMachineBehaviour {
 protected:
  void OnStateEnter(Animator& animator, const Animator::StateInfo& state) override;
  void OnStateExit(Animator& animator, const Animator::StateInfo& state) override;
};

// Tidies up when the animator leaves a state.
class ResetAnimatorBehaviour : public StateMachineBehaviour {
 public:
  void Describe(Fields& fields) override;

  bool resetScaleAndRotation = false;
  bool disableObjects = false;
  std::vector<std::string> parametersToReset;

 protected:
  void OnStateExit(Animator& animator, const Animator::StateInfo& state) override;
};

// Lets a clip bring objects in front of others.
class OrderInLayerAnimationEvent final : public Component {
 public:
  void Describe(Fields& fields) override;
  void ChangeOrderInLayer(int orderInLayer);

  std::vector<Ref<SceneObject>> ObjectsToChange;
};

// The same for the sprite beside it, by a value that the clip moves.
class SortingLayerAnimationProperty final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(orderInLayer)); }

  int orderInLayer = 0;

 protected:
  void OnAnimated() override;

 private:
  int previousOrderInLayer = 0;
};

}  // namespace Games::Shared
