/*
 * Celebrates a jackpot with particles, a sound and a bounce, from the stop of the reels until the
 * roll-up is complete. The wins have to arrive before that stop, because they only set a flag
 * which the stop then reads. A second flag pairs start and stop, so that either may be called
 * repeatedly.
 */
#include "ProgressiveCelebrationController.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

static const Registered<ProgressiveCelebrationController> registeredProgressiveCelebrationController{
    {"Games.Banrith.Control.Progressives.ProgressiveCelebrationController",
     "Games._ZELLOWAY.BaseGame.Control.ProgressiveParticleCelebrationController"}};

void ProgressiveCelebrationController::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, reelContainer, systemsToPlay, clipToPlay, progressiveBounceAnimation, progressiveBounce));
}

void ProgressiveCelebrationController::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &ProgressiveCelebrationController::ProcessWins);
  reelContainer->AllReelsStopped.Add(this, &ProgressiveCelebrationController::PlayCelebration);
  Integration::CabinetInterface::ICabinetManager::Instance()->WinRollupCompleteEvent.Add(
      this, &ProgressiveCelebrationController::Casino_RollupComplete);
}

void ProgressiveCelebrationController::OnDisabled() {
  // Stopped first, while the clip is still held.
  StopCelebration();
  heldClips.ReleaseAll();
}

void ProgressiveCelebrationController::ProcessWins(const WinList& winList) {
  // Each list overwrites the answer, so one without a jackpot keeps the next stop of the reels
  // quiet.
  progressiveFound = std::ranges::any_of(winList, [](const auto& win) { return !win->ProgressiveLevelName.empty(); });
}

void ProgressiveCelebrationController::PlayCelebration() {
  // The order matters: without a jackpot the second flag is not touched, and a later call can
  // still start.
  if (!progressiveFound || std::exchange(celebrationPlaying, true)) return;
  if (clipToPlay) playbackInstance = GameLayerAudio::Grouping().PlayClip(clipToPlay->SoundId());
  for (const auto& system : systemsToPlay) {
    system->Owner().SetActive(true);
    system->Play();
  }
  if (progressiveBounceAnimation && progressiveBounce) progressiveBounceAnimation->Play(progressiveBounce->name);
}

void ProgressiveCelebrationController::StopCelebration() {
  if (!std::exchange(celebrationPlaying, false)) return;
  // The instance goes back to -1, so an old playback is not stopped again.
  if (clipToPlay) GameLayerAudio::Grouping().StopPlayback(clipToPlay->SoundId(), std::exchange(playbackInstance, -1));
  for (const auto& system : systemsToPlay) system->Stop();
  if (progressiveBounceAnimation && progressiveBounce) progressiveBounceAnimation->Stop(progressiveBounce->name);
}

}  // namespace Games::Shared
