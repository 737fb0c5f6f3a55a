/*
 * Lets a flow drive buckets and the shrimp pile as steps that can be finished, interrupted and
 * cleaned up. A step starts its work in Perform and calls Finish when a bucket or the pile reports
 * back, or lets a timed routine run out. Rest cuts the work short and brings the scene to where
 * the step would have left it, or passes the interruption on to the bucket or pile. Steps whose
 * target isn't set finish at once, so that the flow isn't held up. Picks, values and the
 * presenting order are pushed in by listeners and have to arrive before the step that reads them.
 */
#include "BucketSteps.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<DelayedBucketControl> registeredDelayedBucketControl;
static const Registered<DelayedBucketPick> registeredDelayedBucketPick;
static const Registered<DelayedBucketDeselect> registeredDelayedBucketDeselect;
static const Registered<DelayedUnpickedBucketsReveal> registeredDelayedUnpickedBucketsReveal;
static const Registered<DelayedShrimpPileAnimations> registeredDelayedShrimpPileAnimations;
static const Registered<DelayedShrimpPileIntroComponents> registeredDelayedShrimpPileIntroComponents;
static const Registered<DelayedShrimpPileReaction> registeredDelayedShrimpPileReaction;

// Several buckets

std::vector<Ref<Bucket>> DelayedBucketControl::Chosen() const {
  const auto isChosen = [this](const Ref<Bucket>& bucket) {
    if (!bucket) return false;
    // Without any picks yet, UnpickedBuckets takes in every bucket and PickedBuckets none.
    const bool isPicked = std::ranges::count(pickedIndices, bucket->BucketIndex()) > 0;
    switch (bucketsToControl) {
      case ControlBucketOptions::AllBuckets:
        return true;
      case ControlBucketOptions::CurrentBucket:
        // Outside of the presenting order there is no current pick, and no bucket is chosen.
        return CurrentPick() && CurrentPick()->holder == bucket->BucketIndex();
      case ControlBucketOptions::UnpickedBuckets:
        return !isPicked;
      case ControlBucketOptions::PickedBuckets:
        return isPicked;
    }
    return false;
  };
  std::vector<Ref<Bucket>> chosen;
  std::ranges::copy_if(buckets, std::back_inserter(chosen), isChosen);
  return chosen;
}

void DelayedBucketControl::Begin(Bucket& bucket, const DelayCallback& finished) {
  // The action belongs to either Begin or End, depending on performInterrupt, and not to both. The
  // bucket is reported as finished right away in either case, since no action is waited for.
  if (!performInterrupt) Act(bucket);
  finished(*this);
}

void DelayedBucketControl::End(Bucket& bucket) {
  if (performInterrupt) Act(bucket);
}

void DelayedBucketControl::Act(Bucket& bucket) const {
  switch (action) {
    case BucketActions::ShowPicked:
      return bucket.SetButtonPicked(true);
    case BucketActions::ShowIdleFlash:
      return bucket.ShowIdleFlash(true, false);
    case BucketActions::HideIdleFlash:
      return bucket.ShowIdleFlash(false, false);
    case BucketActions::ShowRevealFlash:
      return bucket.ShowRevealFlash(true, false);
    case BucketActions::HideRevealFlash:
      return bucket.ShowRevealFlash(false, false);
    case BucketActions::ShowDim:
      return bucket.SetButtonDim(true);
    case BucketActions::ShowPowerHitDisplay:
      return bucket.SetPowerHitDisplay(false);
    case BucketActions::ShowSubBonusDisplay:
      return bucket.ShowSubBonusDisplay();
    case BucketActions::Cleanup:
      return bucket.Cleanup(true);
    case BucketActions::SetSummaryDisplay:
      return bucket.SetSummaryDisplay();
    case BucketActions::ShowShrimpContents:
      return bucket.ShowShrimpContents();
    case BucketActions::ShowSubBonusText:
      return bucket.ShowSubBonusText();
    case BucketActions::ShowPowerHitWithCurrentDisplay:
      return bucket.SetPowerHitDisplay(true);
  }
}

void DelayedBucketControl::Cleanup() {
  // Forgets the last round, so that CurrentBucket and PickedBuckets match nothing until new data
  // comes in.
  currentPick = -1;
  pickedIndices.clear();
  presentingPicks.clear();
}

// One

void DelayedBucketPick::Perform() {
  if (!bucket) return Finish();
  // Listening starts before the pick does, so that a bucket that is done within the call is heard
  // as well.
  bucket->PickDelayComplete.AddUnique(this, &DelayedBucketPick::Picked);
  bucket->PerformPick();
}

void DelayedBucketPick::Picked() { Finish(); }

void DelayedBucketPick::Rest() {
  if (!bucket) return;
  // The step stops listening first. Otherwise a bucket that reports completion while it is
  // interrupted would finish a step that is already being stopped.
  bucket->PickDelayComplete.Remove(this, &DelayedBucketPick::Picked);
  bucket->InterruptPick();
}

void DelayedBucketDeselect::Perform() {
  if (!bucket) return Finish();
  bucket->DeselectDelayComplete.AddUnique(this, &DelayedBucketDeselect::Deselected);
  bucket->PerformDeselect();
}

void DelayedBucketDeselect::Deselected() { Finish(); }

void DelayedBucketDeselect::Rest() {
  if (!bucket) return;
  // As with a pick, the listener goes before the interruption.
  bucket->DeselectDelayComplete.Remove(this, &DelayedBucketDeselect::Deselected);
  bucket->InterruptDeselect();
}

// The others

void DelayedUnpickedBucketsReveal::Perform() {
  // A second call during the reveal would refill the list and open buckets twice.
  if (IsDelaying()) return;
  componentsToPlay.clear();
  for (const auto& [index, value] : pickvalues) {
    // As long as no picks are known, nothing counts as missed and no bucket is opened.
    if (picksSelected.empty() || std::ranges::count(picksSelected, index)) continue;
    const auto bucket = std::ranges::find_if(
        bucketComponents, [&](const Ref<Bucket>& each) { return each && each->BucketIndex() == index; });
    if (bucket != bucketComponents.end()) componentsToPlay.push_back(*bucket);
  }
  // With nothing to open the step is over at once, without a sound or a wait.
  componentsToPlay.empty() ? Finish() : TimedStep::Perform();
}

Routine DelayedUnpickedBucketsReveal::DelayForTime() {
  while (!componentsToPlay.empty()) {
    if (unpickedRevealAudio) unpickedRevealAudio->PlayOneShot();
    const Ref<Bucket> bucket = componentsToPlay.front();
    // The bucket leaves the list before the pause, so that Rest finds just those that are still
    // closed.
    componentsToPlay.erase(componentsToPlay.begin());
    if (bucket) bucket->SetSummaryDisplay();
    // There is no pause after the last one: three buckets at 0.1 seconds take 0.2 in all.
    if (!componentsToPlay.empty()) co_await Seconds(revealStagger);
  }
}

void DelayedUnpickedBucketsReveal::Rest() {
  TimedStep::Rest();
  // The remaining buckets open together, without sound or stagger. The exchange empties the list,
  // so a second Rest opens nothing again.
  for (const Ref<Bucket>& bucket : std::exchange(componentsToPlay, {})) {
    if (bucket) bucket->SetSummaryDisplay();
  }
}

void DelayedUnpickedBucketsReveal::Cleanup() {
  // The list is emptied and the base class's Rest is called instead of the one above, because that
  // one would open the remaining buckets just before they are cleaned up.
  componentsToPlay.clear();
  TimedStep::Rest();
  for (const Ref<Bucket>& bucket : bucketComponents) {
    if (bucket) bucket->Cleanup(true);
  }
}

// The table

void DelayedShrimpPileAnimations::Perform() {
  if (!shrimpPileController) return Finish();
  const DelayCallback done{this, &DelayedShrimpPileAnimations::PileDone};
  showShrimpPile ? shrimpPileController->PlayCurrentSequenceIntro(done)
                 : shrimpPileController->PlayCurrentSequenceOutro(done);
}

void DelayedShrimpPileAnimations::Rest() {
  if (!shrimpPileController) return;
  // Has to go the same way as Perform: an intro is interrupted as an intro, an outro as an outro.
  showShrimpPile ? shrimpPileController->InterruptCurrentSequenceIntro()
                 : shrimpPileController->InterruptCurrentSequenceOutro();
}

void DelayedShrimpPileAnimations::Cleanup() {
  if (shrimpPileController) shrimpPileController->Cleanup();
}

void DelayedShrimpPileIntroComponents::Describe(Fields& fields) {
  fields(NAMED(parentObject, shrimpPileObject, shrimpPileAnimationPlayer, shrimpPileAnimationClip, shrimpParticles,
               delayBeforSplashAudio, splashAudioHolder));
}

void DelayedShrimpPileIntroComponents::OnCreated() {
  // Later on the clip is played by its name, and the player has to know it for that.
  AnimationExtensions::EnsureClip(shrimpPileAnimationPlayer, shrimpPileAnimationClip);
}

void DelayedShrimpPileIntroComponents::ShowPile() const {
  if (parentObject) parentObject->SetActive(true);
  if (shrimpPileObject) shrimpPileObject->SetActive(true);
}

void DelayedShrimpPileIntroComponents::Perform() {
  // The objects have to be active before the routine starts the animation on them.
  ShowPile();
  TimedStep::Perform();
}

Routine DelayedShrimpPileIntroComponents::DelayForTime() {
  if (shrimpPileAnimationPlayer && shrimpPileAnimationClip) {
    shrimpPileAnimationPlayer->Stop();
    shrimpPileAnimationPlayer->Play(shrimpPileAnimationClip->name);
  }
  if (shrimpParticles) shrimpParticles->Play();
  const float length = shrimpPileAnimationClip ? shrimpPileAnimationClip->length : 0;
  co_await Seconds(delayBeforSplashAudio);
  if (splashAudioHolder) splashAudioHolder->PlayOneShot();
  // Waits for the rest of the clip. With a clip of 2 seconds and a delay of 0.5 that is 1.5 more;
  // with a delay of 3 it is 0, so the step lasts as long as the longer of the two.
  co_await Seconds(std::max(0.0f, length - delayBeforSplashAudio));
}

void DelayedShrimpPileIntroComponents::Rest() {
  TimedStep::Rest();
  AnimationExtensions::SampleAnimationWithoutPlaying(shrimpPileAnimationPlayer, shrimpPileAnimationClip);
  // The pile stays on the table even when the splash is cut short, and only the particles stop.
  ShowPile();
  if (shrimpParticles) shrimpParticles->Stop();
}

}  // namespace Games::Shared
