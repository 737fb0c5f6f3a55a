#pragma once

#include "casino/model/features/IPromoBigWinnerBonusModel.h"
#include "engine/animation/Animator.h"

namespace Vorq::Casino {

// How the promotion looks wherever it is shown: on its tile, in its panel, in the store. Now and then it cheers.
class PromoBigWinnerBonusStateAnimator final : public Component {
 public:
  void Describe(Fields& fields) override;

  void UpdateState(bool promotionActive, bool storeSaleActive, std::int64_t currentCoinAmount, bool maxAmountReached);
  void UpdateState(const IPromoBigWinnerBonusModel& promotion);

  // Once, and then back to the state, unless it is to stay as it ends.
  void PlayCelebrateAnimation(bool keepTriggeredAnimationState);
  void PlayMaximumReachedAnimation(bool keepTriggeredAnimationState);
  void PlayMotivateAnimation(bool keepTriggeredAnimationState);
  bool TriggeredAnimationPlaying() const { return triggeredAnimationPlaying; }  // content need not have each
  Event<> TriggeredAnimationCompleteEvent;

 protected:
  void OnEnabled() override { UpdateAnimatorState(); }
  void OnDisabled() override { triggeredAnimationPlaying = false; }

 private:
  void UpdateAnimatorState();
  void PlayOnce(const std::string& state, bool keep, bool isCelebration);
  void PlayNext(const char* kind, int count, int& index, bool keep, bool isCelebration);
  void TriggeredAnimationComplete();

  Ref<Animator> stateAnimator;
  int celebrateAnimationCount = 0, motivateAnimationCount = 0;
  int currentCelebrationIndex = 0, currentMotivateIndex = 0;

  bool activePromotion = false, saleActive = false, maximumReached = false;
  std::int64_t currentCoins = 0;
  bool triggeredAnimationPlaying = false, celebrateAnimationPlaying = false, retainTriggeredAnimationState = false;
};

}  // namespace Vorq::Casino
