#include "ReelAudioPlayer.h"

#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<ReelAudioPlayer> registeredReelAudioPlayer;

void ReelAudioPlayer::ReelBounceSound::Describe(Fields& fields) {
  fields(NAMED(name, soundPerReel, soundOnStop, soundClips, soundClipVolume));
}

void ReelAudioPlayer::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, loadOnStart, spinSounds, reelBounceSounds));
  fields("FadeOutSpinSounds", fadeOutSpinSounds);
  fields("FadeOutDuration", fadeOutDuration);
  fields("SpinSoundsVolume", spinSoundsVolume);
}

int ReelAudioPlayer::Play(const Ref<AudioClip>& clip, float volume, bool loop) {
  return clip ? GameLayerAudio::Grouping().PlayClip(clip->SoundId(), {.volume = volume, .loop = loop}) : -1;
}

bool ReelAudioPlayer::IsPlaying(const Ref<AudioClip>& clip, int playback) {
  return clip && GameLayerAudio::Grouping().IsClipPlaying(clip->SoundId(), playback);
}

void ReelAudioPlayer::Stop(const Ref<AudioClip>& clip, int playback) {
  if (IsPlaying(clip, playback)) GameLayerAudio::Grouping().StopPlayback(clip->SoundId(), playback);
}

// The clips

void ReelAudioPlayer::OnCreated() {
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &ReelAudioPlayer::SymbolWindowForwarder_SymbolWindowChanged);
}

void ReelAudioPlayer::OnEnabled() {
  if (!loadOnStart) GameLoadUtility::RunAfterGameLoaded({this, &ReelAudioPlayer::AfterGameLoaded});
}

void ReelAudioPlayer::OnStarted() {
  if (loadOnStart) GameLoadUtility::RunAfterGameLoaded({this, &ReelAudioPlayer::AfterGameLoaded});
}

void ReelAudioPlayer::OnDisabled() {
  if (!loadOnStart) UnloadAudio();
}

void ReelAudioPlayer::OnDestroyed() { UnloadAudio(); }

void ReelAudioPlayer::AfterGameLoaded() {
  if (!Running()) return;
  if (!spinSounds.empty()) heldClips.Hold(SpinSound());
  for (const auto& clip : reelBounceSounds.soundClips) heldClips.Hold(clip);
}

void ReelAudioPlayer::UnloadAudio() {
  StopSpinSound(false);
  heldClips.ReleaseAll();
}

void ReelAudioPlayer::Init(Ref<IReelContainer> container, const PaylinePatterns&) {
  if (reelContainer) return;
  reelContainer = container;
  InitSpinSounds();
  InitReelStopSounds();
}

void ReelAudioPlayer::SymbolWindowForwarder_SymbolWindowChanged(const SymbolNames& newWindow, bool) {
  symbolWindow = newWindow;
}

// While the reels turn

void ReelAudioPlayer::InitSpinSounds() {
  reelContainer->AllReelsStarted.Add(this, &ReelAudioPlayer::PlaySpinSound);
  reelContainer->AllReelsStopped.Add(this, &ReelAudioPlayer::StopSpinSound);
}

void ReelAudioPlayer::PlaySpinSound() {
  if (spinSounds.empty()) return;
  if (fadeOutSpinSounds && spinPlaybackInstance != -1) EndSpinSound();  // the last one may still be fading
  if (IsPlaying(SpinSound(), spinPlaybackInstance)) return;
  heldClips.Hold(SpinSound());
  heldClips.Hold(SpinSound(1));  // for the next spin
  StopRoutines();
  StartRoutine(PlaySpinSoundOnLoaded());
}

Routine ReelAudioPlayer::PlaySpinSoundOnLoaded() {
  while (SpinSound() && !Foundation::AudioGrouping::IsClipLoaded(SpinSound()->SoundId())) co_await NextFrame();
  spinPlaybackInstance = Play(SpinSound(), spinSoundsVolume, true);
}

void ReelAudioPlayer::StopSpinSound(bool fadeOut) {
  StopRoutines();
  if (spinSounds.empty() || spinPlaybackInstance == -1) return;
  if (fadeOut && IsPlaying(SpinSound(), spinPlaybackInstance)) {
    StartRoutine(FadeOut());
  } else {
    EndSpinSound();
  }
}

Routine ReelAudioPlayer::FadeOut() {
  for (float elapsed = 0; elapsed < fadeOutDuration && IsPlaying(SpinSound(), spinPlaybackInstance);) {
    GameLayerAudio::Grouping().SetPlaybackVolume(SpinSound()->SoundId(), spinPlaybackInstance,
                                                 spinSoundsVolume * (1 - elapsed / fadeOutDuration));
    co_await NextFrame();
    elapsed += Clock::FrameTime();
  }
  EndSpinSound();
}

void ReelAudioPlayer::EndSpinSound() {
  StopRoutines();
  Stop(SpinSound(), std::exchange(spinPlaybackInstance, -1));
  if (SpinSound() != SpinSound(1)) heldClips.Release(SpinSound());
  spinSoundIndex = (spinSoundIndex + 1) % spinSounds.size();
}

void ReelAudioPlayer::PauseSpinSound() {
  if (spinSounds.empty() || !IsPlaying(SpinSound(), spinPlaybackInstance)) return;
  GameLayerAudio::Grouping().PausePlayback(SpinSound()->SoundId(), spinPlaybackInstance);
}

void ReelAudioPlayer::ResumeSpinSound() {
  if (spinSounds.empty() || !IsPlaying(SpinSound(), spinPlaybackInstance)) return;
  GameLayerAudio::Grouping().ResumePlayback(SpinSound()->SoundId(), spinPlaybackInstance);
}

// When they land

void ReelAudioPlayer::InitReelStopSounds() {
  if (reelBounceSounds.soundClips.empty()) return;
  reelBouncePlaybackInstances.assign(reelContainer->ReelCount() + 1, -1);
  auto& landed = reelBounceSounds.soundOnStop ? reelContainer->ReelStopped : reelContainer->ReelBounced;
  landed.Add(this, &ReelAudioPlayer::PlayReelBounceSound);
  reelContainer->FirstReelStarted.Add(this, &ReelAudioPlayer::ResetReelStopSounds);
  reelContainer->Slammed.Add(this, &ReelAudioPlayer::ReelSlammed);
  ResetReelStopSounds();
}

void ReelAudioPlayer::ResetReelStopSounds() {
  reelBounceSounds.NextSoundIndex = 0;
  playReelsSlammed = false;
}

void ReelAudioPlayer::PlayReelBounceSound(int reelIndex) {
  if (playReelsSlammed || reelBounceSounds.soundClips.empty()) return;
  // One after another begins with the second clip: the count goes up first.
  const int slot = reelBounceSounds.soundPerReel ? reelIndex : ++reelBounceSounds.NextSoundIndex;
  const auto& clips = reelBounceSounds.soundClips;
  const Ref<AudioClip>& clip = clips[std::min<size_t>(slot, clips.size() - 1)];
  const int playback = Play(clip, reelBounceSounds.soundClipVolume);
  if (slot < static_cast<int>(reelBouncePlaybackInstances.size())) reelBouncePlaybackInstances[slot] = playback;
}

void ReelAudioPlayer::ReelSlammed(int reelIndex) {
  if (reelIndex >= 0 || std::exchange(playReelsSlammed, true)) return;
  const auto& clips = reelBounceSounds.soundClips;
  if (clips.empty()) return;
  for (size_t slot = 0; slot < reelBouncePlaybackInstances.size(); ++slot) {
    Stop(clips[std::min(slot, clips.size() - 1)], std::exchange(reelBouncePlaybackInstances[slot], -1));
  }
  Play(clips.back(), reelBounceSounds.soundClipVolume);
}

}  // namespace Games::Shared
