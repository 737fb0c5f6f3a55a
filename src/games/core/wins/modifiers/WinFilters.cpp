/*
 * Builds a shorter list of wins and leaves the caller's list untouched. Filters on WinFilterBase
 * judge one win at a time in ValidateWin, while the first-win and count filters look at the list
 * as a whole. FirstSymbolFilter does both: it fetches the first win, then judges each win by that
 * one's name.
 */
#include "WinFilters.h"

#include "engine/Contains.h"

namespace Games::Shared {

static const Registered<WinTypeFilter> registeredWinTypeFilter;
static const Registered<WinNamesFilter> registeredWinNamesFilter;
static const Registered<WinSymbolCountFilter> registeredWinSymbolCountFilter;
static const Registered<WinThresholdFilter> registeredWinThresholdFilter;
static const Registered<WinSymbolsFilter> registeredWinSymbolsFilter;
static const Registered<FirstWinFilter> registeredFirstWinFilter;
static const Registered<FirstSymbolFilter> registeredFirstSymbolFilter;
static const Registered<WinCountFilter> registeredWinCountFilter;

WinList WinFilterBase::AdjustWinsList(const WinList& wins) {
  WinList kept;
  // Null entries are dropped here, so ValidateWin can take a reference.
  std::copy_if(wins.begin(), wins.end(), std::back_inserter(kept),
               [this](const Counted<IWinData>& win) { return win && ValidateWin(*win); });
  return kept;
}

bool WinTypeFilter::ValidateWin(const IWinData& win) const { return Contains(winTypes, win.WinType); }

bool WinNamesFilter::ValidateWin(const IWinData& win) const {
  // With names listed, a win stays if it is listed and filterOutNames is off, or unlisted and it
  // is on. An empty list drops everything in both modes.
  return !winNames.empty() && Contains(winNames, win.WinName) != filterOutNames;
}

bool WinSymbolCountFilter::ValidateWin(const IWinData& win) const {
  return static_cast<int>(win.SymbolLocations.size()) >= winSymbolCount;
}

void WinThresholdFilter::OnStarted() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &WinThresholdFilter::BetInfoHandler);
}

bool WinThresholdFilter::ValidateWin(const IWinData& win) const {
  // A threshold of 2.5 at 4 credits per line asks for 10: an award of 10 stays, one of 9 goes.
  return betMultiplier >= 1 && winThreshhold * static_cast<float>(betMultiplier) <= static_cast<float>(win.AwardValue);
}

void WinSymbolsFilter::Describe(Fields& fields) {
  WithShownSymbols::Describe(fields);
  fields(NAMED(validSymbols, invalidSymbols));
}

bool WinSymbolsFilter::ValidateWin(const IWinData& win) const {
  const std::vector<std::string> symbols = SymbolsOf(win, ShownSymbolsFor(win));
  const auto has = [&](const std::vector<std::string>& wanted) {
    return std::any_of(symbols.begin(), symbols.end(), [&](const auto& name) { return Contains(wanted, name); });
  };
  // One invalid symbol outweighs any number of valid ones, and an empty validSymbols keeps
  // nothing.
  return has(validSymbols) && !has(invalidSymbols);
}

WinList FirstWinFilter::AdjustWinsList(const WinList& wins) {
  for (const auto& win : winsSorter ? winsSorter->AdjustWinsList(wins) : wins) {
    if (!Contains(firstWinTypesToIgnore, win->WinType)) return {win};
  }
  return {};
}

WinList FirstSymbolFilter::AdjustWinsList(const WinList& wins) {
  const WinList first = firstWinFilter->AdjustWinsList(wins);
  // Must be set before the base class runs, since ValidateWin compares with it. The wins that stay
  // keep the order of the incoming list, not the sorter's.
  firstWinName = first.empty() ? "" : first.front()->WinName;
  return WinFilterBase::AdjustWinsList(wins);
}

bool FirstSymbolFilter::ValidateWin(const IWinData& win) const {
  return win.WinName.find(firstWinName) != std::string::npos;
}

WinList WinCountFilter::AdjustWinsList(const WinList& wins) {
  // Clamped to zero before the cast, as a negative count would turn into a huge unsigned one. A
  // count of 5 with 3 wins gives 3.
  const auto count = std::min(wins.size(), static_cast<size_t>(std::max(0, countToSave)));
  return {wins.begin(), wins.begin() + static_cast<std::ptrdiff_t>(count)};
}

}  // namespace Games::Shared
