/*
 * Asks the KingStackController which reels a stack covers and lets three things depend on it:
 * whether a celebration runs, which winning symbols move, and which reels a delayed step animates.
 * Without a controller the first two go on with an empty KingStackInfo, and the third picks no
 * reels. The info is fetched anew whenever it is needed and not kept here.
 */
#include "KingStackPresentation.h"

namespace Games::Shared {

static const Registered<KingStackAnimationController> registeredKingStackAnimationController;
static const Registered<KingStackSymbolAnimationController> registeredKingStackSymbolAnimationController;
static const Registered<DelayedKingStackSymbolAnimations> registeredDelayedKingStackSymbolAnimations;

void KingStackAnimationController::Perform() {
  const KingStackInfo info = kingStackController ? kingStackController->GetKingStackInfo() : KingStackInfo();
  // Without a stack the step ends here, so PlayKingStack can count on one when it is called from
  // here.
  if (!info.Exists()) return Finish();
  PlayKingStack(info);
}

void KingStackSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(kingStackController, elementsToPlay));
}

void KingStackSymbolAnimationController::AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                                                       const WinCyclePresentationCallback& complete) {
  const KingStackInfo info = kingStackController ? kingStackController->GetKingStackInfo() : KingStackInfo();
  // For NonStacked a reel in the stack gives true != false, so its symbol is left out; for Stacked
  // it gives true != true, so it moves.
  const bool isOther = info.Exists() && elementsToPlay != ElementsToPlay::All &&
                       info.Covers(location.reel) != (elementsToPlay == ElementsToPlay::Stacked);
  if (!isOther) SymbolAnimationController::AnimateSymbol(location, win, complete);
}

void DelayedKingStackSymbolAnimations::Describe(Fields& fields) {
  fields(NAMED(kingStackController, reelContainer));
  fields("symbolAnimations", symbolAnimationHolders);
}

std::vector<Ref<IReel>> DelayedKingStackSymbolAnimations::ChosenReels() const {
  std::vector<Ref<IReel>> stacked;
  for (int reel = 0; kingStackController && reelContainer && reel < reelContainer->ReelCount(); ++reel) {
    if (kingStackController->GetKingStackInfo().Covers(reel)) stacked.push_back(reelContainer->Reel(reel));
  }
  return stacked;
}

std::vector<Ref<SymbolAnimationHolder>> DelayedKingStackSymbolAnimations::HoldersFor(const Symbol& symbol) const {
  auto holders = DelayedAnimateSymbols::HoldersFor(symbol);
  if (holders.size() > 1) holders.resize(1);
  return holders;
}

}  // namespace Games::Shared
