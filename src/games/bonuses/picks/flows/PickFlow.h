#pragma once

#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// How far the presentation of a pick has come: the player's touch and what was behind the button are shown apart, and
// may overlap.
enum class PickPresentationState {
  NotPlaying = 0,
  SelectionPlaying = 1,
  RevealPlaying = 2,
  RevealPending = 4,  // the answer is there, but the touch is still being shown
  SelectionComplete = 8,
  RevealComplete = 16
};

namespace ReelStateExtensions {

constexpr bool Is(PickPresentationState state, PickPresentationState other) { return state == other; }
constexpr bool Has(PickPresentationState state, PickPresentationState other) {
  return (int(state) & int(other)) == int(other);
}
constexpr PickPresentationState Add(PickPresentationState state, PickPresentationState other) {
  return PickPresentationState(int(state) | int(other));
}
constexpr PickPresentationState Remove(PickPresentationState state, PickPresentationState other) {
  return PickPresentationState(int(state) & ~int(other));
}
constexpr PickPresentationState Replace(PickPresentationState state, PickPresentationState stateToRemove,
                                        PickPresentationState stateToAdd) {
  return Add(Remove(state, stateToRemove), stateToAdd);
}
constexpr PickPresentationState KeepOnly(PickPresentationState state, PickPresentationState stateToKeep) {
  return PickPresentationState(int(state) & int(stateToKeep));
}
constexpr bool Complete(PickPresentationState state) {
  return Is(state, PickPresentationState::NotPlaying) ||
         (Has(state, PickPresentationState::SelectionComplete) && Has(state, PickPresentationState::RevealComplete));
}

}  // namespace ReelStateExtensions

// One step of a pick's presentation.
struct PickFlowElement {
  void Describe(Fields& fields) { fields(NAMED(waitForFlow, interruptForFastPick, flow)); }

  bool waitForFlow = false;           // the bonus goes on when it is over
  bool interruptForFastPick = false;  // the next pick cuts it short
  DelayObject flow;
  bool IsPlaying = false;
};

// Steps that play together. They belong to a component, and end with it.
class PickFlowElemets {
 public:
  void Describe(Fields& fields) { fields(NAMED(flowElements)); }

  // Each callback comes once: when those steps have ended that are to be waited for, and when all have.
  void Play(Object& owner, const Event<>& allElementsComplete, const Event<>& allWaitElementsComplete);
  void Interrupt() { Interrupt(false); }
  void InterruptForFastPick() { Interrupt(true); }

  bool IsPlaying() const;
  bool WaitingDelaysComplete() const;

  std::vector<PickFlowElement> flowElements;

 private:
  void Interrupt(bool onlyForFastPick);
  void ElementComplete(size_t element);

  Event<> onAllElementsComplete;
  Event<> onWaitElementsComplete;
};

// The presentation of one pick: what the player sees when he touches the button, and when the answer is there.
struct PickFlow {
  void Describe(Fields& fields) {
    fields("pickIndex, selectionFlowElements, revealFlowElements, powerhitSelectedFlow", PickIndex, SelectionFlow,
           RevealFlow, PowerhitSelectedFlow);
  }

  int PickIndex = 0;
  PickFlowElemets SelectionFlow;
  PickFlowElemets RevealFlow;
  DelayObject PowerhitSelectedFlow;  // shows it as picked before the player left
};

}  // namespace Games::Shared
