/*
 * Answers questions about the picked reels by asking the shared PickAReelReelController each time.
 * Nothing is kept here, so an answer holds only for the moment of the call, and without a
 * controller it is false.
 */
#include "PickAReelConditions.h"

#include "PickAReelReelController.h"

namespace Games::Shared {

static const Registered<PickAReelActiveConditional> registeredPickAReelActiveConditional;
static const Registered<BigWinPickAReelConditional> registeredBigWinPickAReelConditional;
static const Registered<ProgressivePickAReelConditional> registeredProgressivePickAReelConditional;
static const Registered<BonusPickAReelConditional> registeredBonusPickAReelConditional;
static const Registered<ReelIndexPickAReelConditional> registeredReelIndexPickAReelConditional;
static const Registered<PickAReelSelectedPickConditional> registeredPickAReelSelectedPickConditional;
static const Registered<PickAReelSuccessfulConditional> registeredPickAReelSuccessfulConditional;

bool ReelIndexPickAReelConditional::Passes() const {
  const auto picks = PickAReelReelController::Instance();
  return picks && picks->PickAReelReelIndex() == reelIndex;
}

bool PickAReelSelectedPickConditional::Passes() const {
  const auto picks = PickAReelReelController::Instance();
  // Here reelIndex is compared with the pick, not with the reel that is picked for, as
  // ReelIndexPickAReelConditional does.
  return picks && picks->PickedIndex() == reelIndex;
}

bool PickAReelSuccessfulConditional::IsGoodPick() const {
  const auto picks = PickAReelReelController::Instance();
  // PickAt can give null, and that counts as no good pick.
  const auto* const pick = picks ? picks->PickAt(picks->PickedIndex()) : nullptr;
  return pick && pick->GoodPick;
}

}  // namespace Games::Shared
