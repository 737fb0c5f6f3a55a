/*
 * Lets symbols that lie in the cascading overlay be animated in place of those on the reels. Both
 * classes ask the overlay controller for the object at a reel and row, giving it the reel's
 * height, and take the Symbol from it. The first answers lookups by location, the second animates
 * the symbols that contribute when a reel stops.
 */
#include "CascadingOverlayAnimations.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<CascadingOverlaysSymbolAnimationController>
    registeredCascadingOverlaysSymbolAnimationController;
static const Registered<CascadingOverlaysSmartAnimationPresentation>
    registeredCascadingOverlaysSmartAnimationPresentation;

void CascadingOverlaysSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(overlayController));
}

Ref<Symbol> CascadingOverlaysSymbolAnimationController::GetSymbol(const SymbolLocation& location) const {
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  // Without the reel, the overlay controller or an object at that place the answer is empty, so
  // callers have to check it.
  if (!reel || !overlayController) return nullptr;
  const auto place = overlayController->GetCascadingOverlaySymbol(location.reel, location.row, reel->ReelHeight());
  return place ? place->Get<Symbol>() : nullptr;
}

void CascadingOverlaysSmartAnimationPresentation::Describe(Fields& fields) {
  SmartAnimationPresentation::Describe(fields);
  fields(NAMED(overlayController));
}

bool CascadingOverlaysSmartAnimationPresentation::PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern,
                                                                int stoppedReel) {
  const IAnticipationPatternLogic& logic = (*anticipationPattern)[stoppedReel];
  if (!overlayController || !logic.IsContributing(stoppedReel)) return false;
  // The stopped reel comes first. If reel 2 stops while 0 and 1 stand and all are to play, the
  // order is 2, 0, 1.
  std::vector<int> reels{stoppedReel};
  if (playOnAllStoppedReels) {
    Cleanup();
    for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
      if (reel != stoppedReel && !reelContainer->Reel(reel)->IsSpinning()) reels.push_back(reel);
    }
  }
  bool performed = false;
  for (const int reel : reels) {
    // The |= calls AnimatePlace for each row, even after one has succeeded; one success is enough
    // for true.
    for (const int row : logic.ContributingSymbols(reel)) performed |= AnimatePlace(reel, row, anticipationPattern);
  }
  return performed;
}

bool CascadingOverlaysSmartAnimationPresentation::AnimatePlace(int reel, int row,
                                                               const Ref<IAnticipationPattern>& pattern) {
  const auto place = overlayController->GetCascadingOverlaySymbol(reel, row, reelContainer->Reel(reel)->ReelHeight());
  Symbol* const symbol = place ? place->Get<Symbol>() : nullptr;
  if (symbol) return Animate(*symbol, pattern);
  Platform::Log::Warning(place ? "Missing Symbol Component In Overlay Positions."
                               : "Missing Overlay Symbol Component In Overlay Positions.");
  return false;
}

}  // namespace Games::Shared
