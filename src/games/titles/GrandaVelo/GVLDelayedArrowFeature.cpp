/*
 * Plays a presentation in stages: the globes come in one after another, each then flies its shot,
 * and a combining animation follows if the last target differs from the first. Perform fills
 * globeObjectToPlayOrder, and the entries and flights walk through it with an index each. A stage
 * goes on to the next from the end of its routine or from its slam handler, which poses the clips
 * and takes the same way on. Slamming is switched off before a stage hands over, because the next
 * one sets up its own listener.
 */
#include "GVLDelayedArrowFeature.h"

#include "games/bonuses/suns/PlayClip.h"
#include "games/core/WriteInto.h"

namespace Games::GrandaVelo {

using namespace Shared;

static const Registered<GVLDelayedArrowFeature> registeredGVLDelayedArrowFeature;

// Seconds per frame: the default 108 frames up to the hit come to 4.5 s.
constexpr float frame = 1 / 24.0f;

void GVLDelayedArrowFeature::Describe(Fields& fields) {
  DelayedArrowFeaturePresentation::Describe(fields);
  fields(NAMED(targetHitClip, framesIntoFireToPlayTargetHit, framesUntil2ndPlane, framesUntil3rdPlane, bowFire2,
               bowFire3, combineAnimation, combineAnimationClip, totalMultiplierTextAreas));
}

// The result is what callers wait for in seconds. Without a clip it is 0, so the sequence goes on
// without that animation.
static float Play(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  return clip ? PlayClip(player, clip->name) : 0;
}

static void Pose(const Ref<ClipPlayer>& player, const Ref<Clip>& clip, float time = -1) {
  if (player && clip) player->Pose(clip->name, time);
}

void GVLDelayedArrowFeature::Perform() {
  if (!Prepare()) return Finish();
  globeObjectToPlayOrder.clear();
  for (int i = 0; HasNextArrow(i); ++i) {
    const BowObject* const globe = ChooseBow(i);
    // The list holds copies, so later steps don't depend on the pointers that ChooseBow gave.
    if (globe) globeObjectToPlayOrder.push_back(*globe);
  }
  StartGlobeEntries();
}

void GVLDelayedArrowFeature::DetermineReelsToPlayOn() {
  DelayedArrowFeaturePresentation::DetermineReelsToPlayOn();
  // With exactly two arrows, where IsHigh holds for the second and not for the first, the second
  // one's reel becomes 1. This comes after the base call so that it overrides what the base has
  // chosen.
  if (!HasNextArrow(2) && HasNextArrow(1) && !IsHigh(0) && IsHigh(1)) reelsToPlayOn[1] = 1;
}

void GVLDelayedArrowFeature::SetWithTotalMultiplier(int totalMultiplier) {
  WriteInto(totalMultiplierTextAreas, std::to_string(totalMultiplier) + "x");
}

// The globes

void GVLDelayedArrowFeature::StartGlobeEntries() {
  currentGlobeEnterIndex = 0;
  if (globeObjectToPlayOrder.empty()) return StartArrowPresentation();
  ListenForSlam(&GVLDelayedArrowFeature::OnGlobeEnterSlammed);
  StartRoutine(PlayGlobeIn(globeObjectToPlayOrder.front()));
}

// The globe is taken by value, since a coroutine that is suspended can't rely on a reference to
// its caller's object. Fly does the same.
Routine GVLDelayedArrowFeature::PlayGlobeIn(BowObject globeObject) {
  globeObject.animationComponent->Owner().SetActive(true);
  const float seconds = Play(globeObject.animationComponent, bowEnterAnimationClip);
  // The sound is chosen by currentGlobeEnterIndex, so it has to start before PlayNextGlobe moves
  // the index on.
  PlayReelBowSmartSound();
  co_await Seconds(seconds);
  PlayNextGlobe();
}

void GVLDelayedArrowFeature::PlayNextGlobe() {
  // With three globes the index goes to 1 and 2, which start an entry each, and then to 3, which
  // starts the flights.
  if (++currentGlobeEnterIndex < Globes()) {
    StartRoutine(PlayGlobeIn(globeObjectToPlayOrder[currentGlobeEnterIndex]));
  } else {
    DisableSlamming();
    StartArrowPresentation();
  }
}

void GVLDelayedArrowFeature::OnGlobeEnterSlammed() {
  DisableSlamming();
  // Without this, the waiting PlayGlobeIn would still reach PlayNextGlobe and start further
  // entries or the flights a second time.
  StopRoutines();
  for (const BowObject& globe : globeObjectToPlayOrder) {
    globe.animationComponent->Owner().SetActive(true);
    globe.animationComponent->Stop();
    Pose(globe.animationComponent, bowEnterAnimationClip);
  }
  StartArrowPresentation();
}

// A flight

void GVLDelayedArrowFeature::StartArrowPresentation() {
  NoteHit();
  // An arrow without a globe has no flight to show, so it goes straight to the result that a slam
  // would give.
  if (currentArrowIndex >= Globes()) return OnSlamDetected();
  ListenForSlam();
  // The sounds run beside the flight, and Fly doesn't wait for them.
  Component::StartRoutine(PlayPlaneSounds());
  PlayArrowPresentation(globeObjectToPlayOrder[currentArrowIndex]);
}

Routine GVLDelayedArrowFeature::Fly(BowObject globe) {
  globe.animationComponent->Owner().SetActive(true);
  Play(globe.animationComponent, ShotOf(globe));
  co_await Seconds(static_cast<float>(framesIntoFireToPlayTargetHit) * frame);
  Play(targetObjectsOrdered.at(Target())->Get<ClipPlayer>(), targetHitClip);
  targetHitDelay->PerformDelayAction({});
  ShowNumber();
  co_await Seconds(PlayMultiplierAudio(false));
  // This has to come first: ArrowPresentationFinished may start the next flight, which listens for
  // a slam again.
  DisableSlamming();
  ArrowPresentationFinished();
}

Routine GVLDelayedArrowFeature::PlayPlaneSounds() {
  onFireBowDelay->PerformDelayAction({});
  co_await Seconds(static_cast<float>(framesUntil2ndPlane) * frame);
  bowFire2->PerformDelayAction({});
  // Both frame counts are measured from the start of the flight, so only the difference is waited
  // here. With 42 and 84 the sounds come at 1.75 s and 3.5 s.
  co_await Seconds(static_cast<float>(framesUntil3rdPlane - framesUntil2ndPlane) * frame);
  bowFire3->PerformDelayAction({});
}

void GVLDelayedArrowFeature::OnSlamDetected() {
  EndShot();
  Pose(targetObjectsOrdered.at(Target())->Get<ClipPlayer>(), targetHitClip);
  // This raises currentArrowIndex and may already start the next flight, so the loop below works
  // with the new index. After a slam on the first of three, globe 0 is posed with its shot, globe
  // 1 is left alone because it is flying, and globe 2 is posed with its entry.
  ArrowPresentationFinished();
  // Whoever has flown stays where he is, and the others are ready.
  for (int i = 0; i < Globes(); ++i) {
    const BowObject& globe = globeObjectToPlayOrder[i];
    globe.animationComponent->Owner().SetActive(true);
    if (i == currentArrowIndex) continue;
    const auto& shots = globe.targetAnimationClipsOrdered;
    Pose(globe.animationComponent, i > currentArrowIndex || shots.empty() ? bowEnterAnimationClip : shots.front());
  }
}

void GVLDelayedArrowFeature::ArrowPresentationFinished() {
  if (HasNextArrow(++currentArrowIndex)) {
    StartArrowPresentation();
  } else {
    CheckForWinCycleStart();
  }
}

// All together

void GVLDelayedArrowFeature::CheckForWinCycleStart() {
  if (HasNextArrow(currentArrowIndex)) return;
  const auto& targets = *arrowParams.TargetIDs;
  // The index is already past the last arrow, hence the minus one. Targets 2, 2 finish at once,
  // while 1, 2 are combined first; those in between aren't compared.
  if (targets[0] == targets[currentArrowIndex - 1]) return MultiplierSequenceFinished();
  ListenForSlam(&GVLDelayedArrowFeature::OnMultiplierSequenceSlammed);
  StartRoutine(PlayTotalMultiplierSequence());
}

Routine GVLDelayedArrowFeature::PlayTotalMultiplierSequence() {
  constexpr float untilSound = 1.5f;
  const float seconds = Play(combineAnimation, combineAnimationClip);
  co_await Seconds(untilSound);
  totalMultiplierPlayDelay->PerformDelayAction({});
  // The rest of the clip: one of 4 s waits 1.5 s before the sound and 2.5 s after it.
  co_await Seconds(seconds - untilSound);
  DisableSlamming();
  MultiplierSequenceFinished();
}

void GVLDelayedArrowFeature::MultiplierSequenceFinished() {
  Glow();
  Finish();
}

void GVLDelayedArrowFeature::OnMultiplierSequenceSlammed() {
  DisableSlamming();
  // The stopped routine would otherwise call MultiplierSequenceFinished as well, and Finish would
  // run twice.
  StopRoutines();
  if (combineAnimation) combineAnimation->Stop();
  Pose(combineAnimation, combineAnimationClip);
  totalMultiplierPlayDelay->InterruptReset(true);
  MultiplierSequenceFinished();
}

void GVLDelayedArrowFeature::Cleanup() {
  // The targets go back to time 0 of the hit clip, whereas the combining animation gets the same
  // pose as after a slam.
  for (const auto& target : targetObjectsOrdered) Pose(target->Get<ClipPlayer>(), targetHitClip, 0);
  if (combineAnimation) combineAnimation->Stop();
  Pose(combineAnimation, combineAnimationClip);
  DelayedArrowFeaturePresentation::Cleanup();
}

}  // namespace Games::GrandaVelo
