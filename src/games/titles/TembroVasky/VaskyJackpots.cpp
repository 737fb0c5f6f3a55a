/*
 * Plays a fade on the jackpot marks over reels that a king stack covers, holds the step for a
 * fixed time, and plays the reset animation on active marks when it rests.
 */
#include "VaskyJackpots.h"

namespace Games::TembroVasky {

static const Registered<VaskyDelayedGmjFadeController> registeredVaskyDelayedGmjFadeController;

void VaskyDelayedGmjFadeController::Describe(Fields& fields) {
  fields(NAMED(overlayAnimations, kingStackController, gmj_fade_animation_name, gmj_reset_animation_name));
}

Routine VaskyDelayedGmjFadeController::PlayFadeOutAnimations() {
  static constexpr float timeForTheStack = 3;
  const KingStackInfo stack = kingStackController ? kingStackController->GetKingStackInfo() : KingStackInfo();
  float wait = 0;
  for (const auto& clips : overlayAnimations) {
    const auto mark = clips && clips->Owner().ActiveInScene() ? clips->Get<LegacyGrommundJackpotOverlay>() : nullptr;
    if (!mark || !stack.Covers(mark->ReelNumber)) continue;
    clips->Stop();
    const auto fade = clips->State(gmj_fade_animation_name);
    if (!fade) continue;
    clips->Play(gmj_fade_animation_name);
    // The wait doesn't follow the length of the fade: one of 0.5 seconds gives 3, and so do
    // several. If no fade with a length was played, it stays 0.
    if (fade->Length() > wait) wait = timeForTheStack;
  }
  co_await Seconds(wait);
}

void VaskyDelayedGmjFadeController::Rest() {
  TimedStep::Rest();
  for (const auto& clips : overlayAnimations) {
    if (clips && clips->Owner().Active()) clips->Play(gmj_reset_animation_name);
  }
}

}  // namespace Games::TembroVasky
