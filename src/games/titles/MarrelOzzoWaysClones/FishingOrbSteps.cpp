/*
 * Finds the places where orbs fade or shrink, taking in those whose progressive overlays have won,
 * and resets the overlays of orbs that are enabled.
 */
#include "FishingOrbSteps.h"

namespace Games::MarrelOzzoWaysClones {

static const Registered<FishingDelayedFadeGrandaVeloRespinsOrbs> registeredFade;
static const Registered<FishingDelayedResetGrandaVeloRespinOrbs> registeredReset;
static const Registered<FishingDelayedShrinkOverlayOrbsForWinCycle> registeredShrink;

static std::vector<SymbolLocation> PlacesOfWinners(const Ref<FishingProgressiveOverlayController>& overlays,
                                                   const Ref<IReelContainer>& reels) {
  std::vector<SymbolLocation> places;
  const auto window = reels ? reels->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
  // The first reel sets the row count for all, so the reels must be equally high; with no rows the
  // loop below gets no positions and nothing is divided by 0.
  const int rows = window.empty() ? 0 : static_cast<int>(window[0].size());
  for (const int position : overlays&& rows > 0 ? overlays->WinningOverlayPositions() : std::vector<int>()) {
    // Positions run down one reel after another: with 3 rows, position 7 is reel 2, row 1.
    places.push_back({position / rows, position % rows});
  }
  return places;
}

void FishingDelayedFadeGrandaVeloRespinsOrbs::Describe(Fields& fields) {
  DelayedFadeGrandaVeloRespinsOrbs::Describe(fields);
  fields(NAMED(overlayController));
}

std::vector<SymbolLocation> FishingDelayedFadeGrandaVeloRespinsOrbs::GetUniqueLocationsFromWins() const {
  return PlacesOfWinners(overlayController, reelContainer);
}

float FishingDelayedResetGrandaVeloRespinOrbs::FadeBehaviors() {
  float last = 0;
  for (const SymbolLocation& place : PlacesOf(reelContainer)) {
    const auto orb = HoldAndRespinOverlaySymbol::At(reelContainer, place);
    // What the last enabled orb returns is the result, or 0 if there is none.
    if (orb && orb->OverlayEnabled()) last = orb->ResetOverlayAnimation();
  }
  return last;
}

void FishingDelayedShrinkOverlayOrbsForWinCycle::Describe(Fields& fields) {
  DelayedShrinkOverlayOrbsForWinCycle::Describe(fields);
  fields(NAMED(overlayController));
}

std::vector<SymbolLocation> FishingDelayedShrinkOverlayOrbsForWinCycle::GetListOfWinsSymbolLocations() {
  std::vector<SymbolLocation> places;
  for (const auto& win : winsData) {
    // These wins add nothing, even if they name a progressive level.
    if (win->WinType == WinType::OverlayWin && win->WinName == OrbWinName) continue;
    if (win->WinType != WinType::OverlayWin) AddEachOnce(places, win->SymbolLocations);
    // Other overlay wins contribute only through their level, while a win of another type with a
    // level adds both its own symbols and the winning overlays.
    if (!win->ProgressiveLevelName.empty()) AddEachOnce(places, PlacesOfWinners(overlayController, Reels()));
  }
  return places;
}

}  // namespace Games::MarrelOzzoWaysClones
