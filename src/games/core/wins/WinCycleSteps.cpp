#include "WinCycleSteps.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<CycleWinsStep> registeredCycleWinsStep;
static const Registered<AllWinsStep> registeredAllWinsStep;

void WinCycleStepBase::Describe(Fields& fields) {
  fields(NAMED(waitForComplete, winsForwarder, winsListModifier, presentationElements));
}

void WinCycleStepBase::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinCycleStepBase::UpdateWinsList);
}

void WinCycleStepBase::PerformDelayAction(const DelayCallback& delayFinished) {
  if (winsListModifier) wins = winsListModifier->AdjustWinsList(wins);
  if (waitForComplete) delayComplete.Add(delayFinished);
  if (wins.empty() || presentationElements.empty()) {
    InterruptReset(true);
  } else {
    StartRoutine(Present());
  }
  if (!waitForComplete) delayFinished(*this);
}

Routine WinCycleStepBase::Present() {
  co_await ShowWins();
  presentingElements.clear();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, true);
}

void WinCycleStepBase::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  presentingElements.clear();
  for (const auto& win : WinList(wins)) Stop(win);
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

void WinCycleStepBase::Display(const Counted<IWinData>& win) {
  for (const auto& element : presentationElements) {
    if (!element) continue;
    presentingElements.push_back({element, win});
    element->Display(win, {this, &WinCycleStepBase::ElementCompleteHandler});
  }
}

void WinCycleStepBase::Stop(const Counted<IWinData>& win) {
  for (const auto& element : presentationElements) {
    if (element) element->Stop(win);
  }
}

void WinCycleStepBase::ElementCompleteHandler(IWinCyclePresentationElement& element, const Counted<IWinData>& win) {
  std::erase_if(presentingElements,
                [&](const Presenting& each) { return &*each.element == &element && each.win == win; });
}

void CycleWinsStep::Describe(Fields& fields) {
  WinCycleStepBase::Describe(fields);
  fields(NAMED(minWinDisplayTime, timeBetweenWins));
}

Routine CycleWinsStep::ShowWins() {
  for (size_t i = 0; i < wins.size(); ++i) {
    if (i > 0) co_await Seconds(timeBetweenWins);
    Display(wins[i]);
    if (minWinDisplayTime > 0) co_await Seconds(minWinDisplayTime);
    co_await Until([this] { return presentingElements.empty(); });
    Stop(wins[i]);
  }
}

void AllWinsStep::Describe(Fields& fields) {
  WinCycleStepBase::Describe(fields);
  fields(NAMED(minDisplayTime));
}

Routine AllWinsStep::ShowWins() {
  for (const auto& win : WinList(wins)) Display(win);
  if (minDisplayTime > 0) co_await Seconds(minDisplayTime);
  co_await Until([this] { return presentingElements.empty(); });
  for (const auto& win : WinList(wins)) Stop(win);
}

}  // namespace Games::Shared
