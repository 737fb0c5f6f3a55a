/*
 * Switches a wild on and off over its cell and runs its clips on one player. Whether its object is
 * active says if it is there, and playingWinAnimation says if a win is shown, which makes repeated
 * calls harmless. Its rest is a pose taken from landedClip, to which StopWin returns.
 */
#include "WildOnCell.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<WildOnCell> registeredWildOnCell;

void WildOnCell::Describe(Fields& fields) {
  fields(NAMED(animationPlayer, landedClip, winIntroClip, winLoopClip, winBox, litParent, dimParent, boxedOffset,
               shiftObjects));
}

void WildOnCell::Activate(bool playLandAnimations) {
  if (IsThere()) return;
  Owner().SetActive(true);
  if (playLandAnimations && animationPlayer && landedClip) {
    animationPlayer->Play(landedClip->name);
  } else {
    SampleAnimationWithoutPlaying(animationPlayer, landedClip);
  }
}

void WildOnCell::Deactivate() {
  StopWin();
  HideWinBox();
  Owner().SetActive(false);
}

void WildOnCell::SetLit(bool lit) {
  if (litParent) litParent->SetActive(lit);
  if (dimParent) dimParent->SetActive(!lit);
}

// Its wins

void WildOnCell::PlayWinAnimation() {
  // The flag is set only for a wild that is there, as || stops at the first true operand.
  if (!IsThere() || std::exchange(playingWinAnimation, true)) return;
  SampleAnimationWithoutPlaying(animationPlayer, landedClip);
  StartRoutine(Win());
}

Routine WildOnCell::Win() {
  if (!animationPlayer) co_return;
  if (winIntroClip) {
    animationPlayer->Play(winIntroClip->name);
    // Without this wait the loop would cut off the intro.
    co_await Seconds(winIntroClip->length);
  }
  if (winLoopClip) animationPlayer->Play(winLoopClip->name);
}

void WildOnCell::StopWin() {
  if (!std::exchange(playingWinAnimation, false)) return;
  // A Win that still waits for its intro would otherwise start the loop after the wild has come to
  // rest.
  StopRoutines();
  if (animationPlayer) animationPlayer->Stop();
  SampleAnimationWithoutPlaying(animationPlayer, landedClip);
}

void WildOnCell::ShowWinBox(const Color& color) {
  if (!winBox) return;
  winBox->color = color;
  winBox->Owner().SetActive(true);
  SetDepths(boxedOffset);
}

void WildOnCell::HideWinBox() {
  if (winBox) winBox->Owner().SetActive(false);
  SetDepths(0);
}

void WildOnCell::SetDepths(float shift) const {
  // Counts from defaultZ, not from the present depth, so shifts do not add up: 2 with a shift of
  // -5 is -3 however often the frame is shown.
  for (const OverlaySubObjectDepth& each : shiftObjects) each.SetDepth(shift);
}

}  // namespace Games::Shared
