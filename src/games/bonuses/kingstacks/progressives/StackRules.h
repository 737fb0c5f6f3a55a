#pragma once

#include "StackColors.h"
#include "StackJackpots.h"
#include "games/bonuses/kingstacks/KingStackAnticipation.h"
#include "games/core/conditions/SetableCondition.h"

namespace Games::Shared {

// "M3" and "D3" are high symbols, one animal and two of them. Those with an F are low, and stack only without wilds.
struct StackSymbols {
  static constexpr const char* wild = "WM";
  static bool IsLow(const std::string& symbol) { return symbol.starts_with('F'); }
  // The number of the jackpot that belongs to it, from 0 on; -1 when there is none.
  static int JackpotOf(const std::string& symbol) { return symbol.size() > 1 ? JackpotIndexOf(symbol[1]) : -1; }
};

// King stacks of high symbols win jackpots, and give their colour to all that announces them.
class DrvProgKingStackController : public KingStackController {
 public:
  void Describe(Fields& fields) override;

  Ref<SetableCondition> isFullyStackedCondition;  // a high symbol covers all reels
  Ref<SetableCondition> hasKingStackCondition;    // of anything but wilds
  Ref<DrvProgProgressiveDataController> progressiveDataController;
  Ref<DrvProgProgressiveColorController> progressiveColorController;

 protected:
  void OnReelSpinStart(int reelIndex) override;
  void EvaluateKingStacks() override;
  void UpdateKingStacksInfo() override;
  std::string CheckColumnForStack(const std::vector<std::string>& column) const override;

 private:
  void ClearConditions();
};

// A reel full of wilds makes the next one worth a wait, too. Its pattern is the one called "WildStack".
class DrvProgWildAnticipationController : public KingStackAnticipationController {
 public:
  void Describe(Fields& fields) override;

  Ref<IAnticipationPattern> excludingPattern;  // has the reel for itself where it counts

 protected:
  void ValidateAnticipation(int anticipationIndex, int reel, const ReelEvent& raised) override;
  void SymbolWindowChanged(const SymbolNames& symbolWindow, bool reelStripsChanged) override;
  virtual void CheckWildAnticipationStatus(int reel, const LegacyAnticipationPattern& pattern,
                                           AnticipationStatus& status) const;

  SymbolNames currentSymbolWindow;
};

}  // namespace Games::Shared
