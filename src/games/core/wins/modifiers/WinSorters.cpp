/*
 * Orders wins by a number that each sorter derives in Rank, while SortList in the base class does
 * the sorting for both directions. Sorters by priority turn a place in their list into a negative
 * rank, so that an earlier place counts as higher.
 */
#include "WinSorters.h"

namespace Games::Shared {

static const Registered<WinPaysSorter> registeredWinPaysSorter;
static const Registered<WinSymbolCountsSorter> registeredWinSymbolCountsSorter;
static const Registered<WinPrioritiesSorter> registeredWinPrioritiesSorter;
static const Registered<WinSymbolsPrioritiesSorter> registeredWinSymbolsPrioritiesSorter;
static const Registered<LineNumberSorter> registeredLineNumberSorter;

WinList WinsSorterBase::SortList(const WinList& wins) const {
  WinList sorted = wins;
  std::stable_sort(sorted.begin(), sorted.end(), [this](const Counted<IWinData>& a, const Counted<IWinData>& b) {
    // The comparison has to stay strict in both directions, because equal ranks must compare as
    // false for the sort to be valid.
    return sortingOrder == Order::HighToLow ? Rank(*a) > Rank(*b) : Rank(*a) < Rank(*b);
  });
  return sorted;
}

void WinPrioritiesSorter::Describe(Fields& fields) {
  WinsSorterBase::Describe(fields);
  fields(NAMED(winNamePriorities));
}

std::int64_t WinPrioritiesSorter::Rank(const IWinData& win) const {
  // Minus the place in the list: with three names the first ranks 0, the second -1, and an
  // unlisted name -3.
  return winNamePriorities.begin() - std::find(winNamePriorities.begin(), winNamePriorities.end(), win.WinName);
}

void WinSymbolsPrioritiesSorter::Describe(Fields& fields) {
  WithShownSymbols::Describe(fields);
  fields(NAMED(symbolPriorities));
}

int WinSymbolsPrioritiesSorter::GetSymbolPriorityForWin(const IWinData& win) const {
  const std::vector<std::string> symbols = SymbolsOf(win, ShownSymbolsFor(win));
  // Searches by priority, not by symbol, so the first hit is the win's best. Without a hit the
  // result is the size of the list, which ranks last from high to low.
  const auto best = std::find_if(symbolPriorities.begin(), symbolPriorities.end(), [&](const std::string& part) {
    return std::any_of(symbols.begin(), symbols.end(),
                       [&](const std::string& name) { return name.find(part) != name.npos; });
  });
  return static_cast<int>(best - symbolPriorities.begin());
}

WinList LineNumberSorter::SortList(const WinList& wins) const {
  return WinsSorterBase::SortList({wins.rbegin(), wins.rend()});
}

}  // namespace Games::Shared
