#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/CustomRollup.h"

namespace Games::Shared {

// Gives the dash the game's own sounds for wins that are counted.
class CustomRollupHelper : public Step, public virtual ICleanup {
 public:
  struct Rollup : Integration::CabinetInterface::CustomRollup {
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override { fields(NAMED(customRollups, addOnEnable, addOnStart)); }
  void Cleanup() override { RemoveRollupSounds(); }

  // Both do nothing when it is so already.
  virtual void AddRollupSounds();
  virtual void RemoveRollupSounds();
  bool SoundsAdded() const { return !added.empty(); }

  std::vector<Rollup> customRollups;
  bool addOnEnable = false;  // for as long as it is active
  bool addOnStart = false;

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void OnDestroyed() override { RemoveRollupSounds(); }
  void Perform() override;

 private:
  std::vector<Counted<Integration::CabinetInterface::CustomRollup>> added;  // that the dash has
};

// Chooses between several such sets with each spin, when its first reel stops.
class ConditionalCustomRollupHelper : public Step, public virtual ICleanup {
 public:
  struct ConditionalRollup {
    ConditionObject condition;
    Ref<CustomRollupHelper> rollupHelper;
    void Describe(Fields& fields) { fields(NAMED(condition, rollupHelper)); }
  };

  void Describe(Fields& fields) override;
  void Cleanup() override;

  bool resetAfterRollupComplete = false;  // back to the default
  bool performDisabled = true;            // also while it is not active
  Ref<IReelContainer> reelContainer;
  Ref<CustomRollupHelper> defaultHelper;
  std::vector<ConditionalRollup> rollupHelpers;  // the first that passes counts

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void OnDestroyed() override { Cleanup(); }
  void Perform() override { Finish(); }
  void Rest() override { SetRollupByCondition(); }

 private:
  void ReelStoppedHandler(int);
  void RollupCompleteHandler(bool);
  void SetRollupByCondition();
  void SetRollup(const Ref<CustomRollupHelper>& rollupHelper);

  bool rollupsSetForSpin = false;
};

}  // namespace Games::Shared
