/*
 * Reads a spin's reply into the wins of the spin and a list of falls, and tells both together.
 * ForwardData waits until the overlays of the spin are known, then reads the falls, which add
 * their own overlays to combinedOverlayList. Overlay wins are moved to their places after that,
 * since the list must be whole first. InvokeFowardWins then sends the spin's wins, followed by the
 * falls.
 */
#include "CascadingWinsForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<CascadingWinsForwarder> registeredCascadingWinsForwarder;

void CascadingWinsForwarder::Describe(Fields& fields) {
  OverlayWinForwarder::Describe(fields);
  fields(NAMED(totalWinPath));
}

void CascadingWinsForwarder::OnStarted() {
  if (overlayDataForwarder) {
    cascadingOverlayForwarder = overlayDataForwarder->Get<CascadingWinsOverlayDataForwarder>();
  }
  OverlayWinForwarder::OnStarted();
}

void CascadingWinsForwarder::ForwardData(const INetworkData& resultData) {
  // Without a forwarder for falling overlays there is nothing to wait for.
  if (!cascadingOverlayForwarder) overlayPostionsReceived = true;
  // Starts afresh from the spin's overlays for each reply; ReadCascade appends those of the falls.
  combinedOverlayList = overlayData ? overlayData->OverlaySymbols : Overlays();
  if (!overlayPostionsReceived) {
    winData = resultData;
    return;
  }
  const INetworkData spinResult = SpinResultOf(resultData);
  if (!spinResult) return;
  WinList wins;
  if (const INetworkData winnings = Find(spinResult, "Winnings", DataType::Object)) ParseWinTypes(winnings, wins);
  ParseCascadingData(resultData, spinResult);
  ModifyOverlayWinLocations(wins);
  InvokeFowardWins(wins);
}

void CascadingWinsForwarder::InvokeFowardWins(const WinList& winsData) {
  OverlayWinForwarder::InvokeFowardWins(winsData);
  ForwardCascadeWins(currentCascadesData);
}

// Where the overlays are is known only when all falls have been read.
void CascadingWinsForwarder::AddWinEntries(WinList& winEntries, const INetworkData& wins) {
  // Calls past OverlayWinForwarder, the direct base; ForwardData moves the overlay wins itself
  // later.
  WinsForwarder::AddWinEntries(winEntries, wins);
}

void CascadingWinsForwarder::ParseCascadingData(const INetworkData& resultData, const INetworkData& spinResult) {
  currentCascadesData = MakeCounted<CascadesData>();
  auto& cascades = currentCascadesData->cascadeWins;
  if (const INetworkData falls = Find(spinResult, "CascadingReels", DataType::Object)) {
    for (const INetworkData& fall : falls.ChildData()) cascades.push_back(ReadCascade(fall));
  }
  // Positions are brought up to date over all falls at once, so this stands between reading them
  // and moving their wins.
  if (cascadingOverlayForwarder) cascadingOverlayForwarder->UpdateCascadingOverlayPositions(cascades);
  for (const CascadeWinData& cascade : cascades) ModifyOverlayWinLocations(cascade.winData);
  // The path starts at the root of the reply, hence resultData and not spinResult.
  currentCascadesData->totalWin = LongAt(resultData, totalWinPath);
}

static std::vector<std::vector<int>> ReadRemovedSymbols(const INetworkData& places, size_t reels) {
  // Sorts pairs of reel and place by reel: with 4 reels, [0,2], [0,1] and [3,0] become {2,1}, {},
  // {}, {0}. Entries of another form or with a reel out of range are passed over.
  std::vector<std::vector<int>> removed(reels);
  for (const INetworkData& place : places.ChildData()) {
    if (!Is(place, DataType::IntArray) || place.ChildCount() != 2) continue;
    const int reel = place[0].GetIntData();
    if (reel >= 0 && reel < static_cast<int>(reels))
      removed[static_cast<size_t>(reel)].push_back(place[1].GetIntData());
  }
  return removed;
}

CascadeWinData CascadingWinsForwarder::ReadCascade(const INetworkData& cascade) {
  CascadeWinData read;
  if (const INetworkData window = Find(cascade, "NewSymbolWindow", DataType::Object)) {
    read.symbolWindow = ReadSymbolNames(window);
  }
  if (const INetworkData removed = Find(cascade, "RemovedSymbols")) {
    // The window gives the number of reels, so it must be read first; without one the list stays
    // empty.
    read.removedSymbols = ReadRemovedSymbols(removed, read.symbolWindow.size());
  }
  if (cascadingOverlayForwarder) {
    read.overlayData = cascadingOverlayForwarder->GetOverlayData(cascade, false);
    if (read.overlayData) {
      const auto& overlays = read.overlayData->OverlaySymbols;
      combinedOverlayList.insert(combinedOverlayList.end(), overlays.begin(), overlays.end());
    }
  }
  if (const INetworkData wins = Find(cascade, "NewWins", DataType::Object)) ParseWinTypes(wins, read.winData);
  // The controller subtracts this sum from the total to find what the spin itself has won.
  for (const auto& win : read.winData) read.totalWin += win->AwardValue;
  const INetworkData triggered = Find(cascade, "WasBonusTriggered", DataType::Bool);
  read.wasBonusTriggered = triggered && triggered.GetBoolData();
  return read;
}

void CascadingWinsForwarder::ModifyOverlayWinLocations(const WinList& winEntries) const {
  if (combinedOverlayList.empty()) return;
  for (const auto& win : winEntries) {
    if (win->WinType != WinType::OverlayWin || win->SymbolLocations.empty()) continue;
    MoveToOverlays(*win, combinedOverlayList, &IOverlaySymbolInfo::Column, &IOverlaySymbolInfo::Row);
  }
}

}  // namespace Games::Shared
