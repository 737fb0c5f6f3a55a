#pragma once

#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/wins/ShownSymbols.h"

// Put the wins into the order in which they are shown.
namespace Games::Shared {

class WinsSorterBase : public Component, public virtual IWinsListModifier {
 public:
  enum class Order { HighToLow, LowToHigh };

  void Describe(Fields& fields) override { fields(NAMED(sortingOrder)); }
  WinList AdjustWinsList(const WinList& wins) override { return SortList(wins); }
  // Wins of the same rank keep their order.
  virtual WinList SortList(const WinList& wins) const;

  Order sortingOrder = Order::HighToLow;

 protected:
  // What counts: the higher, the earlier, unless the order says otherwise.
  virtual std::int64_t Rank(const IWinData& win) const = 0;
};

class WinPaysSorter : public WinsSorterBase {
 protected:
  std::int64_t Rank(const IWinData& win) const override { return win.AwardValue; }
};

class WinSymbolCountsSorter : public WinsSorterBase {
 protected:
  std::int64_t Rank(const IWinData& win) const override { return static_cast<int>(win.SymbolLocations.size()); }
};

class WinPrioritiesSorter : public WinsSorterBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::string> winNamePriorities;  // the first is the highest; any other name comes after them

 protected:
  std::int64_t Rank(const IWinData& win) const override;
};

// By the best symbol of each win.
class WinSymbolsPrioritiesSorter : public WithShownSymbols<WinsSorterBase> {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::string> symbolPriorities;  // names or parts of them, the best first

 protected:
  std::int64_t Rank(const IWinData& win) const override { return -GetSymbolPriorityForWin(win); }
  // The best symbol's place in the list.
  virtual int GetSymbolPriorityForWin(const IWinData& win) const;
};

// By the numbers of the lines. Of two wins that have the same number the later one comes first: lines before scatters.
class LineNumberSorter : public WinsSorterBase {
 public:
  WinList SortList(const WinList& wins) const override;

 protected:
  std::int64_t Rank(const IWinData& win) const override { return win.WinIndex; }
};

}  // namespace Games::Shared
