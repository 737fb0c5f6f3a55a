#pragma once

#include "games/bonuses/picks/buckets/BobberBonusData.h"
#include "games/bonuses/picks/buckets/Bucket.h"
#include "games/bonuses/picks/buckets/ShrimpPiles.h"
#include "games/core/steps/Step.h"

// Buckets of the second evening: coins, and maybe a trophy.
namespace Games::GmbRll_2_5R_1024W {

using namespace Shared;

class Gimbo2Bucket final : public Bucket {
 public:
  // Numbers are parts of their plates, and come and go with those.
  void Cleanup(bool clearData) override;
  void ShowShrimpContents() override;
};

// Behind the last coins the trophy stands on the table.
class Gimbo2PileController final : public ShrimpPileController {
 public:
  void Describe(Fields& fields) override;
  void UpdatePresentingPick(int index) override;

  Ref<BobberBonusPickDataHolder> pickDataHolder;
};

// The table is wiped.
class Gimbo2CleanupAllPiles final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(shrimpPiles)); }

  std::vector<Ref<ShrimpPile>> shrimpPiles;

 protected:
  void Perform() override;
};

// Each thing that the player can pick has a step of its own.
class LouisianaSBIndexPickedDelayElement final : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(indexedDelays, pickDataHolder)); }

  void PerformDelayAction(const DelayCallback& finished) override { Chosen()->PerformDelayAction(finished); }
  void InterruptReset(bool callDelayFinished) override { Chosen()->InterruptReset(callDelayFinished); }

  std::vector<DelayObject> indexedDelays;
  Ref<PickDataHolder> pickDataHolder;

 private:
  // Of the last pick. Over at once without any.
  DelayObject Chosen() const;
};

}  // namespace Games::GmbRll_2_5R_1024W
