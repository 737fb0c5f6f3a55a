/*
 * Makes cells that each spin on their own look like whole columns. OnStarted groups the
 * container's reels into one wrapper for each column and subscribes to the container's events;
 * from then on the bounces of cells are turned into bounces of columns. Calls that control the
 * spin go on to the wrapped container, while lookups of reels are answered from the wrappers.
 */
#include "GrommundIndividualReelAdapter.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<GrommundIndividualReelAdapter> registeredGrommundIndividualReelAdapter;

using Column = GrommundIndividualReelAdapter::GrommundReelAdapter;

// What peeps in above and below belongs to the first cell and the last.
Ref<Symbol> Column::GetSymbol(int mountPoint) const {
  // With five rows, mount point -1 goes to cell 0, which is asked for its own -1; 5 goes to cell
  // 4, which is asked for 1. For rows 0 to 4 the difference is 0.
  const int row = std::clamp(mountPoint, 0, rowCount - 1);
  return cells[row]->GetSymbol(mountPoint - row);
}

std::vector<Ref<Symbol>> Column::DisplayingSymbols() const {
  std::vector<Ref<Symbol>> symbols;
  for (int row = 0; row < rowCount; ++row) symbols.push_back(GetSymbol(row));
  return symbols;
}

std::vector<Ref<Symbol>> Column::DisplayingSymbolsWithHalfStops() const {
  std::vector<Ref<Symbol>> symbols;
  // Runs from -1 to rowCount inclusive, which gives seven symbols for five rows. Row r therefore
  // stands at index r + 1 in the result.
  for (int row = -1; row <= rowCount; ++row) symbols.push_back(GetSymbol(row));
  return symbols;
}

void Column::SnapSymbolWindow(const std::vector<std::string>&, int) {
  Platform::Log::Warning("SNAP SYMBOL WINDOW NOT IMPLEMENTED FOR GROMMUND REEL ADAPTER");
}

void GrommundIndividualReelAdapter::Describe(Fields& fields) {
  fields(NAMED(reelContainerBaseImplementation, columnCount, rowCount));
}

void GrommundIndividualReelAdapter::OnStarted() {
  ReelContainerBase& cells = *reelContainerBaseImplementation;
  for (int column = 0; column < columnCount; ++column) {
    std::vector<Ref<IReel>> reels;
    // The container counts its cells down each column in turn: with five rows, column 2 gets reels
    // 10 to 14. The bounce handler relies on the same numbering when it divides by rowCount.
    for (int row = 0; row < rowCount; ++row) reels.push_back(cells.Reel(column * rowCount + row));
    reelWrappers.push_back(Make<GrommundReelAdapter>(column, rowCount, std::move(reels)));
  }
  cells.FirstReelStarted.Add(this, &GrommundIndividualReelAdapter::FirstHandler);
  cells.ReelBounced.Add(this, &GrommundIndividualReelAdapter::BounceHandler);
  cells.AllReelsStarted.Add(this, &GrommundIndividualReelAdapter::AllHandler);
}

// Looks at the whole column at each bounce and reports nothing while one of its cells still spins.
// With five rows, a bounce of reel 13 concerns column 2 and checks reels 10 to 14. The cell that
// bounces is checked too, so it must have stopped counting as spinning by then.
void GrommundIndividualReelAdapter::ReelContainerBaseImplementationOnReelBounced(int reelIndex) {
  const int column = reelIndex / rowCount;
  for (int row = 0; row < rowCount; ++row) {
    if (reelContainerBaseImplementation->Reel(column * rowCount + row)->IsSpinning()) return;
  }
  InvokeReelBounced(column);
}

void GrommundIndividualReelAdapter::Initialize(int reelHeight, const SymbolNames& reelStrips,
                                               const PaylinePatterns& paylinePatterns,
                                               const std::vector<int>& coldReelStops) {
  reelContainerBaseImplementation->Initialize(reelHeight, reelStrips, paylinePatterns, coldReelStops);
}

void GrommundIndividualReelAdapter::SpinForever(bool spinForever, const std::vector<int>& reelIndices) {
  reelContainerBaseImplementation->SpinForever(spinForever, reelIndices);
}

void GrommundIndividualReelAdapter::SpinForever(bool spinForever, int reelIndex) {
  reelContainerBaseImplementation->SpinForever(spinForever, reelIndex);
}

Ref<IReel> GrommundIndividualReelAdapter::Reel(int reelIndex) const {
  return reelIndex >= 0 && reelIndex < ReelCount() ? Ref<IReel>(reelWrappers[reelIndex].get()) : nullptr;
}

}  // namespace Games::Shared
