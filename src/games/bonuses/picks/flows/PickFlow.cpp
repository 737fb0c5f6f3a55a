#include "PickFlow.h"

namespace Games::Shared {

void PickFlowElemets::Play(Object& owner, const Event<>& allElementsComplete, const Event<>& allWaitElementsComplete) {
  onAllElementsComplete.Add(allElementsComplete);
  onWaitElementsComplete.Add(allWaitElementsComplete);
  for (PickFlowElement& element : flowElements)
    element.IsPlaying = true;  // so that the first one to end isn't the last
  for (size_t i = 0; i < flowElements.size(); ++i) {
    flowElements[i].flow->PerformDelayAction({&owner, [this, i](IDelayElement&) { ElementComplete(i); }});
  }
  const auto isAwaited = [](const PickFlowElement& element) { return element.waitForFlow; };
  if (std::none_of(flowElements.begin(), flowElements.end(), isAwaited)) onWaitElementsComplete.Take()();
  if (flowElements.empty()) onAllElementsComplete.Take()();
}

void PickFlowElemets::ElementComplete(size_t element) {
  flowElements[element].IsPlaying = false;
  if (WaitingDelaysComplete()) onWaitElementsComplete.Take()();
  if (!IsPlaying()) onAllElementsComplete.Take()();
}

bool PickFlowElemets::IsPlaying() const {
  return std::any_of(flowElements.begin(), flowElements.end(), [](const auto& element) { return element.IsPlaying; });
}

bool PickFlowElemets::WaitingDelaysComplete() const {
  return std::none_of(flowElements.begin(), flowElements.end(),
                      [](const auto& element) { return element.IsPlaying && element.waitForFlow; });
}

void PickFlowElemets::Interrupt(bool onlyForFastPick) {
  for (PickFlowElement& element : flowElements) {
    if (element.IsPlaying && (element.interruptForFastPick || !onlyForFastPick)) element.flow->InterruptReset(true);
  }
}

}  // namespace Games::Shared
