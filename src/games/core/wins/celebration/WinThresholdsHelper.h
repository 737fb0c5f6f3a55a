#pragma once

#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/data/wins/ThresholdType.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/WinThresholds.h"

namespace Games::Shared {

// Tells the cabinet from how many bets on a win is great in this game. As a step it does so when the step is performed.
class WinThresholdsHelper : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winThresholds, addOnEnable, addOnStart)); }
  void Cleanup() override { RemoveWinThresholds(); }

  std::vector<Ref<Integration::CabinetInterface::WinThresholds>> winThresholds;
  bool addOnEnable = false;  // and takes them back when it is switched off
  bool addOnStart = false;

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void OnDestroyed() override { RemoveWinThresholds(); }
  void Perform() override;

  virtual void AddWinThresholds();
  virtual void RemoveWinThresholds();
};

// How long a win of some size is counted.
class ThresholdValues : public Component {
 public:
  struct ThresholdInspectorValues {
    float multiplier = 0;
    float rollupDuration = 0;  // seconds
    void Describe(Fields& fields) { fields(NAMED(multiplier, rollupDuration)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(betInfoForwarder, thresholdType, thresholdValues)); }

  // That of the highest threshold that the win reaches, and 0 for one that reaches none.
  virtual float FindRollupDuration(std::int64_t awardAmount) const;

  Ref<IBetInfoForwarder> betInfoForwarder;
  Shared::ThresholdType thresholdType = ThresholdType::TotalWin;
  std::vector<ThresholdInspectorValues> thresholdValues;

 protected:
  void OnCreated() override;
  virtual void BetInfoForwarder_ForwardBetInfo(const IBetInfo& betInfo);

 private:
  std::int64_t totalWager = 0;
  std::int64_t creditsBetPerLine = 0;
};

}  // namespace Games::Shared
