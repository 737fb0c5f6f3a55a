#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/conditions/CountCondition.h"
#include "games/core/conditions/ParameterizedCondition.h"
#include "games/core/reels/ReelContainer.h"

// Conditions on what the reels do and show.
namespace Games::Shared {

// Asked by polling: it never tells that it changes.
class ReelContainerStateCondition : public Component, public virtual IConditional {
 public:
  // Exactly that state; all of its flags; any of them.
  enum class ReelStateComparisionType { Is, Has, HasAny };

  void Describe(Fields& fields) override;

  bool Passes() const override;

  Ref<IReelContainer> reelContainer;
  std::vector<ReelState> stateToCompare;  // flags
  ReelStateComparisionType comparisionType = ReelStateComparisionType::Is;
  bool invertResult = false;
};

// Counts a symbol on some reels while it comes and goes.
class ReelSymbolCountCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(symbol, countCondition, count, applicableReels)); }

  std::string symbol;
  Shared::CountCondition countCondition = CountCondition::Equals;
  int count = 0;
  std::vector<Ref<Reel>> applicableReels;

 protected:
  void OnStarted() override;

 private:
  void SymbolSpawned(const SymbolSpawnEventArgs& args) { Count(args, 1); }
  void SymbolRemoved(const SymbolSpawnEventArgs& args) { Count(args, -1); }
  void Count(const SymbolSpawnEventArgs& args, int change);

  int currentSymbolCount = 0;
};

// Passes when a reel, given by its number, shows one of certain symbols and none of others.
class SymbolsOnReelCondition : public ParameterizedCondition<int> {
 public:
  void Describe(Fields& fields) override;

  Ref<IReelContainer> reelContainer;
  std::vector<std::string> includedSymbols;
  std::vector<std::string> excludedSymbols;

 protected:
  bool IsConditionPassing() const override;
};

// Counts the reels that are held.
class LockedReelCountCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, lockedCount, comparisonType)); }

  bool Passes() const override;

  Ref<ReelContainer> reelContainer;
  int lockedCount = 0;
  ComparisonTypes comparisonType = ComparisonTypes::Equal;
};

}  // namespace Games::Shared
