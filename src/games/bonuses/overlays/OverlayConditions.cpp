#include "OverlayConditions.h"

namespace Games::Shared {

static const Registered<OverlayLocationCondition> registeredOverlayLocationCondition;
static const Registered<OverlayWinLocationCondition> registeredOverlayWinLocationCondition;

void OverlayLocationCondition::OnStarted() {
  overlayDataForwarder->OverlayPositionsCalculated.Add(this, &OverlayLocationCondition::OverlayPositionsCalculated);
}

void OverlayLocationCondition::OverlayPositionsCalculated(const Counted<IOverlayDataParameters>&) {
  SetPasses(overlayDataForwarder->ReelContainsOverlay(reelIndex));
}

void OverlayWinLocationCondition::OnStarted() {
  winsForwarder->ForwardWins.Add(this, &OverlayWinLocationCondition::WinsForwarderOnForwardWins);
}

void OverlayWinLocationCondition::WinsForwarderOnForwardWins(const WinList& winsData) {
  const WinList wins = winsFilter ? winsFilter->AdjustWinsList(winsData) : winsData;
  SetPasses(std::any_of(wins.begin(), wins.end(), [this](const auto& win) {
    const auto& places = win->SymbolLocations;
    return win->WinType == WinType::OverlayWin &&
           std::any_of(places.begin(), places.end(), [this](const SymbolLocation& place) {
             return place.reel == reelIndex && (symbolIndex < 0 || place.row == symbolIndex);
           });
  }));
}

}  // namespace Games::Shared
