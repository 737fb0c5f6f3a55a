/*
 * Hangs jackpot marks into the symbols on the reels and takes them out again. For a placement the
 * controller gathers the rows that qualify, BestSymbol picks a symbol by its place in
 * symbolPriorityList, and that symbol takes the mark as a child. Symbols in use are remembered
 * until Stop, which sends their marks to symbolContainer. A mark told to animate while it is
 * inactive in the scene keeps that wish until it is enabled.
 */
#include "MarksInSymbols.h"

#include <numeric>

#include "games/core/TellEach.h"

namespace Games::FizzoWickle {

static const Registered<SymbolWithOverlay> registeredSymbolWithOverlay{
    "Assets.Games.FizzoWickle.BaseGame.Control.GrommundJackpots.SymbolWithOverlay"};
static const Registered<NudgeSymbolWithOverlay> registeredNudgeSymbolWithOverlay{
    "Assets.Games.FizzoWickle.BaseGame.Control.NudgeSymbolWithOverlay"};
static const Registered<GrommundJackpotOverlayController_SubSymbols> registeredGrommundJackpotOverlayController{
    "Assets.Games.FizzoWickle.BaseGame.Control.GrommundJackpots.GrommundJackpotOverlayController_SubSymbols"};
static const Registered<GrommundJackpotOverlay_SubSymbols> registeredGrommundJackpotOverlay{
    "Assets.Games.FizzoWickle.BaseGame.Control.GrommundJackpots.GrommundJackpotOverlay_SubSymbols"};

// Symbols

void SymbolWithOverlayContainer::PlaceOverlay(SceneObject& overlay, int stopIndex) const {
  if (!overlayContainer) return;
  const auto found = std::ranges::find(overlayPositions, stopIndex, &OverlayPosition::stopIndex);
  overlay.SetParent(*overlayContainer);
  // Only rows with an entry of their own differ. With one entry for row -1, a mark in row 2 gets
  // defaultPosition.
  overlay.localPosition = found == overlayPositions.end() ? defaultPosition : found->position;
  overlayContainer->SetActive(true);
  overlay.SetActive(true);
}

void SymbolWithOverlayContainer::ReturnOverlay(SceneObject& newContainer) const {
  // SetParent takes the child out of this list, so the first one is moved until none is left. A
  // plain loop over the children would have the list change under it. The new container must be
  // another object, or the list would not get empty.
  while (overlayContainer && !overlayContainer->Children().empty()) {
    overlayContainer->Children().front()->SetParent(newContainer);
  }
}

void SymbolWithOverlay::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(symbolWithOverlay));
}

void NudgeSymbolWithOverlay::Describe(Fields& fields) {
  SymbolWithOverlay::Describe(fields);
  fields(NAMED(nudgeSymbol));
}

// Where marks go

void GrommundJackpotOverlayController_SubSymbols::Describe(Fields& fields) {
  LegacyGrommundJackpotOverlayController::Describe(fields);
  fields(NAMED(nudgeController, symbolContainer));
}

void GrommundJackpotOverlayController_SubSymbols::ApplyOverlayPosition(OverlayPlacement placement,
                                                                       Ref<JackpotMark>& overlay) {
  if (!overlay || placement == OverlayPlacement::NoOverlay) return;
  const bool isHalfStop = placement == OverlayPlacement::HalfStop || placement == OverlayPlacement::HalfStopIneligible;
  const auto symbol = isHalfStop ? GetHalfStopMountPointAsSymbol(overlay->ReelNumber, overlay)
                                 : GetSymbolMountPointAsSymbol(overlay->ReelNumber, overlay);
  if (!symbol) return;
  symbolsContainingOverlays.push_back(symbol);
  symbol->PlaceOverlay(overlay->Owner(), overlay->RowNumber);
}

Ref<ISymbolWithOverlay> GrommundJackpotOverlayController_SubSymbols::GetSymbolMountPointAsSymbol(
    int reelIndex, Ref<JackpotMark>& overlay) {
  const auto reel = reelContainer ? reelContainer->Reel(reelIndex) : nullptr;
  // A reel of height 3 gives rows 0, 1 and 2. Without a reel the list stays empty, and BestSymbol
  // then returns before it touches the reel.
  std::vector<int> rows(reel ? static_cast<size_t>(reel->ReelHeight()) : 0);
  std::iota(rows.begin(), rows.end(), 0);
  return BestSymbol(reelIndex, rows, *overlay);
}

Ref<ISymbolWithOverlay> GrommundJackpotOverlayController_SubSymbols::GetHalfStopMountPointAsSymbol(
    int reelIndex, Ref<JackpotMark>& overlay) {
  const auto reel = reelContainer ? reelContainer->Reel(reelIndex) : nullptr;
  if (!reel) return {};
  const bool nudges = nudgeController && nudgeController->IsReelNudging(reelIndex);
  // Half stops use the rows just outside the window, for height 3 these are -1 and 3. On a nudging
  // reel only the upper one counts.
  return BestSymbol(reelIndex, nudges ? std::vector{-1} : std::vector{-1, reel->ReelHeight()}, *overlay);
}

// The rows are those in the end. Among equally good ones chance decides.
Ref<ISymbolWithOverlay> GrommundJackpotOverlayController_SubSymbols::BestSymbol(int reelIndex,
                                                                                const std::vector<int>& rows,
                                                                                JackpotMark& overlay) const {
  const auto reel = reelContainer ? reelContainer->Reel(reelIndex) : nullptr;
  const int distance = nudgeController ? nudgeController->NudgeDistance(reelIndex) : 0;
  // The end of the list stands for a name that is not in it, so unlisted symbols are candidates
  // until a listed one turns up. With the priorities A, B and the symbols X, B, A, A, first B
  // replaces X, then A replaces B, and the two A remain to draw from.
  auto best = symbolPriorityList.end();
  std::vector<std::pair<int, Ref<Symbol>>> candidates;
  for (const int row : rows) {
    // The reel has still to move by this distance. With a distance of 2, the symbol that ends in
    // row 0 is now found at row 2.
    const Ref<Symbol> symbol = reel->GetSymbol(row + distance);
    if (!symbol) continue;
    const auto rank = std::ranges::find(symbolPriorityList, symbol->symbolName);
    if (rank < best) candidates.clear();
    if (rank <= best) candidates.emplace_back(row, symbol);
    best = std::min(best, rank);
  }
  if (candidates.empty()) return {};
  const auto& [row, symbol] = candidates.at(Random::Shared().Range(0, static_cast<int>(candidates.size())));
  // The final row goes into the mark, since ApplyOverlayPosition afterwards reads it from there to
  // choose the position.
  overlay.RowNumber = row;
  return symbol.As<ISymbolWithOverlay>();
}

void GrommundJackpotOverlayController_SubSymbols::Stop() {
  // The list is emptied before the marks go back, so a second Stop finds nothing to return. A
  // symbol that took two marks stands in it twice; its first turn moves both, and the second finds
  // its container empty.
  TellEach(std::exchange(symbolsContainingOverlays, {}), "ReturnOverlay", [this](ISymbolWithOverlay& symbol) {
    if (symbolContainer) symbol.ReturnOverlay(*symbolContainer);
  });
  LegacyGrommundJackpotOverlayController::Stop();
}

// One mark

void GrommundJackpotOverlay_SubSymbols::Describe(Fields& fields) {
  LegacyGrommundJackpotOverlay::Describe(fields);
  fields(NAMED(playSmartOnEnable));
}

void GrommundJackpotOverlay_SubSymbols::PlaySmartAnimation() {
  Show(true);
  // Showing the mark does not make it active while something above it in the scene is off. Then
  // the animation waits for OnEnabled, which calls this method again, and the flag is cleared once
  // the mark is active.
  playSmartOnEnable = !Owner().ActiveInScene();
  if (!playSmartOnEnable) LegacyGrommundJackpotOverlay::PlaySmartAnimation();
}

void GrommundJackpotOverlay_SubSymbols::OnEnabled() {
  LegacyGrommundJackpotOverlay::OnEnabled();
  if (playSmartOnEnable) PlaySmartAnimation();
}

}  // namespace Games::FizzoWickle
