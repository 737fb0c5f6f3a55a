#pragma once

#include "games/bonuses/picks/buckets/DelayedPickRollup.h"
#include "games/bonuses/picks/cycles/PickConditions.h"

// What the flows of the kitchen branch on.
namespace Games::GimboRella {

using namespace Shared;

// How many boats are still at the pier.
class BoatsRemainingCondition final : public PicksMadeCondition {
 public:
  void Describe(Fields& fields) override {
    PicksMadeCondition::Describe(fields);
    fields(NAMED(numberOfBoats));
  }

  int numberOfBoats = 5;

 protected:
  void UpdatePasses(int picksMade) override { PicksMadeCondition::UpdatePasses(numberOfBoats - picksMade); }
};

// A certain bucket is tossed out right now, or the last thing of the round.
class PickBucketPresentingConditional final : public ConditionalBase, public PresentingPickListener {
 public:
  enum class BucketCondition { Index, Last };

  void Describe(Fields& fields) override { fields(NAMED(bucketIndex, bucketCondition)); }
  void UpdatePresentingPick(int index) override;

  int bucketIndex = 0;
  BucketCondition bucketCondition = BucketCondition::Index;
};

// Tulisse sits in the boat with which the player has ended.
class TulisseBoatCondition final : public ConditionalBase,
                                   public virtual IPicksRemainingListener,
                                   public virtual IPickedIndicesListener,
                                   public virtual IAllPickDataUpdatedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(boatIndex)); }
  void UpdatePicksRemaining(int picksRemaining) override { allPicksMade = picksRemaining == 0; }
  void UpdatedPickedIndices(const std::vector<int>& picked) override {
    boatIsLastPick = !picked.empty() && picked.back() == boatIndex;
  }
  void AllPickdataUpdated() override { SetPasses(allPicksMade && boatIsLastPick); }

  int boatIndex = 0;

 private:
  bool allPicksMade = false;
  bool boatIsLastPick = false;
};

// There is something to be played in the bucket that is tossed out.
class SubBonusPickPresentingConditional final : public ConditionalBase,
                                                public PresentingPickListener,
                                                public virtual IPowerHitPresentingPickIndexListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonus)); }
  void UpdatePresentingPick(int index) override;
  void UpdatePowerHitPresentationIndex(int, bool, std::optional<BucketSubBonus> subBonus) override {
    SetPasses(subBonus == bonus);
  }

  BucketSubBonus bonus = BucketSubBonus::ShrimpShack;
};

// The total has something to say.
class ValidCreditsDisplay final : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickRollup)); }
  bool Passes() const override { return pickRollup && pickRollup->ValidCreditsDisplay(); }

  Ref<DelayedPickRollup> pickRollup;
};

// A pick has brought just that.
class PickWinAmountCondition final : public ConditionalBase, public virtual ITotalPickWinDataListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickAmount)); }
  void UpdateTotalPickWin(std::int64_t win) override { SetPasses(win == pickAmount); }

  std::int64_t pickAmount = 0;
};

}  // namespace Games::GimboRella
