#include "VaskyJackpots.h"

#include "games/core/TellEach.h"

namespace Games::TembroVasky {

static const Registered<VaskyLegacyGrommundJackpotOverlayController> registeredVaskyOverlayController;
static const Registered<VaskyBonusCompleteGMJOverlayDisplay> registeredVaskyBonusCompleteGMJOverlayDisplay;
static const Registered<VaskyDelayedGmjFadeController> registeredVaskyDelayedGmjFadeController;

void VaskyLegacyGrommundJackpotOverlayController::Describe(Fields& fields) {
  LegacyGrommundJackpotOverlayController::Describe(fields);
  fields(NAMED(numberOfReels));
}

void VaskyLegacyGrommundJackpotOverlayController::Play() {
  for (int reel = 0; reel < numberOfReels; ++reel) ApplyOverlay(dataForwarder->PlacementOn(reel), reel, true);
  TellEach(overlaysOnReels, "Show", [](JackpotMark& mark) { mark.Show(true); });
}

void VaskyLegacyGrommundJackpotOverlayController::ApplyOverlay(OverlayPlacement placement, int reelIndex, bool) {
  Ref<JackpotMark> mark = GetMatchingOverlay(reelIndex);
  if (!mark) return;
  mark->ReelNumber = reelIndex;
  ApplyOverlayPosition(placement, mark);
  if (mark && std::ranges::find(overlaysOnReels, mark) == overlaysOnReels.end()) overlaysOnReels.push_back(mark);
}

void VaskyBonusCompleteGMJOverlayDisplay::Perform() {
  if (celebrationController) celebrationController->Play();
  if (overlayController) overlayController->Play();
  Finish();
}

void VaskyBonusCompleteGMJOverlayDisplay::Cleanup() {
  if (celebrationController) celebrationController->Stop();
  if (overlayController) overlayController->Stop();
}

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
