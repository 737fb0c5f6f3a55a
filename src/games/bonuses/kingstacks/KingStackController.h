#pragma once

#include "KingStackReel.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/wins/modifiers/WinFilters.h"

namespace Games::Shared {

// Reels beside each other that are filled with one symbol. Nothing when there are none.
struct KingStackInfo {
  int stackFirstReel = -1;
  int stackLastReel = -1;
  int wildStackCount = 0;  // reels full of wilds that have won
  std::string stackedSymbol;

  bool Exists() const { return stackFirstReel >= 0 && stackLastReel >= 0 && !stackedSymbol.empty(); }
  bool Covers(int reel) const { return Exists() && reel >= stackFirstReel && reel <= stackLastReel; }
  int Width() const { return Exists() ? stackLastReel - stackFirstReel + 1 : 0; }
  // Where it lies on five reels, as clips are called after it: "_Left", "_Center", "_Right"; empty when it covers all.
  const char* Side() const;
};

// Puts king stacks into the strips, and finds out whether a spin shows some that have won.
class KingStackController : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;

  const KingStackInfo& GetKingStackInfo() const { return kingStackInfo; }
  const std::vector<int>& GetReelsWithWins() const { return reelsWithWins; }
  // For each reel the symbol that fills it; empty when there are several.
  const std::vector<std::string>& StackedReels() const { return stackedReels; }

  Event<KingStackController&, const KingStackInfo&> OnKingStacksUpdated;

  Ref<GenericDataForwarderBase> kingStackForwarder;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<ReelStripsDataForwarder> reelStripDataForwarder;
  std::vector<Ref<KingStackReel>> reels;
  int minReelsForStack = 3;                  // with half of the reels or fewer, none is found on the first ones
  std::vector<std::string> wildSymbolNames;  // the highest first
  // A symbol may be on a strip under several names: "M1" and "D1" are the same one, drawn once and twice. In a stack
  // they become one.
  std::string doubleSymbolLetter = "D", highSymbolLetter = "M";
  bool doubleSymbolPriority = false;      // what they become on one reel: the double symbol
  bool doubleSymbolStackPriority = true;  // and across reels
  ConditionObject wildStackPriority;      // while it passes, stacks of wilds come first
  bool mergeOverlaySymbols = false;       // only the first two letters of a name count
  ConditionObject processAllDataForwardedCondition;

 protected:
  void OnCreated() override;

  virtual void OnReelSpinStart(int) { kingStackInfo = {}; }
  virtual void OnKingStackDataUpdated(const ForwarderData& newData) { currentData = newData; }
  virtual void OnSymbolWindowUpdated(const SymbolNames& window, bool) { displayingSymbols = window; }
  virtual void WinsForwarder_ForwardWins(const WinList& wins);
  virtual void EvaluateKingStacks();
  virtual void UpdateKingStacksInfo();
  // The symbol that fills a reel, or nothing.
  virtual std::string CheckColumnForStack(const std::vector<std::string>& column) const;
  // What two symbols become that don't match and stack all the same. Mostly they don't.
  virtual std::string Together(const std::string& a, const std::string& b) const { return ""; }
  virtual void FireOnKingStacksUpdated() { OnKingStacksUpdated(*this, kingStackInfo); }

  KingStackInfo kingStackInfo;
  SymbolNames displayingSymbols;
  std::vector<int> reelsWithWins;
  std::vector<std::string> stackedReels;
  std::optional<ForwarderData> currentData;  // that has yet to be put into the strips

 private:
  void OnDefaultReelStripsReceived(const IReelInfo& info);
  bool CheckForWildStack();
  bool IsWild(const std::string& symbol) const;
  const std::string& HigherWild(const std::string& a, const std::string& b) const;
  bool HasWins(int reel) const;
  int ReelsFrom(int reel) const { return static_cast<int>(stackedReels.size()) - reel; }
};

// Is there a king stack, of these symbols or on these reels?
class KingStackConditional : public ConditionalBase {
 public:
  enum class CheckStackType { Any, CheckOnlySymbols, CheckOnlyReels, CheckStackAndReels };

  void Describe(Fields& fields) override;

  Ref<KingStackController> kingStackController;
  CheckStackType checkType = CheckStackType::Any;
  std::vector<std::string> stackSymbols;
  int stackFirstReel = -1, stackLastReel = -1;

 protected:
  void OnStarted() override;

 private:
  void KingStacksUpdated(KingStackController&, const KingStackInfo& info);
};

// Is there one of these symbols?
class KingStackWinConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(kingStackController, stackSymbols)); }

  Ref<KingStackController> kingStackController;
  std::vector<std::string> stackSymbols;

 protected:
  void OnStarted() override;

 private:
  void KingStacksUpdated(KingStackController&, const KingStackInfo& info);
};

// The wins of the stacked symbol. A stack of wilds may stand for others, which another filter says.
class KingStackWinFilter : public WinFilterBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(kingStackController, wildSymbolNames, wildSymbolFilter)); }

  WinList AdjustWinsList(const WinList& wins) override;
  bool ValidateWin(const IWinData& win) const override;

  Ref<KingStackController> kingStackController;
  std::vector<std::string> wildSymbolNames;
  Ref<IWinsListModifier> wildSymbolFilter;
};

}  // namespace Games::Shared
