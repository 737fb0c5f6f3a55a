/*
 * Five elements that a win cycle asks to display or stop a win, none of which draws anything
 * itself: they wait, hand the win to another element or perform delay steps. Display answers by
 * calling the callback with the element and the win, at once where there is nothing to wait for;
 * only the per-reel element leaves it uncalled. The two that hand wins on wrap the callback first,
 * so that the answer carries their own identity.
 */
#include "PresentationElements.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<WaitTimePresentationElement> registeredWaitTimePresentationElement;
static const Registered<ConditionalPresentationElement> registeredConditionalPresentationElement;
static const Registered<StaticPresentationElement> registeredStaticPresentationElement;
static const Registered<WinCycleDelayElement> registeredWinCycleDelayElement;
static const Registered<PerReelElement> registeredPerReelElement;

// Nothing can wait on an object that is switched off.
void WaitTimePresentationElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  // The cast to void gives both branches of the conditional the same type.
  Owner().ActiveInScene() ? void(StartRoutine(Hold(win, complete))) : complete(*this, win);
}

// Win and callback come by value because the routine outlives the call to Display, whose
// references may be gone when the wait ends.
Routine WaitTimePresentationElement::Hold(Counted<IWinData> win, WinCyclePresentationCallback complete) {
  co_await Seconds(presentationTime);
  complete(*this, win);
}

// Whoever asked for a win hears of it from the element that was asked, whichever shows it.
static WinCyclePresentationCallback OnBehalfOf(Object& object, IWinCyclePresentationElement& asked,
                                               const WinCyclePresentationCallback& complete) {
  // The first argument, the element that really showed the win, is dropped and the asked one put
  // in its place. That one is held by reference and has to outlive the callback, while the
  // caller's callback is copied.
  return {&object,
          [&asked, complete](IWinCyclePresentationElement&, const Counted<IWinData>& win) { complete(asked, win); }};
}

void ConditionalPresentationElement::Display(const Counted<IWinData>& win,
                                             const WinCyclePresentationCallback& complete) {
  // A win that isn't handed on is reported as finished at once, so that the caller doesn't wait
  // for it.
  if (!presentationElement || !condition.Passes()) return complete(*this, win);
  presentationElement->Display(win, OnBehalfOf(*this, *this, complete));
}

void ConditionalPresentationElement::Stop(const Counted<IWinData>& win) {
  if (presentationElement && condition.Passes()) presentationElement->Stop(win);
}

const Ref<IWinCyclePresentationElement>& StaticPresentationElement::PresentationElement() {
  // Looked up on first use and then kept. While the lookup yields nothing the field stays empty,
  // so the next call tries again and can find an object that turns up later.
  if (!presentationElement) {
    presentationElement = StaticObjectManager::GetObject<IWinCyclePresentationElement>(staticObjectName);
  }
  return presentationElement;
}

void StaticPresentationElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  // This call fills the field that the next line uses directly.
  if (!PresentationElement()) return complete(*this, win);
  presentationElement->Display(win, OnBehalfOf(*this, *this, complete));
}

void StaticPresentationElement::Stop(const Counted<IWinData>& win) {
  if (PresentationElement()) presentationElement->Stop(win);
}

bool WinCycleDelayElement::IsValidWin(const Counted<IWinData>& win) const {
  // The filter gets a list with this win alone; the win counts if anything is left of it. Without
  // a filter every win counts.
  return !winsFilter || !winsFilter->AdjustWinsList({win}).empty();
}

void WinCycleDelayElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const bool isValid = IsValidWin(win);
  // The early return keeps the callback from being called twice: here it is called when the step
  // ends, otherwise on the last line. The lambda copies win and callback, since the step may end
  // long after this call.
  if (isValid && waitForDelay) {
    return displayDelay->PerformDelayAction({this, [this, win, complete](IDelayElement&) { complete(*this, win); }});
  }
  if (isValid) displayDelay->PerformDelayAction({});
  complete(*this, win);
}

void WinCycleDelayElement::Stop(const Counted<IWinData>& win) {
  if (!IsValidWin(win)) return;
  // The first step is interrupted before the second starts, so that the two don't run against each
  // other.
  displayDelay->InterruptReset(false);
  stopDelay->PerformDelayAction({});
}

void PerReelElement::Describe(Fields& fields) {
  fields(NAMED(associatedReel, introDelay, outroDelay, autoInterruptIntro));
}

bool PerReelElement::IsOnReel(const IWinData& win) const {
  return std::any_of(win.SymbolLocations.begin(), win.SymbolLocations.end(),
                     [this](const SymbolLocation& location) { return location.reel == associatedReel; });
}

void PerReelElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback&) {
  // Only the first win on the reel starts the intro. If two wins touch reel 2, the second finds
  // introDisplayed set and changes nothing.
  if (introDisplayed || !introDelay || !IsOnReel(*win)) return;
  introDisplayed = true;
  introDelay->PerformDelayAction({});
}

void PerReelElement::Stop(const Counted<IWinData>& win) {
  // The order matters: the flag is cleared only if the win is on this reel. Once cleared, further
  // stops play no second outro.
  if (!IsOnReel(*win) || !std::exchange(introDisplayed, false)) return;  // a win elsewhere leaves the light alone
  if (autoInterruptIntro) introDelay->InterruptReset(true);
  outroDelay->PerformDelayAction({});
}

void PerReelElement::Cleanup() {
  // Clearing the flag lets the next win start the intro again. No outro is played here.
  introDisplayed = false;
  introDelay->InterruptReset(false);
  outroDelay->InterruptReset(false);
}

}  // namespace Games::Shared
