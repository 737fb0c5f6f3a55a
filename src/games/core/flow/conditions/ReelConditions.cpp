/*
 * Judges reels by their state, their symbols or their locks. The conditions on state and locks
 * look at the container afresh whenever they are asked, and the one on a numbered reel reads the
 * symbols displayed at that moment. The symbol count instead starts from what is displayed and is
 * then kept up by spawn and removal events.
 */
#include "ReelConditions.h"

namespace Games::Shared {

static const Registered<ReelContainerStateCondition> registeredReelContainerStateCondition;
static const Registered<ReelSymbolCountCondition> registeredReelSymbolCountCondition;
static const Registered<SymbolsOnReelCondition> registeredSymbolsOnReelCondition;
static const Registered<LockedReelCountCondition> registeredLockedReelCountCondition;

void ReelContainerStateCondition::Describe(Fields& fields) {
  fields(NAMED(reelContainer, stateToCompare, comparisionType, invertResult));
}

bool ReelContainerStateCondition::Passes() const {
  const ReelState state = reelContainer->State();
  ReelState wanted = ReelState::None;
  // Joins the listed flags into one value, so that Is compares with the whole combination and not
  // with each flag in turn. An empty list leaves None.
  for (const ReelState flag : stateToCompare) wanted = wanted | flag;
  const auto holds = [&] {
    switch (comparisionType) {
      case ReelStateComparisionType::Is:
        return Is(state, wanted);
      case ReelStateComparisionType::Has:
        return Has(state, wanted);
      case ReelStateComparisionType::HasAny:
        return HasAny(state, wanted);
    }
    return false;
  };
  // Comparing two bools with != flips the result when invertResult is true and leaves it alone
  // otherwise.
  return holds() != invertResult;
}

void ReelSymbolCountCondition::OnStarted() {
  for (const Ref<Reel>& reel : applicableReels) {
    if (!reel) continue;
    // Symbols that are already there are counted here, since the events below report only later
    // ones. The result is set once after all reels, so no partial sum is judged.
    for (const Ref<Symbol>& each : reel->DisplayingSymbolsWithHalfStops()) {
      currentSymbolCount += each && each->symbolName == symbol;
    }
    reel->SymbolSpawned.Add(this, &ReelSymbolCountCondition::SymbolSpawned);
    reel->SymbolRemoved.Add(this, &ReelSymbolCountCondition::SymbolRemoved);
  }
  SetPasses(Compare(countCondition, currentSymbolCount, count));
}

void ReelSymbolCountCondition::Count(const SymbolSpawnEventArgs& args, int change) {
  if (!args.SymbolReference || args.SymbolReference->symbolName != symbol) return;
  // Never falls below zero. Otherwise a removal that was not counted before would leave -1, and
  // the next spawn would give 0 instead of 1.
  currentSymbolCount = std::max(currentSymbolCount + change, 0);
  SetPasses(Compare(countCondition, currentSymbolCount, count));
}

void SymbolsOnReelCondition::Describe(Fields& fields) {
  ParameterizedCondition::Describe(fields);
  fields(NAMED(reelContainer, includedSymbols, excludedSymbols));
}

bool SymbolsOnReelCondition::IsConditionPassing() const {
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(parameter) : nullptr;
  // A reel that cannot be found fails the condition, even if only excluded symbols matter.
  if (!reel) return false;
  const std::vector<Ref<Symbol>> symbols = reel->DisplayingSymbols();
  const auto showsAnyOf = [&](const std::vector<std::string>& names) {
    return std::any_of(symbols.begin(), symbols.end(), [&](const Ref<Symbol>& shown) {
      return shown && std::count(names.begin(), names.end(), shown->symbolName);
    });
  };
  // An excluded symbol outweighs an included one: a reel showing A and B fails with A included and
  // B excluded. With no included symbols the condition cannot pass.
  return showsAnyOf(includedSymbols) && !showsAnyOf(excludedSymbols);
}

bool LockedReelCountCondition::Passes() const {
  const auto& reels = reelContainer->reels;
  const auto locked = std::count_if(reels.begin(), reels.end(), [](const Ref<Reel>& reel) { return reel->locked; });
  return ComparisonTypeUtils::Compare(comparisonType, int(locked), lockedCount);
}

}  // namespace Games::Shared
