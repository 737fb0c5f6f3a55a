#include "PromoBigWinnerBonusStateAnimator.h"

namespace Vorq::Casino {

static const Registered<PromoBigWinnerBonusStateAnimator> registeredPromoBigWinnerBonusStateAnimator;

void PromoBigWinnerBonusStateAnimator::Describe(Fields& fields) {
  fields(NAMED(stateAnimator, celebrateAnimationCount, motivateAnimationCount));
  fields("TriggeredAnimationComplete", &PromoBigWinnerBonusStateAnimator::TriggeredAnimationComplete);
}

void PromoBigWinnerBonusStateAnimator::UpdateState(bool promotionActive, bool storeSaleActive,
                                                   std::int64_t currentCoinAmount, bool maxAmountReached) {
  activePromotion = promotionActive;
  saleActive = storeSaleActive;
  currentCoins = currentCoinAmount;
  maximumReached = maxAmountReached;
  UpdateAnimatorState();
}

void PromoBigWinnerBonusStateAnimator::UpdateState(const IPromoBigWinnerBonusModel& promotion) {
  UpdateState(promotion.PromotionActive(), promotion.StoreSaleActive(), promotion.CurrentCoinValue(),
              promotion.MaximumCoinsReached());
}

void PromoBigWinnerBonusStateAnimator::UpdateAnimatorState() {
  if (!stateAnimator || triggeredAnimationPlaying || !Owner().ActiveInScene()) return;
  celebrateAnimationPlaying = false;
  stateAnimator->Play(!activePromotion    ? "Deactivated"
                      : maximumReached    ? (saleActive ? "State3" : "State5")
                      : currentCoins == 0 ? "State1"
                      : saleActive        ? "State2"
                                          : "State4");
}

// A state that the animator lacks would never end.
void PromoBigWinnerBonusStateAnimator::PlayOnce(const std::string& state, bool keep, bool isCelebration) {
  if (!stateAnimator || !stateAnimator->HasState(state)) return;
  stateAnimator->Play(state);
  retainTriggeredAnimationState = keep;
  celebrateAnimationPlaying = isCelebration;
  triggeredAnimationPlaying = true;
}

void PromoBigWinnerBonusStateAnimator::PlayNext(const char* kind, int count, int& index, bool keep,
                                                bool isCelebration) {
  if (count <= 0) return;
  PlayOnce(kind + std::to_string(index + 1), keep, isCelebration);
  index = (index + 1) % count;
}

void PromoBigWinnerBonusStateAnimator::PlayCelebrateAnimation(bool keepTriggeredAnimationState) {
  PlayNext("Celebrate", celebrateAnimationCount, currentCelebrationIndex, keepTriggeredAnimationState, true);
}

void PromoBigWinnerBonusStateAnimator::PlayMaximumReachedAnimation(bool keepTriggeredAnimationState) {
  PlayOnce("MaxedOut", keepTriggeredAnimationState, false);
}

void PromoBigWinnerBonusStateAnimator::PlayMotivateAnimation(bool keepTriggeredAnimationState) {
  PlayNext("Motivate", motivateAnimationCount, currentMotivateIndex, keepTriggeredAnimationState, false);
}

void PromoBigWinnerBonusStateAnimator::TriggeredAnimationComplete() {
  triggeredAnimationPlaying = false;
  if (celebrateAnimationPlaying && maximumReached) {
    PlayMaximumReachedAnimation(false);
  } else if (!retainTriggeredAnimationState) {
    UpdateAnimatorState();
  }
  TriggeredAnimationCompleteEvent();
}

}  // namespace Vorq::Casino
