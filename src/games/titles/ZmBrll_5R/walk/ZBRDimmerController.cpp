/*
 * Switches and fades the dark overlays of the cells. As part of the win cycle it either fades in
 * those outside a win or lifts those on it, and Stop brings all of them back unless the piñata
 * bonus comes next. The step at the end fades all overlays at once, or skips the timed fade when
 * it snaps.
 */
#include "ZBRDimmerController.h"

#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::ZmBrll_5R {

static const Registered<ZBRDimmerController> registeredZBRDimmerController;
static const Registered<ZBRDelayedFadeXandorDimmers> registeredZBRDelayedFadeXandorDimmers;

void ZBRDimmerController::OnCreated() {
  for (const auto& dimmer : dimmers) {
    AnimationExtensions::EnsureClip(dimmer, fadeInClip);
    AnimationExtensions::EnsureClip(dimmer, fadeOutClip);
  }
}

bool ZBRDimmerController::IsIn(const IWinData& win, size_t dimmer) const {
  return std::ranges::any_of(win.SymbolLocations, [&](const SymbolLocation& place) {
    // The overlays are stored reel by reel with three rows each, so reel 2, row 1 is overlay 7.
    // Another order in the list would darken the wrong cells.
    return static_cast<size_t>(place.reel * 3 + place.row) == dimmer;
  });
}

void ZBRDimmerController::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  if (win->WinName == "B1" || win->WinName == "B2") {
    FadeInNonWinDimmers(*win);
  } else {
    // The other overlays stay as they are. They are expected to be on already, from the fade
    // before or from the last Stop.
    EnableWinDimmers(*win, false);
  }
  // Reports back at once, so the cycle doesn't wait for the fade.
  complete(*this, win);
}

// On the way to the piñatas the player goes on seeing what leads there.
void ZBRDimmerController::Stop(const Counted<IWinData>&) {
  const auto locations = GameLocationManager::Instance();
  const bool leads = locations && locations->Data() && locations->Data()->NextLocation == "PinataBonus";
  if (!leads) EnableAllDimmers(true);
}

float ZBRDimmerController::FadeDimmers(bool fadeIn) {
  const Ref<Clip> clip = fadeIn ? fadeInClip : fadeOutClip;
  // They are switched on for a fade out too, since it has to start from visible overlays.
  EnableAllDimmers(true);
  if (!clip) return 0;
  for (const auto& dimmer : dimmers) {
    if (dimmer) dimmer->Play(clip->name);
  }
  return clip->length;
}

void ZBRDimmerController::EnableAllDimmers(bool enable) {
  for (const auto& dimmer : dimmers) {
    if (dimmer) dimmer->Owner().SetActive(enable);
  }
}

void ZBRDimmerController::FadeInNonWinDimmers(const IWinData& win) {
  for (size_t i = 0; i < dimmers.size(); ++i) {
    if (!dimmers[i] || IsIn(win, i)) continue;
    dimmers[i]->Owner().SetActive(true);
    if (fadeInClip) dimmers[i]->Play(fadeInClip->name);
  }
}

void ZBRDimmerController::EnableWinDimmers(const IWinData& win, bool enable) {
  for (size_t i = 0; i < dimmers.size(); ++i) {
    if (dimmers[i] && IsIn(win, i)) dimmers[i]->Owner().SetActive(enable);
  }
}

// All of them

void ZBRDelayedFadeXandorDimmers::Perform() { snap ? Finish() : TimedStep::Perform(); }

Routine ZBRDelayedFadeXandorDimmers::DelayForTime() {
  // FadeDimmers starts the fade and returns its length, which is then waited for. Without a
  // controller or clip there is no wait to speak of.
  if (dimmerController) co_await Seconds(dimmerController->FadeDimmers(fadeIn));
}

void ZBRDelayedFadeXandorDimmers::Rest() {
  TimedStep::Rest();
  // Sets the final state outright, so a fade that was cut short still ends with all overlays on or
  // all off.
  if (dimmerController) dimmerController->EnableAllDimmers(fadeIn);
}

}  // namespace Games::ZmBrll_5R
