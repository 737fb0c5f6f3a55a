/*
 * Decides for each spin whether symbols on one reel get sparks, and switches them as symbols
 * spawn, land and stop. The start of the first reel draws the chances and clears the flags. Then
 * king stacks, reel stops and symbol window arrive in whatever order, and the match is calculated
 * once all three are there. Spawning symbols use the drawn chances while the reel turns, but the
 * result of the spin when they land. When the reel has stopped, each symbol on display is set once
 * more, which corrects what was left from the turning.
 */
#include "DuelOverlays.h"

#include "engine/Contains.h"

namespace Games::TsuraMkk_5R {

static const Registered<TsuraOverlaySymbol> registeredTsuraOverlaySymbol;
static const Registered<TsuraProgressiveDataController> registeredTsuraProgressiveDataController;
static const Registered<TsuraProgressiveOverlayController> registeredTsuraProgressiveOverlayController;

void TsuraProgressiveDataController::WinsForwarder_ForwardWins(const WinList& wins) {
  DrvProgProgressiveDataController::WinsForwarder_ForwardWins(wins);
  // The base goes first, so listeners get the index as it stands after these wins. It is sent
  // without a win too, because -1 is what takes progressiveWon back to false.
  OnProgressiveDataUpdated(ProgressiveIndex);
}

void TsuraProgressiveOverlayController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, kingStackController, progressiveDataController, validProgressiveSymbols, overlayReel,
               reelStopsDataForwarder, symbolWindowForwarder, powerhitRNG, preSpliceOverlayChance,
               noAnticipationOverlayChance, reelToPlaceOverlays, anticipationObject));
}

std::string TsuraProgressiveOverlayController::ConvertToSymbolOrDoubleSymbolName(const std::string& name) {
  std::string twin = name;
  // Both tests look at the name that came in, not at the twin. Otherwise "M3" would become "D3"
  // here and be turned back to "M3" by the next line. Names that begin with another letter come
  // back unchanged.
  if (name.starts_with('M')) std::ranges::replace(twin, 'M', 'D');
  if (name.starts_with('D')) std::ranges::replace(twin, 'D', 'M');
  return twin;
}

void TsuraProgressiveOverlayController::OnStarted() {
  using This = TsuraProgressiveOverlayController;
  // The reply may be there before all reels have started.
  if (reelContainer) reelContainer->FirstReelStarted.Add(this, &This::SpinStarts);
  if (kingStackController) kingStackController->OnKingStacksUpdated.Add(this, &This::KingStacksUpdated);
  if (progressiveDataController) {
    progressiveDataController->OnProgressiveDataUpdated.Add(this, &This::ProgressiveDataUpdated);
  }
  if (reelStopsDataForwarder) reelStopsDataForwarder->DataReceived.Add(this, &This::ReelStopsReceived);
  if (symbolWindowForwarder) symbolWindowForwarder->SymbolWindowChanged.Add(this, &This::SymbolWindowChanged);
  if (!overlayReel) return;
  overlayReel->SymbolSpawned.Add(this, &This::SymbolSpawned);
  overlayReel->SpinStopped.Add(this, &This::OverlayReelStopped);
}

// What the server says

void TsuraProgressiveOverlayController::SpinStarts() {
  progressiveWon = finalSymbolsMatchOverlaySymbol = false;
  DetermineOverlaysPreAnticipation();
  currentOverlaysInARow = numberOfSkippedSymbols = 0;
  // From here on the data of the last spin counts as old, although overlaySymbol and symbolWindow
  // still hold it until the new reply comes.
  kingStacksUpdated = reelStopsUpdated = symbolWindowUpdated = false;
}

void TsuraProgressiveOverlayController::DetermineOverlaysPreAnticipation() {
  if (!powerhitRNG) return;
  if (!powerhitRNG->Initialized()) powerhitRNG->SetSeed();
  // One draw serves both chances, so they are not independent. With 35 and 50, a draw of 40 gives
  // no sparks while the reel turns but allows them for a near miss, and a draw of 20 allows both.
  const int drawn = powerhitRNG->GetRandomValue(0, 100, 0);
  showOverlays = preSpliceOverlayChance >= drawn;
  showNoAnticipationOverlays = noAnticipationOverlayChance >= drawn;
}

std::string TsuraProgressiveOverlayController::ValidOrNone(const std::string& symbol) const {
  return Contains(validProgressiveSymbols, symbol) ? symbol : "";
}

void TsuraProgressiveOverlayController::KingStacksUpdated(KingStackController& controller, const KingStackInfo& info) {
  const auto& stacked = controller.StackedReels();
  const auto reel = static_cast<size_t>(reelToPlaceOverlays);
  // A negative reel becomes a huge size_t and fails this comparison too, so it ends with no symbol
  // instead of a bad access.
  overlaySymbol = reel < stacked.size() ? ValidOrNone(stacked[reel]) : "";
  // Only a stack from reel 0 through reel 4 counts as full. WasNear then stays false, however well
  // the symbols match.
  full5Stack = info.Exists() && info.stackFirstReel == 0 && info.stackLastReel == 4;
  kingStacksUpdated = true;
  CalculateMatch();
}

void TsuraProgressiveOverlayController::ReelStopsReceived(const std::vector<int>&) {
  reelStopsUpdated = true;
  CalculateMatch();
}

void TsuraProgressiveOverlayController::SymbolWindowChanged(const SymbolNames& window, bool) {
  symbolWindow = window;
  symbolWindowUpdated = true;
  CalculateMatch();
}

bool TsuraProgressiveOverlayController::Matches(const std::string& symbol) const {
  // An empty overlaySymbol means that nobody is awaited, and must match nothing. For "M3" both
  // "M3" and "D3" match.
  return !overlaySymbol.empty() &&
         (symbol == overlaySymbol || symbol == ConvertToSymbolOrDoubleSymbolName(overlaySymbol));
}

void TsuraProgressiveOverlayController::CalculateMatch() {
  // Each of the three receivers calls this, and the last one to arrive gets past this line. Before
  // that, the answer would mix this spin with the one before.
  if (!kingStacksUpdated || !reelStopsUpdated || !symbolWindowUpdated || !overlayReel) return;
  const auto reel = static_cast<size_t>(overlayReel->ReelIndex());
  finalSymbolsMatchOverlaySymbol =
      reel < symbolWindow.size() &&
      std::ranges::any_of(symbolWindow[reel], [this](const std::string& symbol) { return Matches(symbol); });
}

// What the reel shows

static void Spark(const Ref<Symbol>& symbol, bool sparks) {
  const auto part = symbol ? symbol->GetSubSymbol<TsuraOverlaySymbol>() : nullptr;
  if (part) part->EnableOverlayObject(sparks);
}

bool TsuraProgressiveOverlayController::WasNear(const std::string& symbol) const {
  // A won jackpot is left out because the callers handle it themselves, and with it every symbol
  // on display gets sparks, not just the matching ones.
  return !progressiveWon && showNoAnticipationOverlays && finalSymbolsMatchOverlaySymbol && !full5Stack &&
         Matches(symbol);
}

void TsuraProgressiveOverlayController::SymbolSpawned(const SymbolSpawnEventArgs& spawned) {
  // Until some part of the reply is there, overlaySymbol may still name the fencer of the last
  // spin, so no sparks are given.
  if (!spawned.SymbolReference || !(kingStacksUpdated || reelStopsUpdated || symbolWindowUpdated)) return;
  const std::string& symbol = spawned.SymbolReference->symbolName;
  const bool isAtRest = Is(spawned.ReelState, ReelState::None) || Is(spawned.ReelState, ReelState::Stopped);
  const bool lands = HasAny(spawned.ReelState, ReelState::Splicing | ReelState::Bouncing);
  if (isAtRest || lands) {
    const bool isSeen = spawned.SymbolOnSymbolWindow();
    // A symbol spawned at rest gets sparks only for a jackpot. One that lands may also get them
    // for a near miss.
    if (isSeen && (progressiveWon || (lands && WasNear(symbol)))) Spark(spawned.SymbolReference, true);
    // Left even without sparks, so that symbols which land or rest never count in the run of
    // NextOfRun.
    return;
  }
  if (!showOverlays && !(anticipationObject && anticipationObject->ActiveInScene())) return;
  // The chosen reel may have no valid stack of its own. Then the symbol of the king stack stands
  // in, and it is kept for the spawns that follow.
  if (overlaySymbol.empty() && kingStackController) {
    overlaySymbol = ValidOrNone(kingStackController->GetKingStackInfo().stackedSymbol);
  }
  // NextOfRun changes its counters, so it may be asked only after the match. Other symbols neither
  // lengthen nor break the run.
  if (Matches(symbol) && NextOfRun()) Spark(spawned.SymbolReference, true);
}

// Four have sparks, and then four have none.
bool TsuraProgressiveOverlayController::NextOfRun() {
  // The count goes from 0 to 4 over four calls, each of them true. The next four calls raise the
  // skipped count, and the fourth sets both back to 0, so the ninth has sparks again.
  if (currentOverlaysInARow <= 3) return ++currentOverlaysInARow > 0;
  if (++numberOfSkippedSymbols == 4) currentOverlaysInARow = numberOfSkippedSymbols = 0;
  return false;
}

// Some have come in while the reel turned, and stay because it was stopped there.
void TsuraProgressiveOverlayController::OverlayReelStopped(int) {
  for (const auto& symbol : overlayReel->DisplayingSymbols()) {
    const auto part = symbol ? symbol->GetSubSymbol<TsuraOverlaySymbol>() : nullptr;
    if (!part) continue;
    // This switches off as well as on. A symbol that got sparks while turning loses them here
    // unless it won or was near.
    part->EnableOverlayObject(progressiveWon || WasNear(symbol->symbolName));
    const auto clips = part->GetOverlayObject() ? part->GetOverlayObject()->Get<ClipPlayer>() : nullptr;
    if (progressiveWon && clips) clips->Play("Progressive_Smart");
  }
}

void TsuraProgressiveOverlayController::OnPowerHitGameLoaded(const std::string&, const INetworkData&,
                                                             const INetworkData&) {
  // No reel has to start for this, so the chances are drawn here for the symbols already on
  // display.
  DetermineOverlaysPreAnticipation();
  if (!overlayReel) return;
  for (const auto& symbol : overlayReel->DisplayingSymbols()) {
    if (symbol && WasNear(symbol->symbolName)) Spark(symbol, true);
  }
}

}  // namespace Games::TsuraMkk_5R
