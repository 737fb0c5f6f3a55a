#include "AudioHolderSteps.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedPlayAudio> registeredDelayedPlayAudio;
static const Registered<DelayedPlayAudioHolderOneShot> registeredDelayedPlayAudioHolderOneShot;
static const Registered<DelayedPlayContinuousAudio> registeredDelayedPlayContinuousAudio;
static const Registered<DelayedPauseContinuousAudio> registeredDelayedPauseContinuousAudio;
static const Registered<DelayedStopAudio> registeredDelayedStopAudio;
static const Registered<DelayedFadeAudio> registeredDelayedFadeAudio;
static const Registered<DelayedSetVolume> registeredDelayedSetVolume;
static const Registered<DelayedIncrementalAudio> registeredDelayedIncrementalAudio;
static const Registered<DelayedLoadAudio> registeredDelayedLoadAudio;
static const Registered<DelayedUnloadAudio> registeredDelayedUnloadAudio;
static const Registered<DelayedClearAudioReferences> registeredDelayedClearAudioReferences;
static const Registered<DelayedWaitForAudioHolder> registeredDelayedWaitForAudioHolder;
static const Registered<DelayedWaitForAudioLoaded> registeredDelayedWaitForAudioLoaded;
static const Registered<DelayedWaitForAudioTime> registeredDelayedWaitForAudioTime;

void AudioHolderStep::Perform() {
  if (!audioHolder) return Finish();
  Begin(*audioHolder);
}

// Playing

void DelayedPlayAudio::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(volume, waitForClipEnd, stopOnInterrupt));
}

void DelayedPlayAudio::Begin(AudioHolder& audio) {
  isOver = false;
  wasAlreadyLoaded = audio.IsClipLoaded();
  if (wasAlreadyLoaded) return Play(audio);
  audio.Load(true, {this, &DelayedPlayAudio::Play});
}

void DelayedPlayAudio::Play(AudioHolder& audio) {
  // When it was interrupted while it was loading, music begins all the same.
  if (isOver && !audio.loop) return Release();
  if (audio.loop) {
    audio.Play(volume);
    return Finish();
  }
  audio.Play(volume, {this, &DelayedPlayAudio::PlayedHandler});
  if (!waitForClipEnd) Finish();
}

void DelayedPlayAudio::PlayedHandler(AudioHolder& audio) {
  if (audioHolder.Get() != &audio) return;  // the next one plays on
  if (!waitForClipEnd) return Cleanup();
  if (!isOver) Finish();
}

void DelayedPlayAudio::Rest() {
  isOver = true;
  if (!audioHolder || audioHolder->loop || !waitForClipEnd || !stopOnInterrupt) return;
  audioHolder->Stop(true);
  Release();
}

// Whoever waits for the end of the sound hears of it.
void DelayedPlayAudio::Cleanup() {
  if (!audioHolder) return;
  audioHolder->Stop(true);
  Release();
}

void DelayedPlayAudio::Release() {
  if (!std::exchange(wasAlreadyLoaded, true)) audioHolder->Unload();
}

void DelayedPlayAudioHolderOneShot::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(volume));
}

void DelayedPlayAudioHolderOneShot::Begin(AudioHolder& audio) {
  audio.PlayOneShot(volume < 0 ? audio.volume : volume);
  Finish();
}

void DelayedPlayContinuousAudio::Begin(AudioHolder& audio) {
  audio.Continue();
  Finish();
}

void DelayedPauseContinuousAudio::Rest() {
  if (audioHolder) audioHolder->Pause();
}

void DelayedStopAudio::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(stopAllInstances));
}

void DelayedStopAudio::Begin(AudioHolder& audio) {
  stopAllInstances ? audio.StopAll(true) : audio.Stop(true);
  Finish();
}

void DelayedIncrementalAudio::Describe(Fields& fields) {
  fields("AudioHolders", audioHolders);
  fields("WaitForAudio", waitForAudio);
}

void DelayedIncrementalAudio::Perform() {
  if (audioHolders.empty()) return Finish();
  const auto audio = audioHolders[currentSoundIndex];
  currentSoundIndex = (currentSoundIndex + 1) % audioHolders.size();
  if (audio && waitForAudio) return audio->Play({this, &DelayedIncrementalAudio::PlayedHandler});
  if (audio) audio->Play();
  playsOn = true;
  Finish();
}

void DelayedIncrementalAudio::Rest() {
  if (std::exchange(playsOn, false)) return;
  TellEach(audioHolders, "Stop", [](AudioHolder& audio) { audio.Stop(true); });
}

// Volume

void DelayedFadeAudio::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(startVol, endVol, fadeDuration, useDynamicDuration, snapVolumeInInterrupt, verifyIsPlaying));
}

// A fade that isn't wanted leaves the volume alone.
void DelayedFadeAudio::PerformDelayAction(const DelayCallback& delayFinished) {
  if (verifyIsPlaying && audioHolder && !audioHolder->isPlaying) return delayFinished(*this);
  AudioHolderStep::PerformDelayAction(delayFinished);
}

void DelayedFadeAudio::Begin(AudioHolder& audio) {
  const AudioHolder::Callback faded(this, &DelayedFadeAudio::HolderFinished);
  if (useDynamicDuration) {
    audio.StartDynamicFade(std::abs(startVol), endVol, fadeDuration, faded);
  } else if (startVol >= 0) {
    audio.StartFade(startVol, endVol, fadeDuration, faded);
  } else {
    audio.StartFade(endVol, fadeDuration, faded);
  }
}

void DelayedFadeAudio::Rest() {
  if (!audioHolder) return;
  audioHolder->StopCurrentFade(false);
  if (snapVolumeInInterrupt) audioHolder->SetPlaybackVolume(endVol);
}

void DelayedSetVolume::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(volume));
}

void DelayedSetVolume::Begin(AudioHolder& audio) {
  audio.SetPlaybackVolume(volume);
  Finish();
}

// Loading

void DelayedLoadAudio::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(waitForLoadToFinish));
}

void DelayedLoadAudio::Begin(AudioHolder& audio) {
  audio.Load(waitForLoadToFinish, {this, &DelayedLoadAudio::HolderFinished});
}

void DelayedUnloadAudio::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(waitForUnloadToInterrupt));
}

void DelayedUnloadAudio::Begin(AudioHolder& audio) {
  const int clip = audio.clipId;
  audio.Unload({this, &DelayedUnloadAudio::HolderFinished});
  const bool isNeeded = Foundation::AudioGrouping::IsClipLoaded(clip);  // by others, for as long as they like
  if (!waitForUnloadToInterrupt || isNeeded) Finish();
}

void DelayedClearAudioReferences::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(performInInterupt));
}

void DelayedClearAudioReferences::Begin(AudioHolder& audio) {
  if (!performInInterupt) audio.ClearClipReferences();
  Finish();
}

// Whoever waits is told in any case.
void DelayedClearAudioReferences::InterruptReset(bool) {
  if (performInInterupt && audioHolder) audioHolder->ClearClipReferences();
  AudioHolderStep::InterruptReset(true);
}

// Waiting

void DelayedWaitForAudioHolder::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(stopOnInterrupt));
}

void DelayedWaitForAudioHolder::Begin(AudioHolder& audio) {
  if (!audio.isPlaying) return Finish();
  StopRoutines();
  StartRoutine(WaitUntilSilent());
}

Routine DelayedWaitForAudioHolder::WaitUntilSilent() {
  // One that goes on after a pause ends without a word.
  co_await Until([this] { return !audioHolder || !audioHolder->isPlaying || !audioHolder->PlaybackExists(); });
  Finish();
}

void DelayedWaitForAudioHolder::Rest() {
  StopRoutines();
  if (stopOnInterrupt && audioHolder) audioHolder->Stop(true);
}

void DelayedWaitForAudioLoaded::Begin(AudioHolder& audio) {
  if (!audio.clip || audio.IsClipLoaded()) return Finish();
  StopRoutines();
  StartRoutine(WaitUntilLoaded());
}

Routine DelayedWaitForAudioLoaded::WaitUntilLoaded() {
  co_await Until([this] { return !audioHolder || audioHolder->IsClipLoaded(); });
  Finish();
}

void DelayedWaitForAudioTime::Describe(Fields& fields) {
  AudioHolderStep::Describe(fields);
  fields(NAMED(percentPlayedTime));
}

void DelayedWaitForAudioTime::Begin(AudioHolder& audio) {
  StopRoutines();
  StartRoutine(WaitFor(audio.clip ? audio.clip->Length() * percentPlayedTime : 0));
}

Routine DelayedWaitForAudioTime::WaitFor(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

}  // namespace Games::Shared
