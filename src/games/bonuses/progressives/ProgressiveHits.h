#pragma once

#include "games/core/conditions/IConditional.h"
#include "games/core/reels/IReelContainer.h"
#include "integration/progressives/IProgressiveManager.h"

namespace Games::Shared {

using namespace Integration::ProgressiveInterface;

// Collects the jackpots that the player wins with a spin.
class ProgressiveHitData : public Component {
 public:
  void Describe(Fields& fields) override;

  const std::vector<IProgressiveHit>& CurrentHits() const { return currentHits; }

  bool clearOnSpinStart = true;
  Ref<IReelContainer> reelContainer;  // whose start counts; that of the dash, when there is none

 protected:
  void OnStarted() override;

 private:
  void ProgressiveHitHandler(const IProgressiveHit& hit);
  void StartSpinEvent() { currentHits.clear(); }
  void BeginSpin();

  std::vector<IProgressiveHit> currentHits;
  bool spinHasBegun = false;  // of the reels
};

// Whether one of them was won: a flow then celebrates it. The answer holds for the moment of the question, and nobody
// is told when it changes.
class ProgressiveHitCondition : public Component, public virtual IConditional {
 public:
  struct ProgressiveHit {
    ProgressiveTriggerType triggerType = ProgressiveTriggerType::GameTriggered;
    std::string name;
    ProgressiveRollupType rollupType = ProgressiveRollupType::Unknown;

    void Describe(Fields& fields) { fields(NAMED(triggerType, name, rollupType)); }
    bool Matches(const IProgressiveHit& hit) const {
      return triggerType == hit.TriggerType && name == hit.Name && rollupType == hit.RollupType;
    }
  };

  void Describe(Fields& fields) override;

  bool Passes() const override;

  Ref<ProgressiveHitData> progressiveHitData;
  bool anyHitPasses = false;
  std::vector<ProgressiveHit> hitsToCheck;

 protected:
  virtual bool ProgressiveHitMatch(const IProgressiveHit& hit) const;
};

}  // namespace Games::Shared
