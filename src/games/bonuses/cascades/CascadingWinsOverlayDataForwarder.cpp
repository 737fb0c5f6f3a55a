/*
 * Reads the overlays of a spin or a fall from the network data and looks for rows whose symbols
 * outlast the next fall. GetOverlayData comes first and fills a new list with each call; only the
 * list of the spin itself stays in OverlayData. Once the falls are known,
 * UpdateCascadingOverlayPositions goes through them in order and writes the rows into the same
 * overlay objects. One list of used cells is carried through spin and falls, so a later overlay
 * keeps off the cells of earlier ones.
 */
#include "CascadingWinsOverlayDataForwarder.h"

#include "games/bonuses/overlays/BestRow.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

static const Registered<CascadingWinsOverlayDataForwarder> registeredCascadingWinsOverlayDataForwarder;

Counted<IOverlayDataParameters> CascadingWinsOverlayDataForwarder::GetOverlayData(const INetworkData& data,
                                                                                  bool setOverlayData) {
  using namespace DataForwarderUtility;
  const INetworkData node = Find(data, overlayNodeName, DataType::Object);
  if (!node) return {};
  // What ReadOverlays finds is picked up from OverlayData, so a fresh list goes there first.
  // Without the exchange a fall would end up in the list of the spin, which is put back below.
  const auto ofTheSpin = std::exchange(OverlayData, MakeCounted<IOverlayDataParameters>());
  ReadOverlays(node);
  const auto read = OverlayData;
  std::erase_if(read->OverlaySymbols, [](const auto& overlay) { return overlay->OverlayName.empty(); });
  // Stable, so that overlays of one reel keep the order in which they came: the earlier one has
  // first choice of the rows.
  std::ranges::stable_sort(read->OverlaySymbols, {}, [](const auto& overlay) { return overlay->Column; });
  if (setOverlayData) {
    overlayDataReceived = true;
    SetOverlayPositions();
  } else {
    OverlayData = ofTheSpin;
  }
  return read;
}

void CascadingWinsOverlayDataForwarder::UpdateCascadingOverlayPositions(
    const std::vector<CascadeWinData>& cascadesData) {
  if (mathDeterminedPositions || cascadesData.empty()) return;
  Cells used;  // they stay there while the symbols fall
  if (OverlayData && overlayDataReceived)
    CalculateOverlayPositions(*OverlayData, symbolWindow, cascadesData.front().removedSymbols, used);
  // Each fall is judged by its own window and by what the next one removes. With two falls the
  // spin looks at what fall 0 removes, fall 0 at what fall 1 removes, and fall 1, the last, at
  // nothing.
  for (size_t i = 0; i < cascadesData.size(); ++i) {
    const CascadeWinData& cascade = cascadesData[i];
    if (!cascade.overlayData) continue;
    const bool isLast = i + 1 == cascadesData.size();
    CalculateOverlayPositions(*cascade.overlayData, cascade.symbolWindow,
                              isLast ? Removed() : cascadesData[i + 1].removedSymbols, used);
  }
}

void CascadingWinsOverlayDataForwarder::CalculateOverlayPositions(const IOverlayDataParameters& overlayDataToUse,
                                                                  const SymbolNames& symbolWindowToCheck,
                                                                  const Removed& nextRemovedSymbols,
                                                                  Cells& used) const {
  for (const auto& overlay : overlayDataToUse.OverlaySymbols) {
    const int reel = overlay->Column;
    if (reel < 0 || reel >= static_cast<int>(symbolWindowToCheck.size())) continue;
    const size_t rows = symbolWindowToCheck[static_cast<size_t>(reel)].size();
    const auto row = BestRow(symbolPriorities, rows, [&](const std::string& priority, int each) {
      return CascadingSymbolQualifies(priority, reel, each, used, symbolWindowToCheck, nextRemovedSymbols);
    });
    if (!row) continue;
    used.emplace_back(reel, *row);
    overlay->SetRow(*row);
  }
}

// Where the whole reel vanishes there is no better place.
bool CascadingWinsOverlayDataForwarder::CascadingSymbolQualifies(const std::string& prioritySymbolName,
                                                                 int symbolColToTest, int symbolRowToTest,
                                                                 const Cells& locationsInUse,
                                                                 const SymbolNames& symbolWindowToCheck,
                                                                 const Removed& removedSymbols) const {
  const auto reel = static_cast<size_t>(symbolColToTest);
  const auto& column = symbolWindowToCheck[reel];
  const auto removed = reel < removedSymbols.size() ? removedSymbols[reel] : std::vector<int>();
  // With three rows and {0, 2} removed, row 1 alone gets past this line. With {0, 1, 2} the list
  // is as long as the column, and no row is turned down here.
  if (removed.size() < column.size() && std::ranges::count(removed, symbolRowToTest) > 0) return false;
  // The symbol's name is looked for inside the priority, so one priority can name several symbols.
  return prioritySymbolName.find(column[static_cast<size_t>(symbolRowToTest)]) != std::string::npos &&
         std::ranges::count(locationsInUse, std::pair(symbolColToTest, symbolRowToTest)) == 0;
}

}  // namespace Games::Shared
