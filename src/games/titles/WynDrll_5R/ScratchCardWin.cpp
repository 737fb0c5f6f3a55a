/*
 * Presents the result of a scratch card through three steps: the prize table, the summary and a
 * counting meter. They take the winning kind, the total and the number of initiations from
 * ScratchCardDataForwarder, so its data must have arrived before they run. The total already
 * includes all initiations; the amount for one is found by whole-number division.
 */
#include "ScratchCardWin.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::WynDrll_5R {

static const Registered<DelayedSetWinIcon> registeredDelayedSetWinIcon;
static const Registered<ScratchCardSummaryScreen> registeredScratchCardSummaryScreen;
static const Registered<WYDRollupMeter> registeredWYDRollupMeter;

static void Write(const Ref<Label>& text, std::int64_t number) {
  if (text) text->text = FormatNumber(number, "n0");
}

// The table of prizes

void DelayedSetWinIcon::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, animationComponents, prizeAmountAnimationComponents, animalWinIn, animalWinStill,
               animalDimIn, animalDimStill, prizeValueDim, prizeValueDimStill, prizeValueDimReset));
}

void DelayedSetWinIcon::Show(const Ref<Clip>& winner, const Ref<Clip>& other, const Ref<Clip>& otherPrize) {
  // The index is the kind itself, so both lists must be in the order of the server's kinds. The
  // prize list may be shorter.
  for (int type = 0; type < int(animationComponents.size()); ++type) {
    const bool wins = type == dataForwarder->WinType;
    AnimationExtensions::PlayFromStart(animationComponents[type], wins ? winner : other);
    if (type >= int(prizeAmountAnimationComponents.size())) continue;
    // The winner's prize is put back to its undimmed state, in case an earlier showing had dimmed
    // it.
    AnimationExtensions::PlayFromStart(prizeAmountAnimationComponents[type], wins ? prizeValueDimReset : otherPrize);
  }
}

Routine DelayedSetWinIcon::DelayForTime() {
  Show(animalWinIn, animalDimIn, prizeValueDim);
  // The step lasts as long as the dimming clip, whatever the length of the winner's.
  co_await Seconds(animalDimIn ? animalDimIn->length : 0);
}

// Replaces the moving clips with the still ones, for the same winner.
void DelayedSetWinIcon::Rest() {
  TimedStep::Rest();
  Show(animalWinStill, animalDimStill, prizeValueDimStill);
}

void DelayedSetWinIcon::Cleanup() {
  for (const auto& prize : prizeAmountAnimationComponents)
    AnimationExtensions::PlayFromStart(prize, prizeValueDimReset);
}

// The summary

void ScratchCardSummaryScreen::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, animationComponent, oneWayAnimationClip, twoWayAnimationClip, oneWayWinAmountText,
               twoWayWinAmountPreMultipliedText, initiatingWaysText, twoWayWinAmountPostMultipliedText));
}

Routine ScratchCardSummaryScreen::DelayForTime() {
  const std::int64_t win = dataForwarder->TotalPickBonusWin;
  const int ways = dataForwarder->NumInitiations;
  if (ways == 1) {
    Write(oneWayWinAmountText, win);
  } else {
    // A total of 3000 from 3 initiations is written as 1000, 3 and 3000. Zero initiations would
    // divide by zero, so 0 is written instead.
    Write(twoWayWinAmountPreMultipliedText, ways ? win / ways : 0);
    Write(initiatingWaysText, ways);
    Write(twoWayWinAmountPostMultipliedText, win);
  }
  AnimationExtensions::PlayFromStart(animationComponent, Summary());
  co_await Seconds(Summary() ? Summary()->length : 0);
}

void ScratchCardSummaryScreen::Cleanup() {
  AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, Summary());
}

// The meter

void WYDRollupMeter::Describe(Fields& fields) {
  fields(NAMED(scratchCardDataForwarder, textArea, rollupDuration, rollupType, dataForwarder, dataName,
               removeWaysMultiplication, rollupSound, rollupTerminator));
}

std::int64_t WYDRollupMeter::PerInitiation(std::int64_t amount) const {
  const int ways = scratchCardDataForwarder->NumInitiations;
  return ways ? amount / ways : 0;
}

void WYDRollupMeter::Perform() {
  // Cleared before the early return, so that a skipped count doesn't set off the terminator in
  // Rest.
  rollupPlayed = false;
  const auto value = dataForwarder->LastData().FetchData<std::int64_t>(dataName);
  const int ways = scratchCardDataForwarder->NumInitiations;
  // With one initiation there is nothing to multiply, so the second count is left out. Finish is
  // still called, or the step would not end.
  if (!value || (rollupType != 0 && ways == 1)) return Finish();
  // Ends a count still under way, which would otherwise write to the same label.
  StopRoutines();
  if (rollupType == 0) {
    // For a win of 3000 and 3 initiations this counts from 0 to 1000, and the other type from 1000
    // to 3000.
    StartRoutine(Rollup(0, ways > 1 ? *value / ways : *value));
  } else {
    StartRoutine(Rollup(PerInitiation(*value), *value));
  }
}

Routine WYDRollupMeter::Rollup(std::int64_t start, std::int64_t end) {
  if (rollupDuration > 0 && rollupSound) {
    rollupSound->Play();
    rollupPlayed = true;
  }
  // Going from 100 to 300 in 2 s, the label shows 200 after 1 s. A duration of zero skips the loop
  // and with it the division.
  for (float time = 0; time < rollupDuration; time += Clock::FrameTime()) {
    const auto added = std::int64_t(float(end - start) * time / rollupDuration);
    Write(textArea, start + (removeWaysMultiplication ? PerInitiation(added) : added));
    co_await NextFrame();
  }
  // The loop ends short of the goal and calculates in float, so the last number is written from
  // the exact integer.
  Write(textArea, removeWaysMultiplication ? PerInitiation(end) : end);
  Finish();
}

void WYDRollupMeter::Rest() {
  if (rollupSound) rollupSound->Stop(true);
  // The flag is taken here, so the terminator sounds once for a count that had its sound, even if
  // Rest is called again.
  if (std::exchange(rollupPlayed, false) && rollupTerminator) rollupTerminator->Play();
}

void WYDRollupMeter::Cleanup() {
  if (textArea) textArea->text.clear();
}

}  // namespace Games::WynDrll_5R
