/*
 * Finds the cell of a column that a jackpot mark is laid on, in one of several ways the game can
 * ask for. Initialize copies the reels, places and symbol priorities out of the blueprint, and the
 * other methods read only those copies and what the forwarders report. A caller gets a reel from
 * GetReelForColumn and hands it to GetMountPointForOverlay, which answers with a scene object or
 * nothing. The subclasses change where the names come from, how the cell is picked or which cells
 * count as taken.
 */
#include "MarkPlaces.h"

#include "games/bonuses/overlays/BestRow.h"

namespace Games::Shared {

static const Registered<GrommundStandardReelPlacement> registeredGrommundStandardReelPlacement;
static const Registered<GrommundHalfStopPlacement> registeredGrommundHalfStopPlacement;
static const Registered<GrommundIndividualReelPlacement> registeredGrommundIndividualReelPlacement;
static const Registered<GrommundGameSpecificOverlayPlacement> registeredGrommundGameSpecificOverlayPlacement;

static bool LiesOnASymbol(OverlayPlacement placement) {
  return placement == OverlayPlacement::Overlay || placement == OverlayPlacement::OverlayIneligible;
}

void GrommundOverlayPlacementBase::Initialize(IDynamicExtensionBlueprint& blueprint) {
  // With any other kind of blueprint nothing is copied, and the placement stays ineligible unless
  // SetEligible is called.
  const auto game = dynamic_cast<GrommundDynamicExtensionBlueprint*>(&blueprint);
  if (!game) return;
  reelContainer = game->ReelContainer();
  symbolPriorities = game->SymbolPriorities;
  overlayPositions = game->OverlayPositions;
  symbolWindowForwarder = game->SymbolWindowForwarder;
  methods = game->OverlayPlacementMethods;
  // Needs the methods copied just above, and subclasses test Eligible() right after this.
  SetEligible(std::ranges::count(methods, Method()) > 0);
}

std::vector<std::string> GrommundOverlayPlacementBase::GetSymbolsInColumn(int columnIndex) const {
  // Without a forwarder the window is empty, so no priority can match and the mark goes to a free
  // row instead.
  const SymbolNames window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
  return columnIndex < static_cast<int>(window.size()) ? window[columnIndex] : std::vector<std::string>();
}

Ref<SceneObject> GrommundOverlayPlacementBase::PlaceAt(int columnIndex, int row) const {
  if (columnIndex >= static_cast<int>(overlayPositions.size())) return {};
  const auto& places = overlayPositions[columnIndex].reelPositions;
  return row >= 0 && row < static_cast<int>(places.size()) ? places[row] : nullptr;
}

// A column that has none of the best symbols still needs a place for its mark.
Ref<SceneObject> GrommundOverlayPlacementBase::GetMountPointForOverlay(OverlayPlacement overlayPlacement,
                                                                       int columnIndex, const Ref<IReel>&) {
  if (!LiesOnASymbol(overlayPlacement) || columnIndex >= static_cast<int>(overlayPositions.size())) return {};
  const std::vector<std::string> symbols = GetSymbolsInColumn(columnIndex);
  const auto isFree = [&](int row) { return !IsTaken(columnIndex, row); };
  // Groups are tried in order, and the first with a free matching row ends the search, even if
  // PlaceAt then has no place for that row.
  for (const SymbolPriorityGrouping& group : symbolPriorities) {
    const auto row = BestRow(group.symbolNames, symbols.size(),
                             [&](const std::string& name, int each) { return symbols[each] == name && isFree(each); });
    if (row) return PlaceAt(columnIndex, *row);
  }
  std::vector<int> free;
  const int rows = static_cast<int>(overlayPositions[columnIndex].reelPositions.size());
  for (int row = 0; row < rows; ++row) {
    if (isFree(row)) free.push_back(row);
  }
  if (free.empty()) return {};
  // Drawn even when priorities exist and the first free row is used, so the shared generator
  // advances either way. With row 0 of three taken, free is {1, 2} and priorities lead to row 1.
  const int any = Random::Shared().Range(0, static_cast<int>(free.size()));
  return PlaceAt(columnIndex, symbolPriorities.empty() ? free[any] : free.front());
}

std::vector<std::string> GrommundHalfStopPlacement::GetSymbolsInColumn(int columnIndex) const {
  const auto reel = reelContainer->Reel(columnIndex);
  const auto symbols = reel ? reel->DisplayingSymbolsWithHalfStops() : std::vector<Ref<Symbol>>();
  if (symbols.empty()) return {};
  const auto nameOf = [](const Ref<Symbol>& symbol) { return symbol ? symbol->symbolName : ""; };
  // Always two names, top and bottom; a lone symbol is named twice.
  return {nameOf(symbols.front()), nameOf(symbols.back())};
}

// Cells that turn by themselves

void GrommundIndividualReelPlacement::Initialize(IDynamicExtensionBlueprint& blueprint) {
  GrommundOverlayPlacementBase::Initialize(blueprint);
  if (!Eligible()) return;
  reelsByColumn.clear();
  // Runs on across the columns: with two columns of three cells, the first gets reels 0 to 2 and
  // the second 3 to 5.
  int reel = 0;
  for (const auto& column : reelContainer->DisplayingSymbols()) {
    auto& reels = reelsByColumn.emplace_back();
    while (reels.size() < column.size()) reels.push_back(reelContainer->Reel(reel++));
  }
}

std::vector<std::string> GrommundIndividualReelPlacement::GetSymbolsInColumn(int columnIndex) const {
  std::vector<std::string> names;
  // at() throws for an unknown column, where the base class returns an empty list.
  for (const Ref<IReel>& reel : reelsByColumn.at(columnIndex)) {
    const auto symbol = reel->GetSymbol(0);
    names.push_back(symbol ? symbol->symbolName : "");
  }
  return names;
}

int GrommundIndividualReelPlacement::SimpleStringHash(const std::string& text) const {
  // Unsigned, so overflow wraps in a defined way. "A" gives 23 * 31 + 65 = 778.
  std::uint32_t hash = 23;
  for (const char letter : text) hash = hash * 31 + static_cast<unsigned char>(letter);
  return static_cast<int>(hash);
}

// Mixes the names of the column with those to the left of it.
Ref<IReel> GrommundIndividualReelPlacement::GetReelForColumn(int columnIndex) {
  const SymbolNames window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
  if (columnIndex >= static_cast<int>(std::min(window.size(), reelsByColumn.size()))) return {};
  const auto& reels = reelsByColumn[columnIndex];
  const auto& names = window[columnIndex];
  const int rows = static_cast<int>(std::min(names.size(), reels.size()));
  if (rows == 0) return {};
  // The cast can turn negative, and % keeps the sign: -7 with three rows gives -1, then 2.
  const auto rowOf = [rows](std::uint32_t mixed) { return (static_cast<int>(mixed) % rows + rows) % rows; };
  std::uint32_t sum = 0;
  for (int row = 0; row < rows; ++row) {
    sum += static_cast<std::uint32_t>(SimpleStringHash(names[row]) ^ SimpleStringHash(names[rows - 1 - row]));
  }
  const int first = rowOf(sum);
  // Column 0 has nothing to its left and keeps this row. With three rows, first at 1 and "A" to
  // the left, 1 ^ 778 = 779, which is row 2.
  auto mixed = static_cast<std::uint32_t>(first);
  for (int before = 0; before < columnIndex; ++before) {
    if (first < static_cast<int>(window[before].size())) {
      mixed ^= static_cast<std::uint32_t>(SimpleStringHash(window[before][first]));
    }
  }
  return reels[rowOf(mixed)];
}

Ref<SceneObject> GrommundIndividualReelPlacement::GetMountPointForOverlay(OverlayPlacement overlayPlacement,
                                                                          int columnIndex,
                                                                          const Ref<IReel>& reelToPlaceOn) {
  if (!LiesOnASymbol(overlayPlacement) || columnIndex >= static_cast<int>(reelsByColumn.size())) return {};
  const auto& reels = reelsByColumn[columnIndex];
  // The reel's index within its column is the row. A reel from another column finds no place, and
  // priorities play no part here.
  const auto found = std::ranges::find(reels, reelToPlaceOn);
  return found == reels.end() ? nullptr : PlaceAt(columnIndex, static_cast<int>(found - reels.begin()));
}

// Beside what the game lays there

void GrommundGameSpecificOverlayPlacement::OnStarted() {
  // Without a forwarder overlaySymbols stays empty, so no cell counts as taken.
  if (!gameSpecificOverlayDataForwarder) return;
  gameSpecificOverlayDataForwarder->OverlayPositionsCalculated.Add(
      this, &GrommundGameSpecificOverlayPlacement::PositionsHandler);
}

// The base class asks this for the priority match and for the free rows alike, so the overlay
// positions must have arrived before a mount point is requested.
bool GrommundGameSpecificOverlayPlacement::IsTaken(int columnIndex, int row) const {
  return std::ranges::any_of(overlaySymbols, [&](const Counted<IOverlaySymbolInfo>& overlay) {
    return overlay->Column == columnIndex && overlay->Row == row;
  });
}

}  // namespace Games::Shared
