/*
 * Shows jackpot marks over a window in which each cell is a reel of its own. A placement is meant
 * for a column: the first of its cells to bounce gives the mark its place and enters it in
 * queuedOverlays, and the mark shows when the cell of its own row bounces. For a mark on a symbol
 * that row is looked up in the window from symbolWindowForwarder. The start of the first reel
 * empties the queue, so that the next spin places its marks anew.
 */
#include "VantorGMJOverlayController.h"

namespace Games::VantorLund {

static const Registered<VantorGMJOverlayController> registeredVantorGMJOverlayController;

void VantorGMJOverlayController::Describe(Fields& fields) {
  LegacyGrommundJackpotOverlayController::Describe(fields);
  fields(NAMED(rowCount, symbolWindowForwarder));
}

void VantorGMJOverlayController::OnStarted() {
  LegacyGrommundJackpotOverlayController::OnStarted();
  if (reelContainer) reelContainer->FirstReelStarted.Add(this, &VantorGMJOverlayController::OnFirstReelStarted);
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &VantorGMJOverlayController::OnSymbolWindowchanged);
}

void VantorGMJOverlayController::OnFirstReelStarted() {
  Stop();
  dataFromMachineInfo = false;
  queuedOverlays.clear();
}

void VantorGMJOverlayController::OnReelBounceStarted(int cell) {
  if (!dataForwarder) return;
  const int column = ColumnOf(cell);
  ApplyOverlay(dataForwarder->PlacementOn(column), column, cell % rowCount, true);
}

void VantorGMJOverlayController::ApplyOverlay(OverlayPlacement placement, int columnIndex, bool playSmarts) {
  // The row of a mark is known only once it has been placed, so all rows are tried. If it lies in
  // row 1, the call for row 0 places it and returns, and the call for row 1 shows it.
  for (int row = 0; row < rowCount; ++row) ApplyOverlay(placement, columnIndex, row, playSmarts);
}

void VantorGMJOverlayController::ApplyOverlay(OverlayPlacement placement, int columnIndex, int rowIndex,
                                              bool playSmarts) {
  if (placement == OverlayPlacement::NoOverlay) return;
  const auto queued = queuedOverlays.find(columnIndex);
  const bool isQueued = queued != queuedOverlays.end();
  Ref<JackpotMark> mark = isQueued ? queued->second : GetMatchingOverlay(columnIndex);
  if (!mark || (isQueued && mark->RowNumber != rowIndex)) return;
  mark->ReelNumber = columnIndex;
  if (!isQueued) {  // else it has its place, which may have been chosen by chance
    ApplyOverlayPosition(placement, mark);
    queuedOverlays[columnIndex] = mark;
  }
  if (mark->RowNumber != rowIndex) return;
  mark->Show(true);
  if (placement == OverlayPlacement::OverlayIneligible || placement == OverlayPlacement::HalfStopIneligible) {
    mark->Dim();
  } else {
    mark->ResetDim();
    if (playSmarts && placement == OverlayPlacement::Overlay) PlayOverlaySmartSound(mark);
  }
  // A dimmed mark moves as well; the sound is kept for one that is not dimmed and lies on a
  // symbol.
  if (playSmarts) PlayOverlaySmartAnimation(mark);
  if (std::ranges::find(overlaysOnReels, mark) == overlaysOnReels.end()) overlaysOnReels.push_back(mark);
}

void VantorGMJOverlayController::ApplyOverlayPosition(OverlayPlacement placement, Ref<JackpotMark>& overlay) {
  const bool isOnSymbol = placement == OverlayPlacement::Overlay || placement == OverlayPlacement::OverlayIneligible;
  const int column = overlay->ReelNumber;
  const auto place = isOnSymbol ? LegacyGrommundJackpotOverlayController::GetSymbolMountPoint(column, overlay)
                                : GetHalfStopMountPoint(column, overlay);
  if (!place) return;
  const auto reel = reelContainer ? reelContainer->Reel(overlay->RowNumber + column * rowCount) : nullptr;
  // A ghost is a cell whose reel holds no symbol; there the mark gets no vertical offset.
  const bool isGhost = allowOverlaysOnGhosts && isOnSymbol && reel && !reel->GetSymbol(0);
  overlay->LieOn(place, {overlay->symbolOffsetX, isGhost ? 0 : overlay->symbolOffsetY});
}

Ref<SceneObject> VantorGMJOverlayController::GetSymbolMountPoint(int column, const std::string& symbolName,
                                                                 Ref<JackpotMark>& overlay) {
  if (column >= static_cast<int>(symbolWindow.size()) || column >= static_cast<int>(reelStopPositions.size())) {
    return {};
  }
  const auto& names = symbolWindow[column];
  const auto& places = reelStopPositions[column].reelPositions;
  // The places begin one before the window, so row 0 lies at places[1]. Of five places, three rows
  // use 1 to 3.
  for (size_t row = 0; row < names.size() && row + 1 < places.size(); ++row) {
    const bool isGhost = allowOverlaysOnGhosts && symbolName == "GH" && names[row].empty();
    if (names[row] != symbolName && !isGhost) continue;
    // ApplyOverlay waits for the cell of this row, and ApplyOverlayPosition works out the reel
    // from it: with three rows, row 2 of column 1 is cell 5.
    overlay->RowNumber = static_cast<int>(row);
    return places[row + 1];
  }
  return {};
}

}  // namespace Games::VantorLund
