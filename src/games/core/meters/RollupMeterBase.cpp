#include "RollupMeterBase.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

using Integration::NumberAbbreviationUtility;

void RollupMeterBase::Describe(Fields& fields) {
  MeterBase::Describe(fields);
  fields(NAMED(rollupTime, useIncrementTime, valueChangedSound, useNumberAbbreviation, keepZerosDuringRollup));
}

std::string RollupMeterBase::GetFormattedText(std::int64_t value, bool keepZeros) const {
  if (!useNumberAbbreviation) return Write(value);
  return NumberAbbreviationUtility::GetAbbreviatedNumber(value, 4, true, "0.#", false, keepZeros);
}

// The sound of a value that changes

void RollupMeterBase::OnEnabled() {
  MeterBase::OnEnabled();
  GameLoadUtility::RunAfterGameLoaded({this, &RollupMeterBase::AfterGameLoaded});
}

void RollupMeterBase::AfterGameLoaded() {
  if (!Running() || !valueChangedSound || valueChangedSoundId != -1) return;
  valueChangedSoundId = GameLayerAudio::Grouping().LoadAudioClip(valueChangedSound);
}

void RollupMeterBase::OnDisabled() {
  rollingUp = false;
  const int sound = std::exchange(valueChangedSoundId, -1);
  if (sound == -1) return;
  GameLayerAudio::Grouping().StopPlayback(sound, std::exchange(valueChangedSoundPlayback, -1));
  GameLayerAudio::Grouping().UnloadAudioClip(sound);
}

// Rolling

void RollupMeterBase::ChangeValue(std::int64_t value) {
  StopRoutines();
  rollingUp = false;
  displayStartValue = CurrentDisplayValue();
  displayEndValue = value;
}

float RollupMeterBase::RollupToChangedValue() {
  return RollupToChangedValue(useIncrementTime ? rollupTime * static_cast<float>(DeltaRollup()) : rollupTime);
}

float RollupMeterBase::RollupToChangedValue(float rollupDuration) {
  if (!Running()) return 0;
  StartRoutine(Rollup(rollupDuration));
  return rollupDuration;
}

// One that cannot be seen has nothing to show on the way.
void RollupMeterBase::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  if (Running()) {
    RollupToChangedValue();
  } else {
    InterruptReset(true);
  }
}

// The last value may lie above the end, which is then shown in the same frame.
Routine RollupMeterBase::Rollup(float rollupDuration) {
  if (CurrentDisplayValue() != displayStartValue) ValueChanged(displayStartValue);
  if (DeltaRollup() > 0) {
    rollingUp = true;
    for (float elapsed = 0; elapsed < rollupDuration;) {
      co_await NextFrame();
      elapsed += Clock::FrameTime();
      const float way = elapsed * static_cast<float>(DeltaRollup()) / rollupDuration;
      ShowNext(displayStartValue + static_cast<std::int64_t>(way));
    }
  }
  InterruptReset(true);
}

void RollupMeterBase::ShowNext(std::int64_t value) {
  if (value == CurrentDisplayValue()) return;
  ValueChanged(value);
  FireValueRollupUpdated(value);
  if (valueChangedSoundId != -1) valueChangedSoundPlayback = GameLayerAudio::Grouping().PlayClip(valueChangedSoundId);
}

void RollupMeterBase::InterruptReset(bool callDelayFinished) {
  rollingUp = false;
  StopRoutines();
  SetValue(displayEndValue);
  InvokeDelayFinished(callDelayFinished);
}

void RollupMeterBase::InvokeDelayFinished(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

// In steps

void IncrementalRollupMeterBase::ChangeValue(std::int64_t value) {
  incrementCount = 0;
  RollupMeterBase::ChangeValue(value);
}

void IncrementalRollupMeterBase::IncrementMeterValue() {
  const std::int64_t value = displayStartValue + std::int64_t{++incrementCount} * IncrementAmount();
  ValueChanged(std::min(value, displayEndValue));
}

Routine IncrementalRollupMeterBase::Rollup(float rollupDuration) {
  rollupStarted = true;
  if (IncrementAmount() < 1) {
    ValueChanged(displayEndValue);
  } else if (rollupDuration <= 0) {
    IncrementMeterValue();
  } else if (DeltaRollup() <= IncrementAmount()) {
    co_await Seconds(rollupDuration);
    ValueChanged(displayEndValue);
  } else {
    const std::int64_t steps = (DeltaRollup() + IncrementAmount() - 1) / IncrementAmount();
    while (incrementCount < steps) {
      IncrementMeterValue();
      co_await Seconds(rollupDuration / static_cast<float>(steps));
    }
  }
  rollupFinished = true;
  InterruptReset(true);
}

// A step that is cut short before it has begun still counts.
void IncrementalRollupMeterBase::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  const bool wasStarted = std::exchange(rollupStarted, false);
  if (!std::exchange(rollupFinished, false)) {
    if (IncrementAmount() < 1 || rollupTime > 0) {
      ValueChanged(displayEndValue);
    } else if (!wasStarted) {
      IncrementMeterValue();
    }
  }
  InvokeDelayFinished(callDelayFinished);
}

}  // namespace Games::Shared
