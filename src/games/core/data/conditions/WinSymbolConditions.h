#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"

// Conditions on the symbols of the wins. They answer when the whole reply has been forwarded, so that wins and window
// are those of the same spin.
namespace Games::Shared {

class WinSymbolConditionBase : public ConditionalBase, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winsForwarder, symbolWindowForwarder)); }

  void AllDataForwarded(const std::string& command) override { SetPasses(!symbolWindow.empty() && SymbolsMatch()); }

  Ref<WinsForwarder> winsForwarder;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnCreated() override;

  // Asked when there is a window.
  virtual bool SymbolsMatch() const = 0;
  // How many symbols of that name the win has.
  int CountIn(const IWinData& win, const std::string& symbolName) const;

  std::optional<WinList> currentWins;  // the last ones

 private:
  void WinsReceived(const WinList& wins) { currentWins = wins; }
  void SymbolWindowReceived(const SymbolNames& window) { symbolWindow = window; }

  SymbolNames symbolWindow;  // the last one
};

// Passes when single wins have so many of certain symbols.
class WinSymbolCountCondition : public WinSymbolConditionBase {
 public:
  struct SymbolCount {
    std::string symbolName;
    int count = 0;  // compared with the win that has most of them
    ComparisonTypes comparisonType = ComparisonTypes::Equal;
    void Describe(Fields& fields) { fields(NAMED(symbolName, count, comparisonType)); }
  };

  void Describe(Fields& fields) override;

  std::vector<SymbolCount> symbolCounts;  // all of them have to be right

 protected:
  bool SymbolsMatch() const override;
};

// Passes when one of the symbols is part of a win.
class SymbolInWinsCondition : public WinSymbolConditionBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::string> symbolsToFind;

 protected:
  bool SymbolsMatch() const override;
  virtual bool WinMatch(const IWinData& win) const;
};

}  // namespace Games::Shared
