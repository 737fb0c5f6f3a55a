/*
 * Covers a run of equal symbols with one tall picture, which hangs on the mount point of the run's
 * lowest symbol. SymbolSpawned measures the run on the reel strip, and if stackedSymbolList has an
 * original of that name and length, Take supplies a picture from the pool or a clone. Release
 * returns pictures to the pool, when their symbol is removed or when CutOff finds that the strip
 * has jumped. StackOver and LookOf lead from a hidden symbol to its picture.
 */
#include "StackedSymbols.h"

#include "games/core/reels/Reel.h"

namespace Games::Shared {

static const Registered<StackedSymbol> registeredStackedSymbol{"Games.BrckWndl_5R.BRKWStackedSymbol"};
static const Registered<StackedSymbolController> registeredStackedSymbolController{"BRKWStackedSymbolController"};

SymbolRun FindRun(const std::vector<std::string>& column, int index, int mostAbove, int mostBelow) {
  const int length = static_cast<int>(column.size());
  // Walks from index in steps of 1 or -1 while the name stays the same. The added length keeps the
  // place from going negative: one up from index 0 in a column of 5 is (0 - 1 + 5) % 5 = 4.
  const auto count = [&](int step, int most) {
    int found = 0;
    while (found < most && column[(index + step * (found + 1) % length + length) % length] == column[index]) ++found;
    return found;
  };
  // What was found above is taken off the limit below, so that no place counts twice. In a column
  // of 4 equal symbols, with limits of 4, above is 3, below is 0 and Length() is 4.
  const int above = count(-1, std::min(mostAbove, length - 1));
  return {above, count(1, std::min(mostBelow, length - 1 - above))};
}

void StackedSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(stackCount, stackedWinBox, localPositionOffset));
}

static const Reel::MountedSymbol* MountOf(const Reel& reel, const Symbol& symbol) {
  const auto isIts = [&](const Reel::MountedSymbol& mount) { return mount.symbol.Get() == &symbol; };
  const auto found = std::ranges::find_if(reel.symbolMounts, isIts);
  return found == reel.symbolMounts.end() ? nullptr : &*found;
}

// It stands with the lowest symbol of its run.
Ref<StackedSymbol> StackOver(const Symbol& symbol) {
  const Reel* const reel = symbol.Owner().Active() ? nullptr : symbol.Owner().GetAbove<Reel>();
  const Reel::MountedSymbol* const own = reel ? MountOf(*reel, symbol) : nullptr;
  // Goes down row by row through hidden symbols; the first one with a picture at its mount point
  // ends the search.
  for (int row = own ? own->mountIndex : 0; own; ++row) {
    const Ref<Symbol> each = reel->GetSymbol(row);
    if (!each || each->Owner().Active()) break;
    if (StackedSymbol* const stack = each->Owner().Parent()->GetBelow<StackedSymbol>()) return stack;
  }
  return {};
}

SceneObject& LookOf(const Symbol& symbol) {
  const Ref<StackedSymbol> stack = StackOver(symbol);
  return stack ? stack->Owner() : symbol.Owner();
}

// On the reels

void StackedSymbolController::Describe(Fields& fields) { fields(NAMED(reelStripForwarder, reels, stackedSymbolList)); }

void StackedSymbolController::OnCreated() {
  for (const Ref<Reel>& reel : reels) {
    if (!reel) continue;
    reel->SymbolSpawned.Add(this, &StackedSymbolController::SymbolSpawned);
    reel->SymbolRemoved.Add(this, &StackedSymbolController::SymbolRemoved);
  }
}

// While a reel turns, whole runs pass by. What lands only counts as far as it is seen.
SymbolRun StackedSymbolController::RunOf(const SymbolSpawnEventArgs& args) const {
  const auto reel = static_cast<size_t>(args.ReelIndex);
  if (!reelStripForwarder || reel >= reelStripForwarder->ReelStrips().size()) return {};
  const std::vector<std::string>& strip = reelStripForwarder->ReelStrips()[reel];
  const int length = static_cast<int>(strip.size()), place = args.CurrentReelStripIndex;
  if (place < 0 || place >= length) return {};
  const int row = args.GetSymbolRowIndex();
  const bool passes = row < 0 || HasAny(args.ReelState, ReelState::Spinning | ReelState::SpinForever);
  if (passes) return FindRun(strip, place, length, length);
  // A symbol in row 2 of a window of height 3 may count 2 above and 0 below. A row beneath the
  // window yields the default run, whose Length() is 1.
  return row < args.ReelHeight ? FindRun(strip, place, row, args.ReelHeight - 1 - row) : SymbolRun();
}

static auto Fits(const std::string& symbolName, int length) {
  return [&symbolName, length](const Ref<StackedSymbol>& each) {
    return each && each->symbolName == symbolName && each->stackCount == length;
  };
}

StackedSymbol& StackedSymbolController::Take(const StackedSymbol& original) {
  const auto ready = std::ranges::find_if(stackedSymbolPool, Fits(original.symbolName, original.stackCount));
  if (ready == stackedSymbolPool.end()) return dynamic_cast<StackedSymbol&>(original.Clone(Owner()));
  // Taken before the erase, which invalidates the iterator.
  StackedSymbol& stack = **ready;
  stackedSymbolPool.erase(ready);
  return stack;
}

// The symbols of the run that stand above its lowest one. When that has just left the window below, it has come in
// again above them.
static void ShowOthers(const Symbol& lowest, int count, bool show) {
  const Reel* const reel = lowest.Owner().GetAbove<Reel>();
  const Reel::MountedSymbol* const own = reel ? MountOf(*reel, lowest) : nullptr;
  if (!own) return;
  const int top = std::ranges::min(reel->MountIndices());
  for (int row = own->mountIndex - 1; row >= own->mountIndex - count; --row) {
    // With 5 mount points and top at -1, row -2 becomes row 3.
    const Ref<Symbol> symbol = reel->GetSymbol(show && row < top ? row + reel->MountPoints() : row);
    const bool isOther = !symbol || symbol->symbolName != lowest.symbolName;
    if (isOther || symbol->Owner().Parent()->GetBelow<StackedSymbol>()) return;  // the next run
    symbol->Owner().SetActive(show);
  }
}

void StackedSymbolController::SymbolSpawned(const SymbolSpawnEventArgs& args) {
  Symbol* const symbol = args.SymbolReference.Get();
  if (!symbol) return;
  CutOff(*symbol);
  const SymbolRun run = RunOf(args);
  const auto original = std::ranges::find_if(stackedSymbolList, Fits(symbol->symbolName, run.Length()));
  if (original == stackedSymbolList.end()) return;
  const int row = args.GetSymbolRowIndex();
  // The run may neither begin above row 0 nor end below the last row. With height 3 and below 0,
  // row 2 with above 2 is seen whole, row 1 with above 2 isn't.
  const bool isSeenWhole = row >= run.above && row + run.below < args.ReelHeight;
  if (run.below == 0 || isSeenWhole) symbol->Owner().SetActive(false);
  if (run.below > 0) return;
  SceneObject& picture = Take(**original).Owner();
  picture.SetParent(*symbol->Owner().Parent());
  picture.localPosition = (*original)->localPositionOffset;
  picture.SetLayer(symbol->Owner().Layer());
  picture.SetActive(true);
  // Hides those of the run that came before the lowest; one that comes later is hidden by its own
  // call.
  if (isSeenWhole) ShowOthers(*symbol, run.above, false);
}

// As the reel lands, its strip goes on elsewhere. A picture that reaches up there would hide what comes.
void StackedSymbolController::CutOff(const Symbol& arrived) {
  const Reel* const reel = arrived.Owner().GetAbove<Reel>();
  const Reel::MountedSymbol* const own = reel ? MountOf(*reel, arrived) : nullptr;
  if (!own) return;
  for (const Reel::MountedSymbol& mount : reel->symbolMounts) {
    const int below = mount.mountIndex - own->mountIndex;
    const StackedSymbol* const stack = below > 0 ? mount.mountPoint->GetBelow<StackedSymbol>() : nullptr;
    // If the symbol 2 rows below stands at strip index 7, the arrived one must have index 5, or
    // the strip doesn't go on.
    const bool goesOn = reel->GetSafeReelStripIndex(mount.symbolReelStripIndex - below) == own->symbolReelStripIndex;
    // A picture for 3 symbols reaches 2 rows up from its lowest, so with below 2 it covers the
    // arrived one; a picture for 2 doesn't.
    if (stack && stack->stackCount > below && !goesOn) Release(*mount.symbol);
  }
}

void StackedSymbolController::SymbolRemoved(const SymbolSpawnEventArgs& args) {
  if (args.SymbolReference) Release(*args.SymbolReference);
}

void StackedSymbolController::Release(Symbol& lowest) {
  for (StackedSymbol* const stack : lowest.Owner().Parent()->AllBelow<StackedSymbol>()) {
    stack->Owner().SetActive(false);
    stack->Owner().SetParent(Owner());
    stack->Owner().localPosition = {};
    stackedSymbolPool.push_back(stack);
    ShowOthers(lowest, stack->stackCount - 1, true);
  }
  // Done without a picture too: a symbol higher up in a run was hidden without getting one.
  lowest.Owner().SetActive(true);
}

}  // namespace Games::Shared
