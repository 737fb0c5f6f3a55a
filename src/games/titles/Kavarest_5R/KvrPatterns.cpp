/*
 * Finds the lines that can still win with wilds while reels are stopping. KvrWildPattern holds the
 * settings and creates the logic, whose CountHits follows one payline from the left and notes the
 * wilds on it if the line still has a chance. HitsOccurred counts contributing reels, not hits on
 * lines.
 */
#include "KvrPatterns.h"

namespace Games::Kavarest_5R {

static const Registered<KvrWildPattern> registeredKvrWildPattern;
static const Registered<KvrBonusAnticipationPattern> registeredKvrBonusAnticipationPattern;

KvrWildPattern::KvrWildPattern() {
  winningSymbols = validStackSymbols = {"WX", "WY"};
  validStackHeights = {3, 4, 5};
  minHitsForWin = 3;
  ignorehitCounts = allPaylinesEligible = true;
}

void KvrWildPattern::Describe(Fields& fields) {
  ContributingStackPattern::Describe(fields);
  fields.Formerly("wildSymbols", winningSymbols);
}

std::unique_ptr<AnticipationPatternLogicBase> KvrWildPattern::GenerateNewInstance() const {
  return std::make_unique<KvrWildPatternLogic>(*this);
}

int KvrWildPatternLogic::HitsOccurred() const {
  int stacks = 0;
  for (int reel = 0; reel < ReelCount(); ++reel) stacks += IsContributing(reel) ? 1 : 0;
  return stacks;
}

// T3 is another M3.
static std::string ConvertSymbolToBaseSymbol(std::string symbol) {
  std::ranges::replace(symbol, 'T', 'M');
  return symbol;
}

KvrWildPatternLogic::LineHits KvrWildPatternLogic::CountHits(const std::vector<int>& payline) {
  LineHits hits;
  std::string winningSymbol;
  bool isOnlyWild = true;
  std::vector<int> wilds;
  for (int reel = 0; reel < ReelCount() && IsEligible(reel); ++reel) {
    const int row = payline.at(static_cast<size_t>(reel));
    if (!HasStopped(reel)) {
      // A reel that still spins may bring what the line needs, so it never breaks it.
      ++hits.possible;
      continue;
    }
    if (IsWinning(reel, row)) {
      wilds.push_back(reel);
    } else {
      const std::string symbol = ConvertSymbolToBaseSymbol(SymbolsOn(reel).at(static_cast<size_t>(row)));
      // The first symbol that is not wild decides what the line pays on, and a different one ends
      // the count. M3, wild, T3 makes three hits; M3, wild, M4 stops at two.
      if (!std::exchange(isOnlyWild, false) && symbol != winningSymbol) break;
      winningSymbol = symbol;
    }
    ++hits.occurred;
  }
  // A line without a wild is of no interest here, however well it pays.
  if (wilds.empty() || hits.occurred + hits.possible < pattern.minHitsForWin) return {};
  for (const int reel : wilds)
    contributingSymbols[static_cast<size_t>(reel)].push_back(payline[static_cast<size_t>(reel)]);
  return hits;
}

}  // namespace Games::Kavarest_5R
