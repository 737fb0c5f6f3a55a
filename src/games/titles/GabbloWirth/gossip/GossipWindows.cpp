/*
 * Shows the multiplier and the total of the bonus in windows and animates the amounts. The total
 * has two faces, a plain credit and a multiplied one, which share the background and the credit
 * labels. During the calls it rolls up and stays open; in the summary it counts or cheers, hides
 * itself and raises SummaryComplete. A slam stops whatever routine is running, and the summary's
 * slam raises the event in its place, so whoever waits is still told.
 */
#include "GossipWindows.h"

#include "../ClipParts.h"
#include "foundation/formats/CoinUtils.h"

namespace Games::GabbloWirth {

using Integration::CoinUtils;

static const Registered<MultiplierSummaryCountDelays> registeredMultiplierSummaryCountDelays;
static const Registered<MultiplierWindowController> registeredMultiplierWindowController;
static const Registered<TotalBonusTextController> registeredTotalBonusTextController;

void MultiplierSummaryCountDelays::RunDelay(int multiplierIndex) {
  // A multiple without a sound of its own is passed over, so the summary may count further than
  // the list is long.
  if (multiplierIndex < 0 || multiplierIndex >= static_cast<int>(multiplierSummaryCountDelays.size())) return;
  multiplierSummaryCountDelays[static_cast<size_t>(multiplierIndex)]->PerformDelayAction({});
}

// The multiplier

void MultiplierWindowController::Describe(Fields& fields) {
  fields(NAMED(multiplierWindowRoot, multiplierText));
  fields("onShowMultiplierMono", onShowMultiplier);
}

float MultiplierWindowController::ShowMultiplierWindow(int multiplier) {
  Switch(multiplierWindowRoot, true);
  Write(multiplierText, Format("{0}X!", multiplier));
  onShowMultiplier->PerformDelayAction({});
  // Nothing here waits or closes the window. The caller lets this time pass and then hides it.
  return MULTIPLIER_WINDOW_DISPLAY_DURATION;
}

void MultiplierWindowController::HideMultiplierWindow() { Switch(multiplierWindowRoot, false); }

// The total

void TotalBonusTextController::Describe(Fields& fields) {
  fields(NAMED(thresholdValues, background, totalBonusTextRoot, soloCreditRoot, multipliedCreditRoot, creditValues,
               multiplyInfo, creditValueAnimation, creditValueFlashAnimation, multipliedCreditAnimation,
               multipliedFlashAnimation, rollupColorSnapClip, colorCycleClip, summaryFlashClip,
               multiplierSummaryCountDelays));
  fields("onSlamMono, onRollupStartedMono, onRollupFinishedMono", onSlam, onRollupStarted, onRollupFinished);
}

void TotalBonusTextController::ShowWindow(const Ref<SceneObject>& creditRoot) {
  Switch(background, true);
  Switch(totalBonusTextRoot, true);
  // The root that was passed in goes on and the other goes off, so the two faces do not stand over
  // each other.
  Switch(soloCreditRoot, creditRoot == soloCreditRoot);
  Switch(multipliedCreditRoot, creditRoot == multipliedCreditRoot);
}

void TotalBonusTextController::HideTotalBonusWindow() {
  for (const auto& part : {background, totalBonusTextRoot, soloCreditRoot, multipliedCreditRoot}) Switch(part, false);
}

void TotalBonusTextController::WriteCredits(std::int64_t credits) {
  Write(creditValues, CoinUtils::ConvertNumberToCoinString(credits));
}

float TotalBonusTextController::ShowAndRollupCredits(std::int64_t startingCredits, std::int64_t endingCredits) {
  // The time depends on the gain, not on the new total: from 100 to 350 it is looked up for 250.
  // If that gives 2 seconds, the caller is told 3, with the hold. Without a table the amount
  // changes in no time, and only the hold is left.
  const float duration = thresholdValues ? thresholdValues->FindRollupDuration(endingCredits - startingCredits) : 0;
  StartRoutine(RollUp(startingCredits, endingCredits, duration));
  return duration + HOLD_TIME_AFTER_ROLLUP;
}

Routine TotalBonusTextController::RollUp(std::int64_t startingCredits, std::int64_t endingCredits, float duration) {
  onRollupStarted->PerformDelayAction({});
  ShowWindow(soloCreditRoot);
  // Written before the count begins, so that no older amount is seen.
  WriteCredits(startingCredits);
  AnimationExtensions::SampleAnimationWithoutPlaying(creditValueFlashAnimation, summaryFlashClip, 0);
  PlayFromStart(creditValueAnimation, rollupColorSnapClip);
  for (const auto& label : creditValues) {
    // Each label counts in a routine of its own, side by side, while this one waits out the same
    // duration to signal the end.
    if (label) StartRoutine(CoinUtils::IterateCoinChange(*label, startingCredits, endingCredits, duration));
  }
  co_await Seconds(duration);
  onRollupFinished->PerformDelayAction({});
}

void TotalBonusTextController::PresentSoloCreditSummary(std::int64_t credits) {
  ShowWindow(soloCreditRoot);
  WriteCredits(credits);
  StartRoutine(SoloCreditSummary());
}

Routine TotalBonusTextController::SoloCreditSummary() {
  co_await Cheer(creditValueAnimation, creditValueFlashAnimation);
  // Hidden before the event, so that listeners find the window already closed.
  HideTotalBonusWindow();
  InvokeSummaryComplete();
}

void TotalBonusTextController::PresentMultiplierSummary(std::int64_t finalCredits, int multiplier) {
  ShowWindow(multipliedCreditRoot);
  // Takes the multiplier back out of the win: 1200 at 3 gives a base of 400, counted as 400, 800,
  // 1200. The count ends on the full win only if it divides evenly. A multiplier of 0 would divide
  // by zero, so the base is 0 then, and the loop is skipped.
  StartRoutine(MultiplierSummary(multiplier == 0 ? 0 : finalCredits / multiplier, multiplier));
}

Routine TotalBonusTextController::MultiplierSummary(std::int64_t baseCredits, int multiplier) {
  AnimationExtensions::SampleAnimationWithoutPlaying(multipliedCreditAnimation, colorCycleClip, 0);
  AnimationExtensions::SampleAnimationWithoutPlaying(multipliedFlashAnimation, summaryFlashClip, 0);
  for (int times = 1; times <= multiplier; ++times) {
    Write(multiplyInfo, Format("{0:n0} X {1} =", baseCredits, times));
    WriteCredits(baseCredits * times);
    // The multiples count from 1, the sounds from 0.
    if (multiplierSummaryCountDelays) multiplierSummaryCountDelays->RunDelay(times - 1);
    co_await Seconds(MULTIPLIER_DISPLAY_TIME);
  }
  co_await Cheer(multipliedCreditAnimation, multipliedFlashAnimation);
  HideTotalBonusWindow();
  InvokeSummaryComplete();
}

// The players are taken by value, so the routine holds its own references while it is suspended.
// The flash is set to its first frame at the outset, to keep it still while the colours run.
Routine TotalBonusTextController::Cheer(Ref<ClipPlayer> colors, Ref<ClipPlayer> flash) {
  AnimationExtensions::SampleAnimationWithoutPlaying(flash, summaryFlashClip, 0);
  const float colorsRun = PlayFromStart(colors, colorCycleClip);
  co_await Seconds(colorsRun);
  // Stopped before going back to the first frame, so that a clip still playing cannot move the
  // colours on again.
  StopClips(colors);
  AnimationExtensions::SampleAnimationWithoutPlaying(colors, colorCycleClip, 0);
  const float flashes = PlayFromStart(flash, summaryFlashClip);
  co_await Seconds(flashes);
}

void TotalBonusTextController::SlamAwardPresentation(bool lastCall) {
  StopRoutines();
  onSlam->PerformDelayAction({});
  // After the last call the total stays in sight.
  if (!lastCall) HideTotalBonusWindow();
}

void TotalBonusTextController::SlamSummaryPresentation() {
  SlamAwardPresentation(false);
  // The stopped routine can no longer raise this. A listener that does not want it must be removed
  // beforehand, as DelayedPresentSummary does.
  InvokeSummaryComplete();
}

}  // namespace Games::GabbloWirth
