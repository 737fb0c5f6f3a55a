#pragma once

#include "RollupMeterBase.h"
#include "games/core/media/AudioHolder.h"

namespace Games::Shared {

// Lets each new value of a meter sound a little higher than the last: the first sound, the second, and so on. The last
// one stays.
class RollupMeterSequentialSoundController : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<RollupMeterBase> rollupMeter;
  std::vector<Ref<AudioHolder>> rollupStepSounds;

 protected:
  void OnCreated() override;
  void OnDisabled() override { rollupStep = 0; }

 private:
  void ValueRollupUpdatedHandler(std::int64_t);

  size_t rollupStep = 0;
};

}  // namespace Games::Shared
