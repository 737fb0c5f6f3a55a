/*
 * Connects the states of an animator with steps and components. A step made by SelectStateEvent
 * files its callback in the controller under a state and an event; when the animator enters that
 * state, StateEnterEventBehaviour has TriggerAnimatorEvent take the entry out and finish the step.
 * The other behaviours hear the same animator signals through StateMachineBehaviour and either
 * pass them on or tidy up. The two components for sorting order work apart from this and are
 * driven by clips.
 */
#include "AnimatorEvents.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<AnimatorEventController> registeredAnimatorEventController;
static const Registered<StateEnterEventBehaviour> registeredStateEnterEventBehaviour;
static const Registered<AnimatorStateHandler> registeredAnimatorStateHandler;
static const Registered<ResetAnimatorBehaviour> registeredResetAnimatorBehaviour;
static const Registered<OrderInLayerAnimationEvent> registeredOrderInLayerAnimationEvent;
static const Registered<SortingLayerAnimationProperty> registeredSortingLayerAnimationProperty;

void AnimatorEventControllerReference::PerformDelayAction(const DelayCallback& delayFinished) {
  ControllerReference->PerformDelayAction(StateHash, EventType, delayFinished);
}

void AnimatorEventControllerReference::InterruptReset(bool callDelayFinished) {
  ControllerReference->InterruptReset(*this, callDelayFinished);
}

AnimatorEventControllerReference AnimatorEventController::SelectStateEvent(SceneObject& object, NameHash stateHash,
                                                                           StateMachineBehaviourEvent eventType) {
  return {&object.Ensure<AnimatorEventController>(), stateHash, eventType};
}

// Looks for a controller without adding one: where none exists, no step has asked to wait. Whoever
// waits is told with callDelayFinished true, as the state has really been reached.
Ref<AnimatorEventController> AnimatorEventController::TriggerAnimatorEvent(Animator& animator, NameHash stateHash,
                                                                           StateMachineBehaviourEvent eventType) {
  const Ref<AnimatorEventController> controller = animator.Owner().Get<AnimatorEventController>();
  if (controller) controller->InterruptReset({controller, stateHash, eventType}, true);
  return controller;
}

void AnimatorEventController::PerformDelayAction(NameHash stateHash, StateMachineBehaviourEvent eventType,
                                                 const DelayCallback& delayFinished) {
  // Steps that wait for the same state and event share one entry, so entering the state once tells
  // them all.
  delayFinishedDictionary[{stateHash.value, eventType}].Add(delayFinished);
}

void AnimatorEventController::InterruptReset(const AnimatorEventControllerReference& reference,
                                             bool callDelayFinished) {
  // The entry leaves the map before anybody is called. A callback that waits for the same state
  // again therefore gets a new entry and hears of the next time, not this one. When nobody waits,
  // nothing happens.
  const auto stored = delayFinishedDictionary.extract({reference.StateHash.value, reference.EventType});
  AnimatorEventControllerReference step = reference;
  if (stored) FlowUtility::ProcessDelayFinishedEvent(step, stored.mapped(), callDelayFinished);
}

void StateMachineBehaviour::OnCreated() {
  // The animator is looked for only here, so it has to be beside this component at creation. The
  // state's name is compared at each signal, so a later change of stateName counts.
  Animator* animator = Get<Animator>();
  if (!animator) return;
  animator->StateEntered.Add({this, [this](Animator& which, const Animator::StateInfo& state) {
                                if (IsMeant(state)) OnStateEnter(which, state);
                              }});
  animator->StateExited.Add({this, [this](Animator& which, const Animator::StateInfo& state) {
                               if (IsMeant(state)) OnStateExit(which, state);
                             }});
}

// A stateName set on this component narrows what is told: steps that wait for another state need a
// behaviour of their own, or one without a name.
void StateEnterEventBehaviour::OnStateEnter(Animator& animator, const Animator::StateInfo& state) {
  AnimatorEventController::TriggerAnimatorEvent(animator, state.name, StateMachineBehaviourEvent::StateEnter);
}

void AnimatorStateHandler::OnStateEnter(Animator& animator, const Animator::StateInfo& state) {
  if (const auto handler = animator.Owner().Get<IAnimatorStateHandler>()) handler->OnStateEnter(animator, state);
}

void AnimatorStateHandler::OnStateExit(Animator& animator, const Animator::StateInfo& state) {
  if (const auto handler = animator.Owner().Get<IAnimatorStateHandler>()) handler->OnStateExit(animator, state);
}

void ResetAnimatorBehaviour::Describe(Fields& fields) {
  StateMachineBehaviour::Describe(fields);
  fields(NAMED(resetScaleAndRotation, disableObjects, parametersToReset));
}

void ResetAnimatorBehaviour::OnStateExit(Animator& animator, const Animator::StateInfo&) {
  // Goes through the controller's parameters, not the listed names, because the values to put back
  // are found there. A listed name that the controller lacks has no effect.
  for (const auto& parameter : animator.Controller()->parameters) {
    const auto& names = parametersToReset;
    if (std::find(names.begin(), names.end(), parameter.name) != names.end())
      animator.Set(parameter.name, parameter.value);
  }
  SceneObject& object = animator.Owner();
  if (resetScaleAndRotation) {
    object.localScale = glm::vec3(1);
    object.SetLocalAngles(glm::vec3(0));
  }
  if (!disableObjects) return;
  // The children are switched off one by one as well, so they stay hidden when the object alone is
  // switched on again. The size is read anew on each pass, as the list could change meanwhile.
  for (size_t i = 0; i < object.Children().size(); ++i) object.Children()[i]->SetActive(false);
  object.SetActive(false);
}

void OrderInLayerAnimationEvent::Describe(Fields& fields) {
  fields(NAMED(ObjectsToChange));
  fields("ChangeOrderInLayer", &OrderInLayerAnimationEvent::ChangeOrderInLayer);
}

void OrderInLayerAnimationEvent::ChangeOrderInLayer(int orderInLayer) {
  for (const auto& object : ObjectsToChange) {
    if (!object) continue;
    // A canvas goes before a sprite on the same object; an object with neither is left alone.
    if (Canvas* canvas = object->Get<Canvas>()) {
      canvas->sortingOrder = orderInLayer;
    } else if (SpriteRenderer* sprite = object->Get<SpriteRenderer>()) {
      sprite->sortingOrder = orderInLayer;
    }
  }
}

void SortingLayerAnimationProperty::OnAnimated() {
  SpriteRenderer* sprite = Get<SpriteRenderer>();
  // Writes only when the value has moved. From 0 to 5 the sprite gets 5, and further calls with 5
  // leave it alone. As both values start at 0, the sprite keeps its own order until the clip sets
  // another.
  if (std::exchange(previousOrderInLayer, orderInLayer) != orderInLayer && sprite) sprite->sortingOrder = orderInLayer;
}

}  // namespace Games::Shared
