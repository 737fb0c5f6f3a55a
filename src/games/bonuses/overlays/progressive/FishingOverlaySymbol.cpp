/*
 * Shows the intro, outro and win clips of one overlay through a single ClipPlayer, either played
 * or only sampled as a pose. The flags remember whether it displays and whether its win plays, so
 * that repeated calls do no harm to the state.
 */
#include "FishingOverlaySymbol.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<FishingOverlaySymbol> registeredFishingOverlaySymbol;

float FishingOverlaySymbol::Show(const Ref<Clip>& clip, bool animate) const {
  const Ref<ClipPlayer> animation = Get<ClipPlayer>();
  if (animate) return AnimationExtensions::Play(animation, clip);
  if (AnimationExtensions::EnsureClip(animation, clip)) {
    AnimationExtensions::SampleAnimationWithoutPlaying(animation, clip);
  }
  return 0;
}

float FishingOverlaySymbol::DisplayOverlay(bool animate) {
  displaying = true;
  // An inactive object only gets the pose, and OnEnabled samples it again once the object is
  // active.
  sampleOnEnable = !Owner().ActiveInScene();
  return Show(introAnimation, animate && !sampleOnEnable);
}

void FishingOverlaySymbol::OnEnabled() {
  // An overlay hidden in the meantime stays as it is.
  if (std::exchange(sampleOnEnable, false) && displaying) Show(introAnimation, false);
}

float FishingOverlaySymbol::HideOverlay(bool animate) {
  StopWinAnimation();
  displaying = false;
  return Show(outroAnimation, animate);
}

float FishingOverlaySymbol::PlayWinAnimation() {
  if (playingWin || !winLoopAnimation) return 0;
  playingWin = true;
  const float seconds = Show(winLoopAnimation, true);
  // A looping clip has no end to wait for.
  return winLoopAnimation->loops ? 0 : seconds;
}

void FishingOverlaySymbol::StopWinAnimation() {
  if (std::exchange(playingWin, false)) Show(winLoopAnimation, false);
}

}  // namespace Games::Shared
