/*
 * Keeps the reels turning while the wild's presentation plays, then lets them stop. They are held
 * once the last one has started; the reply then brings the intro, the run over the full reel and,
 * if the parameters say so, a crash that carries the single wild elsewhere. A run ends in
 * OnBuffaloRunFinished, whose delay leads to Release, which frees the reels and finishes the step.
 * A slam takes the same exit early, after dropping pending routines and posing the end state. The
 * free-game variant walks the wild from its last place instead of playing the intro, and adds a
 * message.
 */
#include "CrashingWildSpin.h"

namespace Games::Shared {

using namespace CrashingWildClips;

static const Registered<QRLCrashingWildReelSpinDelay> registeredQRLCrashingWildReelSpinDelay;
static const Registered<QRLFGCrashingWildReelSpinDelay> registeredQRLFGCrashingWildReelSpinDelay;

void QRLCrashingWildReelSpinDelay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, noCollidingWildsSetReelStop, postBuffaloRunSetReelStops, container, secondsUntilCollision,
               secondsBeforeCollisionToPlayCrashAssets, wildMoveDuration));
}

void QRLCrashingWildReelSpinDelay::OnCreated() {
  reelContainer->FirstReelStarted.Add(this, &QRLCrashingWildReelSpinDelay::SpinBegins);
  spin->Follow(*reelContainer);  // hears of each reel first
  spin->LastSpinEnds.Add(this, &QRLCrashingWildReelSpinDelay::AllReelsStarted);
  spin->ReplyIsDue.Add(this, &QRLCrashingWildReelSpinDelay::Begin);
  reelContainer->Slammed.Add(this, &QRLCrashingWildReelSpinDelay::Slammed);
  reelContainer->AllReelsStopped.Add(this, &QRLCrashingWildReelSpinDelay::ReelsStopped);
  Switch(container->winCycleAssets.multiplierTextParentObject, false);
  const auto& ball = container->singleWildAssets.energyBallAnimation;
  if (ball) ball->Owner().SetActive(false);
}

// Nobody sees the end of it: the reels must not wait for that.
void QRLCrashingWildReelSpinDelay::OnDisabled() {
  landsAtOnce = true;
  if (reelContainer && reelsTurn) reelContainer->SpinForever(false, std::vector<int>());
}

// The spin

void QRLCrashingWildReelSpinDelay::SpinBegins() { reelsTurn = landsAtOnce = replyIsHere = false; }

void QRLCrashingWildReelSpinDelay::AllReelsStarted() {
  reelsTurn = true;
  // The flag may be set already, as a slam can come while the reels are still starting. They are
  // not held then, and Begin goes straight to the end state.
  landsAtOnce |= !Owner().ActiveInScene();
  if (!landsAtOnce) reelContainer->SpinForever(true, std::vector<int>());
}

void QRLCrashingWildReelSpinDelay::Begin() {
  // Has to be set before Slammed is called below: its guard returns while the reply is missing,
  // and the step would not get to Finish.
  replyIsHere = true;
  if (!Parameters().Triggered)
    return noCollidingWildsSetReelStop->PerformDelayAction({this, &QRLCrashingWildReelSpinDelay::Release});
  if (landsAtOnce) return Slammed(-1);
  BeginSingleWildPresentation();
  Play(container->audioAssets.crashingWildStart);
  Play(container->reelShakeAnimationParent, container->reelShakeAnimationClip);
}

// Both delays, with and without a run, end here. Without this call the hold from AllReelsStarted
// would stay on.
void QRLCrashingWildReelSpinDelay::Release(IDelayElement&) {
  reelContainer->SpinForever(false, std::vector<int>());
  Finish();
}

// The wild is placed before it is shown, so that it doesn't flash up at its former place. The
// length of the intro is the wait before the run; if the clip can't be played, that is zero.
void QRLCrashingWildReelSpinDelay::BeginSingleWildPresentation() {
  container->PutWildOn(Parameters().SingleWildLocation);
  container->ShowWild();
  const auto intro = container->IntroClipOn(Parameters().SingleWildLocation.reel);
  StartRoutine(RunAfter(Play(container->parentAnimationComponent, intro)));
}

Routine QRLCrashingWildReelSpinDelay::RunAfter(float seconds) {
  co_await Seconds(seconds);
  StartBuffaloRun();
}

void QRLCrashingWildReelSpinDelay::StartBuffaloRun() {
  const auto reel = container->FullReel();
  // With no reel to run over, no event would come, so the end is called directly.
  if (!reel) return OnBuffaloRunFinished();
  reel->BuffaloRunFinished.AddUnique(this, &QRLCrashingWildReelSpinDelay::OnBuffaloRunFinished);
  reel->PlayBuffaloRun(false, container->wildStackAssets.buffaloRunAnimationClip);
  Play(container->audioAssets.buffaloRun);
  if (Parameters().Crashed()) AwaitCrash();
}

void QRLCrashingWildReelSpinDelay::OnBuffaloRunFinished() {
  if (const auto reel = container->FullReel()) {
    reel->BuffaloRunFinished.Remove(this, &QRLCrashingWildReelSpinDelay::OnBuffaloRunFinished);
  }
  postBuffaloRunSetReelStops->PerformDelayAction({this, &QRLCrashingWildReelSpinDelay::Release});
}

void QRLCrashingWildReelSpinDelay::UnregisterAndDeactivateBuffaloReels() {
  // Goes through the whole list instead of asking FullReel(), so the result doesn't depend on the
  // reel that the parameters name at this moment.
  for (const auto& reel : container->wildStackAssets.reelsOrdered) {
    if (!reel) continue;
    reel->BuffaloRunFinished.Remove(this, &QRLCrashingWildReelSpinDelay::OnBuffaloRunFinished);
    reel->DeactivateReel();
  }
}

// The crash

Routine QRLCrashingWildReelSpinDelay::WaitToPlayCrash(float timeToWait) {
  // With the defaults, 0.8 - 0.5 = 0.3 s pass before the assets start, and 0.5 s later the
  // collision falls at 0.8 s. The lead must not exceed timeToWait, or this wait is negative.
  co_await Seconds(timeToWait - secondsBeforeCollisionToPlayCrashAssets);
  StartCrashAssets();
  co_await Seconds(secondsBeforeCollisionToPlayCrashAssets);
  PlayCrash(false);
}

void QRLCrashingWildReelSpinDelay::PlayCrash(bool snapCrash) {
  const SymbolLocation& location = Parameters().PostCrashSingleWildLocation;
  if (snapCrash) {
    StartEnergyBall(true);
    return container->PutWildOn(location);
  }
  Play(container->audioAssets.buffaloCollide);
  if (const auto anchor = container->AnchorOf(location)) {
    StartRoutine(MoveWild(WildPosition(), anchor->WorldPosition(), true));
  }
}

Routine QRLCrashingWildReelSpinDelay::MoveWild(glm::vec3 from, glm::vec3 to, bool isCrash) {
  const double begin = Clock::Now();
  SceneObject& wild = container->parentAnimationComponent->Owner();
  // Time is taken from the clock, so a slow frame makes a longer step and not a longer move: of
  // 1.2 s, 0.3 s is a quarter of the way. A duration of zero skips the loop, and with it the
  // division.
  for (float passed = 0; passed < wildMoveDuration; passed = static_cast<float>(Clock::Now() - begin)) {
    wild.SetWorldPosition(glm::mix(from, to, passed / wildMoveDuration));
    co_await NextFrame();
  }
  // The loop ends without having reached a fraction of 1, so the exact target is set here.
  wild.SetWorldPosition(to);
  WildMoveFinished(isCrash, false);
}

void QRLCrashingWildReelSpinDelay::StartEnergyBall(bool slammed) {
  const auto& assets = container->singleWildAssets;
  const auto& ball = assets.energyBallAnimation;
  // Ends a LightBall that still waits for its fade-in and would start the loop over again.
  if (slammed) StopRoutines();
  if (!ball) return;
  // Read before the ball is switched on, as the slam needs to know how it was. A ball already
  // looping is then left alone, so that its loop doesn't jump.
  const bool isThere = ball->Owner().Active();
  ball->Owner().SetActive(true);
  if (slammed) {
    const bool isLooping = assets.energyBallLoopAnimation && ball->IsPlaying(assets.energyBallLoopAnimation->name);
    if (!isThere) Pose(ball, assets.energyBallFadeInAnimation);
    if (!isThere || !isLooping) Play(ball, assets.energyBallLoopAnimation);
    return;
  }
  StartRoutine(LightBall());
}

Routine QRLCrashingWildReelSpinDelay::LightBall() {
  const auto& assets = container->singleWildAssets;
  co_await Seconds(Play(assets.energyBallAnimation, assets.energyBallFadeInAnimation));
  if (assets.energyBallAnimation->Owner().Active()) Play(assets.energyBallAnimation, assets.energyBallLoopAnimation);
}

// A player in a hurry

void QRLCrashingWildReelSpinDelay::Slammed(int reelIndex) {
  // A negative index stands for all reels. It is noted even before the reply, for AllReelsStarted
  // and Begin to act on.
  landsAtOnce |= reelIndex < 0;
  if (!replyIsHere || !Parameters().Triggered) return;
  const auto finishingLocation = container->AnchorOf(Parameters().PostCrashSingleWildLocation);
  if (reelIndex >= 0) return IndividualReelSlammed(reelIndex, finishingLocation);
  if (container->reelShakeAnimationParent) container->reelShakeAnimationParent->Stop();
  AllReelsSlammed(finishingLocation);
}

void QRLCrashingWildReelSpinDelay::SnapRun(int introReel) {
  // Routines go first, so that no waiting intro, move or crash comes in afterwards. ReelSlammed
  // cancels the reel's own wait too, and with it BuffaloRunFinished, which is why the end is
  // called by hand.
  StopRoutines();
  if (const auto reel = container->FullReel()) reel->ReelSlammed();
  OnBuffaloRunFinished();
  Stop(container->audioAssets.buffaloRun);
  Stop(container->audioAssets.crashingWildStart);
  container->ShowWild();
  Pose(container->parentAnimationComponent, container->IntroClipOn(introReel));
}

void QRLCrashingWildReelSpinDelay::IndividualReelSlammed(int reelIndex, const Ref<SceneObject>& finishingLocation) {
  if (reelIndex != Parameters().FullReelIndex) return;
  SnapRun(reelIndex);
  finishingLocation ? PlayCrash(true) : container->PutWildOn(Parameters().SingleWildLocation);
  WildMoveFinished(bool(finishingLocation), true);
}

void QRLCrashingWildReelSpinDelay::AllReelsSlammed(const Ref<SceneObject>& finishingLocation) {
  SnapRun(Parameters().SingleWildLocation.reel);
  // With isSlam true, the free-game override records a place and doesn't start another run.
  WildMoveFinished(bool(finishingLocation), true);
  finishingLocation ? PlayCrash(true) : container->PutWildOn(Parameters().SingleWildLocation);
}

// In free games

void QRLFGCrashingWildReelSpinDelay::Describe(Fields& fields) {
  QRLCrashingWildReelSpinDelay::Describe(fields);
  fields(NAMED(timeUntilFGMessageIntro, timeUntilFGMessageIntro_Tall, cameraTallActive));
}

void QRLFGCrashingWildReelSpinDelay::Cleanup() {
  // The remembered place and the visible one go back together, since the next presentation
  // compares the former to decide whether to walk.
  currentSingleWildLocation = start;
  container->PutWildOn(start);
}

void QRLFGCrashingWildReelSpinDelay::BeginSingleWildPresentation() {
  const SymbolLocation next = Parameters().SingleWildLocation;
  const auto anchor = container->AnchorOf(next);
  // The exchange stores the new place and yields the old one. From {2, 1} to {2, 1} the run starts
  // at once; to {3, 1}, if that has an anchor, the wild walks first and WildMoveFinished starts
  // the run.
  if (std::exchange(currentSingleWildLocation, next) == next || !anchor) return StartBuffaloRun();
  StartRoutine(MoveWild(WildPosition(), anchor->WorldPosition(), false));
}

void QRLFGCrashingWildReelSpinDelay::WildMoveFinished(bool isCrash, bool isSlam) {
  if (isCrash) {
    currentSingleWildLocation = Parameters().PostCrashSingleWildLocation;
  } else if (isSlam) {
    currentSingleWildLocation = Parameters().SingleWildLocation;
  } else {
    StartBuffaloRun();
  }
}

void QRLFGCrashingWildReelSpinDelay::StartBuffaloRun() {
  const auto reel = container->FullReel();
  if (!reel) return OnBuffaloRunFinished();
  const auto& assets = container->wildStackAssets;
  reel->BuffaloRunFinished.AddUnique<QRLCrashingWildReelSpinDelay>(
      this, &QRLFGCrashingWildReelSpinDelay::OnBuffaloRunFinished);
  reel->PlayBuffaloRun(CameraIsTall(), CameraIsTall() ? assets.FG_4_3_BuffaloRunClip : assets.buffaloRunAnimationClip,
                       assets.FG_4_3_BuffaloRunClipReset);
  Play(container->audioAssets.buffaloRun);
  if (Parameters().Crashed()) AwaitCrash();
}

void QRLFGCrashingWildReelSpinDelay::AwaitCrash() {
  QRLCrashingWildReelSpinDelay::AwaitCrash();
  // Counts from the start of the run, beside the wait for the crash. A slam drops this routine, so
  // PlayCrash poses the message itself in that case.
  StartRoutine(WaitToPlayFGMessage());
}

Routine QRLFGCrashingWildReelSpinDelay::WaitToPlayFGMessage() {
  co_await Seconds(CameraIsTall() ? timeUntilFGMessageIntro_Tall : timeUntilFGMessageIntro);
  const auto& message = container->retriggerAssets;
  if (!message.parentAnimationObject) co_return;
  message.parentAnimationObject->Owner().SetActive(true);
  Play(message.parentAnimationObject, At(message.reelInClipsOrdered, Parameters().SingleWildLocation.reel));
}

void QRLFGCrashingWildReelSpinDelay::PlayCrash(bool snapCrash) {
  const auto& message = container->retriggerAssets;
  if (snapCrash && message.parentAnimationObject) {
    message.parentAnimationObject->Owner().SetActive(true);
    Pose(message.parentAnimationObject, At(message.reelInClipsOrdered, Parameters().SingleWildLocation.reel));
  }
  QRLCrashingWildReelSpinDelay::PlayCrash(snapCrash);
}

}  // namespace Games::Shared
