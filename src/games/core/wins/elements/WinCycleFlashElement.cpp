/*
 * Makes a group of elements flash for each win, with one routine and one InstanceData per win. The
 * routine shows the elements, waits for the minimum time and for their reports, stops them, pauses
 * and begins again. The instance is what both sides share: reports strike elements off its list,
 * and once Stop has removed it the win no longer flashes.
 */
#include "WinCycleFlashElement.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<WinCycleFlashElement> registeredWinCycleFlashElement;

void WinCycleFlashElement::Describe(Fields& fields) {
  fields(
      NAMED(elementsToFlash, minDisplayTime, timeToHide, numberOfCyclesBeforeCallback, displayAfterIterationsReached));
}

auto WinCycleFlashElement::Find(const Counted<IWinData>& win) -> InstanceData* {
  // The result points into the vector and holds only until an instance is added or removed, so
  // callers look it up anew instead of keeping it.
  const auto found = std::find_if(activeInstances.begin(), activeInstances.end(),
                                  [&](const InstanceData& each) { return each.win == win; });
  return found == activeInstances.end() ? nullptr : &*found;
}

void WinCycleFlashElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  if (!Owner().ActiveInScene()) return complete(*this, win);
  if (!Find(win)) {
    // The instance has to exist before the routine starts, because ShowElements uses it without a
    // check.
    activeInstances.push_back({win, {}, {}});
    RoutineHandle routine = StartRoutine(Flash(win, complete));
    // Looked up again, since the elements may already have been called and may have stopped this
    // win.
    if (InstanceData* const instance = Find(win)) {
      instance->routine = routine;
    } else {
      routine.Stop();  // an element has ended it already
    }
  }
  // Reported at once, even for a win that flashes already. The count in Flash starts at 0 and goes
  // up, so it doesn't meet -1 and report a second time.
  if (numberOfCyclesBeforeCallback == -1) complete(*this, win);
}

void WinCycleFlashElement::Stop(const Counted<IWinData>& win) {
  // The handle lives in the instance, so the routine is stopped before the instance is erased.
  if (InstanceData* const instance = Find(win)) instance->routine.Stop();
  std::erase_if(activeInstances, [&](const InstanceData& each) { return each.win == win; });
  StopElements(win);
}

Routine WinCycleFlashElement::Flash(Counted<IWinData> win, WinCyclePresentationCallback complete) {
  // With a count of 3 and displayAfterIterationsReached off, the callback comes after the third
  // showing and the loop ends after one more pause. The instance stays until Stop, so another
  // Display doesn't start the flashing again.
  for (int shown = 0; displayAfterIterationsReached || shown < numberOfCyclesBeforeCallback;) {
    ShowElements(win);
    co_await Seconds(minDisplayTime);
    while (!AllComplete(win)) co_await NextFrame();
    StopElements(win);
    // Stopping an element may have led to Stop for this win; then there is nothing left to report
    // or repeat.
    if (!Find(win)) co_return;
    if (++shown == numberOfCyclesBeforeCallback) complete(*this, win);
    co_await Seconds(timeToHide);
  }
}

// One that fails has nothing more to show.
void WinCycleFlashElement::ShowElements(const Counted<IWinData>& win) {
  // The list is filled before the first Display, as an element may report from within that call.
  Find(win)->activeElements = elementsToFlash;
  for (const auto& element : elementsToFlash) {
    if (!element) continue;
    const bool isShown = Guard(dynamic_cast<const Object&>(*element), "Display", [&] {
      element->Display(win, {this, &WinCycleFlashElement::ElementComplete});
    });
    // Struck off as if it had reported, or the routine would wait for it without end.
    if (!isShown) ElementComplete(*element, win);
  }
}

void WinCycleFlashElement::StopElements(const Counted<IWinData>& win) {
  TellEach(elementsToFlash, "Stop", [&](IWinCyclePresentationElement& element) { element.Stop(win); });
}

void WinCycleFlashElement::ElementComplete(IWinCyclePresentationElement& element, const Counted<IWinData>& win) {
  // A report that comes after the win was stopped finds no instance and is ignored.
  if (InstanceData* const instance = Find(win)) {
    std::erase_if(instance->activeElements, [&](const auto& each) { return each.Get() == &element; });
  }
}

bool WinCycleFlashElement::AllComplete(const Counted<IWinData>& win) {
  const auto& waiting = Find(win)->activeElements;
  // Empty entries are copied from elementsToFlash too and can't report, so they don't count as
  // waiting.
  return std::none_of(waiting.begin(), waiting.end(), [](const auto& each) { return bool(each); });
}

}  // namespace Games::Shared
