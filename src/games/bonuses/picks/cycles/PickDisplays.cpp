/*
 * Writes what a pick bonus reports, such as values, counts and wins, into labels and meters.
 * Values pass through PickValueFormat, which may abbreviate them, while the win displays put their
 * number straight into labels or hand it to meters. The delayed displays store the win when told
 * and show it once a flow calls PerformDelayAction, so the news has to come before that call.
 */
#include "PickDisplays.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

using Integration::NumberAbbreviationUtility;

static const Registered<LongPickValueDisplay> registeredLongPickValueDisplay;
static const Registered<LongWithMultiplierPickValueDisplay> registeredLongWithMultiplierPickValueDisplay;
static const Registered<PickCycleTextDisplay> registeredPickCycleTextDisplay;
static const Registered<PicksRemainingValueDisplay> registeredPicksRemainingValueDisplay;
static const Registered<PluralPicksRemainingTextDisplay> registeredPluralPicksRemainingTextDisplay;
static const Registered<WinAmountTextDisplay> registeredWinAmountTextDisplay;
static const Registered<DelayedWinAmountTextDisplay> registeredDelayedWinAmountTextDisplay;
static const Registered<WinAmountRollupDisplay> registeredWinAmountRollupDisplay;
static const Registered<DelayedWinAmountRollupDisplay> registeredDelayedWinAmountRollupDisplay;

static std::string Abbreviate(std::int64_t value, bool shortened, bool round) {
  return NumberAbbreviationUtility::GetAbbreviatedNumber(value, 4, shortened, "0.#", round, false);
}

// What lies behind the buttons

std::string PickValueFormat::Write(std::int64_t value) const {
  // An empty format would show nothing of the value, so it counts as "{0}", the bare number.
  const std::string_view pattern = format.empty() ? "{0}" : std::string_view(format);
  return abbreviateValue ? Format(pattern, Abbreviate(value, useShortenedIdentifier, truncateValues))
                         : Format(pattern, value);
}

void LongPickValueDisplay::Describe(Fields& fields) {
  PickValueDisplayBase::Describe(fields);
  format.Describe(fields);
}

void LongWithMultiplierPickValueDisplay::Describe(Fields& fields) {
  PickValueDisplayBase::Describe(fields);
  format.Describe(fields);
}

// How many picks and cycles there are

void PickCycleTextDisplay::UpdataCurrentCycleIndex(int cycle) {
  // Cycles count from 0, so cycle 0 reads "1". Widening before the addition keeps the largest int
  // from overflowing.
  WriteInto(cycleTextArea, FormatNumber(std::int64_t(cycle) + 1));
}

void PicksRemainingValueDisplay::UpdatePicksRemaining(int picksRemaining) {
  // With showZeroRemaining on, a count below 0, which means unknown, is written as well.
  if (picksRemaining > 0 || showZeroRemaining) {
    WriteInto(picksRemainingTextAreas, FormatNumber(std::int64_t(picksRemaining)));
  }
}

void PicksRemainingValueDisplay::UpdatePicksPerCycle(int picksPerCycle) {
  if (picksPerCycle > 0) WriteInto(totalPicksPerCycleTextAreas, FormatNumber(std::int64_t(picksPerCycle)));
}

void PluralPicksRemainingTextDisplay::UpdatePicksRemaining(int picksRemaining) {
  // Neither 0 nor an unknown count has a text of its own: going from 1 to 0 leaves the singular
  // text in place.
  if (picksRemaining < 1) return;
  const std::string& text = picksRemaining == 1 ? singularText : pluralText;
  WriteInto(textAreas, picksRemainingParameter.empty()
                           ? text
                           : ReplaceAll(text, picksRemainingParameter, FormatNumber(std::int64_t(picksRemaining))));
}

// What has been won

void WinAmountTextDisplay::Write(std::int64_t win) {
  const std::string number = abbreviate ? Abbreviate(win, true, false) : FormatNumber(win, useCommas ? "n0" : "");
  for (const Ref<Label>& label : textAreas) {
    if (!label) continue;
    // The text is taken before it is overwritten, and all labels share it. If the first label
    // reads "Win {0}", a win of 1500 with commas becomes "Win 1,500" on every label, whatever the
    // others said.
    if (defaultString.empty()) defaultString = label->text;
    label->text = useFormattedString ? Format(defaultString, number) : number;
  }
}

void DelayedWinAmountTextDisplay::PerformDelayAction(const DelayCallback& delayFinished) {
  // The callback has to be stored first, because InterruptReset passes on what is waiting. Writing
  // takes no time, so the step ends within this call.
  waiting.Add(delayFinished);
  Write(savedWinAmount);
  InterruptReset(true);
}

void DelayedWinAmountTextDisplay::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

void WinAmountRollupDisplay::SetMeterValue(std::int64_t value, bool snap) {
  for (const Ref<MeterBase>& meter : meters) {
    if (meter) snap ? meter->SetValue(value) : meter->ChangeValue(value);
  }
}

void DelayedWinAmountRollupDisplay::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  // The meters are told to change towards the win, and the step ends at once. Nothing here waits
  // for them to arrive.
  SetMeterValue(totalWin, false);
  InterruptReset(true);
}

void DelayedWinAmountRollupDisplay::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

}  // namespace Games::Shared
