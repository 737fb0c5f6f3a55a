/*
 * Runs the presentation of wins as a step of the flow. New wins are kept in one list, and starting
 * the step copies them to presentedWins, which the routine works through. Each element shown is
 * entered in presentingElements and leaves it when it reports, fails or is stopped; the routine
 * waits until none is left and the minimum time is over. The subclasses decide whether wins come
 * one by one or together.
 */
#include "WinCycleSteps.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<CycleWinsStep> registeredCycleWinsStep;
static const Registered<AllWinsStep> registeredAllWinsStep;

void WinCycleStepBase::Describe(Fields& fields) {
  fields(NAMED(waitForComplete, winsForwarder, winsListModifier, presentationElements));
}

void WinCycleStepBase::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinCycleStepBase::OnWinDataReceived);
}

void WinCycleStepBase::PerformDelayAction(const DelayCallback& delayFinished) {
  StopRoutines();  // whoever starts it anew does not wait for what it shows
  StopAllWins();
  // The adjusted list replaces the old one, so it is also what Wins() returns and what the
  // modifier gets next time if no new wins arrive.
  if (winsListModifier) wins = winsListModifier->AdjustWinsList(wins);
  // Has to come before the check below, which may end the step at once and calls back through
  // delayComplete.
  if (waitForComplete) delayComplete.Add(delayFinished);
  if (Owner().ActiveInScene()) presentedWins = wins;
  // Also true for an empty list, which is what remains when there are no wins or the object is
  // inactive.
  if (std::ranges::all_of(presentedWins, [this](const auto& win) { return PresentationElements(win).empty(); })) {
    InterruptReset(true);
  } else {
    StartRoutine(Present());
  }
  if (!waitForComplete) delayFinished(*this);
}

Routine WinCycleStepBase::Present() {
  co_await ShowWins();
  // Emptied before the callbacks, so one that starts the step again finds nothing left to stop.
  presentedWins.clear();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, true);
}

void WinCycleStepBase::InterruptReset(bool callDelayFinished) {
  // The routine has to end before the list is emptied, or CycleWinsStep would go on to read a win
  // that is no longer in it.
  StopRoutines();
  StopAllWins();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

void WinCycleStepBase::StopAllWins() {
  // The member is emptied first, so an element that ends the step from its Stop finds nothing to
  // stop a second time.
  for (const auto& win : std::exchange(presentedWins, {})) StopPresentationElements(win);
}

// Each is entered before it starts, because it may report at once. One that fails has nothing more to show.
void WinCycleStepBase::PlayPresentationElements(const Counted<IWinData>& win) {
  for (const auto& element : PresentationElements(win)) {
    if (!element) continue;
    presentingElements.push_back({element, win});
    const bool displayed = Guard(dynamic_cast<const Object&>(*element), "Display", [&] {
      element->Display(win, {this, &WinCycleStepBase::PresentationElementCompleteHandler});
    });
    if (!displayed) PresentationElementCompleteHandler(*element, win);
  }
}

// What an element reports from now on no longer counts.
void WinCycleStepBase::StopPresentationElements(const Counted<IWinData>& win) {
  std::erase_if(presentingElements, [&](const Presenting& each) { return each.win == win; });
  for (const auto& element : PresentationElements(win)) {
    if (element) Guard(dynamic_cast<const Object&>(*element), "Stop", [&] { element->Stop(win); });
  }
}

Routine WinCycleStepBase::WaitForPresentation(float minimumTime) {
  const double until = Clock::Now() + minimumTime;
  // With a minimum of 0 or less and elements that have all reported from within Display, this
  // returns without waiting a single frame.
  minDisplayTimeComplete = minimumTime <= 0;
  while (!WinPresentationComplete()) {
    co_await NextFrame();
    minDisplayTimeComplete = Clock::Now() >= until;
  }
}

// Whoever is gone has nothing more to report.
bool WinCycleStepBase::WinPresentationComplete() const {
  return minDisplayTimeComplete && std::none_of(presentingElements.begin(), presentingElements.end(),
                                                [](const Presenting& each) { return bool(each.element); });
}

void WinCycleStepBase::PresentationElementCompleteHandler(IWinCyclePresentationElement& element,
                                                          const Counted<IWinData>& win) {
  // Both must match, because AllWinsStep has the same element show several wins at once.
  std::erase_if(presentingElements,
                [&](const Presenting& each) { return each.element.Get() == &element && each.win == win; });
}

void CycleWinsStep::Describe(Fields& fields) {
  WinCycleStepBase::Describe(fields);
  fields(NAMED(minWinDisplayTime, timeBetweenWins));
}

Routine CycleWinsStep::ShowWins() {
  for (currentWinIndex = 0; currentWinIndex < presentedWins.size(); ++currentWinIndex) {
    // Only between wins. With the default times, three wins take at least 3 * 2 + 2 * 0.5 = 7
    // seconds.
    if (currentWinIndex > 0) co_await Seconds(timeBetweenWins);
    PlayCurrentWin();
    co_await WaitForPresentation(minWinDisplayTime);
    StopCurrentWin();
  }
}

void CycleWinsStep::PlayCurrentWin() {
  const Counted<IWinData> win = presentedWins[currentWinIndex];  // an element may end the step
  PlayPresentationElements(win);
}

void CycleWinsStep::StopCurrentWin() {
  const Counted<IWinData> win = presentedWins[currentWinIndex];  // an element may end the step
  StopPresentationElements(win);
}

void AllWinsStep::Describe(Fields& fields) {
  WinCycleStepBase::Describe(fields);
  fields(NAMED(minDisplayTime));
}

Routine AllWinsStep::ShowWins() {
  if (TryPerformWins()) co_await WaitForPresentation(minDisplayTime);
  OnAllPresentationComplete();
}

bool AllWinsStep::TryPerformWins() {
  // Goes through a copy, since an element may end the step and empty presentedWins. The result is
  // then false and nothing is waited for.
  for (const auto& win : WinList(presentedWins)) PlayPresentationElements(win);
  return !presentedWins.empty();
}

}  // namespace Games::Shared
