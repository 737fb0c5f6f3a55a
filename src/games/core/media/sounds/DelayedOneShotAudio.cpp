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
  if (!loop) playbackInstance = -1;  // else only the clean-up ends it
}

void DelayedOneShotAudio::OnDestroyed() {
  if (unloadOnDestroy) Release();
}

void DelayedOneShotAudio::Perform() {
  if (!audioClip || (loadOnEnable && !Owner().ActiveInScene())) return Finish();
  if (loadOnEnable && !isLoaded) {
    playOnLoadComplete = true;
  } else if (Foundation::AudioGrouping::IsClipLoaded(audioClip->SoundId())) {
    PlayAudio();
  } else {
    // Somebody may have begun to load it: a second reference hears of the end all the same, also when it fails.
    GameLayerAudio::Grouping().LoadAudioClip(audioClip, {this, [this](int id, bool) {
                                                           Running() ? PlayAudio() : Finish();
                                                           GameLayerAudio::Grouping().UnloadAudioClip(id);
                                                         }});
  }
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
