#pragma once

#include "ZBRPinataPickValueDisplay.h"
#include "games/core/conditions/SetableCondition.h"

namespace Games::ZmBrll_5R {

// Some coins spin, and the player picks one. The piñata out of which they came counts what is under it.
class ZBRCoinPickController final : public SinglePickController {
 public:
  void Describe(Fields& fields) override;

  void HandleServerData(const INetworkData& data) override;

  Ref<ZBRPinataPickValueDisplay> pickValueDisplay;
  // Both by the coin.
  std::vector<Ref<RollupMeterBase>> rollupMeters;
  std::vector<Ref<SetableCondition>> goldCoinConditions;
  Ref<AudioHolder> pickSelectedAudio;

 protected:
  void OnPickSelected(IPickButton& pick) override;
};

// Lets coins spin for as long as they are offered. They stop as they began, with whole turns.
class ZBRDelayedCoinSpinController final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(coinAnimations, spinClip, resetClip, coinSpinCompleteCondition));
  }

  void StopCoinSpins();
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { allowNextSpin = false; }

  std::vector<Ref<ClipPlayer>> coinAnimations;
  Ref<Clip> spinClip, resetClip;
  Ref<SetableCondition> coinSpinCompleteCondition;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  Routine Spin();

  bool allowNextSpin = false;
};

}  // namespace Games::ZmBrll_5R
