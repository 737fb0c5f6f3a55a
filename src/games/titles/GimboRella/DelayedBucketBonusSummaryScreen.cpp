/*
 * Shows the total win of the buckets, counting it up when a multiplier above 1 applies. Received
 * data sets the multiplier and the total; PerformDelayAction then starts CountUp or goes straight
 * to the end. Both ways, and an interruption from outside, lead through InterruptReset, which
 * writes the final figures and deals with the waiting callbacks.
 */
#include "DelayedBucketBonusSummaryScreen.h"

#include "games/bonuses/picks/buckets/Bucket.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::GimboRella {

static const Registered<DelayedBucketBonusSummaryScreen> registeredDelayedBucketBonusSummaryScreen;

void DelayedBucketBonusSummaryScreen::Describe(Fields& fields) {
  GenericDataForwarderBase::Describe(fields);
  fields(NAMED(defaultSummaryScreenObject, multiplierSummaryScreenObject, defaultTotalText, multiplierTotalText,
               preMultipliedWinText, multiplierText, timeBeforeIncrementBegin, timeBetweenMultIncrement,
               onMultiplierTextUpdated, multiplierDataPath, totalBonusWinPath));
}

std::vector<DataPiece>& DelayedBucketBonusSummaryScreen::DataPieces() {
  using enum Integration::DataType;
  // Built on first use and not in the constructor, so that paths set through Describe are taken
  // in. A path changed after that first call has no effect.
  if (dataPieces.empty()) {
    dataPieces = {{.name = MULTIPLIER_NAME,
                   .paths = {multiplierDataPath},
                   .type = Int,
                   .required = true,
                   .maintainOldData = true},
                  {.name = BONUS_WIN_NAME,
                   .paths = {"Winnings\\Total", totalBonusWinPath},  // the latter where there are both
                   .type = Int,
                   .use64Bit = true,
                   .required = true,
                   .maintainOldData = true}};
  }
  return dataPieces;
}

void DelayedBucketBonusSummaryScreen::InvokeDataReceived(const ForwarderData& received) {
  // A missing multiplier counts as 1, which selects the plain screen, and a missing win as 0.
  bonusMultiplier = received.FetchData<std::int32_t>(MULTIPLIER_NAME).value_or(1);
  totalBonusWin = received.FetchData<std::int64_t>(BONUS_WIN_NAME).value_or(0);
  GenericDataForwarderBase::InvokeDataReceived(received);
}

void DelayedBucketBonusSummaryScreen::Show(std::int64_t multiplier, std::int64_t win) {
  const auto write = [](const Ref<Label>& label, const std::string& text) {
    if (label) label->text = text;
  };
  // The screen depends on the full multiplier, not on the one being counted, so the multiplier
  // screen already stands while the text says 1x.
  if (defaultSummaryScreenObject) defaultSummaryScreenObject->SetActive(bonusMultiplier <= 1);
  if (multiplierSummaryScreenObject) multiplierSummaryScreenObject->SetActive(bonusMultiplier > 1);
  write(defaultTotalText, BucketAmount(win));
  write(multiplierTotalText, BucketAmount(win));
  write(preMultipliedWinText, BucketAmount(PreMultipliedWin()));
  write(multiplierText, std::to_string(multiplier) + "x");
}

void DelayedBucketBonusSummaryScreen::PlayUpdate(int multiplier) {
  // Multipliers start at 1 and the list at 0. With two entries, 3x still changes the text but
  // plays nothing.
  if (multiplier > std::ssize(onMultiplierTextUpdated)) return;
  currentTextUpdate = onMultiplierTextUpdated[multiplier - 1];
  currentTextUpdate->PerformDelayAction({});
}

void DelayedBucketBonusSummaryScreen::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  StopRoutines();
  // If the routine cannot start, the final total is shown at once, so the callers are not left
  // waiting.
  if (bonusMultiplier <= 1 || !StartRoutine(CountUp())) InterruptReset(true);
}

Routine DelayedBucketBonusSummaryScreen::CountUp() {
  for (int multiplier = 1; multiplier <= bonusMultiplier; ++multiplier) {
    // A win of 1000 at 3x counts 333, 666, 999, because the division drops the remainder.
    // InterruptReset then writes the exact 1000.
    Show(multiplier, PreMultipliedWin() * multiplier);
    PlayUpdate(multiplier);
    co_await Seconds(multiplier == 1 ? timeBeforeIncrementBegin : timeBetweenMultIncrement);
  }
  InterruptReset(true);
}

void DelayedBucketBonusSummaryScreen::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  Show(bonusMultiplier, totalBonusWin);
  std::exchange(currentTextUpdate, {})->InterruptReset(false);
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

}  // namespace Games::GimboRella
