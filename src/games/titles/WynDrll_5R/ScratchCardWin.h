#pragma once

#include "ScratchCardDataForwarder.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

// What a scratch card has won.
namespace Games::WynDrll_5R {

// The kind that wins lights up in the table of prizes, and the others step back.
class DelayedSetWinIcon : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ScratchCardDataForwarder> dataForwarder;
  std::vector<Ref<ClipPlayer>> animationComponents;             // one for each kind
  std::vector<Ref<ClipPlayer>> prizeAmountAnimationComponents;  // likewise
  Ref<Clip> animalWinIn, animalWinStill, animalDimIn, animalDimStill;
  Ref<Clip> prizeValueDim, prizeValueDimStill, prizeValueDimReset;

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void Show(const Ref<Clip>& winner, const Ref<Clip>& other, const Ref<Clip>& otherPrize);
};

// Tells the win; where it was won several times at once, also how that comes to the total.
class ScratchCardSummaryScreen : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ScratchCardDataForwarder> dataForwarder;
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> oneWayAnimationClip, twoWayAnimationClip;
  Ref<Label> oneWayWinAmountText;
  Ref<Label> twoWayWinAmountPreMultipliedText, initiatingWaysText, twoWayWinAmountPostMultipliedText;

 protected:
  Routine DelayForTime() override;

 private:
  const Ref<Clip>& Summary() const {
    return dataForwarder->NumInitiations == 1 ? oneWayAnimationClip : twoWayAnimationClip;
  }
};

// Counts a win: first what one card pays, and then, as another step, how it is multiplied.
class WYDRollupMeter : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ScratchCardDataForwarder> scratchCardDataForwarder;
  Ref<Label> textArea;
  float rollupDuration = 0;
  int rollupType = 0;  // 0 for the one card
  Ref<GenericDataForwarder> dataForwarder;
  std::string dataName = "Win";
  bool removeWaysMultiplication = false;
  Ref<AudioHolder> rollupSound, rollupTerminator;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Routine Rollup(std::int64_t start, std::int64_t end);
  std::int64_t PerInitiation(std::int64_t amount) const;

  bool rollupPlayed = false;
};

}  // namespace Games::WynDrll_5R
