/*
 * Moves chips aside for wins and stopped reels, or fades them, and brings them back. The shared
 * base finds the reels and the wins of its scene, looks up the chip on each symbol and counts the
 * chips that are still moving. Subclasses decide in MoveChip what happens to one chip, and must
 * call done for each, since DelayForTime may wait for the count to reach zero. Cleanup returns
 * every displayed chip to its spawned look.
 */
#include "ChipSteps.h"

#include "BaseGameReferences.h"
#include "games/bonuses/overlays/OverlaySymbol.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<DelayedShrinkOverlayChips> registeredDelayedShrinkOverlayChips;
static const Registered<ShrinkOverlayChipOnReelStop> registeredShrinkOverlayChipOnReelStop;
static const Registered<DelayedFadeMatch3Orbs> registeredDelayedFadeMatch3Orbs;

void ChipsOutOfTheWay::OnStarted() {
  if (!winsForwarder) {
    const auto references = Match3BaseGameReferences::Shared();
    if (references) winsForwarder = references->GetWinsForwarderInScene(SceneOf(*this));
    if (!references) StaticObjectManager::OnObjectAdded.Add(this, &ChipsOutOfTheWay::ObjectAddedHandler);
  }
  OutOfTheWay::OnStarted();
}

void ChipsOutOfTheWay::ObjectAddedHandler(const std::string&, SceneObject& object) {
  if (!object.Get<Match3BaseGameReferences>()) return;
  // Removed before OnStarted, because that may add the handler again.
  StaticObjectManager::OnObjectAdded.Remove(this, &ChipsOutOfTheWay::ObjectAddedHandler);
  OnStarted();
}

std::vector<Ref<IReelContainer>> ChipsOutOfTheWay::Areas() const {
  // A container that is named takes precedence over those of the scene.
  if (reelContainer) return {reelContainer};
  const auto references = Match3BaseGameReferences::Shared();
  return references ? references->GetReelContainersInScene(SceneOf(*this)) : std::vector<Ref<IReelContainer>>();
}

Ref<Match3OverlayChip> ChipsOutOfTheWay::ChipOn(const Ref<Symbol>& symbol) {
  const auto part = symbol ? symbol->GetSubSymbol<OverlaySymbol>() : nullptr;
  // "Match3" is the name that the data forwarder gives its chips, so the two must stay the same.
  return part ? part->TryGetOverlay<Match3OverlayChip>("Match3") : nullptr;
}

void ChipsOutOfTheWay::ForChips(const std::function<void(Match3OverlayChip&, const SymbolLocation&)>& what) const {
  for (const Ref<IReelContainer>& area : Areas()) {
    const auto window = area ? area->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
        // Reel and row are counted anew in each area, so with several areas the same location can
        // come up more than once.
        if (const auto chip = ChipOn(window[reel][row])) what(*chip, {reel, row});
      }
    }
  }
}

void ChipsOutOfTheWay::Cleanup() {
  InterruptReset(true);
  // Comes after the interruption, so that nothing the interrupted step leaves on the chips
  // remains.
  ForChips([](Match3OverlayChip& chip, const SymbolLocation&) { chip.ResetChip(); });
}

Routine ChipsOutOfTheWay::DelayForTime() {
  // Starts from zero, so that chips of an earlier run that was broken off don't hold up this one.
  moving = 0;
  co_await OutOfTheWay::DelayForTime();
  while (waitForAnimation && moving > 0) co_await NextFrame();
}

float ChipsOutOfTheWay::Move(Symbol& symbol, const SymbolLocation& location) {
  const auto chip = ChipOn(&symbol);
  if (!chip) return 0;
  // Counted before MoveChip, because a chip may answer within the call: one that is already small
  // takes the count from 0 to 1 and straight back.
  ++moving;
  MoveChip(*chip, location, {this, &ChipsOutOfTheWay::ChipMoved});
  return 0;
}

// On wins

void DelayedShrinkOverlayChips::MoveChip(Match3OverlayChip& chip, const SymbolLocation& location,
                                         const DelayCallback& done) {
  const std::vector<SymbolLocation> cells = WinningCells();
  // With wins on (1, 0) and (2, 0), a chip on (1, 0) shrinks and one on (3, 2) only goes back
  // among the symbols. That one has nothing to wait for and answers at once.
  if (std::ranges::count(cells, location) > 0) return chip.ShrinkChip(done);
  if (!cells.empty()) chip.LayerChip();  // else it may still be falling
  done(*this);
}

void DelayedShrinkOverlayChips::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  if (win->WinName == "OverlayWin") {
    ForChips([](Match3OverlayChip& chip, const SymbolLocation&) {
      // A chip that is already large needs no growing and is only brought to the front.
      chip.IsShrunk ? chip.GrowChip({}) : chip.LayerChipWin();
    });
  }
  // Reported at once for each win, so the cycle doesn't wait for chips that are growing.
  complete(*this, win);
}

void DelayedShrinkOverlayChips::Stop(const Counted<IWinData>& win) {
  if (win->WinName != "OverlayWin") return;
  const std::vector<SymbolLocation> cells = WinningCells();
  ForChips([&](Match3OverlayChip& chip, const SymbolLocation& location) {
    // Undoes Display: chips on other wins become small again, and the rest return among the
    // symbols.
    std::ranges::count(cells, location) > 0 ? chip.ShrinkChip({}) : chip.LayerChip();
  });
}

// Out of sight

void DelayedFadeMatch3Orbs::Describe(Fields& fields) {
  ChipsOutOfTheWay::Describe(fields);
  fields(NAMED(fadeType));
}

void DelayedFadeMatch3Orbs::Fade(Match3OverlayChip& chip, const DelayCallback& done, bool snap) const {
  fadeType == FadeType::FadeIn ? chip.FadeInChip(done, snap) : chip.FadeOutChip(done, snap);
}

// However it ends, they are gone or back.
void DelayedFadeMatch3Orbs::Rest() {
  ChipsOutOfTheWay::Rest();
  ForChips([this](Match3OverlayChip& chip, const SymbolLocation& location) {
    // Snaps, so that the chips reach their final look even if the fade was cut short. Nobody is
    // answered here, hence the empty callback.
    if (Concerns(location)) Fade(chip, {}, true);
  });
}

}  // namespace Games::Shared
