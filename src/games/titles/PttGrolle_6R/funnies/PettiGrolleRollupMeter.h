#pragma once

#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/steps/ICleanup.h"

namespace Games::PttGrolle_6R {

using namespace Games::Shared;

// What a comic strip of the newspaper is worth. Coins count up; what multiplies them is counted out loud, 1x, 2x, 3x.
class PettiGrolleRollupMeter final : public TextRollupMeter, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void SetValue(std::int64_t value) override;
  void SetData(bool multiplier, std::int64_t value);
  void SetPickOrder(int order) { pickOrder = order; }
  // False when the player has picked it, and there is nothing to show.
  bool ShowDim();
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  Ref<IPickButton> pickButton;
  std::vector<Ref<Label>> multiplierText;  // by when it has been picked
  Ref<Label> dimValue, dimMultiplier;
  std::vector<Ref<AudioHolder>> multiplierIncrementAudio;  // one for each time
  bool isMultiplier = false;

 protected:
  Routine Rollup(float rollupDuration) override;

 private:
  void EnableTextAreas();
  void SetMultiplierText(std::int64_t value) const;
  void IncrementLoaded(AudioHolder&) { ++loadedMultiplierAudio; }

  size_t loadedMultiplierAudio = 0;
  int pickOrder = 0;
};

}  // namespace Games::PttGrolle_6R
