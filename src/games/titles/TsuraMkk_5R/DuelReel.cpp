/*
 * Replaces the symbols of a reel with one fencer and his double while the reel spins without end.
 * The update of the king stacks chooses the fencer and resets the count, and each spawn in that
 * state takes the next name. Once the base has brought the reel to splicing, the name is cleared
 * and the strip's own symbols come again.
 */
#include "DuelReel.h"

#include "DuelOverlays.h"
#include "engine/Contains.h"

namespace Games::TsuraMkk_5R {

static const Registered<TsuraProgressiveAnticipationReel> registeredTsuraProgressiveAnticipationReel;

void TsuraProgressiveAnticipationReel::Describe(Fields& fields) {
  DrvProgKingStackReel::Describe(fields);
  fields(NAMED(kingStackController, validProgressiveSymbols));
}

void TsuraProgressiveAnticipationReel::OnStarted() {
  DrvProgKingStackReel::OnStarted();
  if (!kingStackController) return;
  kingStackController->OnKingStacksUpdated.Add(this, &TsuraProgressiveAnticipationReel::KingStacksUpdated);
}

void TsuraProgressiveAnticipationReel::KingStacksUpdated(KingStackController& controller, const KingStackInfo& info) {
  const auto& stacked = controller.StackedReels();
  const auto reel = static_cast<size_t>(reelIndex);
  overlaySymbol = reel < stacked.size() ? stacked[reel] : "";
  // The reel's own stack goes first, then the symbol of the whole king stack. If neither is valid
  // the name is emptied, which turns the replacement off.
  if (!Contains(validProgressiveSymbols, overlaySymbol)) overlaySymbol = info.stackedSymbol;
  if (!Contains(validProgressiveSymbols, overlaySymbol)) overlaySymbol.clear();
  replacedSymbolsInARow = 0;
}

// It is asked again and again, until it has run on for long enough.
void TsuraProgressiveAnticipationReel::StartReelSplice() {
  DrvProgKingStackReel::StartReelSplice();
  if (Is(reelState, ReelState::Splicing)) overlaySymbol.clear();
}

const std::string& TsuraProgressiveAnticipationReel::NextInTheDuel() {
  // Starting with "M3", spawns 1 to 8 show "M3". The ninth sets the count to 0 and shows "D3",
  // which then stays for the next ones.
  if (++replacedSymbolsInARow <= 8) return overlaySymbol;
  replacedSymbolsInARow = 0;
  overlaySymbol = TsuraProgressiveOverlayController::ConvertToSymbolOrDoubleSymbolName(overlaySymbol);
  return overlaySymbol;
}

void TsuraProgressiveAnticipationReel::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  const bool isDuel = !overlaySymbol.empty() && Is(reelState, ReelState::SpinForever);
  DrvProgKingStackReel::SpawnSymbol(mount, isDuel ? NextInTheDuel() : symbolName);
  if (isDuel) mount.SpawnedBeforeStopSet = true;  // the strip has something else there
}

}  // namespace Games::TsuraMkk_5R
