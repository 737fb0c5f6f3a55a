#include "DelayedOneShotAudio.h"

#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<DelayedOneShotAudio> registeredDelayedOneShotAudio;

void DelayedOneShotAudio::Describe(Fields& fields) {
  fields(NAMED(audioClip, loop, loadOnEnable, volumeLevel, stopAllOnCleanup, unloadOnDestroy));
}

void DelayedOneShotAudio::OnEnabled() {
  if (loadOnEnable) GameLoadUtility::RunAfterGameLoaded({this, &DelayedOneShotAudio::AfterGameLoaded});
}

void DelayedOneShotAudio::AfterGameLoaded() {
  if (!audioClip || !Running() || clipId != -1) return;
  clipId = GameLayerAudio::Grouping().LoadAudioClip(audioClip, {this, &DelayedOneShotAudio::OnLoadCallback});
}

void DelayedOneShotAudio::OnLoadCallback(int, bool) {
  isLoaded = clipId != -1;
  if (std::exchange(playOnLoadComplete, false)) PlayAudio();
}

void DelayedOneShotAudio::Release() {
  isLoaded = false;
  if (clipId != -1) GameLayerAudio::Grouping().UnloadAudioClip(std::exchange(clipId, -1));
}

void DelayedOneShotAudio::OnDisabled() {
  Release();
  playbackInstance = -1;
}

void DelayedOneShotAudio::OnDestroyed() {
  if (unloadOnDestroy) Release();
}

void DelayedOneShotAudio::Perform() {
  if (!audioClip || !Owner().ActiveInScene()) return Finish();
  if (loadOnEnable && !isLoaded) {
    playOnLoadComplete = true;
  } else if (Foundation::AudioGrouping::IsClipLoaded(audioClip->SoundId())) {
    PlayAudio();
  } else {
    StartRoutine(PlayWhenLoaded());
  }
}

Routine DelayedOneShotAudio::PlayWhenLoaded() {
  co_await Until([this] { return Foundation::AudioGrouping::IsClipLoaded(audioClip->SoundId()); });
  PlayAudio();
}

void DelayedOneShotAudio::PlayAudio() {
  playbackInstance = GameLayerAudio::Grouping().PlayClip(audioClip->SoundId(), {.volume = volumeLevel, .loop = loop});
  Finish();
}

void DelayedOneShotAudio::Cleanup() {
  if (!audioClip) return;
  if (stopAllOnCleanup) {
    GameLayerAudio::Grouping().StopAllPlayback(audioClip->SoundId());
  } else {
    GameLayerAudio::Grouping().StopPlayback(audioClip->SoundId(), playbackInstance);
  }
}

}  // namespace Games::Shared
