/*
 * Drives the sign that counts down the remaining picks and the summary that ends the show. Each
 * Perform of the sign takes one pick off, clears the messages, shows the entry for the new count
 * and hands the waiting over to the next delay. Cleanup brings the count back in line with the
 * current round. The summary reads the last forwarded line count and win, fills its texts and
 * finishes when the delay chosen for that result reports back.
 */
#include "TalentShowSigns.h"

#include "games/core/WriteInto.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MrSld_5R {

static const Registered<TalentShowPickPromptSignController> registeredTalentShowPickPromptSignController;
static const Registered<TalentShowSummaryScreenController> registeredTalentShowSummaryScreenController;

void TalentShowPickPromptSignController::Describe(Fields& fields) {
  fields(NAMED(numberOfPicks, animationComponent, flashAnimationClip, pickPromptObjects, bonusRoundObject,
               defaultMessageObject, pickDataHolder, chairPickAnimationParent, chairPickMessages, pickWaitDelays));
}

static void SwitchAll(const std::vector<Ref<SceneObject>>& objects, bool on) {
  for (const auto& object : objects) {
    if (object) object->SetActive(on);
  }
}

// picksLeft may fall to -1 or exceed a list, so it is checked here before it is used as an index.
static bool Has(const auto& list, int index) { return index >= 0 && index < static_cast<int>(list.size()); }

void TalentShowPickPromptSignController::TurnOffAllMessages() const {
  SwitchAll(pickPromptObjects, false);
  SwitchAll(chairPickMessages, false);
  SwitchAll({defaultMessageObject, bonusRoundObject}, false);
}

void TalentShowPickPromptSignController::Flash(const Ref<ClipPlayer>& sign) const {
  if (AnimationExtensions::EnsureClip(sign, flashAnimationClip)) sign->Play(flashAnimationClip->name);
}

void TalentShowPickPromptSignController::InterruptTrainerWaitDelays(int index) const {
  for (int i = 0; i < static_cast<int>(pickWaitDelays.size()); ++i) {
    // An index of -1 reaches the whole list; one beyond the end matches nothing and is harmless.
    if (index != -1 && index != i) continue;
    pickWaitDelays[i]->InterruptReset(true);
    if (const auto left = pickWaitDelays[i].As<ICleanup>()) left->Cleanup();
  }
}

void TalentShowPickPromptSignController::Perform() {
  const bool bonusRound = picksPerCycle == 1;
  // A round of one pick may begin with the count still at 3: it is cut to 1 here and becomes 0
  // below, so entry 0 applies.
  if (bonusRound) picksLeft = std::min(picksLeft, 1);  // asked a second time, it is over
  --picksLeft;
  TurnOffAllMessages();
  if (Has(pickPromptObjects, picksLeft)) {
    // The bonus sign stands in for the prompt, but pickPromptObjects must still have an entry at
    // this count or the default message appears instead.
    SwitchAll({bonusRound ? bonusRoundObject : pickPromptObjects[picksLeft]}, true);
    if (bonusRound) ShowBonusRoundText();
    Flash(animationComponent);
  } else {
    if (bonusRound) BonusRoundShowDefaultMessage();
    if (animationComponent) animationComponent->Stop();
    SwitchAll({defaultMessageObject}, true);
  }
  if (Has(chairPickMessages, picksLeft)) {
    SwitchAll({chairPickMessages[picksLeft]}, true);
    Flash(chairPickAnimationParent);
  } else if (chairPickAnimationParent) {
    chairPickAnimationParent->Stop();
  }
  if (picksLeft < 0 || bonusRound) {
    InterruptTrainerWaitDelays(-1);
  } else {
    // With three picks the count goes 3 to 2 and delay 2 starts; the next call goes to 1,
    // interrupts delay 2 and starts delay 1. A count below zero or a single-pick round interrupts
    // the whole list and starts none.
    InterruptTrainerWaitDelays(picksLeft + 1);
    if (Has(pickWaitDelays, picksLeft)) pickWaitDelays[picksLeft]->PerformDelayAction({});
  }
  if (picksLeft == -1) picksLeft = 3;
  // The single-pick setting lasts for one call unless UpdatePicksPerCycle sets it again.
  if (bonusRound) picksPerCycle = numberOfPicks;
  Finish();
}

void TalentShowPickPromptSignController::Cleanup() {
  const auto round = pickDataHolder ? pickDataHolder->CurrentCycleData() : nullptr;
  const int remaining = round ? round->PicksRemaining() : -1;
  // A resumed round with 2 of 3 picks remaining starts from 2, so the next Perform shows entry 1.
  // Without a round, or with a number outside 0 to numberOfPicks, the full count is used.
  picksLeft = remaining >= 0 && remaining <= numberOfPicks ? remaining : numberOfPicks;
  if (animationComponent) animationComponent->Stop();
  if (chairPickAnimationParent) chairPickAnimationParent->Stop();
  TurnOffAllMessages();
  SwitchAll({defaultMessageObject}, true);
}

// The end

void TalentShowSummaryScreenController::Describe(Fields& fields) {
  fields(NAMED(creditWinnerMono, multiLinesCreditWinnerMono, bonusCompleteMono, initiatingLinesGenericForwarder,
               initiatingLinesDataName, totalWinGenericForwarder, totalWinDataName, initiatingLinesRollupStepDuration,
               initiatingLinesText, totalWinTexts, bonusWinText));
}

void TalentShowSummaryScreenController::Perform() {
  // A missing forwarder or value ends up as 0 through value_or below, so the summary still runs.
  const auto lines = initiatingLinesGenericForwarder
                         ? initiatingLinesGenericForwarder->LastData().FetchData<std::int32_t>(initiatingLinesDataName)
                         : std::nullopt;
  const auto won = totalWinGenericForwarder
                       ? totalWinGenericForwarder->LastData().FetchData<std::int64_t>(totalWinDataName)
                       : std::nullopt;
  const int numberOfInitiatingLines = lines.value_or(0);
  const std::int64_t totalWinValue = won.value_or(0);
  WriteInto(totalWinTexts, FormatNumber(totalWinValue, "n0"));
  for (const auto& meter : initiatingLinesText) {
    if (!meter) continue;
    meter->SetValue(0);
    meter->ChangeValue(numberOfInitiatingLines);
    // The time grows with the count, so the pace stays the same: 4 lines at 0.5 seconds take 2
    // seconds.
    meter->rollupTime = initiatingLinesRollupStepDuration * static_cast<float>(numberOfInitiatingLines);
  }
  // Needs more than one line, which also rules out a division by zero. The division drops the
  // remainder: 1000 over 3 lines shows 333.
  if (numberOfInitiatingLines > 1 && bonusWinText) {
    bonusWinText->text = FormatNumber(totalWinValue / numberOfInitiatingLines, "n0");
  }
  // A win of zero is tested first and takes precedence over the line count. A win with a line
  // count of 0 falls through to the variant for several lines.
  currentDelayElement = totalWinValue == 0             ? bonusCompleteMono
                        : numberOfInitiatingLines == 1 ? creditWinnerMono
                                                       : multiLinesCreditWinnerMono;
  currentDelayElement->PerformDelayAction({this, &TalentShowSummaryScreenController::CurrentDelayFinished});
}

void TalentShowSummaryScreenController::CurrentDelayFinished(IDelayElement&) {
  // Emptied before finishing, so a later Rest has no completed delay to interrupt.
  currentDelayElement = {};
  Finish();
}

void TalentShowSummaryScreenController::Rest() {
  // The field is emptied before the interruption, so a second Rest does nothing.
  if (const DelayObject running = std::exchange(currentDelayElement, {})) running->InterruptReset(false);
}

}  // namespace Games::MrSld_5R
