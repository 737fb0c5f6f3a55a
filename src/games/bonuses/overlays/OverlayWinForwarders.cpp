/*
 * Holds back the wins of a reply until the overlay positions are known, then moves the overlay
 * wins onto them. Wins and positions may come in either order: ForwardData stores wins that are
 * too early, and each arrival of positions calls ForwardWhatWaits to try again. PreDataForwarded
 * has to run before each reply, as it clears what the last one left.
 */
#include "OverlayWinForwarders.h"

namespace Games::Shared {

static const Registered<OverlayWinForwarder> registeredOverlayWinForwarder;
static const Registered<MultiOverlayWinForwarder> registeredMultiOverlayWinForwarder;

void OverlayWinForwarderBase::PreDataForwarded(const std::string&) { winData = {}; }

void OverlayWinForwarderBase::ForwardData(const INetworkData& resultData) {
  if (PositionsReceived()) {
    WinsForwarder::ForwardData(resultData);
  } else {
    winData = resultData;
  }
}

void OverlayWinForwarderBase::ForwardWhatWaits() {
  // winData is empty when the positions come first. Then nothing happens here, and ForwardData
  // passes the wins straight on later.
  if (winData && PositionsReceived()) ForwardData(winData);
}

void OverlayWinForwarderBase::MoveToOverlays(IWinData& win, Overlays overlays, int IOverlaySymbolInfo::*column,
                                             int IOverlaySymbolInfo::*row) {
  if (win.SymbolLocations.empty()) {
    for (const auto& overlay : overlays) win.SymbolLocations.push_back({(*overlay).*column, (*overlay).*row});
    return;
  }
  for (SymbolLocation& location : win.SymbolLocations) {
    // Only the reel has to match, and the first overlay left on it is taken. With overlays at rows
    // 0 and 2 of reel 1, two places on reel 1 get rows 0 and 2, and a third keeps its own.
    const auto overlay = std::find_if(overlays.begin(), overlays.end(),
                                      [&](const auto& each) { return (*each).*column == location.reel; });
    if (overlay == overlays.end()) continue;
    location.row = (**overlay).*row;
    overlays.erase(overlay);
  }
}

// One source

void OverlayWinForwarder::Describe(Fields& fields) {
  WinsForwarder::Describe(fields);
  fields(NAMED(overlayDataForwarder));
}

void OverlayWinForwarder::OnStarted() {
  // Without a source PositionsReceived() is true from the start, so wins never wait.
  if (!overlayDataForwarder) return;
  overlayDataForwarder->OverlayPositionsCalculated.Add(this, &OverlayWinForwarder::OnOverlayPositionsCalculated);
}

void OverlayWinForwarder::PreDataForwarded(const std::string& command) {
  OverlayWinForwarderBase::PreDataForwarded(command);
  overlayPostionsReceived = false;
}

void OverlayWinForwarder::OnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& overlayPositions) {
  overlayData = overlayPositions;
  overlayPostionsReceived = true;
  ForwardWhatWaits();
}

void OverlayWinForwarder::AddWinEntries(WinList& winEntries, const INetworkData& wins) {
  const size_t before = winEntries.size();
  WinsForwarder::AddWinEntries(winEntries, wins);
  // Entries before this index were in the list already and are left alone.
  for (size_t i = before; overlayData && i < winEntries.size(); ++i) {
    if (winEntries[i]->WinType != WinType::OverlayWin) continue;
    MoveToOverlays(*winEntries[i], overlayData->OverlaySymbols, &IOverlaySymbolInfo::WindowColumn,
                   &IOverlaySymbolInfo::WindowRow);
  }
}

// Several

void MultiOverlayWinForwarder::Describe(Fields& fields) {
  WinsForwarder::Describe(fields);
  fields(NAMED(overlayDataForwarders, overlayWinMap));
}

void MultiOverlayWinForwarder::OnStarted() {
  for (const auto& source : overlayDataForwarders) {
    source->OverlayPositionsCalculated.Add(this, &MultiOverlayWinForwarder::OnOverlayPositionsCalculated);
  }
}

void MultiOverlayWinForwarder::PreDataForwarded(const std::string& command) {
  OverlayWinForwarderBase::PreDataForwarded(command);
  // Counts sources, not overlays: with three of them, wins wait until the third has reported, even
  // if one brings no overlays.
  overlayPostionsReceived = 0;
  overlayData.clear();
}

void MultiOverlayWinForwarder::OnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& overlayPositions) {
  const auto& overlays = overlayPositions->OverlaySymbols;
  overlayData.insert(overlayData.end(), overlays.begin(), overlays.end());
  ++overlayPostionsReceived;
  ForwardWhatWaits();
}

auto MultiOverlayWinForwarder::OverlaysOf(const std::string& winName) const -> Overlays {
  const auto entry = std::find_if(overlayWinMap.begin(), overlayWinMap.end(),
                                  [&](const OverlaySymbolWin& each) { return each.winName == winName; });
  // A copy, since the filter below must not take overlays from the other wins.
  Overlays overlays = overlayData;
  if (entry != overlayWinMap.end()) {
    std::erase_if(overlays, [&](const auto& overlay) { return overlay->OverlayName != entry->overlayName; });
  }
  return overlays;
}

void MultiOverlayWinForwarder::AddWinEntries(WinList& winEntries, const INetworkData& wins) {
  const size_t before = winEntries.size();
  WinsForwarder::AddWinEntries(winEntries, wins);
  for (size_t i = before; i < winEntries.size(); ++i) {
    IWinData& win = *winEntries[i];
    if (win.WinType != WinType::OverlayWin) continue;
    // Each win starts with the full set again, so two wins may lie on the same overlay.
    MoveToOverlays(win, OverlaysOf(win.WinName), &IOverlaySymbolInfo::Column, &IOverlaySymbolInfo::Row);
  }
}

}  // namespace Games::Shared
