/*
 * Times the background behind the single wild and the bonus clips of a win cycle. A spin's data
 * arms a flag and names the wild's reel; when that reel stops the background fades in, and the
 * step itself merely waits for the flag to drop. The data must therefore arrive before the reel
 * stops. The two win cycle steps show something only when the parameters are Triggered: one plays
 * the intro clips and finishes after them, the other poses clips and finishes at once.
 */
#include "TNRBonusWilds.h"

#include "base/commands/play/Machines.h"

namespace Games::TubbleNRoo_5R {

using namespace CrashingWildClips;

static const Registered<TNRCollidingWildBackgroundDelay> registeredTNRCollidingWildBackgroundDelay;
static const Registered<TNRBonusWildIntroAnimations> registeredTNRBonusWildIntroAnimations;
static const Registered<TNRSnapCollidingWildBonusText> registeredTNRSnapCollidingWildBonusText;

void TNRCollidingWildBackgroundDelay::OnCreated() {
  reelContainer->ReelStopped.Add(this, &TNRCollidingWildBackgroundDelay::ReelStopped);
  reelContainer->AllReelsStarted.Add(this, &TNRCollidingWildBackgroundDelay::AllReelsStarted);
}

void TNRCollidingWildBackgroundDelay::AllReelsStarted() { Switch(wildBackgroundObject, false); }

void TNRCollidingWildBackgroundDelay::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command)) return;
  const auto& parameters = container->crashingWildParameters;
  wildReelIndex = parameters.LastNamedLocation().reel;
  // A negative reel would match no call of ReelStopped, so the flag would stay up and the step
  // would wait for ever. It is not armed then.
  waitForWildBackground = parameters.Triggered && wildReelIndex >= 0;
}

void TNRCollidingWildBackgroundDelay::ReelStopped(int reelIndex) {
  if (!waitForWildBackground || reelIndex != wildReelIndex) return;
  const auto& wild = container->parentAnimationComponent;
  // If the wild is absent or hidden the flag drops here, since no FadeIn will run to drop it.
  waitForWildBackground = wild && wild->Owner().ActiveInScene() && Component::StartRoutine(FadeIn());
}

Routine TNRCollidingWildBackgroundDelay::FadeIn() {
  Switch(wildBackgroundObject);
  const auto& wild = container->parentAnimationComponent;
  const bool plays = fadeInBackgroundAnimation && wild->Play(fadeInBackgroundAnimation->name);
  co_await Seconds(plays ? fadeInBackgroundAnimation->length : 0);
  waitForWildBackground = false;
}

Routine TNRCollidingWildBackgroundDelay::FinishBehindBackground() {
  while (waitForWildBackground) co_await NextFrame();
  Finish();
}

// On the way to the bonus

void TNRBonusWildIntroAnimations::Perform() {
  if (!Parameters().Triggered) return Finish();
  const bool isBonus = roamingWildSymbolName == container->symbolNames.singleWildBonusSymbolName;
  const auto& single = container->singleWildAssets;
  if (isBonus && singleWildPartOfBonus) PlayAll(single.bonusInitiatedObjects, single.bonusIntroOverlayAnimationClip);
  const auto& intro = container->wildStackAssets.bonusIntroOverlayAnimationClip;
  for (const auto& overlay : ShowBonusOverlays()) Play(overlay, intro);
  // The stack's intro alone sets the time: if it lasts 2 seconds and the single wild's clip 3, the
  // step finishes after 2. With no intro it waits 0.
  StartRoutine(FinishAfter(intro ? intro->length : 0));
}

Routine TNRBonusWildIntroAnimations::FinishAfter(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

// Ends the wait of FinishAfter first, so that it can't finish the step later on. Cleanup leaves
// the intro clips posed, Rest the loop clips.
void TNRBonusWildIntroAnimations::SnapAnimations(bool postBonus) {
  StopRoutines();
  const auto& stack = container->wildStackAssets;
  for (const auto& overlay : ShowBonusOverlays()) {
    Pose(overlay, postBonus ? stack.bonusIntroOverlayAnimationClip : stack.bonusLoopOverlayAnimationClip, 0);
  }
  const auto& single = container->singleWildAssets;
  for (const auto& each : single.bonusInitiatedObjects) {
    Pose(each, postBonus ? single.bonusIntroOverlayAnimationClip : single.bonusOverlayAnimationClip, 0);
  }
}

void TNRSnapCollidingWildBonusText::Perform() {
  if (Parameters().Triggered) {
    const bool isSingle = !roamingWildSymbolName.empty() && isBonusCompleteCycle && singleWildPartOfBonus;
    if (isSingle) Pose(container->parentAnimationComponent, BonusCompleteClip());
    const auto& assets = container->wildStackAssets;
    for (const auto& overlay : ShowBonusOverlays()) {
      Pose(overlay,
           isBonusCompleteCycle ? assets.bonusCompleteOverlayAnimationClip : assets.bonusLoopOverlayAnimationClip);
    }
  }
  Finish();
}

}  // namespace Games::TubbleNRoo_5R
