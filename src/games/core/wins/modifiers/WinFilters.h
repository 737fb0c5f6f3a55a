#pragma once

#include "WinSorters.h"
#include "games/core/data/IBetInfoForwarder.h"

// Leave out wins that a presentation doesn't show. Those that stay keep their order.
namespace Games::Shared {

class WinFilterBase : public Component, public virtual IWinsListModifier {
 public:
  WinList AdjustWinsList(const WinList& wins) override;
  // Whether the win stays.
  virtual bool ValidateWin(const IWinData& win) const = 0;
};

class WinTypeFilter : public WinFilterBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winTypes)); }
  bool ValidateWin(const IWinData& win) const override;

  std::vector<WinType> winTypes;
};

class WinNamesFilter : public WinFilterBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winNames, filterOutNames)); }
  bool ValidateWin(const IWinData& win) const override;

  std::vector<std::string> winNames;  // without any, no win stays
  bool filterOutNames = false;        // the named ones go, and the others stay
};

class WinSymbolCountFilter : public WinFilterBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winSymbolCount)); }
  bool ValidateWin(const IWinData& win) const override;

  int winSymbolCount = 0;  // at least
};

// Wins that pay at least so many times the bet on a line.
class WinThresholdFilter : public WinFilterBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winThreshhold, betInfoForwarder)); }
  bool ValidateWin(const IWinData& win) const override;

  float winThreshhold = 0;
  Ref<IBetInfoForwarder> betInfoForwarder;

 protected:
  void OnStarted() override;

 private:
  void BetInfoHandler(const IBetInfo& betInfo) { betMultiplier = betInfo.CreditsPerLine; }

  std::int64_t betMultiplier = 0;  // nothing stays until the bet is known
};

// Wins that have one of these symbols, and none of those.
class WinSymbolsFilter : public WithShownSymbols<WinFilterBase> {
 public:
  void Describe(Fields& fields) override;
  bool ValidateWin(const IWinData& win) const override;

  std::vector<std::string> validSymbols, invalidSymbols;
};

// Only the first one, as the sorter orders them.
class FirstWinFilter : public WinFilterBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(firstWinTypesToIgnore, winsSorter)); }
  WinList AdjustWinsList(const WinList& wins) override;
  bool ValidateWin(const IWinData&) const override { return true; }

  std::vector<WinType> firstWinTypesToIgnore;
  Ref<WinsSorterBase> winsSorter;
};

// The first one, and all that are of the same symbols.
class FirstSymbolFilter : public WinFilterBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(firstWinFilter)); }
  WinList AdjustWinsList(const WinList& wins) override;
  bool ValidateWin(const IWinData& win) const override;

  Ref<FirstWinFilter> firstWinFilter;

 private:
  std::string firstWinName;
};

// No more than so many, from the first on.
class WinCountFilter : public Component, public virtual IWinsListModifier {
 public:
  void Describe(Fields& fields) override { fields(NAMED(countToSave)); }
  WinList AdjustWinsList(const WinList& wins) override;

  int countToSave = 1;
};

}  // namespace Games::Shared
