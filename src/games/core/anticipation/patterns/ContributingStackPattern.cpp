/*
 * Lets a reel contribute only as a stack: the line count runs first, then the highest valid stack
 * of each landed reel is noted. A reel contributes its whole stack when at least one row of it is
 * also a contributing row of a line. Hits are then the reels with such a stack, no longer the
 * symbols on a line.
 */
#include "ContributingStackPattern.h"

namespace Games::Shared {

static const Registered<ContributingStackPattern> registeredContributingStackPattern;

void ContributingStackPattern::Describe(Fields& fields) {
  LineWinsAnticipationPattern::Describe(fields);
  fields(NAMED(validStackSymbols, validStackHeights, ignorehitCounts));
}

std::unique_ptr<AnticipationPatternLogicBase> ContributingStackPattern::GenerateNewInstance() const {
  return std::make_unique<ContributingStackPatternLogic>(*this);
}

void ContributingStackPatternLogic::ResetData() {
  LineWinsAnticipationPatternLogic::ResetData();
  stackedSymbols.assign(ReelCount(), {});
}

void ContributingStackPatternLogic::UpdateAnticipationData() {
  // Has to come first, as it fills the line rows that the two overridden queries read below. If it
  // finds no win in reach, those rows are empty and no stack counts either.
  CountBestLine();
  hitsOccurred = 0;  // stacks count here, not lines
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (HasStopped(reel)) stackedSymbols[reel] = StackOn(reel);
  }
  // Hits stay at 0 here, and the line logic reports 0 hits away for that, so the distance holds
  // nothing back.
  if (stackPattern.ignorehitCounts) return;
  int possible = 0;
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (IsContributing(reel)) ++hitsOccurred;
    if (CanContribute(reel)) ++possible;
  }
  // While no stack has landed nothing is passed as possible, so with a minimum above 0 the pattern
  // is forgotten however many reels still spin.
  CheckReach(hitsOccurred > 0 ? possible : 0);
}

// Only whole runs are compared with the valid heights. With heights 2 and 3, a run of 4 does not
// count at all; with rows 0, 1 and 3 stacked the result is rows 0 and 1. Of two equally high
// stacks the upper one stays.
std::vector<int> ContributingStackPatternLogic::StackOn(int reel) const {
  const auto isStacked = [&](int row) {
    return std::ranges::any_of(stackPattern.validStackSymbols, [&](const std::string& part) {
      return symbolWindow.at(reel).at(row).find(part) != std::string::npos;
    });
  };
  std::vector<int> highest;
  std::vector<int> run;
  const auto endRun = [&] {
    const bool counts = std::ranges::count(stackPattern.validStackHeights, static_cast<int>(run.size())) > 0;
    if (counts && run.size() > highest.size()) highest = run;
    run.clear();
  };
  for (const int row : AllRows(reel)) {
    if (isStacked(row)) {
      run.push_back(row);
    } else {
      endRun();
    }
  }
  // A run that reaches the bottom has no other row after it to end it.
  endRun();
  return highest;
}

std::vector<int> ContributingStackPatternLogic::ContributingSymbols(int reelToCheck) const {
  const std::vector<int> onLines = LineWinsAnticipationPatternLogic::ContributingSymbols(reelToCheck);
  // A row on a line also proves that the index is in range, since both lists are sized together.
  if (onLines.empty()) return {};
  const std::vector<int>& stack = stackedSymbols[reelToCheck];
  return std::ranges::find_first_of(stack, onLines) == stack.end() ? std::vector<int>() : stack;
}

// Any stack may still come, as long as a line crosses the reel.
std::vector<int> ContributingStackPatternLogic::PotentialSymbols(int reelToCheck) const {
  const bool isOnLine = !LineWinsAnticipationPatternLogic::PotentialSymbols(reelToCheck).empty();
  return isOnLine ? AllRows(reelToCheck) : std::vector<int>();
}

}  // namespace Games::Shared
