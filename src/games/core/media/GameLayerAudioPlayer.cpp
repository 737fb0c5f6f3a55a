#include "GameLayerAudioPlayer.h"

namespace Games::Shared {

using Foundation::AudioPlaybackParameters;

void GameLayerAudioPlayer::Load(const Foundation::ClipCoordinator::Loaded& onLoadCallback) {
  if (!clip) return;
  if (!std::exchange(holdsClip, true)) GameLayerAudio::Grouping().LoadAudioClip(clip);
  if (IsLoaded() || !onLoadCallback) return;
  // Somebody may have begun to load it: a second reference hears of the end all the same.
  GameLayerAudio::Grouping().LoadAudioClip(clip, {this, [onLoadCallback](int id, bool loaded) {
                                                    GameLayerAudio::Grouping().UnloadAudioClip(id);
                                                    onLoadCallback(id, loaded);
                                                  }});
}

void GameLayerAudioPlayer::Unload() {
  StopAll();
  if (std::exchange(holdsClip, false)) GameLayerAudio::Grouping().UnloadAudioClip(ClipIndex());
}

AudioPlaybackParameters GameLayerAudioPlayer::GenerateAudioParameters(const Parameters& passedParameters) {
  AudioPlaybackParameters parameters = passedParameters.value_or(AudioPlaybackParameters{.volume = defaultVolume});
  parameters.playbackFinished.Add(this, &GameLayerAudioPlayer::OnAudioComplete);
  return parameters;
}

int GameLayerAudioPlayer::Play(const Parameters& parameters) {
  if (!IsLoaded()) return -1;
  const int playback = GameLayerAudio::Grouping().PlayClip(ClipIndex(), GenerateAudioParameters(parameters));
  if (playback != -1) playbackIndices.push_back(playback);
  return playback;
}

void GameLayerAudioPlayer::LoadAndPlay(const Parameters& parameters) {
  if (IsLoaded()) {
    Play(parameters);
  } else {
    Load({this, [this, parameters](int, bool) { Play(parameters); }});
  }
}

// When the game has silenced all of its sounds at once, nobody was told.
bool GameLayerAudioPlayer::IsPlaying() {
  std::erase_if(playbackIndices,
                [this](int playback) { return !GameLayerAudio::Grouping().IsClipPlaying(ClipIndex(), playback); });
  return !playbackIndices.empty();
}

void GameLayerAudioPlayer::Stop() { playbackIndices.empty() ? StopAll() : Stop(First()); }

void GameLayerAudioPlayer::Stop(int playbackIndex) {
  GameLayerAudio::Grouping().StopPlayback(ClipIndex(), playbackIndex);
  std::erase(playbackIndices, playbackIndex);
}

void GameLayerAudioPlayer::StopAll() {
  if (clip) GameLayerAudio::Grouping().StopAllPlayback(ClipIndex());
  playbackIndices.clear();
}

void GameLayerAudioPlayer::SetVolume(float volume, int playbackIndex) {
  GameLayerAudio::Grouping().SetPlaybackVolume(ClipIndex(), playbackIndex, volume);
}

void GameLayerAudioPlayer::SetLoop(bool loop, int playbackIndex) {
  GameLayerAudio::Grouping().SetPlaybackLoop(ClipIndex(), playbackIndex, loop);
}

float GameLayerAudioPlayer::GetPlayingVolume(int playbackIndex) const {
  return IsLoaded() ? GameLayerAudio::Grouping().GetPlaybackVolume(ClipIndex(), playbackIndex) : -1;
}

}  // namespace Games::Shared
