/*
 * Watches the symbols that enter one anticipated reel and answers with a changed spin speed, with
 * animations or with steps. A request lets go of the reel watched before and subscribes to the new
 * one; the subclasses react in hooks such as SymbolSpawned, AlreadyVisible and Released. They
 * share anticipatingReel, which is null while no reel is watched. Where only certain symbols
 * matter, IsWanted decides by a configured list or by the wins that are near.
 */
#include "SymbolSpinAnticipations.h"

#include "engine/Contains.h"

namespace Games::Shared {

static const Registered<SymbolSpinSpeedAnticipation> registeredSymbolSpinSpeedAnticipation;
static const Registered<SymbolSpinAnimationAnticipation> registeredSymbolSpinAnimationAnticipation;
static const Registered<SymbolSpinAnticipationDelay> registeredSymbolSpinAnticipationDelay;

// Which reel is watched

void SymbolSpinAnticipationBase::Describe(Fields& fields) {
  AnticipateNextReelBase::Describe(fields);
  fields(NAMED(performAlreadyVisible));
}

void SymbolSpinAnticipationBase::PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>&) {
  // Comes first even when the same reel is asked for again, so that the handlers below are not
  // added twice.
  Release(anticipatingReel);
  anticipatingReel = reelContainer->Reel(reelToAnticipate).As<Reel>();
  if (!anticipatingReel) return;
  if (performAlreadyVisible) AlreadyVisible();
  anticipatingReel->SymbolSpawned.Add(this, &SymbolSpinAnticipationBase::SymbolSpawned);
  anticipatingReel->SymbolRemoved.Add(this, &SymbolSpinAnticipationBase::SymbolRemoved);
  anticipatingReel->SpinStopped.Add(this, &SymbolSpinAnticipationBase::ReelStopped);
}

void SymbolSpinAnticipationBase::Release(const Ref<Reel>& reel) {
  // A copy, because the argument may be anticipatingReel itself. Once that is cleared below, the
  // reference would be empty and the handlers could not be removed.
  const Ref<Reel> released = reel;
  if (!released) return;
  const bool wasWatched = released == anticipatingReel;
  // Cleared before Released is called, which therefore gets wasWatched to tell the two cases
  // apart.
  if (wasWatched) anticipatingReel = nullptr;
  released->SymbolSpawned.Remove(this, &SymbolSpinAnticipationBase::SymbolSpawned);
  released->SymbolRemoved.Remove(this, &SymbolSpinAnticipationBase::SymbolRemoved);
  released->SpinStopped.Remove(this, &SymbolSpinAnticipationBase::ReelStopped);
  Released(*released, wasWatched);
}

void SymbolSpinAnticipationBase::Cleanup() {
  // Goes through the reels not watched as well; for those Released is called with wasWatched
  // false.
  for (int i = 0; i < reelContainer->ReelCount(); ++i) Release(reelContainer->Reel(i).As<Reel>());
}

void WantedSymbolAnticipationBase::Describe(Fields& fields) {
  SymbolSpinAnticipationBase::Describe(fields);
  fields(NAMED(anticipatingSymbols));
}

void WantedSymbolAnticipationBase::PerformNextReelAnticipation(int reelToAnticipate,
                                                               const Ref<IAnticipationPattern>& pattern) {
  // Patterns that ask for the same reel one after another add up, while another reel starts the
  // list anew: two requests for reel 3 keep both wins, and one for reel 4 then drops them. This
  // must come before the base call, which replaces anticipatingReel.
  if (!anticipatingReel || anticipatingReel->ReelIndex() != reelToAnticipate) nearWins.clear();
  nearWins.push_back(pattern.As<AnticipationPatternBase>());
  SymbolSpinAnticipationBase::PerformNextReelAnticipation(reelToAnticipate, pattern);
}

bool WantedSymbolAnticipationBase::IsWanted(const Ref<Symbol>& symbol) const {
  if (!symbol) return false;
  const auto needsIt = [&](const auto& win) { return win && Contains(win->winningSymbols, symbol->symbolName); };
  // A configured list takes the place of the near wins; it is not added to them.
  return anticipatingSymbols.empty() ? std::ranges::any_of(nearWins, needsIt)
                                     : Contains(anticipatingSymbols, symbol->symbolName);
}

// The speed

void SymbolSpinSpeedAnticipation::Describe(Fields& fields) {
  WantedSymbolAnticipationBase::Describe(fields);
  fields(NAMED(speedModifier));
}

void SymbolSpinSpeedAnticipation::SymbolSpawned(const SymbolSpawnEventArgs& args) {
  SetSpeed(*anticipatingReel, IsWanted(args.SymbolReference));
}

void SymbolSpinSpeedAnticipation::SetSpeed(Reel& reel, bool symbolEnters) const {
  const auto symbols = reel.DisplayingSymbolsWithHalfStops();
  // A reel that is not the watched one gets the factor 1 whatever it shows. On the watched reel an
  // entering symbol counts at once, even if the displayed symbols do not include it yet.
  const bool slow = anticipatingReel.Get() == &reel &&
                    (symbolEnters || std::ranges::any_of(symbols, [this](const auto& each) { return IsWanted(each); }));
  reel.ModifySpinSpeed(slow ? speedModifier : 1, -1);
}

// The animations

void SymbolSpinAnimationAnticipation::Describe(Fields& fields) {
  SymbolSpinAnticipationBase::Describe(fields);
  fields(NAMED(cleanupBehavior, symbolAnimations));
}

void SymbolSpinAnimationAnticipation::AlreadyVisible() {
  for (const auto& symbol : anticipatingReel->DisplayingSymbolsWithHalfStops()) Animate(symbol, true);
}

void SymbolSpinAnimationAnticipation::Animate(const Ref<Symbol>& symbol, bool play) {
  if (!symbol) return;
  // Erased before it is added, so that a symbol played twice is still listed once.
  std::erase(movingSymbols, symbol);
  if (play) movingSymbols.push_back(symbol);
  for (const auto& holder : symbolAnimations) {
    if (!holder || !holder->animationPlayer || !holder->IsFor(*symbol)) continue;
    if (play) {
      holder->animationPlayer->PerformAnimation(*symbol, {});
    } else {
      holder->animationPlayer->StopAnimation(*symbol);
    }
  }
}

void SymbolSpinAnimationAnticipation::Released(Reel& reel, bool) {
  const auto visible = reel.DisplayingSymbols();
  for (const auto& symbol : reel.DisplayingSymbolsWithHalfStops()) {
    const bool isVisible = std::ranges::count(visible, symbol) > 0;
    // A symbol found only in the list with half stops counts as hidden. With HiddenSymbols set,
    // such a one is stopped here while the visible ones move on until Cleanup.
    const auto only = isVisible ? CleanupBehavior::VisibleSymbols : CleanupBehavior::HiddenSymbols;
    if (cleanupBehavior == CleanupBehavior::All || cleanupBehavior == only) Animate(symbol, false);
  }
}

void SymbolSpinAnimationAnticipation::Cleanup() {
  SymbolSpinAnticipationBase::Cleanup();
  // The base call has stopped only what cleanupBehavior allows; this stops the rest. It walks a
  // copy because Animate erases from movingSymbols.
  for (const auto& symbol : std::vector(movingSymbols)) Animate(symbol, false);
  movingSymbols.clear();
}

// The steps

void SymbolSpinAnticipationDelay::Describe(Fields& fields) {
  WantedSymbolAnticipationBase::Describe(fields);
  fields(NAMED(replaySpawnedFlowForDuplicates, allowPlayCondition, reelSymbolSpawnedFlows, reelSymbolRemovedFlows,
               reelStoppedFlows));
}

void SymbolSpinAnticipationDelay::OnStarted() {
  if (allowPlayCondition) {
    allowPlayCondition->ConditionChangedEvent.Add(this, &SymbolSpinAnticipationDelay::ConditionChanged);
  }
}

bool SymbolSpinAnticipationDelay::IsInView() const {
  if (!anticipatingReel) return false;
  auto symbols = anticipatingReel->DisplayingSymbols();
  // The first symbol of the list with half stops counts as in view too. That list must not be
  // empty, as front() needs an element.
  symbols.push_back(anticipatingReel->DisplayingSymbolsWithHalfStops().front());
  return std::ranges::any_of(symbols, [this](const auto& symbol) { return IsWanted(symbol); });
}

void SymbolSpinAnticipationDelay::AlreadyVisible() {
  if (allowPlayCondition.Passes() && IsInView()) PlaySpawnedFlow();
}

void SymbolSpinAnticipationDelay::ConditionChanged(bool passes) {
  if (!passes) {
    // A condition that no longer passes ends the flow as a landing does. The reel stays watched,
    // so the spawned flow can start again once the condition passes.
    if (anticipatingReel) PlayStoppedFlow(anticipatingReel->ReelIndex());
  } else if (performAlreadyVisible && IsInView()) {
    PlaySpawnedFlow();
  }
}

// A reel may have nothing to play yet, and a step for when it has landed all the same.
void SymbolSpinAnticipationDelay::PlaySpawnedFlow() {
  const int reel = anticipatingReel->ReelIndex();
  if (reel >= static_cast<int>(reelSymbolSpawnedFlows.size())) return;
  const DelayObject flow = reelSymbolSpawnedFlows[static_cast<size_t>(reel)];
  // The first wanted symbol finds the flag false and starts the flow. A second finds it true and
  // either changes nothing or, with replaySpawnedFlowForDuplicates, interrupts the flow and starts
  // it over.
  if (std::exchange(spawnedFlowPlayed, true)) {
    if (!replaySpawnedFlowForDuplicates) return;
    flow->InterruptReset(false);
  }
  flow->PerformDelayAction({});
}

void SymbolSpinAnticipationDelay::PlayStoppedFlow(int reel) {
  // Plays only after a spawned flow, and once for it, since the flag is cleared in the same step.
  if (std::exchange(spawnedFlowPlayed, false)) StepOf(reel, reelStoppedFlows)->PerformDelayAction({});
}

void SymbolSpinAnticipationDelay::SymbolSpawned(const SymbolSpawnEventArgs& args) {
  if (!allowPlayCondition.Passes()) return;
  if (IsWanted(args.SymbolReference)) {
    PlaySpawnedFlow();
  } else if (spawnedFlowPlayed && !IsInView()) {
    spawnedFlowPlayed = false;
    StepOf(args.ReelIndex, reelSymbolRemovedFlows)->PerformDelayAction({});
  }
}

void SymbolSpinAnticipationDelay::Released(Reel& reel, bool wasWatched) {
  // Cleanup comes through here for all reels, and only the watched one may have a flow to end.
  if (wasWatched) PlayStoppedFlow(reel.ReelIndex());
}

void SymbolSpinAnticipationDelay::Cleanup() {
  WantedSymbolAnticipationBase::Cleanup();
  // Reset only after the base call, which may still need the flag to play the stopped flow of the
  // watched reel.
  spawnedFlowPlayed = false;
}

}  // namespace Games::Shared
