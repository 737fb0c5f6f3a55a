#pragma once

#include "MeterBase.h"
#include "games/core/media/GameLayerAudio.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// A meter that counts up to its new value. As a step it lets a flow wait for that:
//
//   bonusMeter->ChangeValue(coins);
//   bonusMeter->PerformDelayAction({this, &PickBonus::WinShown});
//
// A value that is not higher is shown at once.
class RollupMeterBase : public MeterBase, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  // The meter stays as it is until it rolls.
  void ChangeValue(std::int64_t value) override;
  // Both return how many seconds it takes.
  virtual float RollupToChangedValue();
  virtual float RollupToChangedValue(float rollupDuration);

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  // Shows the new value at once.
  void InterruptReset(bool callDelayFinished) override;

  // The value as a text. Values in short may keep a zero behind the point: 2.0M
  virtual std::string GetFormattedText(std::int64_t value, bool keepZeros) const;
  bool RollingUp() const { return rollingUp; }

  Event<std::int64_t> ValueRollupUpdated;  // each value that is shown on the way

  float rollupTime = 0;              // in seconds
  bool useIncrementTime = false;     // so long for each coin, not for all
  Ref<AudioClip> valueChangedSound;  // ticks with each new value
  bool useNumberAbbreviation = false;
  bool keepZerosDuringRollup = false;  // else the text would jump

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void AfterGameLoaded();
  virtual void ValueChanged(std::int64_t newMeterValue) { SetCurrentDisplayValue(newMeterValue); }
  virtual Routine Rollup(float rollupDuration);
  virtual void InvokeDelayFinished(bool callDelayFinished);
  void FireValueRollupUpdated(std::int64_t value) const { ValueRollupUpdated(value); }
  std::int64_t DeltaRollup() const { return displayEndValue - displayStartValue; }

  // Shows a value on the way, with its tick, unless it is shown already.
  void ShowNext(std::int64_t value);

  std::int64_t displayStartValue = 0;
  std::int64_t displayEndValue = 0;
  bool rollingUp = false;

 private:
  DelayCallback DelayFinished;
  int valueChangedSoundId = -1;  // while it is loaded
  int valueChangedSoundPlayback = -1;
};

// Counts in steps of one size: 5 free games, 10, 15. Without a time it makes one step each time that it is performed.
class IncrementalRollupMeterBase : public RollupMeterBase {
 public:
  void ChangeValue(std::int64_t value) override;
  void InterruptReset(bool callDelayFinished) override;

 protected:
  virtual int IncrementAmount() const = 0;
  virtual void IncrementMeterValue();
  Routine Rollup(float rollupDuration) override;

 private:
  int incrementCount = 0;  // since the last change
  bool rollupStarted = false;
  bool rollupFinished = false;
};

}  // namespace Games::Shared
