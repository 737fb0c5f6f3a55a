/*
 * Swaps symbols on the reels so that each win is seen in its own window, and picks another landing
 * for symbols under grown wilds. OnWins keeps the wins, and AllDataForwarded notes which wilds
 * take part in line wins. Display then puts in the symbols of the win's window, and Stop brings
 * back the window with the wilds. Both go through ChangeSymbol, while dewSymbolsInWin decides
 * which wilds move and which scatters stay.
 */
#include "DewWins.h"

namespace Games::Shared {

static const Registered<DewSwapSymbolElement> registeredDewSwapSymbolElement{"Games.HathRn_5R.DewSwapSymbolElement"};
static const Registered<DewSymbolSpawnEffect> registeredDewSymbolSpawnEffect{"Games.HathRn_5R.DewSymbolSpawnEffect"};
static const Registered<HathRinnSymbolSoundController> registeredHathRinnSymbolSoundController{
    "Games.HathRn_5R.HathRinnSymbolSoundController"};
static const Registered<HathRinnWinSymbolsPrioritiesSorter> registeredHathRinnWinSymbolsPrioritiesSorter{
    "Games.HathRn_5R.HathRinnWinSymbolsPrioritiesSorter"};

// What the win shows

void DewSwapSymbolElement::Describe(Fields& fields) {
  SwapSymbolElement::Describe(fields);
  fields(NAMED(winsForwarder, overlayController, winBoxContainer, playMoviesCondition, bnSymbolPlayers, scSymbolPlayers,
               wxSymbolPlayers, wySymbolPlayers, wzSymbolPlayers, wildZ));
}

void DewSwapSymbolElement::OnCreated() {
  SwapSymbolElement::OnCreated();
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DewSwapSymbolElement::OnWins);
}

// Empty outside of the window.
static std::string NameAt(const SymbolNames& window, const SymbolLocation& location) {
  const auto& [reel, row] = location;
  const bool isSeen =
      reel >= 0 && reel < static_cast<int>(window.size()) && row >= 0 && row < static_cast<int>(window[reel].size());
  return isSeen ? window[reel][row] : "";
}

void DewSwapSymbolElement::AllDataForwarded(const std::string&) {
  // Built anew from the wins and the window with the wilds, so both have to be here by now. A WX
  // on reel 2, row 0 goes in if a line win covers that cell, but not for a scatter win alone.
  dewSymbolsInWin.clear();
  for (const auto& win : wins) {
    if (LiesBeneathDews(*win)) continue;
    for (const SymbolLocation& location : win->SymbolLocations) {
      if (IDewSet::IsName(NameAt(hideSymbolWindow, location))) dewSymbolsInWin.insert(location);
    }
  }
}

void DewSwapSymbolElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const bool isBeneath = win->WinName == "SC" || win->WinName.find("BN") != std::string::npos;
  if (showSymbolWindowForwarder) ChangeSymbols(*win, isBeneath ? showSymbolWindow : hideSymbolWindow);
  complete(*this, win);
}

void DewSwapSymbolElement::Stop(const Counted<IWinData>& win) {
  if (hideSymbolWindowForwarder) HideChangeSymbols(*win, hideSymbolWindow);
}

void DewSwapSymbolElement::ChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow) {
  for (const SymbolLocation& location : win.SymbolLocations) ChangeSymbol(location, symbolWindow);
}

// Where a line has won, too, the scatter stays until that one is shown.
void DewSwapSymbolElement::HideChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow) {
  for (const SymbolLocation& location : win.SymbolLocations) {
    // Where a scatter lies under a WX that is also in a line win, the cell keeps its SC here, and
    // Display of the line win puts the WX back.
    if (win.WinName != "SC" || !dewSymbolsInWin.contains(location)) ChangeSymbol(location, symbolWindow);
  }
}

Ref<Symbol> DewSwapSymbolElement::SymbolAt(const SymbolLocation& location) const {
  const Ref<IReel> reel = reelContainer->Reel(location.reel);
  return reel && location.row >= 0 && location.row < reel->ReelHeight() ? reel->GetSymbol(location.row) : nullptr;
}

void DewSwapSymbolElement::ChangeSymbol(const SymbolLocation& location, const SymbolNames& symbolWindow) {
  const std::string name = NameAt(symbolWindow, location);
  const Ref<Symbol> shown = SymbolAt(location);
  // A cell that already shows the name is left alone, its movie included.
  if (name.empty() || !shown || shown->symbolName == name) return;
  // This comes before the swap, as the players are chosen by the name of the symbol that is still
  // there.
  StopSymbol(location);
  if (winBoxContainer) winBoxContainer->HideWinBox(location);
  // Takes back the wildZ that an earlier change may have given this symbol.
  shown->Owner().localPosition = {};
  Swap(location, name);
  StartSymbol(location);
  if (!IDewSet::IsName(name)) return;
  // Looked up again, as shown is still the symbol from before the swap.
  if (const Ref<Symbol> wild = SymbolAt(location)) wild->Owner().localPosition = {0, 0, wildZ};
  CheckReplaceOverlay(location);
}

void DewSwapSymbolElement::Swap(const SymbolLocation& location, const std::string& name) {
  // No bounds are checked here: ChangeSymbol calls this only after SymbolAt has found a symbol at
  // the place.
  reelContainer->reels[location.reel]->SpawnSymbol(location.row, name);
}

void DewSwapSymbolElement::CheckReplaceOverlay(const SymbolLocation& location) {
  if (!overlayController || !overlayController->OverlayData()) return;
  for (const auto& overlay : std::vector(overlayController->OverlayData()->OverlaySymbols)) {
    if (overlay->Column != location.reel || overlay->Row != location.row) continue;
    overlayController->PlaceOverlayOnReel(location.reel, location.row, overlay->OverlayName, true, false);
    return;
  }
}

// How it moves there

auto DewSwapSymbolElement::GetSymbolPlayers(const SymbolLocation& location, const std::string& name) const -> Players {
  if (name == "BN") return bnSymbolPlayers;
  if (name == "SC") return scSymbolPlayers;
  // Wilds move only where a line has won with them, while BN and SC have their players at any
  // place.
  if (!dewSymbolsInWin.contains(location)) return {};
  return name == "WX" ? wxSymbolPlayers : name == "WY" ? wySymbolPlayers : name == "WZ" ? wzSymbolPlayers : Players();
}

void DewSwapSymbolElement::StartSymbol(const SymbolLocation& location) {
  const Ref<Symbol> symbol = SymbolAt(location);
  // The condition counts only for the start. StopSymbol doesn't ask it, so a movie can still be
  // stopped after the condition has changed.
  if (!symbol || !playMoviesCondition.Passes()) return;
  for (const auto& player : GetSymbolPlayers(location, symbol->symbolName)) player->PerformAnimation(*symbol);
}

void DewSwapSymbolElement::StopSymbol(const SymbolLocation& location) {
  const Ref<Symbol> symbol = SymbolAt(location);
  if (!symbol) return;
  for (const auto& player : GetSymbolPlayers(location, symbol->symbolName)) player->BasicStopAnimation(*symbol);
}

void DewSwapSymbolElement::Cleanup() {
  // This belongs before the next AllDataForwarded, which refills dewSymbolsInWin, through which
  // the players of a wild are found.
  for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
    for (int row = 0; row < reelContainer->Reel(reel)->ReelHeight(); ++row) StopSymbol({reel, row});
  }
}

// What lands

void DewSymbolSpawnEffect::Describe(Fields& fields) {
  SymbolSpawnEffect::Describe(fields);
  fields(NAMED(dewDataForwarder));
}

void DewSymbolSpawnEffect::PlayAnimation(Symbol& symbol, const Animations& animationHolders, bool trackAnimation) {
  // Compared by address: only the member itself is exchanged for the half stop, not another list
  // with the same content.
  const bool lands = &animationHolders == &symbolLandedVisibleAnimations;
  SymbolSpawnEffect::PlayAnimation(
      symbol, lands && LandsBeneathDews(symbol) ? symbolLandedHalfStopAnimations : animationHolders, trackAnimation);
}

bool DewSymbolSpawnEffect::LandsBeneathDews(const Symbol& symbol) const {
  const auto symbols = reelContainer->DisplayingSymbols();
  for (const auto& [reel, sets] : dewDataForwarder ? dewDataForwarder->DewData() : DewSets()) {
    if (reel < 0 || reel >= static_cast<int>(symbols.size())) continue;
    // Found by identity, as a name may repeat on a reel. Without a match, row is the size of the
    // reel, and the test of found keeps it from being used.
    const auto found = std::ranges::find_if(symbols[reel], [&](const auto& each) { return each.Get() == &symbol; });
    const int row = static_cast<int>(found - symbols[reel].begin());
    // Wilds on rows 0 and 1 change the landing of a symbol on row 1, but not on row 2. A lone wild
    // doesn't count, so its own landing stays as it is.
    const auto hides = [row](const IDewSet& set) { return set.ActiveWilds.size() >= 2 && set.LiesOn(row); };
    if (found != symbols[reel].end() && std::ranges::any_of(sets, hides)) return true;
  }
  return false;
}

}  // namespace Games::Shared
