/*
 * Decides two conditions from the pick being presented: whether it belongs to a certain bucket or
 * is the last one, and whether it brings a certain bonus. Both let PresentingPickListener take in
 * the index first and then judge CurrentPick().
 */
#include "BucketConditions.h"

namespace Games::GimboRella {

static const Registered<BoatsRemainingCondition> registeredBoatsRemainingCondition;
static const Registered<PickBucketPresentingConditional> registeredPickBucketPresentingConditional;
static const Registered<TulisseBoatCondition> registeredTulisseBoatCondition;
static const Registered<SubBonusPickPresentingConditional> registeredSubBonusPickPresentingConditional;
static const Registered<ValidCreditsDisplay> registeredValidCreditsDisplay;
static const Registered<PickWinAmountCondition> registeredPickWinAmountCondition;

void PickBucketPresentingConditional::UpdatePresentingPick(int index) {
  PresentingPickListener::UpdatePresentingPick(index);
  // With four picks, index 3 is the last. The check for an empty list matters because index -1
  // would otherwise give 0 == 0 and pass.
  const bool isLast = !presentingPicks.empty() && index + 1 == std::ssize(presentingPicks);
  SetPasses(bucketCondition == BucketCondition::Last ? isLast : CurrentPick() && CurrentPick()->holder == bucketIndex);
}

void SubBonusPickPresentingConditional::UpdatePresentingPick(int index) {
  PresentingPickListener::UpdatePresentingPick(index);
  SetPasses(Brings(CurrentPick(), bonus));
}

}  // namespace Games::GimboRella
