/*
 * Judges the wins that a forwarder sends, either by looking for wanted ones or by counting them.
 * Both conditions subscribe on creation and let an optional modifier adjust the list before they
 * judge it.
 */
#include "WinConditions.h"

namespace Games::Shared {

static const Registered<WinCondition> registeredWinCondition;
static const Registered<WinCountConditional> registeredWinCountConditional;

void WinCondition::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, wins, anyWinPresent, checkFirstWinOnly, firstWinTypesToIgnore, winsSorter));
}

void WinCondition::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinCondition::ProcessWins);
}

void WinCondition::ProcessWins(const WinList& list) {
  // Sorting comes first because it settles which win is the first one below.
  WinList candidates = winsSorter ? winsSorter->AdjustWinsList(list) : list;
  if (checkFirstWinOnly && !candidates.empty()) {
    const auto ignored = std::count(firstWinTypesToIgnore.begin(), firstWinTypesToIgnore.end(), candidates[0]->WinType);
    // If the first win is of an ignored type, the list stays whole and every win is judged.
    if (!ignored) candidates.resize(1);
  }
  SetPasses(std::any_of(candidates.begin(), candidates.end(), [this](const auto& win) { return WinMatch(*win); }));
}

bool WinCondition::WinMatch(const IWinData& win) const {
  // This is asked once per win, so a list without wins fails whatever anyWinPresent says.
  if (wins.empty()) return anyWinPresent;
  return std::any_of(wins.begin(), wins.end(), [&](const Win& wanted) {
    // The count must be exact unless it is -1: 3 fits a win on 3 symbols, not on 4.
    return wanted.winName == win.WinName && wanted.winType == win.WinType &&
           (wanted.numRequiredSymbols == -1 || wanted.numRequiredSymbols == int(win.SymbolLocations.size()));
  });
}

void WinCountConditional::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, winsListModifier, countCondition, count));
}

void WinCountConditional::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &WinCountConditional::ProcessWins);
}

void WinCountConditional::ProcessWins(const WinList& list) {
  const WinList counted = winsListModifier ? winsListModifier->AdjustWinsList(list) : list;
  SetPasses(Compare(countCondition, int(counted.size()), count));
}

}  // namespace Games::Shared
