/*
 * Turns unlocked symbols on the reels into wilds, one flip at a time. DelayForTime fills
 * flipCandidate and takes out each place as it turns, so Rest finds exactly those that are left
 * and turns them without a flip. The countdown wild controller decides which places get a wild
 * with a counter. The level used here lags behind the panel, because it is copied only in Rest and
 * Cleanup.
 */
#include "SymbolFlip.h"

#include "games/core/WriteInto.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SphrDvl_5R {

static const Registered<DovelSwappableSymbol> registeredDovelSwappableSymbol;
static const Registered<DovelSymbolSwapDelay> registeredDovelSymbolSwapDelay;
static const Registered<DovelSlamSymbolSwapDelay> registeredDovelSlamSymbolSwapDelay;

void DovelSwappableSymbol::Describe(Fields& fields) {
  fields(NAMED(counterParentObject, counterTextElements, flipAnimationPlayer, wildFlip, wildFlipReset, cwFlip,
               cwFlipReset));
}

void DovelSwappableSymbol::SetCounterDisplay(int value) const {
  // At 0 the counter is hidden, which is how a plain wild is announced.
  if (counterParentObject) counterParentObject->SetActive(value > 0);
  WriteInto(counterTextElements, std::to_string(value));
}

float DovelSwappableSymbol::PlaySwapAnimation(bool isCountdownWild) const {
  return AnimationExtensions::PlayFromStart(flipAnimationPlayer, isCountdownWild ? cwFlip : wildFlip);
}

void DovelSwappableSymbol::PlaySwapReset(bool isCountdownWild) const {
  AnimationExtensions::SampleAnimationWithoutPlaying(flipAnimationPlayer,
                                                     isCountdownWild ? cwFlipReset : wildFlipReset);
}

void DovelSymbolSwapDelay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, scarabWildController, cdWildController));
  fields("SymbolFlipAudio", symbolFlipAudio);
}

std::vector<SymbolLocation> DovelSymbolSwapDelay::GetSymbolsToFlip() const {
  std::vector<SymbolLocation> places;
  const SymbolNames window = reelContainer->SymbolWindow();
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
      // While prevScarabLevel is 1 only "M1" flips, even if the panel already shows level 2.
      const bool isUnlocked = ScarabPresentationController::IsUnlocked(window[reel][row], prevScarabLevel);
      // A place where a countdown wild is active is wild already and is left alone.
      if (isUnlocked && !cdWildController->GetActiveWild({reel, row})) places.push_back({reel, row});
    }
  }
  return places;
}

auto DovelSymbolSwapDelay::SwapAt(const SymbolLocation& place) const
    -> const DovelCountdownWildController::ScarabSwapSymbols* {
  const auto& swaps = cdWildController->GetSymbolsToSwap();
  // The pointer leads into the controller's own list and holds only as long as that list doesn't
  // change. For this reason Turn looks the swap up again after the wait.
  const auto found = std::ranges::find_if(swaps, [&](const auto& swap) { return swap.data.wildLocation == place; });
  return found == swaps.end() ? nullptr : &*found;
}

Ref<DovelSwappableSymbol> DovelSymbolSwapDelay::PartAt(const SymbolLocation& place) const {
  const Ref<Symbol> symbol = reelContainer->Reel(place.reel)->GetSymbol(place.row);
  return symbol ? symbol->Get<DovelSwappableSymbol>() : nullptr;
}

Routine DovelSymbolSwapDelay::DelayForTime() {
  flipCandidate = GetSymbolsToFlip();
  while (!flipCandidate.empty()) {
    // It must be a copy, since the entry is erased before Turn needs the place.
    const SymbolLocation place = flipCandidate.front();
    const auto* const swap = SwapAt(place);
    // A symbol without this part, or no symbol at all, costs no time and makes no sound, but the
    // place still turns.
    if (const auto part = PartAt(place)) {
      part->SetCounterDisplay(swap ? swap->data.SpinsRemaing : 0);
      symbolFlipAudio->PerformDelayAction({});
      co_await Seconds(part->PlaySwapAnimation(swap != nullptr));
    }
    // The place leaves the list after its flip. If the wait is interrupted it is still there, and
    // Rest turns it.
    flipCandidate.erase(flipCandidate.begin());
    Turn(place);
  }
}

// It is a wild now. One with a counter lies over the symbol.
void DovelSymbolSwapDelay::Turn(const SymbolLocation& place) const {
  const auto* const swap = SwapAt(place);
  // The flip is reset while the old symbol is still in its place; after SpawnSymbol the part could
  // no longer be found there.
  if (const auto part = PartAt(place)) part->PlaySwapReset(swap != nullptr);
  if (swap) {
    cdWildController->EnableScarabSwapWilds(*swap);
  } else {
    reelContainer->reels[place.reel]->SpawnSymbol(place.row, "WW");
  }
}

// Also when the player is in a hurry.
void DovelSymbolSwapDelay::Rest() {
  TimedStep::Rest();
  // When all have turned by themselves the last sound may end in peace.
  if (!flipCandidate.empty()) Silence({symbolFlipAudio});
  // The list is emptied before the first one turns, so a second Rest has nothing to turn twice.
  for (const SymbolLocation& place : std::exchange(flipCandidate, {})) Turn(place);
  // This follows the last Turn, which still looks for its swap in the controller.
  cdWildController->FinishSwaps();
  // The level is taken over only after the flips, so it counts from the next run on.
  prevScarabLevel = scarabWildController->GetCurrentScarabLevel();
}

void DovelSymbolSwapDelay::Cleanup() {
  // What was still waiting is dropped and doesn't turn into a wild.
  flipCandidate.clear();
  prevScarabLevel = scarabWildController->GetCurrentScarabLevel();
}

void DovelSlamSymbolSwapDelay::Perform() {
  // The swap ends at once, and this step finishes whether or not there was one to end.
  if (swapDelay) swapDelay->InterruptReset(true);
  Finish();
}

}  // namespace Games::SphrDvl_5R
