/*
 * Lights the reels of a jackpot win and puts the lights out again. Play waits for
 * celebrationStartDelay and then starts the effects of the reels whose placement is Overlay;
 * ActivateOutline lights them without delay or intro. StopCelebration lets them go out with a
 * clip, ResetCelebration at once. celebrating stands for the lights as a whole, while Celebrating
 * stays set on a reel until its outro is over, so a reset still finds it.
 */
#include "JackpotCelebration.h"

namespace Games::Shared {

using ReelEffect = JackpotCelebration::ReelEffect;

ReelEffect::ReelEffect(Ref<ClipPlayer> animation, std::string idleClipName, std::string outroClipName,
                       Ref<SpriteSequencePlayer> introSequence)
    : animation(animation),
      idleClipName(std::move(idleClipName)),
      outroClipName(std::move(outroClipName)),
      introSequence(introSequence) {
  if (animation) animation->Owner().SetActive(false);
}

void ReelEffect::Describe(Fields& fields) { fields(NAMED(animationPlayer, idleClip, outroClip, introSequence)); }

void ReelEffect::Prepare() {
  // An effect built with a player keeps it. One listed in a scene takes its player and clip names
  // from the listed fields on first use.
  if (animation || !animationPlayer) return;
  animation = animationPlayer->animationComponent;
  if (idleClip) idleClipName = idleClip->name;
  if (outroClip) outroClipName = outroClip->name;
}

void ReelEffect::StartCelebration() {
  Prepare();
  if (!introSequence || !animation) return;
  Celebrating = true;
  animation->Owner().SetActive(true);
  // The callback holds copies of the player and the clip name, not the effect itself, which lives
  // in a vector and may be moved.
  introSequence->Play("Intro", {animation.Get(), [player = animation, idle = idleClipName] {
                                  if (player) player->Play(idle);
                                }});
  if (const auto picture = introSequence->SpriteRenderer()) picture->color = Color();
}

float ReelEffect::StopCelebration() const {
  animation->Stop(idleClipName);
  const auto outro = animation->State(outroClipName);
  if (outro) animation->Play(outroClipName);
  return outro ? outro->Length() : 0;
}

void ReelEffect::ResetCelebration() {
  if (!animation) return;
  animation->Stop();
  animation->Pose(outroClipName);
  OnOutroComplete();
}

void ReelEffect::ActivateOutline() {
  Prepare();
  if (!animation) return;
  Celebrating = true;
  animation->Owner().SetActive(true);
  animation->Pose(idleClipName, 0);
  if (introSequence) introSequence->HoldFrame("Intro", -1);
}

void ReelEffect::OnOutroComplete() {
  Celebrating = false;
  animation->Owner().SetActive(false);
}

// All of them

void JackpotCelebration::ForWinners(void (ReelEffect::*what)()) {
  for (size_t reel = 0; reel < reelEffects.size(); ++reel) {
    if (dataForwarder->PlacementOn(static_cast<int>(reel)) != OverlayPlacement::Overlay) continue;
    Guard(*this, "ReelEffect", [&] { (reelEffects[reel].*what)(); });
  }
}

void JackpotCelebration::Play() {
  if (!dataForwarder || !dataForwarder->Win()) return;
  // A delay still running is dropped, so calling Play twice begins one celebration.
  Forget();
  beginning = StartRoutine(StartCelebrationDelay());
}

Routine JackpotCelebration::StartCelebrationDelay() {
  co_await Seconds(celebrationStartDelay);
  StartCelebration();
}

void JackpotCelebration::StartCelebration() {
  if (!dataForwarder->ReelPositionInfo()) return;
  ForWinners(&ReelEffect::StartCelebration);
  celebrating = true;
}

bool JackpotCelebration::ActivateOutline() {
  if (!dataForwarder || !dataForwarder->ReelPositionInfo() || !dataForwarder->Win()) return false;
  ForWinners(&ReelEffect::ActivateOutline);
  celebrating = true;
  return true;
}

// One that has not begun yet would begin in the middle of the next spin.
float JackpotCelebration::Forget() {
  beginning.Stop();
  return 0;
}

float JackpotCelebration::StopCelebration() {
  Forget();
  celebrating = false;
  float longest = 0;
  for (size_t reel = 0; reel < reelEffects.size(); ++reel) {
    ReelEffect& effect = reelEffects[reel];
    if (!effect.Celebrating) continue;
    // A reel that is not active is reset at once and adds nothing to the time. If two others need
    // 0.5 and 0.8 seconds to go out, the result is 0.8.
    if (!effect.IsActive()) {
      effect.ResetCelebration();
      continue;
    }
    const float seconds = effect.StopCelebration();
    longest = std::max(longest, seconds);
    // The routine gets the index and looks the effect up after the wait, so it holds no reference
    // meanwhile.
    StartRoutine(WaitForOutro(seconds, reel));
  }
  return longest;
}

Routine JackpotCelebration::WaitForOutro(float seconds, size_t reel) {
  co_await Seconds(seconds);
  reelEffects[reel].OnOutroComplete();
}

void JackpotCelebration::ResetCelebration() {
  // Stopped first, or a WaitForOutro from before could later hide a light that has been lit again.
  StopRoutines();
  celebrating = false;
  for (ReelEffect& effect : reelEffects) {
    if (effect.Celebrating) effect.ResetCelebration();
  }
}

}  // namespace Games::Shared
