/*
 * Keeps overlays in step with dew that turns symbols into wilds. GVRDewOverlayDataForwarder waits
 * for the orbs' positions and then gives the other overlays rows away from them where it can. The
 * two controllers and the swap element take an overlay off before the symbol under it is
 * exchanged, and place it again on the same cell afterwards. In ShowBet the controllers also put
 * back orbs or chips that the overlay data lists but the symbols no longer carry.
 */
#include "DewsWithOverlays.h"

#include "games/bonuses/overlays/BestRow.h"

namespace Games::HathRn_5R {

static const Registered<GVRDewOverlayDataForwarder> registeredGVRDewOverlayDataForwarder;
static const Registered<Match3DewOverlayDataForwarder> registeredMatch3DewOverlayDataForwarder;
static const Registered<GVRDewController> registeredGVRDewController;
static const Registered<Match3DewController> registeredMatch3DewController;
static const Registered<Match3DewSwapSymbolElement> registeredMatch3DewSwapSymbolElement;

static constexpr char orb[] = "", chip[] = "Match3", prize[] = "PR";  // as the server calls them

// Where they lie

void GVRDewOverlayDataForwarder::Describe(Fields& fields) {
  DewOverlayDataForwarder::Describe(fields);
  fields(NAMED(additionalOverlayDataForwarder));
}

void GVRDewOverlayDataForwarder::OnStarted() {
  DewOverlayDataForwarder::OnStarted();
  if (!additionalOverlayDataForwarder) return;
  additionalOverlayDataForwarder->OverlayPositionsCalculated.Add(this, &GVRDewOverlayDataForwarder::OnOrbs);
}

void GVRDewOverlayDataForwarder::OnOrbs(const Counted<IOverlayDataParameters>& orbs) {
  // Set even if there are no orbs at all, since an empty list is an answer too and AllDataRecevied
  // must not wait any longer.
  additionalOverlayDataReceived = true;
  for (const auto& each : orbs->OverlaySymbols) additionalOverlayPositions.emplace_back(each->Column, each->Row);
  SetOverlayPositions();
}

bool GVRDewOverlayDataForwarder::AllDataRecevied() const {
  return DewOverlayDataForwarder::AllDataRecevied() &&
         (additionalOverlayDataReceived || !additionalOverlayDataForwarder);
}

void GVRDewOverlayDataForwarder::ResetDataRecevied() {
  DewOverlayDataForwarder::ResetDataRecevied();
  additionalOverlayDataReceived = false;
  // OnOrbs appends, so cells left here would still count as taken for the next set of orbs.
  additionalOverlayPositions.clear();
}

// An overlay keeps its column, and only its row is chosen. If an orb lies on row 0 of reel 2, the
// first pass looks for another row on that reel; if none qualifies, the second pass ignores the
// orbs and may return row 0. If that fails as well, the overlay keeps the row it came with.
void GVRDewOverlayDataForwarder::CalculateOverlayPositions() {
  Cells used;
  for (const auto& overlay : OverlayData->OverlaySymbols) {
    const int reel = overlay->Column;
    if (reel < 0 || reel >= static_cast<int>(symbolWindow.size())) continue;
    const auto choose = [&](const Cells& taken) {
      return BestRow(symbolPriorities, symbolWindow[reel].size(), [&](const std::string& priority, int row) {
        return !std::ranges::count(taken, std::pair(reel, row)) && SymbolQualifies(priority, reel, row, used);
      });
    };
    auto row = choose(additionalOverlayPositions);
    if (!row) row = choose({});
    if (!row) continue;
    // Handed to SymbolQualifies for the overlays that follow, so it can take into account the
    // cells already given away.
    used.emplace_back(reel, *row);
    overlay->SetRow(*row);
  }
}

// Where a symbol becomes a wild

static Ref<OverlaySymbol> HolderOn(const Symbol& symbol) { return symbol.Owner().GetBelow<OverlaySymbol>(true); }

void GVRDewController::Describe(Fields& fields) {
  DewController::Describe(fields);
  fields(NAMED(gvrOverlayController));
}

void GVRDewController::SpawnSwappedSymbol(int reel, const IDewSet::Wild& wild, Symbol& currentSymbol) {
  const int row = wild.first;
  const Ref<OverlaySymbol> holder = HolderOn(currentSymbol);
  // Both are read before anything is removed, because afterwards the holder can't tell what has to
  // be put back.
  const bool hasPrize = holder && holder->ContainsOverlay(prize), hasOrb = holder && holder->ContainsOverlay(orb);
  if (hasPrize && overlayController) overlayController->RemoveOverlayFromSymbol(reel, row, true);
  if (hasOrb) gvrOverlayController->RemoveOverlayFromSymbol(reel, row, true);
  // The wild is set here and not through the base's SpawnSwappedSymbol, so that it falls between
  // taking off and placing.
  LeaveOnReel(reel, row, wild.second);
  if (hasPrize && overlayController) overlayController->PlaceOverlayOnReel(reel, row, prize, true, false);
  if (hasOrb) gvrOverlayController->PlaceOverlayOnReel(reel, row, orb, false, false);
}

void GVRDewController::ShowBet(int betStop) {
  DewController::ShowBet(betStop);
  if (!Running() || !gvrOverlayController || !gvrOverlayController->OverlayData()) return;
  // The loop runs over a copy of the list, so it stays valid even if placing an overlay changes
  // the controller's own.
  for (const auto& overlay : std::vector(gvrOverlayController->OverlayData()->OverlaySymbols)) {
    const Ref<Symbol> symbol = SymbolAt(overlay->Column, overlay->Row);
    const Ref<OverlaySymbol> holder = symbol ? HolderOn(*symbol) : nullptr;
    // Symbols that still show their orb are passed over, so that none gets a second one.
    if (!holder || holder->ContainsOverlay(orb)) continue;
    gvrOverlayController->PlaceOverlayOnReel(overlay->Column, overlay->Row, orb, false, false);
  }
}

void Match3DewController::Describe(Fields& fields) {
  DewController::Describe(fields);
  fields(NAMED(match3OverlayController));
}

void Match3DewController::SpawnSwappedSymbol(int reel, const IDewSet::Wild& wild, Symbol& currentSymbol) {
  const int row = wild.first;
  const Ref<OverlaySymbol> holder = HolderOn(currentSymbol);
  // Without a chip there is nothing to preserve, and the base does the whole exchange.
  if (!holder || !holder->ContainsOverlay(chip)) return DewController::SpawnSwappedSymbol(reel, wild, currentSymbol);
  match3OverlayController->RemoveOverlayFromSymbol(reel, row, true);
  LeaveOnReel(reel, row, wild.second);
  match3OverlayController->PlaceOverlayOnReel(reel, row, chip, false, false);
}

void Match3DewController::ShowBet(int betStop) {
  DewController::ShowBet(betStop);
  if (!Running() || !match3OverlayController || !match3OverlayController->OverlayData()) return;
  for (const auto& overlay : std::vector(match3OverlayController->OverlayData()->OverlaySymbols)) {
    const Ref<Symbol> symbol = SymbolAt(overlay->Column, overlay->Row);
    const Ref<OverlaySymbol> holder = symbol ? HolderOn(*symbol) : nullptr;
    // Stricter than the test for orbs: any overlay on the symbol, not just a chip, keeps a chip
    // from being placed.
    if (!holder || holder->HasOverlay()) continue;
    match3OverlayController->PlaceOverlayOnReel(overlay->Column, overlay->Row, chip, false, false);
  }
}

void Match3DewSwapSymbolElement::Describe(Fields& fields) {
  DewSwapSymbolElement::Describe(fields);
  fields(NAMED(match3OverlayController));
}

void Match3DewSwapSymbolElement::Swap(const SymbolLocation& location, const std::string& name) {
  const Ref<Symbol> shown = SymbolAt(location);
  const Ref<OverlaySymbol> holder = shown ? HolderOn(*shown) : nullptr;
  // Covers a missing controller, symbol or holder at once, so the two steps below need no checks
  // of their own. It has to be known before the swap, as the chip is gone from the cell by then.
  const bool hasChip = match3OverlayController && holder && holder->ContainsOverlay(chip);
  if (hasChip) match3OverlayController->RemoveOverlayFromSymbol(location.reel, location.row, true);
  DewSwapSymbolElement::Swap(location, name);
  if (hasChip) match3OverlayController->PlaceOverlayOnReel(location.reel, location.row, chip, false, false);
}

}  // namespace Games::HathRn_5R
