/*
 * Answers questions about the cells by searching the list that deriving forwarders fill, so an
 * empty list gives false, 0 or null.
 */
#include "HeldCells.h"

namespace Games::Shared {

// The pointer leads into the list itself, so it must not be kept once the cells are replaced. Of
// several matches the first wins.
static const IHoldAndRespinSymbolInfo* FirstCell(const HeldCellsForwarder::Cells& cells, auto&& fits) {
  const auto found = std::ranges::find_if(cells, fits);
  return found == cells.end() ? nullptr : &*found;
}

bool HeldCellsForwarder::IsLocked(int position) const {
  return std::ranges::any_of(cells, [&](const auto& cell) { return cell.Position == position && cell.Locked; });
}

int HeldCellsForwarder::NumberOfCells(bool locked) const {
  return static_cast<int>(std::ranges::count(cells, locked, &IHoldAndRespinSymbolInfo::Locked));
}

const IHoldAndRespinSymbolInfo* HeldCellsForwarder::CellAt(int position) const {
  return FirstCell(cells, [&](const auto& cell) { return cell.Position == position; });
}

const IHoldAndRespinSymbolInfo* HeldCellsForwarder::CellAt(const SymbolLocation& location) const {
  return FirstCell(cells, [&](const auto& cell) { return cell.Location == location; });
}

}  // namespace Games::Shared
