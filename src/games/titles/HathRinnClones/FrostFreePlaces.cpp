/*
 * Finds cells for jackpot marks and dice that keep clear of those NextDews expects dew to grow
 * into, and falls back on such cells when there is no better one. Each class has its own NextDews,
 * connected in OnCreated and told to forget its machine info in PreDataForwarded. The marks walk
 * through the priorities by hand, because a marker among them says when a dew cell will do. The
 * dice make two passes over the symbol window they last received.
 */
#include "FrostFreePlaces.h"

#include "games/bonuses/overlays/BestRow.h"
#include "games/bonuses/overlays/Overlay.h"

namespace Games::HathRinnClones {

static const Registered<HathRinnGMJOverlayPlacement> registeredHathRinnGMJOverlayPlacement;
static const Registered<HTRFLPOverlayController> registeredHTRFLPOverlayController;

// Marks

void HathRinnGMJOverlayPlacement::Describe(Fields& fields) {
  GrommundGameSpecificOverlayPlacement::Describe(fields);
  fields(NAMED(dewDataForwarder, betInfoForwarder));
}

void HathRinnGMJOverlayPlacement::OnCreated() {
  GrommundGameSpecificOverlayPlacement::OnCreated();
  nextDews->Follow(dewDataForwarder, betInfoForwarder);
}

void HathRinnGMJOverlayPlacement::PreDataForwarded(const std::string& command) {
  GrommundGameSpecificOverlayPlacement::PreDataForwarded(command);
  nextDews->ForgetMachineInfo();
}

bool HathRinnGMJOverlayPlacement::IsTaken(int columnIndex, int row) const {
  // Cells that dew will reach count as taken here. Code that wants to allow them has to ask the
  // base's IsTaken directly, as GetMountPointForOverlay does.
  return nextDews->GrowInto(columnIndex, row) || GrommundGameSpecificOverlayPlacement::IsTaken(columnIndex, row);
}

Ref<SceneObject> HathRinnGMJOverlayPlacement::GetMountPointForOverlay(OverlayPlacement overlayPlacement,
                                                                      int columnIndex, const Ref<IReel>& reel) {
  const bool liesOnASymbol =
      overlayPlacement == OverlayPlacement::Overlay || overlayPlacement == OverlayPlacement::OverlayIneligible;
  if (!liesOnASymbol) return {};
  const std::vector<std::string> symbols = GetSymbolsInColumn(columnIndex);
  // Rows that match a priority but lie where dew will grow, best priority first. Take the
  // priorities M1, DEW_Arrow, M2, with M1 on a dew cell and M2 on a free one: the marker comes
  // before M2, so M1's row is used. With the marker after M2, M2's row would win.
  std::vector<int> deferred;
  for (const SymbolPriorityGrouping& group : symbolPriorities) {
    for (const std::string& name : group.symbolNames) {
      if (name == "DEW_Arrow") {
        const auto free = std::ranges::find_if(
            deferred, [&](int row) { return !GrommundGameSpecificOverlayPlacement::IsTaken(columnIndex, row); });
        if (free != deferred.end()) return PlaceAt(columnIndex, *free);
        // The marker isn't a symbol. If no deferred row is free, the search goes on with the names
        // after it.
        continue;
      }
      for (int row = 0; row < static_cast<int>(symbols.size()); ++row) {
        if (symbols[row] != name) continue;
        if (nextDews->GrowInto(columnIndex, row)) {
          deferred.push_back(row);
        } else if (!IsTaken(columnIndex, row)) {
          return PlaceAt(columnIndex, row);
        }
      }
    }
  }
  // A mark that has come has to lie somewhere, if there is a place for it.
  return GrommundGameSpecificOverlayPlacement::GetMountPointForOverlay(overlayPlacement, columnIndex, reel);
}

// Dice

void HTRFLPOverlayController::Describe(Fields& fields) {
  FLGDOverlayController::Describe(fields);
  fields(NAMED(dewDataForwarder, betInfoForwarder));
  fields("symbolWindowForwarderObject", symbolWindowForwarder);
}

void HTRFLPOverlayController::OnCreated() {
  FLGDOverlayController::OnCreated();
  nextDews->Follow(dewDataForwarder, betInfoForwarder);
  if (symbolWindowForwarder) {
    symbolWindowForwarder->DataReceived.Add(this, &HTRFLPOverlayController::OnSymbolWindow);
  }
}

void HTRFLPOverlayController::PreDataForwarded(const std::string& command) {
  FLGDOverlayController::PreDataForwarded(command);
  nextDews->ForgetMachineInfo();
}

int HTRFLPOverlayController::GetSymbolRowOnPriority(int reelIndex) const {
  const Ref<IReel> reel = reelContainer->Reel(reelIndex);
  // Until a window has arrived, or for a reel beyond it, there are no names to compare, and the
  // base chooses.
  if (reelIndex >= static_cast<int>(symbolWindow.size())) {
    return FLGDOverlayController::GetSymbolRowOnPriority(reelIndex);
  }
  const std::vector<std::string>& names = symbolWindow[reelIndex];
  const auto choose = [&](bool mayGrow) {
    return BestRow(symbolPriorities, names.size(), [&](const SymbolPriorityTier& tier, int row) {
      const Ref<Symbol> symbol = reel->GetSymbol(row);
      // A row qualifies if its name belongs to the tier, its dew state is the one asked for, and
      // neither IsTaken nor an Overlay below the symbol's object rules it out. A cell without a
      // symbol object skips the last test.
      return std::ranges::count(tier.symbolNames, names[row]) > 0 && nextDews->GrowInto(reelIndex, row) == mayGrow &&
             !IsTaken(reelIndex, row) && !(symbol && symbol->Owner().GetBelow<Overlay>());
    });
  };
  // Dew counts for more than priority: a cell of the lowest tier without dew is taken before one
  // of the highest tier with it.
  auto row = choose(false);
  if (!row) row = choose(true);
  return row ? *row : FLGDOverlayController::GetSymbolRowOnPriority(reelIndex);
}

}  // namespace Games::HathRinnClones
