/*
 * Picks the symbols in the displayed windows that the fade behavior concerns, has the subclass
 * move each of them, and can wait for the slowest. The wins come through the forwarder and are
 * kept here, so that they are at hand when the step asks for the winning cells.
 */
#include "OutOfTheWay.h"

namespace Games::Shared {

void OutOfTheWay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, fadeBehavior, reelsToFadeOn, kingStackController, winsForwarder, winsListModifier,
               waitForAnimation));
}

void OutOfTheWay::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add({this, [this](const WinList& now) { wins = now; }});
}

std::vector<SymbolLocation> OutOfTheWay::WinningCells() const {
  std::vector<SymbolLocation> cells;
  // The modifier adjusts the list first, so Counts sees what it returns and not the forwarded
  // wins.
  for (const auto& win : winsListModifier ? winsListModifier->AdjustWinsList(wins) : wins) {
    if (!Counts(*win)) continue;
    for (const SymbolLocation& cell : win->SymbolLocations) {
      if (std::ranges::find(cells, cell) == cells.end()) cells.push_back(cell);
    }
  }
  return cells;
}

bool OutOfTheWay::Concerns(const SymbolLocation& location) const {
  switch (fadeBehavior) {
    case FadeBehavior::All:
      return true;
    case FadeBehavior::Reels:
      return std::ranges::find(reelsToFadeOn, location.reel) != reelsToFadeOn.end();
    case FadeBehavior::KingStacks:
      return kingStackController && kingStackController->GetKingStackInfo().Covers(location.reel);
    case FadeBehavior::Wins:
      return std::ranges::count(WinningCells(), location) > 0;
  }
  return false;
}

Routine OutOfTheWay::DelayForTime() {
  float seconds = 0;
  for (const Ref<IReelContainer>& area : Areas()) {
    const auto window = area->DisplayingSymbols();
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
        if (!window[reel][row] || !Concerns({reel, row})) continue;
        // The moves all start in this pass and overlap: 0.3 and 0.5 seconds make a wait of 0.5,
        // not 0.8.
        seconds = std::max(seconds, Move(*window[reel][row], {reel, row}));
      }
    }
  }
  if (waitForAnimation && seconds > 0) co_await Seconds(seconds);
}

}  // namespace Games::Shared
