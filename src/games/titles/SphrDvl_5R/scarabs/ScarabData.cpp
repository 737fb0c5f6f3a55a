/*
 * Turns each spin result into a scarab level and a landing place, and hands both on through
 * DataReceived. The result names only the reel; the row is chosen here from the symbol window, the
 * overlays last reported and the rows used before. ForwardData reads these as they stand at that
 * moment, so the window and the overlays have to be up to date before it runs.
 */
#include "ScarabData.h"

#include "engine/Contains.h"
#include "games/bonuses/overlays/BestRow.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::SphrDvl_5R {

using namespace DataForwarderUtility;

static const Registered<DovelFreeGamesScarabDataForwarder> registeredDovelFreeGamesScarabDataForwarder;

static constexpr int lastReel = 4;

void DovelFreeGamesScarabDataForwarder::Describe(Fields& fields) {
  fields("symbol_Priorites", symbolPriorites);
  fields(NAMED(updatedSymbolWindow, overlayData, freegamesData));
}

void DovelFreeGamesScarabDataForwarder::OnStarted() {
  if (overlayData) overlayData->OverlayPositionsCalculated.Add(this, &DovelFreeGamesScarabDataForwarder::OnOverlays);
  if (freegamesData) freegamesData->DataReceived.Add(this, &DovelFreeGamesScarabDataForwarder::OnFreeGames);
}

void DovelFreeGamesScarabDataForwarder::OnFreeGames(const IFreeGamesParameters& parameters) {
  // With 10 games awarded and 9 used the rows are forgotten, and all are free to be chosen again.
  if (parameters.FreeGamesAwarded - parameters.FreeGamesUsed == 1) usedRows.clear();
}

void DovelFreeGamesScarabDataForwarder::ForwardData(const INetworkData& spinResult) {
  const INetworkData level = Find(spinResult, "ScarabLevel", DataType::Int);
  // Old data is overwritten even when the result has no level, but then no event goes out.
  currentData = {level ? level.GetIntData() : 0, {}};
  if (const INetworkData places = Find(spinResult, "Winnings\\ScarabWin\\Locations", DataType::Array)) {
    for (const INetworkData& place : places.ChildData()) {
      // If several places come, the last one stays, yet each has used up a row.
      if (Is(place, DataType::IntArray)) currentData.ScarabLocation = {place[0].GetIntData(), ChooseRow()};
    }
  }
  if (level) DataReceived(IScarabParameters(currentData));
}

int DovelFreeGamesScarabDataForwarder::ChooseRow() {
  int rowToIgnore = -1;
  if (overlayData && overlayData->ReelContainsOverlay(lastReel) && overlayParameters) {
    const auto& overlays = overlayParameters->OverlaySymbols;
    const auto there = std::ranges::find(overlays, lastReel, [](const auto& overlay) { return overlay->Column; });
    if (there != overlays.end()) rowToIgnore = (*there)->Row;
  }
  std::optional<int> row = FreeRow(rowToIgnore);
  // When rows 0 and 2 are used and an overlay lies on row 1, nothing is free. The list starts
  // again as {1}, and row 0 or 2 can be taken. Without an overlay there is no second try, and the
  // row is -1.
  if (!row && rowToIgnore >= 0) {
    usedRows = {rowToIgnore};
    row = FreeRow(rowToIgnore);
  }
  if (row) usedRows.push_back(*row);
  return row.value_or(-1);
}

std::optional<int> DovelFreeGamesScarabDataForwarder::FreeRow(int rowToIgnore) const {
  const SymbolNames window = updatedSymbolWindow ? updatedSymbolWindow->SymbolWindow() : SymbolNames();
  if (window.size() <= lastReel) return {};
  const auto& column = window[lastReel];
  // A symbol matches when its name occurs anywhere in an entry, so "M1M2" takes both "M1" and
  // "M2".
  return BestRow(symbolPriorites, column.size(), [&](const std::string& names, int row) {
    return row != rowToIgnore && !Contains(usedRows, row) && names.find(column[row]) != std::string::npos;
  });
}

}  // namespace Games::SphrDvl_5R
