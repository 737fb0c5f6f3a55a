#pragma once

#include "BucketBonusData.h"
#include "games/bonuses/picks/reveals/RevealLoop.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Everything comes out of the buckets. A player in a hurry sees the sum of the coins at once, but he still has to
// choose his dish.
class DelayedBucketBonusReveal final : public Step,
                                       public virtual ICleanup,
                                       public virtual IPickPresentationOrderListener,
                                       public virtual IPowerHitPresentingPickIndexListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) override;
  void UpdatePowerHitPresentationIndex(int index, bool completed, std::optional<BucketSubBonus>) override;
  void Cleanup() override { Rest(); }
  int Seen() const { return reveals.Seen(); }

  Ref<BucketBonusPickDataHolder> dataHolder;
  DelayObject delay;                // shows one
  DelayObject awardFlowOnPowerHit;  // the one in which the player had left
  DelayObject slamPreviousAwardsDelay, slamCurrentAwardPresentationDelay;
  DelayObject onSlamToSummaryDelay, onSlamToSubBonusDelay;
  DelayObject slamSubBonusToss;  // while one is shown that nobody may miss
  RevealLoop reveals;
  Ref<SetableCondition> slammedToSubBonus;
  Ref<SetableCondition> shouldSkipBonusToss;
  float timeBetweenDelay = 0;  // seconds between two of them

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

 private:
  void Show(int index);
  void Slammed();
  void MayNotSlam() { slamSubBonusToss->PerformDelayAction({}); }
  void Complete();
  Routine Pause();

  std::vector<PresentingPick> presentingPicks;
  int iterationsCompletedOnPowerhit = 0;
  bool startWithAwardFlowOnPowerhit = false;
  bool isShowing = false;
  bool hasSlammed = false;
};

}  // namespace Games::Shared
