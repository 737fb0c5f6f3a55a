/*
 * Brings out the presenting order pick by pick and deals with a player who slams ahead. RevealLoop
 * keeps the pace and calls back: Show prepares each pick and tells the data holder, Slammed notes
 * the hurry, and Complete ends the step. A slam leads to the next sub-bonus if there is one, else
 * to the summary. The order and the resume position have to arrive before Perform, which hands
 * both to the loop.
 */
#include "DelayedBucketBonusReveal.h"

namespace Games::Shared {

static const Registered<DelayedBucketBonusReveal> registeredDelayedBucketBonusReveal{
    "Games.GimboRella.DelayedBucketBonusReveal"};

void DelayedBucketBonusReveal::Describe(Fields& fields) {
  fields(NAMED(dataHolder, delay, awardFlowOnPowerHit, slamPreviousAwardsDelay, slamCurrentAwardPresentationDelay,
               onSlamToSummaryDelay, onSlamToSubBonusDelay, slamSubBonusToss, slammedToSubBonus, shouldSkipBonusToss,
               timeBetweenDelay));
  fields("slamInputDetectorMono", reveals.slamDetector);
}

void DelayedBucketBonusReveal::OnCreated() {
  reveals.Showing.Add(this, &DelayedBucketBonusReveal::Show);
  reveals.Slammed.Add(this, &DelayedBucketBonusReveal::Slammed);
  reveals.MayNotSlam.Add(this, &DelayedBucketBonusReveal::MayNotSlam);
  reveals.Complete.Add(this, &DelayedBucketBonusReveal::Complete);
  // Without a time between picks nobody listens here. With one, Pause has to call GoOn itself when
  // the time is over.
  if (timeBetweenDelay > 0) reveals.Pausing.Add({this, [this] { StartRoutine(Pause()); }});
}

Routine DelayedBucketBonusReveal::Pause() {
  co_await Seconds(timeBetweenDelay);
  reveals.GoOn();
}

void DelayedBucketBonusReveal::UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) {
  presentingPicks = picks;
  if (!picks.empty()) return;
  iterationsCompletedOnPowerhit = 0;  // a new round begins with its first thing
  startWithAwardFlowOnPowerhit = false;
}

void DelayedBucketBonusReveal::UpdatePowerHitPresentationIndex(int index, bool completed,
                                                               std::optional<BucketSubBonus>) {
  // For index 3, three picks are done if the last was completed. Otherwise only two are, and the
  // third is shown again with awardFlowOnPowerHit.
  iterationsCompletedOnPowerhit = completed ? index : index - 1;
  startWithAwardFlowOnPowerhit = !completed;
}

void DelayedBucketBonusReveal::Perform() {
  // Only Rest clears this flag, so a repeated call doesn't start the loop again.
  if (std::exchange(isShowing, true)) return;
  reveals.Start(static_cast<int>(presentingPicks.size()), iterationsCompletedOnPowerhit);
}

static void Set(const Ref<SetableCondition>& condition, bool passes) {
  if (condition) condition->SetPasses(passes);
}

void DelayedBucketBonusReveal::Show(int index) {
  // The search includes the current pick. With a sub-bonus at 5, Show(2) and Show(5) both give 5,
  // and Show(6) looks for a later one.
  const auto next = std::find_if(presentingPicks.begin() + index, presentingPicks.end(),
                                 [](const PresentingPick& pick) { return pick.SubBonusData.has_value(); });
  const bool isThere = next != presentingPicks.end();
  reveals.slamsTo = isThere ? std::optional(static_cast<int>(next - presentingPicks.begin())) : std::nullopt;
  reveals.revealDelay = std::exchange(startWithAwardFlowOnPowerhit, false) ? awardFlowOnPowerHit : delay;
  if (dataHolder) dataHolder->StartPickReveal(index);

  // The slam is used up by the first pick shown after it. It counts as a jump only when a
  // sub-bonus lies at or after that pick.
  const bool jumped = std::exchange(hasSlammed, false) && isThere;
  Set(slammedToSubBonus, jumped);
  Set(shouldSkipBonusToss, jumped && next->SubBonusData->Bonus != BucketSubBonus::PlayAgain);
  if (!jumped) return;
  onSlamToSubBonusDelay->PerformDelayAction({});
  slamPreviousAwardsDelay->PerformDelayAction({});
}

void DelayedBucketBonusReveal::Slammed() {
  // A pause still running would otherwise call GoOn after the slam.
  StopRoutines();
  hasSlammed = true;
  slamCurrentAwardPresentationDelay->PerformDelayAction({});
}

void DelayedBucketBonusReveal::Complete() {
  // The flag is still set only if no pick was shown since the slam. The last index is then
  // reported, 7 of 8 picks, so that the holder counts everything as out.
  if (std::exchange(hasSlammed, false)) {
    if (dataHolder) dataHolder->StartPickReveal(static_cast<int>(presentingPicks.size()) - 1);
    onSlamToSummaryDelay->PerformDelayAction({});
    slamPreviousAwardsDelay->PerformDelayAction({});
  }
  Finish();
}

void DelayedBucketBonusReveal::Rest() {
  StopRoutines();
  reveals.Stop();
  iterationsCompletedOnPowerhit = 0;
  startWithAwardFlowOnPowerhit = hasSlammed = false;
  // The exchange lets the closing presentation run once per Perform, and not at all if the step
  // wasn't showing.
  if (std::exchange(isShowing, false)) slamCurrentAwardPresentationDelay->PerformDelayAction({});
}

}  // namespace Games::Shared
