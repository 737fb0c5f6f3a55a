#pragma once

#include "Bucket.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// What comes out of a bucket is counted on it, and so is the total above. With boats, also on the one that has brought
// it.
class DelayedPickRollup final : public TimedStep,
                                public PresentingPickListener,
                                public virtual ICleanup,
                                public virtual IPowerHitPresentingPickIndexListener,
                                public virtual ITotalPickMultiplierListener,
                                public virtual ITotalPickWinDataListener {
 public:
  struct RollingPickObject {
    void Describe(Fields& fields) { fields(NAMED(pickIndex, parentObject, amountText)); }
    void SetCurrentDisplayingAmount(std::int64_t value, bool keepZeros);

    int pickIndex = 0;
    Ref<SceneObject> parentObject;
    Ref<Label> amountText;
  };

  void Describe(Fields& fields) override;

  void UpdateTotalPickWin(std::int64_t win) override { totalWin = win; }
  void UpdateTotalPickMultiplier(std::int64_t multiplier) override { totalMultiplier = multiplier; }
  void UpdatePowerHitPresentationIndex(int index, bool completed, std::optional<BucketSubBonus>) override {
    currentPick = completed ? index : index - 1;
  }
  void Cleanup() override;
  // The player is back, and reads what he has won by now.
  void PowerhitTotalWinValue() { ShowTotal(totalWin, totalMultiplier, false); }
  // Whether there is anything to be read.
  bool ValidCreditsDisplay() const { return currentDisplayingAmount >= 1 || totalMultiplier > 1; }

  float rollupDuration = 1;  // in seconds, whatever the amount
  Ref<AudioHolder> rollupLoop, rollupTerm;
  Ref<SceneObject> totalRollupParentObject;
  std::vector<Ref<Label>> totalRollupMeters;
  std::vector<Ref<Bucket>> picks;
  std::vector<RollingPickObject> goneFishingBoatPicks;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  // What is counted now: where it ends, and how much of it is new.
  struct Count {
    Ref<Bucket> bucket;
    RollingPickObject* boat = nullptr;
    std::int64_t final = 0;
    std::int64_t amount = 0;
  };
  Count CurrentCount();
  void ShowTotal(std::int64_t value, std::int64_t multiplier, bool keepZeros);

  std::int64_t currentDisplayingAmount = 0;
  std::int64_t totalWin = 0;
  std::int64_t totalMultiplier = 1;
};

class DelayedPowerhitTotalWinValue final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(delayedPickRollup)); }
  Ref<DelayedPickRollup> delayedPickRollup;

 protected:
  void Perform() override;
};

// Writes at once what a boat has brought.
class DelayedSnapBoatAmount final : public Step, public virtual IPickPresentationOrderListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(boatIndex, amountText)); }
  void UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) override { presentingPicks = picks; }

  int boatIndex = 0;
  Ref<Label> amountText;

 protected:
  void Perform() override;

 private:
  std::vector<PresentingPick> presentingPicks;
};

}  // namespace Games::Shared
