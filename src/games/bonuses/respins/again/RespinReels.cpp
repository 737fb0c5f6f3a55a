/*
 * Makes reels, scene and reel sounds behave differently in a respin. Each class asks the
 * RespinController at the moment it matters and otherwise leaves the work to its base class.
 */
#include "RespinReels.h"

namespace Games::Shared {

static const Registered<RespinReelContainer> registeredRespinReelContainer{
    "Games._Cascarel_ReSpin.Control.RespinReelContainer"};
static const Registered<RespinReelSceneController> registeredRespinReelSceneController{
    "Games._Cascarel_ReSpin.Control.RespinReelSceneController"};
static const Registered<RespinReelAudioPlayer> registeredRespinReelAudioPlayer{
    "Games._Cascarel_ReSpin.Control.RespinReelAudioPlayer"};

void RespinReelContainer::Describe(Fields& fields) {
  LegacyReelContainer::Describe(fields);
  fields(NAMED(respinController));
}

// With {3, 4} respinning on five reels, 0, 1 and 2 stay locked. Outside a respin none does,
// whatever the old list says.
bool RespinReelContainer::StaysLocked(int reel) const {
  return respinController->IsPlaying() && std::ranges::count(respinController->GetRespinningReels(), reel) == 0;
}

Routine RespinReelContainer::DelaySpinStarts() {
  co_await LegacyReelContainer::DelaySpinStarts();
  for (int reel = 0; reel < ReelCount(); ++reel) {
    if (!StaysLocked(reel)) co_return;
  }
  while (reelStops.empty()) co_await NextFrame();
  // Reached only if every reel is locked and the stops are there. Without the event
  // RespinController would not hear that this spin is over.
  ClearSpin();
  InvokeAllReelsStopped();  // no reel turns that could say so
}

void RespinReelSceneController::Describe(Fields& fields) {
  ReelSceneController::Describe(fields);
  fields(NAMED(respinController));
}

void RespinReelSceneController::TakeControl(const std::vector<GameControlReason>& reasons) {
  // The flag is lent to the base class for this one call. Put back afterwards, it does not make a
  // later call start auto-play when no respin is waiting.
  const bool usually = startAutoPlay;
  startAutoPlay |= respinController && respinController->RespinTriggered();
  ReelSceneController::TakeControl(reasons);
  startAutoPlay = usually;
}

void RespinReelAudioPlayer::Describe(Fields& fields) {
  ReelAudioPlayer::Describe(fields);
  fields(NAMED(respinController, respinReelBounceSounds, defaultAudioClips));
}

void RespinReelAudioPlayer::PlaySpinSound() {
  if (!respinController->IsPlaying()) ReelAudioPlayer::PlaySpinSound();
}

void RespinReelAudioPlayer::PlayReelBounceSound(int reelIndex) {
  // Chosen anew at each stop, since a respin may have begun or ended since the last one.
  ChooseSounds();
  ReelAudioPlayer::PlayReelBounceSound(reelIndex);
}

void RespinReelAudioPlayer::ReelSlammed(int reelIndex) {
  ChooseSounds();
  ReelAudioPlayer::ReelSlammed(reelIndex);
}

void RespinReelAudioPlayer::AfterGameLoaded() {
  reelBounceSounds.soundClips = defaultAudioClips;
  ReelAudioPlayer::AfterGameLoaded();
  // These are not in reelBounceSounds while the base class loads, so they are held here.
  for (const auto& clip : respinReelBounceSounds) heldClips.Hold(clip);
}

}  // namespace Games::Shared
