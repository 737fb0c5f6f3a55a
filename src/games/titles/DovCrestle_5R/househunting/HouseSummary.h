#pragma once

#include "HouseReveal.h"

namespace Games::DovCrestle_5R {

// The bill of the house hunt: what stands above the reels goes over to the total, one meter after another.
class HHSummaryScreenRollupDelay : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(timeBetweenTicks, meters, summaryValue)); }

  // The longer the number, the smaller it is.
  void UpdateTextSize(int totalLength) const;

  float timeBetweenTicks = 0.05f;
  std::vector<Ref<HHDelayedUpdatePickedMeter>> meters;
  Ref<Label> summaryValue;

 protected:
  void Perform() override;
  void Rest() override;
  Routine DelayForTime() override { return SummaryRollupSequence(); }

 private:
  Routine SummaryRollupSequence();
  void Show(std::int64_t total) const;
};

// Messages that take turns until somebody interrupts them. Nobody waits for them.
class HHCycleBonusMessaging : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(messagesToCycle, cycleDelayTime)); }

  void InterruptReset(bool callDelayFinished) override;

  std::vector<Ref<SceneObject>> messagesToCycle;
  float cycleDelayTime = 2;

 protected:
  void Perform() override;

 private:
  Routine CycleMessages();
  void ShowMessage(int message) const;
};

}  // namespace Games::DovCrestle_5R
