/*
 * Counts the coins of the current pick up on its bucket, on the total and, when fishing, on the
 * boat that was picked. CurrentCount works out from the presenting order what is to be counted and
 * where; Perform skips the step if that is nothing, DelayForTime animates it, and Rest writes the
 * exact end values. The total has to include the current pick before the step starts, because the
 * routine counts back from it. Two small steps serve a returning player or a boat that needs its
 * amount without any counting.
 */
#include "DelayedPickRollup.h"

#include "games/core/WriteInto.h"

namespace Games::Shared {

static const Registered<DelayedPickRollup> registeredDelayedPickRollup{"Games.GimboRella.DelayedPickRollup"};
static const Registered<DelayedPowerhitTotalWinValue> registeredDelayedPowerhitTotalWinValue{
    "Games.GimboRella.DelayedPowerhitTotalWinValue"};
static const Registered<DelayedSnapBoatAmount> registeredDelayedSnapBoatAmount{
    "Games.GimboRella.DelayedSnapBoatAmount"};

void DelayedPickRollup::Describe(Fields& fields) {
  fields(NAMED(rollupDuration, rollupLoop, rollupTerm, totalRollupParentObject, totalRollupMeters, picks,
               goneFishingBoatPicks));
}

static std::string Written(std::int64_t value, bool keepZeros) {
  return value < 1000 ? std::to_string(value) : BucketAmount(value, keepZeros);
}

void DelayedPickRollup::RollingPickObject::SetCurrentDisplayingAmount(std::int64_t value, bool keepZeros) {
  // An amount below 1 hides the whole object instead of showing a 0.
  if (parentObject) parentObject->SetActive(value >= 1);
  if (amountText) amountText->text = value >= 1 ? Written(value, keepZeros) : "";
}

void DelayedPickRollup::ShowTotal(std::int64_t value, std::int64_t multiplier, bool keepZeros) {
  currentDisplayingAmount = value;
  // A multiplier alone is enough to show the meter: 0 coins with 3 read "3 x 0", 500 with 3 read
  // "3 x 500", and 0 with 1 leave it hidden.
  const bool isShown = multiplier > 1 || value > 0;
  std::string text = multiplier > 1 ? std::to_string(multiplier) + " x " : "";
  if (isShown) text += Written(value, keepZeros);
  if (totalRollupParentObject) totalRollupParentObject->SetActive(isShown);
  WriteInto(totalRollupMeters, text);
}

void DelayedPickRollup::Cleanup() {
  StopRoutines();
  totalWin = 0;
  totalMultiplier = 1;
  ShowTotal(0, 1, false);
}

// Crabs are no coins: nothing is counted on their bucket.
DelayedPickRollup::Count DelayedPickRollup::CurrentCount() {
  const auto pick = CurrentPick();
  if (!pick || Brings(pick, BucketSubBonus::GrabCrab)) return {};
  Count count;
  count.final = pick->total;
  count.amount = pick->amount;
  const auto bucket =
      std::ranges::find_if(picks, [&](const Ref<Bucket>& each) { return each && each->BucketIndex() == pick->holder; });
  if (bucket != picks.end()) count.bucket = *bucket;
  const auto played = pick->SubBonusData ? pick->SubBonusData->PickData : nullptr;
  if (!played) return count;
  // Swaps the pick's own amount for what its sub-bonus has brought so far. With a total of 700, an
  // amount of 200 and presented picks of 50 and 100, the final value is 650 and the amount 100, so
  // the bucket counts from 550 to 650.
  count.final += played->GetPresentingWin() - pick->amount;
  count.amount = played->GetCurrentPickAmount();
  if (!Brings(pick, BucketSubBonus::GoneFishing) || played->PicksMade.empty()) return count;
  // The last pick made tells which boat is counting; the others keep what they show.
  const auto boat = std::ranges::find(goneFishingBoatPicks, played->PicksMade.back(), &RollingPickObject::pickIndex);
  if (boat != goneFishingBoatPicks.end()) count.boat = &*boat;
  return count;
}

void DelayedPickRollup::Perform() {
  if (IsDelaying()) return;
  const Count count = CurrentCount();
  // Crabs end up here too, as CurrentCount gives them no bucket.
  if (!count.bucket || count.amount <= 0) return Finish();
  count.bucket->EnableCreditDisplay();
  TimedStep::Perform();
}

Routine DelayedPickRollup::DelayForTime() {
  // A total of 1000 with 200 from this pick starts at 800.
  const std::int64_t before = totalWin - CurrentCount().amount;
  if (rollupLoop) rollupLoop->Play();
  for (float elapsed = 0; elapsed < rollupDuration; elapsed += Clock::FrameTime()) {
    const Count count = CurrentCount();
    // 200 coins over 2 seconds stand at 50 after 0.5. The loop ends before the full amount is
    // reached, and Rest has to write it. A duration of 0 skips the loop, so nothing is divided by
    // it.
    const auto counted = static_cast<std::int64_t>(static_cast<double>(count.amount) * elapsed / rollupDuration);
    if (count.bucket) count.bucket->SetCreditText(count.final - count.amount + counted, true);
    if (count.boat) count.boat->SetCurrentDisplayingAmount(counted, true);
    ShowTotal(before + counted, totalMultiplier, true);
    co_await NextFrame();
  }
  if (rollupTerm) rollupTerm->PlayOneShot();
}

// However it ends, the player reads what the server has said.
void DelayedPickRollup::Rest() {
  TimedStep::Rest();
  if (rollupLoop) rollupLoop->StopAll(false);
  // Without a current pick the texts stay as they are, the total included.
  if (!CurrentPick()) return;
  const Count count = CurrentCount();
  if (count.bucket && count.final > 0) {
    count.bucket->EnableCreditDisplay();
    count.bucket->SetCreditText(count.final, false);
  }
  if (count.boat) count.boat->SetCurrentDisplayingAmount(count.amount, false);
  // Written even when no bucket counts, as with crabs, whose multiplier shows here.
  ShowTotal(totalWin, totalMultiplier, false);
}

void DelayedPowerhitTotalWinValue::Perform() {
  if (delayedPickRollup) delayedPickRollup->PowerhitTotalWinValue();
  Finish();
}

void DelayedSnapBoatAmount::Perform() {
  for (const PresentingPick& pick : presentingPicks) {
    if (!amountText || !pick.SubBonusData || pick.SubBonusData->Bonus != BucketSubBonus::GoneFishing) continue;
    if (!pick.SubBonusData->PickData) continue;
    const auto& [values, toMake, made, presented] = *pick.SubBonusData->PickData;
    // The value at i is what pick i found, whichever boat that was. With picks 2, 0 and values
    // 100, 300, boat 0 reads 300. Values past the picks made belong to no boat and are left out.
    for (size_t i = 0; i < std::min(made.size(), values.size()); ++i) {
      if (made[i] != boatIndex) continue;
      amountText->Owner().SetActive(true);
      amountText->text = BucketAmount(values[i]);
    }
  }
  Finish();
}

}  // namespace Games::Shared
