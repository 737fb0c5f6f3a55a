/*
 * Draws one bucket through the whole bonus: waiting, picked, dimmed, paying out and summed up.
 * Listener calls only store the picks, the order and the values, and nothing changes on screen
 * until a step of the bonus calls one of the display methods. Picking and taking back run a clip,
 * block the button meanwhile and end with an event, or without one when interrupted. Cleanup
 * brings the bucket back to its plain look and can also forget the stored data.
 */
#include "Bucket.h"

#include "engine/scenes/Switch.h"
#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/WriteInto.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<Bucket> registeredBucket;
static const Registered<BucketButton> registeredBucketButton;
static const Registered<BucketBonusCurrentPickTextDisplay> registeredBucketBonusCurrentPickTextDisplay;

std::string BucketAmount(std::int64_t amount, bool keepZeros) {
  return Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(amount, 4, true, "0.#", false, keepZeros);
}

// Numbers

void TextDisplay::Enable(bool enable) const {
  Switch(canvas, enable);
  if (textArea) textArea->Owner().SetActive(enable);
}

void TextDisplay::SetDisplay(const std::string& text) const {
  if (textArea) textArea->text = text;
}

void GrabCrabTextDisplay::Enable(bool enable, bool showMultiplier) const {
  Switch(canvas, enable);
  // The canvas can show without the number, which is how a crab appears before its multiplier is
  // told.
  if (textArea) textArea->Owner().SetActive(enable && showMultiplier);
}

void GrabCrabTextDisplay::SetDisplay(std::int64_t multiplier) const {
  TextDisplay::SetDisplay(std::to_string(multiplier) + "<size=300>x</size>");
}

void BucketBonusCurrentPickTextDisplay::UpdatePresentingPick(int index) {
  PresentingPickListener::UpdatePresentingPick(index);
  const auto pick = CurrentPick();
  const bool isPlayedFirst = pick && pick->SubBonusData;  // nobody tells beforehand what that will win
  // Without a current pick the labels keep their text. A pick of 0, or one with a sub bonus,
  // blanks them.
  if (pick) WriteInto(textAreas, pick->amount > 0 && !isPlayedFirst ? BucketAmount(pick->amount) : "");
}

void BucketButton::Describe(Fields& fields) {
  PickButton::Describe(fields);
  fields(NAMED(bucket));
}

// How it looks

void Bucket::Describe(Fields& fields) {
  fields(NAMED(bucketIndex, selectedClip, deselectedClip, pickingLoopClip, awardingLoopClip, dimClip, outline,
               bucketRenderer, shrimpContents, defaultMaterial, selectedMaterial, dimDefaultMaterial, creditDisplay,
               dimCreditDisplay, grabCrabDisplay, shrimpShackDisplay, goneFishingDisplay, playAgainDisplay,
               dimGrabCrabDisplay, dimShrimpShackDisplay, dimGoneFishingDisplay, dimPlayAgainDisplay));
}

void Bucket::OnCreated() {
  bucketAnimation = Get<ClipPlayer>();
  for (const Ref<Clip>& clip : {selectedClip, deselectedClip, pickingLoopClip, awardingLoopClip, dimClip}) {
    // Clips are played and looked up by name later on, so the player has to know them first.
    AnimationExtensions::EnsureClip(bucketAnimation, clip);
  }
}

void Bucket::UpdatePickValueData(const Picks& picksData) {
  const auto mine = std::ranges::find(picksData, bucketIndex, &Picks::value_type::first);
  // When the list has no entry for this bucket, the earlier values stay.
  if (mine != picksData.end()) pickData = mine->second;
}

void Bucket::Look(const Ref<Material>& material) {
  if (bucketRenderer) bucketRenderer->material = material;
  // Only the selected material lights the outline. The first test keeps it dark when both
  // materials are null.
  Switch(outline, material && material == selectedMaterial);
}

void Bucket::Pose(const Ref<Clip>& clip, float time) {
  AnimationExtensions::SampleAnimationWithoutPlaying(bucketAnimation, clip, time);
}

void Bucket::SetButtonPicked(bool show) {
  ShowIdleFlash(false, false);
  ShowRevealFlash(false, false);
  // Both flashes are stopped before this, or a running clip would overwrite the pose.
  Pose(awardingLoopClip, show ? 0.0f : -1.0f);
  Look(show ? selectedMaterial : defaultMaterial);
}

void Bucket::ShowIdleFlash(bool show, bool deactivate) {
  const auto flash = bucketAnimation && pickingLoopClip ? bucketAnimation->State(pickingLoopClip->name) : nullptr;
  if (!flash) return;
  if (show) {
    // The phase comes from the common clock and not from the moment of the call, so buckets that
    // start at different times still agree. At 7.5 seconds, a clip of 2 seconds starts at 1.5. A
    // clip without length starts at 0, which avoids dividing by zero.
    flash->time = pickingLoopClip->length > 0 ? std::fmod(Clock::Now(), double(pickingLoopClip->length)) : 0;
    bucketAnimation->Play(flash->name);
  } else if (deactivate) {
    Pose(pickingLoopClip);
  } else if (flash->IsPlaying()) {
    // Stops only when the idle clip itself is playing.
    bucketAnimation->Stop();
  }
}

void Bucket::ShowRevealFlash(bool show, bool deactivate) {
  if (show) {
    SetButtonPicked(true);
    if (bucketAnimation && awardingLoopClip) bucketAnimation->Play(awardingLoopClip->name);
    return;
  }
  // Unlike the idle flash, this stops whatever clip is playing.
  if (bucketAnimation) bucketAnimation->Stop();
  Pose(awardingLoopClip, deactivate ? -1.0f : 0.0f);
}

void Bucket::SetButtonDim(bool dim) {
  if (dim) {
    ShowIdleFlash(false, true);
    ShowRevealFlash(false, true);
  }
  Pose(dim ? dimClip : pickingLoopClip);
  Look(dim ? dimDefaultMaterial : defaultMaterial);
}

void Bucket::SetButtonDeselected() {
  ShowIdleFlash(false, false);
  ShowRevealFlash(false, false);
  Pose(pickingLoopClip);
  Look(defaultMaterial);
}

// The player picks it, or takes the pick back

void Bucket::Animate(const Ref<Clip>& clip, const Ref<Material>& material, bool isPick) {
  // Ends the wait of an earlier pick or deselect, which would otherwise report its end in the
  // middle of this one.
  StopRoutines();
  ShowIdleFlash(false, false);
  if (bucketAnimation && clip) bucketAnimation->Play(clip->name);
  Look(material);
  animatingSelectOrDeselect = clip && clip->length > 0 && StartRoutine(Wait(clip->length, isPick));
  // With no clip, a clip of no length or no routine started, the end is reported before this call
  // returns. Whoever wants the event must be listening beforehand.
  if (!animatingSelectOrDeselect) AnimationOver(isPick);
}

Routine Bucket::Wait(float seconds, bool isPick) {
  co_await Seconds(seconds);
  AnimationOver(isPick);
}

void Bucket::AnimationOver(bool isPick) {
  // Cleared before the event, so that a handler already finds CanInteract true and may start the
  // next animation.
  animatingSelectOrDeselect = false;
  isPick ? FirePickDelayComplete() : FireDeselectDelayComplete();
}

// Whoever is cut short can be touched again.
void Bucket::InterruptPick() {
  // The stopped wait never reaches AnimationOver, so no event comes. The bucket jumps straight to
  // its picked look.
  StopRoutines();
  animatingSelectOrDeselect = false;
  Pose(selectedClip);
  SetButtonPicked(true);
}

void Bucket::InterruptDeselect() {
  StopRoutines();
  animatingSelectOrDeselect = false;
  Pose(deselectedClip);
  SetButtonDeselected();
}

// What is in it

void Bucket::SetCreditText(std::int64_t amount, bool keepZeros) {
  currentDisplayAmount = amount;
  creditDisplay.SetDisplay(BucketAmount(amount, keepZeros));
}

void Bucket::ShowShrimpContents() {
  const bool hasCoins = pickData && !pickData->SubBonusData;
  const bool isShown = currentDisplayPick >= 0 && currentDisplayPick < std::ssize(presentingPickOrder);
  if (!hasCoins) return DeactivateShrimpContents();
  // The level is the count carried by the pick shown now, whichever bucket holds it. Before the
  // first pick the contents stay as they are.
  if (isShown) SetShrimpContentsActive(presentingPickOrder[currentDisplayPick].count);
}

void Bucket::SetShrimpContentsActive(int level) {
  // One object at most is on, not a pile of them. With five objects, level 2 lights the second,
  // level 7 the fifth and level 0 none.
  const int shown = std::min(level, static_cast<int>(shrimpContents.size()));
  for (int i = 0; i < std::ssize(shrimpContents); ++i) Switch(shrimpContents[i], i + 1 == shown);
}

void Bucket::ShowSubBonus(bool withMultiplier) {
  if (!pickData || !pickData->SubBonusData) return;
  const auto& [bonus, picks] = *pickData->SubBonusData;
  Switch(goneFishingDisplay, bonus == BucketSubBonus::GoneFishing);
  Switch(shrimpShackDisplay, bonus == BucketSubBonus::ShrimpShack);
  Switch(playAgainDisplay, bonus == BucketSubBonus::PlayAgain);
  // A crab has a number of its own, so it needs more than a switch. The three displays above are
  // already off by then.
  if (bonus != BucketSubBonus::GrabCrab) return;
  grabCrabDisplay.Enable(true, withMultiplier);
  grabCrabDisplay.SetDisplay(picks ? picks->GetPresentingWin() : 0);
}

void Bucket::ShowContents(bool picked, std::int64_t amount, int level) {
  // Needs pickData, which both callers check.
  const auto bonus = pickData->SubBonusData ? std::optional(pickData->SubBonusData->Bonus) : std::nullopt;
  const auto show = [&](BucketSubBonus which, const Ref<SceneObject>& bright, const Ref<SceneObject>& dim) {
    if (bonus != which) return;
    Switch(bright, picked);
    Switch(dim, !picked);
  };
  show(BucketSubBonus::GoneFishing, goneFishingDisplay, dimGoneFishingDisplay);
  show(BucketSubBonus::ShrimpShack, shrimpShackDisplay, dimShrimpShackDisplay);
  show(BucketSubBonus::PlayAgain, playAgainDisplay, dimPlayAgainDisplay);
  // The bright side is left empty here, because the crab's own display is switched below together
  // with its number.
  show(BucketSubBonus::GrabCrab, {}, dimGrabCrabDisplay);
  if (bonus == BucketSubBonus::GrabCrab) {
    grabCrabDisplay.Enable(picked, picked);
    if (picked) grabCrabDisplay.SetDisplay(amount);
  }
  const bool hasCoins = bonus != BucketSubBonus::GrabCrab && bonus != BucketSubBonus::PlayAgain;
  // An unpicked bucket with a sub bonus shows its dim picture but no amount, while a picked one
  // with GoneFishing or ShrimpShack shows both.
  if (!hasCoins || (bonus && !picked)) return;
  creditDisplay.Enable(picked);
  dimCreditDisplay.Enable(!picked);
  if (!picked) return dimCreditDisplay.SetDisplay(BucketAmount(amount));
  SetShrimpContentsActive(bonus ? 0 : level);
  SetCreditText(amount, false);
}

void Bucket::SetSummaryDisplay() {
  if (!pickData) return;
  const bool picked = IsPicked();
  if (bucketAnimation) bucketAnimation->Stop();
  Pose(picked ? awardingLoopClip : pickingLoopClip);
  Look(picked ? selectedMaterial : dimDefaultMaterial);
  const auto& values = pickData->PickValues;
  const auto& bonus = pickData->SubBonusData;
  // Plain coins add up: 50, 20 and 30 give 100 at level 3. A sub bonus counts with its total win,
  // or 0 when it has no picks.
  const std::int64_t amount = !bonus            ? std::accumulate(values.begin(), values.end(), std::int64_t(0))
                              : bonus->PickData ? bonus->PickData->GetTotalWin()
                                                : 0;
  ShowContents(picked, amount, static_cast<int>(values.size()));
}

void Bucket::SetPowerHitDisplay(bool updateCurrent) {
  Cleanup(false);
  // An unpicked bucket goes dim only when no picks remain. The initial -1 means that nobody has
  // told yet, so it stays plain.
  if (!IsPicked()) return picksRemaining == 0 ? SetButtonDim(true) : void();
  SetButtonPicked(true);
  const int shown = updateCurrent ? static_cast<int>(presentingPickOrder.size()) : currentDisplayPick;
  const PresentingPick* last = nullptr;
  for (int i = 0; i < std::min(shown, static_cast<int>(presentingPickOrder.size())); ++i) {
    // Totals and counts run on within a bucket, so its last pick among those shown says it all. If
    // the order goes to buckets 2, 1, 2 and currentDisplayPick is 2, bucket 2 shows its first pick
    // only; with updateCurrent it shows the third as well.
    if (presentingPickOrder[i].holder == bucketIndex) last = &presentingPickOrder[i];
  }
  if (last && pickData) ShowContents(true, last->total, last->count);
}

void Bucket::Cleanup(bool clearData) {
  StopRoutines();
  animatingSelectOrDeselect = false;
  // This restores the default material too, which stopping the flashes alone would not do.
  SetButtonDim(false);
  ShowRevealFlash(false, true);
  ShowIdleFlash(false, true);
  creditDisplay.Enable(false);
  dimCreditDisplay.Enable(false);
  grabCrabDisplay.Enable(false, false);
  for (const auto& display : {shrimpShackDisplay, goneFishingDisplay, playAgainDisplay, dimGrabCrabDisplay,
                              dimShrimpShackDisplay, dimGoneFishingDisplay, dimPlayAgainDisplay}) {
    Switch(display, false);
  }
  SetShrimpContentsActive(0);
  // SetPowerHitDisplay stops here, since it redraws from the stored data right afterwards.
  if (!clearData) return;
  pickedIndices.clear();
  presentingPickOrder.clear();
  pickData.reset();
  currentDisplayPick = -1;
  currentDisplayAmount = 0;
}

}  // namespace Games::Shared
