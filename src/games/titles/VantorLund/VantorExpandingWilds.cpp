/*
 * Carries a spin's expanding wilds from the forwarder to all that depends on them: a condition,
 * the step that plays their growth, the step that turns the covered cells wild, and the symbol
 * window. Each of these keeps its own copy, renewed by ExpandingSymbolsChanged, and works from
 * that copy when its turn comes. Cells are numbered down the columns, one after another, and a
 * reel or a strip belongs to a single cell.
 */
#include "VantorExpandingWilds.h"

namespace Games::VantorLund {

static const Registered<VantorExpansionsForwarder> registeredVantorExpansionsForwarder;
static const Registered<VantorExpandingWildsConditional> registeredVantorExpandingWildsConditional;
static const Registered<DelayedExpandingWildsAnimations> registeredDelayedExpandingWildsAnimations;
static const Registered<DelayedChangeExpandingWildsSymbols> registeredDelayedChangeExpandingWildsSymbols;
static const Registered<VantorSymbolWindowForwarder> registeredVantorSymbolWindowForwarder;

void VantorExpansionsForwarder::ForwardData(const INetworkData& spin) {
  expandingSymbols.clear();
  // Listeners drop the wilds of the previous spin here, before the base class looks for new ones.
  // Without this they would keep the old ones after a spin that brings none.
  ExpandingSymbolsChanged(expandingSymbols);
  ExpandingSymbolsForwarder::ForwardData(spin);
}

void VantorExpandingWildsConditional::OnCreated() {
  if (!expandingWildsForwarder) return;
  expandingWildsForwarder->ExpandingSymbolsChanged.Add(this, &VantorExpandingWildsConditional::OnExpandingWildsChanged);
}

// How they grow

void DelayedExpandingWildsAnimations::Describe(Fields& fields) {
  fields(NAMED(expandingWildsForwarder, animationsDelay, ExpandingWildsAnimations));
}

void DelayedExpandingWildsAnimations::OnStarted() {
  if (!expandingWildsForwarder) return;
  expandingWildsForwarder->ExpandingSymbolsChanged.Add(this, &DelayedExpandingWildsAnimations::OnExpandingWildsChanged);
}

auto DelayedExpandingWildsAnimations::GetExpandingWildsAnimationColumn(int columnIndex) const
    -> const ExpandingWildsColumn* {
  const auto found = std::ranges::find(ExpandingWildsAnimations, columnIndex, &ExpandingWildsColumn::columnIndex);
  // Points into ExpandingWildsAnimations, so it holds only as long as that list isn't changed.
  return found == ExpandingWildsAnimations.end() ? nullptr : &*found;
}

bool DelayedExpandingWildsAnimations::AddExpandingWildsAnimations() {
  // Clips of an earlier spin would otherwise play again with the new ones.
  animationsDelay->EmptyAnimations();
  columnObjectsToEnable.clear();
  for (const auto& [cell, covered] : expandingWilds) {
    // Three cells to a column: cell 7 is in column 2.
    const ExpandingWildsColumn* const column = GetExpandingWildsAnimationColumn(cell / 3);
    if (!column || covered.empty() || !column->parentAnimationComponent) continue;
    const auto animation = std::ranges::find_if(column->columnAnimations, [&](const ExpandingWildsAnimation& each) {
      // A clip fits one starting cell and one exact set of covered cells. For a wild on 3 that
      // covers 4 and 5, a clip listing 5 and 4 fits, but one listing just 4 doesn't. A wild
      // without a fitting clip is passed over.
      return each.fromReelIndex == cell && std::ranges::is_permutation(each.toReelIndex, covered);
    });
    if (animation == column->columnAnimations.end()) continue;
    animationsDelay->AddAnimationToPlay(column->parentAnimationComponent, animation->animationClip);
    columnObjectsToEnable.push_back(&column->parentAnimationComponent->Owner());
  }
  return !columnObjectsToEnable.empty();
}

void DelayedExpandingWildsAnimations::Perform() {
  if (!AddExpandingWildsAnimations()) return Finish();
  // The objects are switched on before their clips start, since Rest leaves them switched off. The
  // step ends when animationsDelay reports that it is done.
  for (const auto& column : columnObjectsToEnable) column->SetActive(true);
  animationsDelay->PerformDelayAction({this, &DelayedExpandingWildsAnimations::OnAnimationsDelayComplete});
}

void DelayedExpandingWildsAnimations::Rest() {
  if (animationsDelay) animationsDelay->InterruptReset(false);
  // Goes through all the columns, not just those of the last spin, so none stays visible whatever
  // was played.
  for (const auto& column : ExpandingWildsAnimations) {
    if (column.parentAnimationComponent) column.parentAnimationComponent->Owner().SetActive(false);
  }
}

// What they leave

void DelayedChangeExpandingWildsSymbols::OnStarted() {
  if (!expandingWildsForwarder) return;
  expandingWildsForwarder->ExpandingSymbolsChanged.Add(this,
                                                       &DelayedChangeExpandingWildsSymbols::OnExpandingWildsChanged);
}

void DelayedChangeExpandingWildsSymbols::Perform() {
  for (const auto& [wild, covered] : listOfExpandingWilds) {
    // Just the covered cells change; the cell that the wild came down on is the key and is left
    // alone. A reel that isn't a VantorReel is skipped.
    for (const int cell : covered) {
      if (const auto reel = reelContainer->Reel(cell).As<VantorReel>()) reel->SetReelToWildSymbol();
    }
  }
  Finish();
}

// The window

void VantorSymbolWindowForwarder::Describe(Fields& fields) {
  SymbolWindowForwarder::Describe(fields);
  fields(NAMED(expandingWildsForwarder));
}

void VantorSymbolWindowForwarder::OnStarted() {
  SymbolWindowForwarder::OnStarted();
  if (!expandingWildsForwarder) return;
  expandingWildsForwarder->ExpandingSymbolsChanged.Add(this, &VantorSymbolWindowForwarder::OnExpandingWildsChanged);
}

bool VantorSymbolWindowForwarder::ReelHasExpandingWild(int cell) const {
  // Looks at the covered cells, not at the wild's own.
  return std::ranges::any_of(expandingWilds, [cell](const auto& wild) { return Contains(wild.second, cell); });
}

bool VantorSymbolWindowForwarder::ReelIsHybrid(int column, int row) const {
  // Takes all columns to be as high as the first: with 3 rows, column 2 and row 1 make cell 7.
  // Before the dimensions are known, no cell is hybrid.
  return !symbolWindowDimensions.empty() && ReelIsHybrid(row + column * symbolWindowDimensions.front());
}

bool VantorSymbolWindowForwarder::UpdateSymbolWindow_StripBased() {
  // Needs one stop for each strip. Otherwise the last window and its hybrid cells stay as they
  // are.
  if (reelStops.empty() || reelStops.size() != reelStrips.size()) return false;
  HybridSymbols.clear();
  symbolWindow.assign(symbolWindowDimensions.size(), {});
  int first = 0;  // of the column
  for (size_t column = 0; column < symbolWindowDimensions.size(); ++column) {
    const int height = symbolWindowDimensions[column];
    if (height == 0 || column >= reelStrips.size() || reelStrips[column].empty()) continue;
    for (int row = 0; row < height; ++row) {
      const size_t place = static_cast<size_t>(row) + column * static_cast<size_t>(height);
      if (place >= reelStrips.size() || reelStrips[place].empty()) continue;
      const auto& strip = reelStrips[place];
      // The stop is wrapped to the strip: stop 25 on a strip of 20 reads position 5.
      std::string name = strip[static_cast<size_t>(reelStops[place]) % strip.size()];
      if (name == "WE") name = "WW";
      // A B1 becomes WB only under an expanding wild; elsewhere it keeps its name.
      if (name == "B1" && ReelHasExpandingWild(first + row)) name = "WB";
      symbolWindow[column].push_back(name);
      HybridSymbols.push_back(first + row);
    }
    first += height;
  }
  // Told after the last column, so listeners find the window and the list of cells complete.
  InvokeHybridSymbolsChanged();
  return true;
}

}  // namespace Games::VantorLund
