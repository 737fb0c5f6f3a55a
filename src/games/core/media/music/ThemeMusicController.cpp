#include "ThemeMusicController.h"

namespace Games::Shared {

static const Registered<ThemeMusicController> registeredThemeMusicController;

bool ThemeMusicController::IsPlaying() const {
  return clip && GameLayerAudio::Grouping().IsClipPlaying(clip->SoundId(), playbackIndex);
}

void ThemeMusicController::OnShowScene() {
  if (!clip) return;
  if (!Foundation::AudioGrouping::IsClipLoaded(clip->SoundId())) {
    GameLayerAudio::Grouping().LoadAudioClip(clip, {this, &ThemeMusicController::Play});
  } else if (!IsPlaying()) {
    Play(clip->SoundId(), true);
  }
}

void ThemeMusicController::Play(int clipId, bool) {
  Foundation::AudioGrouping& sounds = GameLayerAudio::Grouping();
  const std::vector<int> playing = sounds.GetPlaybackInstances(clipId);
  playbackIndex = playing.empty() ? sounds.PlayClip(clipId) : playing.front();
  sounds.SetPlaybackVolume(clipId, playbackIndex, volume);
  sounds.SetPlaybackLoop(clipId, playbackIndex, true);
}

void ThemeMusicController::HideScene() {
  if (stopAfterScene && IsPlaying()) Stop();
}

void ThemeMusicController::Stop() {
  GameLayerAudio::Grouping().StopAllPlayback(clip->SoundId());
  GameLayerAudio::Grouping().UnloadAudioClip(clip->SoundId());
}

void ThemeMusicController::Perform() {
  if (clip && !Foundation::AudioGrouping::IsClipLoaded(clip->SoundId())) GameLayerAudio::Grouping().LoadAudioClip(clip);
  Finish();
}

}  // namespace Games::Shared
