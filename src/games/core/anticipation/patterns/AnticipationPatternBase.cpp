/*
 * Keeps one logic object for each reel, made when first asked for, so that what was counted when a
 * reel landed stays as it was while later reels land. A new window goes to all of them, but the
 * stopped reels go only to the logic of the reel that has just landed. That logic clears its
 * counts and lets the subclass fill in the contributing rows, the potential rows and the hits.
 */
#include "AnticipationPatternBase.h"

#include <numeric>

namespace Games::Shared {

void AnticipationPatternBase::Describe(Fields& fields) {
  fields(NAMED(minHitsForWin, winningSymbols, inelligibleReels));
}

// Fills the list up to the index, so asking for reel 3 first makes four objects. Each new one is
// given the present window, since it missed the updates before it was made. The index must not be
// negative.
IAnticipationPatternLogic& AnticipationPatternBase::LogicOf(int reelIndex) {
  while (static_cast<int>(logicItems.size()) <= reelIndex) {
    logicItems.push_back(GenerateNewInstance());
    logicItems.back()->UpdateSymbolWindow(symbolWindow);
  }
  return *logicItems.at(reelIndex);
}

void AnticipationPatternBase::UpdateSymbolWindow(const SymbolNames& newSymbolWindow) {
  symbolWindow = newSymbolWindow;
  for (const auto& logic : logicItems) logic->UpdateSymbolWindow(symbolWindow);
}

void AnticipationPatternBase::UpdateStoppedReels(const StoppedReels& newStoppedReels, int newlyStoppedReel) {
  LogicOf(newlyStoppedReel).UpdateStoppedReels(newStoppedReels);
}

// The order matters: the lists are sized by the number of stopped reels, and the subclass adds to
// counts that must begin at zero. Without a window everything stays empty.
void AnticipationPatternLogicBase::UpdateStoppedReels(const StoppedReels& newStoppedReels) {
  stoppedReels = newStoppedReels;
  ResetData();
  if (!symbolWindow.empty()) UpdateAnticipationData();
}

void AnticipationPatternLogicBase::ResetData() {
  contributingSymbols.assign(ReelCount(), {});
  potentialSymbols.assign(ReelCount(), {});
  hitsOccurred = 0;
}

// With 3 hits needed, 1 landed and 1 possible, 2 is too few and all is cleared; with 2 possible it
// stays. It belongs at the end of a count, as rows noted afterwards would survive the reset.
void AnticipationPatternLogicBase::CheckReach(int possibleHits) {
  if (hitsOccurred + possibleHits < pattern.minHitsForWin) ResetData();
}

int AnticipationPatternLogicBase::ReelHitsOccurred() const {
  return static_cast<int>(std::ranges::count_if(contributingSymbols, [](const auto& rows) { return !rows.empty(); }));
}

// Before the first landing the lists are empty, so a reel outside them gives no rows instead of an
// error.
static std::vector<int> RowsOf(const std::vector<std::vector<int>>& reels, int reel) {
  return reel >= 0 && reel < static_cast<int>(reels.size()) ? reels[reel] : std::vector<int>();
}

std::vector<int> AnticipationPatternLogicBase::ContributingSymbols(int reelToCheck) const {
  return RowsOf(contributingSymbols, reelToCheck);
}

std::vector<int> AnticipationPatternLogicBase::PotentialSymbols(int reelToCheck) const {
  return RowsOf(potentialSymbols, reelToCheck);
}

bool AnticipationPatternLogicBase::SpinCheckPassed(int reelIndexToCheck, SpinCheckType spinCheckType) const {
  return stoppedReels->at(reelIndexToCheck) == (spinCheckType == SpinCheckType::ReelMustBeStopped);
}

bool AnticipationPatternLogicBase::IsEligible(int reel) const {
  return std::ranges::count(pattern.inelligibleReels, reel) == 0;
}

bool AnticipationPatternLogicBase::IsWinning(int reel, int row) const {
  return std::ranges::count(pattern.winningSymbols, symbolWindow.at(reel).at(row)) > 0;
}

std::vector<std::string> AnticipationPatternLogicBase::SymbolsOn(int reel) const {
  if (symbolWindow.empty()) return {};
  const int columns = static_cast<int>(symbolWindow.size()), rows = static_cast<int>(symbolWindow.front().size());
  // With 5 columns of 3 rows and 15 reels every cell is a reel, and reel 7 is column 2, row 1. The
  // height is taken from the first column, so this numbering needs columns of equal height.
  const bool isCell = ReelCount() > columns && ReelCount() == columns * rows;
  if (isCell) return {symbolWindow[reel / rows].at(reel % rows)};
  return reel < columns ? symbolWindow[reel] : std::vector<std::string>();
}

std::vector<int> AnticipationPatternLogicBase::AllRows(int reel) const {
  std::vector<int> rows(SymbolsOn(reel).size());
  std::iota(rows.begin(), rows.end(), 0);
  return rows;
}

std::vector<int> AnticipationPatternLogicBase::WinningRows(int reel) const {
  const std::vector<std::string> symbols = SymbolsOn(reel);
  std::vector<int> rows = AllRows(reel);
  std::erase_if(rows, [&](int row) { return std::ranges::count(pattern.winningSymbols, symbols[row]) == 0; });
  return rows;
}

}  // namespace Games::Shared
