#include "RollupMeterSequentialSoundController.h"

namespace Games::Shared {

static const Registered<RollupMeterSequentialSoundController> registeredRollupMeterSequentialSoundController;

void RollupMeterSequentialSoundController::Describe(Fields& fields) {
  fields("RollupMeter", rollupMeter);
  fields("RollupStepSounds", rollupStepSounds);
}

void RollupMeterSequentialSoundController::OnCreated() {
  if (!rollupMeter) return;
  rollupMeter->ValueRollupUpdated.Add(this, &RollupMeterSequentialSoundController::ValueRollupUpdatedHandler);
}

void RollupMeterSequentialSoundController::ValueRollupUpdatedHandler(std::int64_t) {
  const size_t step = rollupStep++;
  if (rollupStepSounds.empty()) return;
  if (const auto sound = rollupStepSounds[std::min(step, rollupStepSounds.size() - 1)]) sound->Play();
}

}  // namespace Games::Shared
