/*
 * Judges the symbols of wins from two things kept between calls, the latest win list and the
 * latest symbol window, which two forwarders hand in separately. Their arrival only stores them;
 * the base asks SymbolsMatch later, when the reply is through. Either condition counts with
 * CountIn, which hands the window to SymbolsOf to get a win's symbols.
 */
#include "WinSymbolConditions.h"

#include "games/core/data/wins/SymbolsOfWin.h"

namespace Games::Shared {

static const Registered<WinSymbolCountCondition> registeredWinSymbolCountCondition;
static const Registered<SymbolInWinsCondition> registeredSymbolInWinsCondition;

void WinSymbolConditionBase::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinSymbolConditionBase::WinsReceived);
  if (symbolWindowForwarder) {
    symbolWindowForwarder->DataReceived.Add(this, &WinSymbolConditionBase::SymbolWindowReceived);
  }
}

int WinSymbolConditionBase::CountIn(const IWinData& win, const std::string& symbolName) const {
  const std::vector<std::string> symbols = SymbolsOf(win, symbolWindow);
  return int(std::count(symbols.begin(), symbols.end(), symbolName));
}

void WinSymbolCountCondition::Describe(Fields& fields) {
  WinSymbolConditionBase::Describe(fields);
  fields(NAMED(symbolCounts));
}

bool WinSymbolCountCondition::SymbolsMatch() const {
  if (!currentWins) return false;
  return std::all_of(symbolCounts.begin(), symbolCounts.end(), [this](const SymbolCount& wanted) {
    // Starting from 0 makes an empty win list count as 0. Counts aren't added up: wins with 2 and
    // 3 of a symbol give 3, so Equal 2 fails.
    int most = 0;
    for (const auto& win : *currentWins) most = std::max(most, CountIn(*win, wanted.symbolName));
    return ComparisonTypeUtils::Compare(wanted.comparisonType, most, wanted.count);
  });
}

void SymbolInWinsCondition::Describe(Fields& fields) {
  WinSymbolConditionBase::Describe(fields);
  fields(NAMED(symbolsToFind));
}

bool SymbolInWinsCondition::SymbolsMatch() const {
  // Fails until a first list has come.
  return currentWins &&
         std::any_of(currentWins->begin(), currentWins->end(), [this](const auto& win) { return WinMatch(*win); });
}

bool SymbolInWinsCondition::WinMatch(const IWinData& win) const {
  return std::any_of(symbolsToFind.begin(), symbolsToFind.end(),
                     [&](const std::string& symbolName) { return CountIn(win, symbolName) > 0; });
}

}  // namespace Games::Shared
