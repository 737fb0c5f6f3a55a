/*
 * Shows what a round of trainer picks pays: fish land on piles, a sound marks the pick, and the
 * win is counted up toss by toss. The rollup cuts the picked values into tosses, shuffles them and
 * runs them one after another, each started by the end of the previous flow. Then the values not
 * tossed are revealed. If the total reaches the threshold, the step also waits for that delay, and
 * whichever ends last finishes it. Rest jumps to the final amounts when the step is cut short.
 */
#include "TalentShowTrainers.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MrSld_5R {

static const Registered<TalentShowTrainerFishPileController> registeredTalentShowTrainerFishPileController;
static const Registered<TalentShowTrainerPickSoundController> registeredTalentShowTrainerPickSoundController;
static const Registered<DelayedTalentShowTrainerRollup> registeredDelayedTalentShowTrainerRollup;

// The fish

const TalentShowTrainerFishPileController::FishAnimation* TalentShowTrainerFishPileController::AnimationFor(
    int count) const {
  // Matches the fishCount of an entry and not its position. An entry without a clip counts as
  // missing. The pointer leads into FishAnimations and holds just as long as that list is
  // unchanged.
  const auto found = std::ranges::find(FishAnimations, count, &FishAnimation::fishCount);
  return found == FishAnimations.end() || !found->fishAnimation ? nullptr : &*found;
}

void TalentShowTrainerFishPileController::Perform() {
  // The fish is counted even when it has no animation, so later fish still find the right entry.
  ++currentFishCount;
  if (!AnimationFor(currentFishCount)) return Finish();
  TimedStep::Perform();
}

Routine TalentShowTrainerFishPileController::DelayForTime() {
  co_await Seconds(fishThrowDelay);
  // Looked up after the delay, with the count as it is by then: Cleanup or AddFishToPile may have
  // changed it in the meantime.
  const FishAnimation* const fish = AnimationFor(currentFishCount);
  if (!fish || !AnimationExtensions::EnsureClip(animationComponent, fish->fishAnimation)) co_return;
  animationComponent->Play(fish->fishAnimation->name);
  co_await Seconds(fish->fishAnimation->length);
}

void TalentShowTrainerFishPileController::AddFishToPile(int count) {
  for (int i = 0; i < count; ++i) {
    // With 2 fish lying there, a count of 3 samples the entries for 3, 4 and 5 in turn. A missing
    // entry is skipped but still counted.
    const FishAnimation* const fish = AnimationFor(++currentFishCount);
    if (!fish || !AnimationExtensions::EnsureClip(animationComponent, fish->fishAnimation)) continue;
    AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, fish->fishAnimation);
  }
}

void TalentShowTrainerFishPileController::Cleanup() {
  if (animationComponent) animationComponent->Stop();
  for (const FishAnimation& each : FishAnimations) {
    if (each.fishObject) each.fishObject->SetActive(false);
  }
  currentFishCount = 0;
}

void TalentShowTrainerFishPileController::OnPowerHitGameLoaded(const std::string&, const INetworkData&,
                                                               const INetworkData&) {
  if (pickDataHolder && trainerPickButton) {
    // The stored number is added to the current count, so it is right just when the pile starts
    // out empty.
    AddFishToPile(pickDataHolder->GetPowerhitFishCount(trainerPickButton->PickIndex()));
  }
}

void TalentShowTrainerPickSoundController::Perform() {
  const auto round = pickData ? pickData->CurrentCycleData() : nullptr;
  const size_t picks = round ? round->PreviouslyPickedIndices.size() : 0;
  // The pick must already be in the list: the third one plays entry 2. No picks, or more picks
  // than sounds, stay silent.
  if (picks > 0 && picks <= trainerPickSounds.size() && trainerPickSounds[picks - 1]) {
    trainerPickSounds[picks - 1]->Play();
  }
  Finish();
}

// The payout of a round

void DelayedTalentShowTrainerRollup::Describe(Fields& fields) {
  fields(NAMED(totalWonValue, thresholdDataForwarder, pickDataHolder, pickDataValueDisplay, pickButtonContainer,
               thresholdMetDelay, thresholdFailedDelay, tossFlows, TrainerFishPileControllers));
}

DelayedTalentShowTrainerRollup::Picks DelayedTalentShowTrainerRollup::PickedValues() const {
  // Takes the leading entries of pickValueData, so it relies on the picked trainers coming first
  // there. Two pressed buttons and five values give the first two pairs; min guards against a list
  // that is still shorter.
  const size_t picked = std::min(pickButtonContainer->PickedButtons().size(), pickValueData.size());
  return Picks(pickValueData.begin(), pickValueData.begin() + static_cast<std::ptrdiff_t>(picked));
}

std::int64_t DelayedTalentShowTrainerRollup::GetValueForIndex(int index) const {
  const auto found = std::ranges::find(pickValueData, index, [](const auto& pick) { return pick.first; });
  return found == pickValueData.end() ? 0 : found->second;
}

// Two or three fish of the same size. What cannot be cut like that is tossed whole.
std::vector<DelayedTalentShowTrainerRollup::Toss> DelayedTalentShowTrainerRollup::CalculateRollupSteps(
    const Picks& pickedValues) {
  std::vector<Toss> tosses;
  for (const auto& [trainer, value] : pickedValues) {
    // Three is tried before two: 900 gives three of 300, 1000 gives two of 500, and 25 stays
    // whole. The division never leaves a remainder, so the tosses add up to the value exactly.
    // Zero or less gives no toss.
    const int parts = value <= 0 ? 0 : value % 3 == 0 ? 3 : value % 2 == 0 ? 2 : 1;
    for (int i = 0; i < parts; ++i) tosses.push_back({trainer, value / parts});
  }
  return tosses;
}

// The rounds before have paid already.
void DelayedTalentShowTrainerRollup::OnPowerHitGameLoaded(const std::string&, const INetworkData&,
                                                          const INetworkData&) {
  totalWonValue->SetValue(pickDataHolder->GetYouHaveAmount(pickDataHolder->GetCurrentCycle() - 1));
}

void DelayedTalentShowTrainerRollup::Perform() {
  const int round = pickDataHolder->GetCurrentCycle();
  isRunning = true;
  currentStepIndex = 0;
  waitForThresholdDelay = dolphinTrickFinished = trainerRollupFinished = false;
  trainerRollupValues.clear();
  if (round == 0) totalWonValue->SetValue(0);
  // Later rounds count on from the amount already shown; just round 0 starts from zero.
  currentTotalValue = totalWonValue->CurrentDisplayValue();
  for (const auto& meter : pickDataValueDisplay->rollupMeters) {
    if (meter) meter->SetValue(0);
  }
  // Set, and listened to, before the first toss changes the meter, so a threshold reached by that
  // toss is noticed.
  totalWonValue->SetThresholdValue(thresholdDataForwarder->GetThresholdValueForRound(round));
  totalWonValue->ThresholdValueMet.AddUnique(this, &DelayedTalentShowTrainerRollup::OnWinMeterThresholdValueMet);
  rollupSteps = CalculateRollupSteps(PickedValues());
  // Mixes the order among the trainers; the sum stays the same.
  Random::Shared().Shuffle(rollupSteps);
  if (rollupSteps.empty()) return Finish();
  StartTrainerTossFlow();
}

void DelayedTalentShowTrainerRollup::StartTrainerTossFlow() {
  const Toss toss = rollupSteps[currentStepIndex];
  // The running total is raised in the same expression: from 1000, a toss of 300 makes the meter
  // count to 1300. The trainer's own sum below starts at 0 when first used.
  totalWonValue->ChangeValue(currentTotalValue += toss.amount);
  const std::int64_t tossed = trainerRollupValues[toss.trainer] += toss.amount;
  const auto& meters = pickDataValueDisplay->rollupMeters;
  if (toss.trainer < static_cast<int>(meters.size()) && meters[toss.trainer]) {
    meters[toss.trainer]->Owner().SetActive(true);  // one that appears later would show what it has counted so far
    meters[toss.trainer]->ChangeValue(tossed);
  }
  const DelayObject flow = toss.trainer < static_cast<int>(tossFlows.size()) ? tossFlows[toss.trainer] : DelayObject();
  // Just the start of the flow happens here. The next toss begins from TossDelayFinished, so the
  // chain moves on when this flow reports back.
  flow->PerformDelayAction({this, &DelayedTalentShowTrainerRollup::TossDelayFinished});
}

void DelayedTalentShowTrainerRollup::TossDelayFinished(IDelayElement&) {
  // Rest clears isRunning before it interrupts the flows, so one that still reports back starts no
  // further toss.
  if (!isRunning) return;
  if (++currentStepIndex < rollupSteps.size()) return StartTrainerTossFlow();
  StartRoutine(DisplayUnpickedValues(0.5f));
}

void DelayedTalentShowTrainerRollup::OnWinMeterThresholdValueMet() {
  // Removed at the first hit, so the threshold delay starts at most once in a run; Perform
  // subscribes again.
  totalWonValue->ThresholdValueMet.Remove(this, &DelayedTalentShowTrainerRollup::OnWinMeterThresholdValueMet);
  waitForThresholdDelay = true;
  thresholdMetDelay->PerformDelayAction({this, &DelayedTalentShowTrainerRollup::ThresholdDelayFinished});
}

void DelayedTalentShowTrainerRollup::ThresholdDelayFinished(IDelayElement&) {
  dolphinTrickFinished = true;
  // If the reveal is still going on, nothing finishes here and DisplayUnpickedValues does it at
  // its end.
  if (isRunning && trainerRollupFinished) Finish();
}

Routine DelayedTalentShowTrainerRollup::DisplayUnpickedValues(float timeBetweenReveals) {
  const auto& meters = pickDataValueDisplay->dimRollupMeters;
  for (int i = 0; i < static_cast<int>(meters.size()); ++i) {
    // Entries arise from tosses, so a picked trainer whose value gave no toss is shown here as
    // well.
    if (trainerRollupValues.contains(i) || !meters[i]) continue;
    meters[i]->SetValue(GetValueForIndex(i));
    meters[i]->Owner().SetActive(true);
    co_await Seconds(timeBetweenReveals);
  }
  trainerRollupFinished = true;
  // The threshold delay is still running, and ThresholdDelayFinished will finish the step.
  // Finishing here would cut it short.
  if (waitForThresholdDelay && !dolphinTrickFinished) co_return;
  // Started without a callback: the step does not wait for it.
  if (!waitForThresholdDelay) thresholdFailedDelay->PerformDelayAction({});
  Finish();
}

void DelayedTalentShowTrainerRollup::Rest() {
  // Makes a repeated Rest, or one without a run before it, do nothing.
  if (!std::exchange(isRunning, false)) return;
  StopRoutines();
  totalWonValue->ThresholdValueMet.Remove(this, &DelayedTalentShowTrainerRollup::OnWinMeterThresholdValueMet);
  if (picksRemaining == 0) pickDataValueDisplay->UpdatePickValueData(pickValueData);
  for (const auto& [trainer, value] : PickedValues()) {
    if (trainer < static_cast<int>(tossFlows.size())) tossFlows[trainer]->InterruptReset(false);
  }
  // The toss at currentStepIndex has already begun, so filling up starts after it: with 5 tosses
  // and index 1, those at 2, 3 and 4 add one fish each. Once all are done the index equals the
  // size and nothing is added.
  for (size_t i = currentStepIndex + 1; i < rollupSteps.size(); ++i) {
    const int trainer = rollupSteps[i].trainer;
    const bool hasPile = trainer < static_cast<int>(TrainerFishPileControllers.size());
    if (hasPile && TrainerFishPileControllers[trainer]) TrainerFishPileControllers[trainer]->AddFishToPile(1);
  }
  // Puts the meter on the amount for this round however far the counting had come.
  totalWonValue->SetValue(pickDataHolder->GetYouHaveAmount(pickDataHolder->GetCurrentCycle()));
}

}  // namespace Games::MrSld_5R
