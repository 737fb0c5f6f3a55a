/*
 * Keeps one piece of wheel music going across scenes, and starts, fades and releases it. The
 * static controller functions all act on a single permanent object that holds the current clip,
 * its playback and a request that waits for loading. DelayedWheelMusic picks a clip from the wins,
 * loads it early and later starts it, with or without a fade. The summary's music is handled apart
 * from that object and is held only until it ends or its component is disabled.
 */
#include "WheelMusic.h"

namespace Games::Shared {

static const Registered<DelayedWheelMusic> registeredDelayedWheelMusic;
static const Registered<WheelSummaryMusicUnloader> registeredWheelSummaryMusicUnloader;

namespace {

// What plays, for all scenes of the game.
class WheelMusic final : public Object {
 public:
  static WheelMusic& Instance() {
    static Ref<WheelMusic> instance;
    if (!instance) instance = &World::Instance().MakePermanent<WheelMusic>();
    return *instance;
  }

  // music is tested first because Id() dereferences it.
  bool IsPlaying() const { return music && GameLayerAudio::Grouping().IsClipPlaying(Id(), playback); }
  int Id() const { return music->SoundId(); }
  void SetVolume(float volume) {
    // A request still waiting for its clip takes the new volume too, so a fade that began before
    // loading ended is not lost.
    if (next) next->volume = volume;
    if (IsPlaying()) GameLayerAudio::Grouping().SetPlaybackVolume(Id(), playback, volume);
  }
  // A game that has been closed meanwhile has let go of its sounds.
  void Load(const Ref<AudioClip>& clip) {
    if (clip == music && Foundation::AudioGrouping::IsClipLoaded(Id())) return;
    // Stop clears next, so a request for the same clip is saved across the reload. A request for a
    // different clip is dropped.
    const auto stillWaiting = clip == music ? next : std::nullopt;
    Stop();
    next = stillWaiting;
    music = clip;
    GameLayerAudio::Grouping().LoadAudioClip(clip, {this, [this, clip](int, bool) {
                                                      // Another clip may have been asked for while this
                                                      // one was loading; then the late answer is ignored.
                                                      if (clip == music && next) Play(*std::exchange(next, {}));
                                                    }});
  }
  // Needs a clip from Load, since Id() reads it. A request made before loading is done replaces
  // any earlier one and is played by the callback in Load.
  void Play(const Foundation::AudioPlaybackParameters& parameters) {
    if (!Foundation::AudioGrouping::IsClipLoaded(Id())) {
      next = parameters;
      return;
    }
    // Ends the previous playback first, or the clip would sound twice.
    GameLayerAudio::Grouping().StopPlayback(Id(), playback);
    playback = GameLayerAudio::Grouping().PlayClip(Id(), parameters);
  }
  void Stop() {
    next.reset();
    if (!music) return;
    GameLayerAudio::Grouping().StopPlayback(Id(), playback);
    GameLayerAudio::Grouping().UnloadAudioClip(Id());
    music = nullptr;
    playback = -1;
  }

  Ref<AudioClip> music;
  int playback = -1;

 private:
  std::optional<Foundation::AudioPlaybackParameters> next;  // once it is loaded
};

}  // namespace

void WheelMusicController::LoadMusic(const Ref<AudioClip>& clip) {
  if (clip) WheelMusic::Instance().Load(clip);
}

void WheelMusicController::PlayMusic(const Ref<AudioClip>& clip, bool loop, float volume) {
  if (!clip) return;
  LoadMusic(clip);
  WheelMusic::Instance().Play({.volume = volume, .loop = loop});
}

void WheelMusicController::SetMusicVolume(float volumeLevel) { WheelMusic::Instance().SetVolume(volumeLevel); }

float WheelMusicController::GetCurrentVolume() {
  const WheelMusic& wheel = WheelMusic::Instance();
  return wheel.IsPlaying() ? GameLayerAudio::Grouping().GetPlaybackVolume(wheel.Id(), wheel.playback) : 0;
}

bool WheelMusicController::CheckForIsPlaying() { return WheelMusic::Instance().IsPlaying(); }

void WheelMusicController::StopMusic() { WheelMusic::Instance().Stop(); }

void DelayedWheelMusic::Describe(Fields& fields) {
  fields(NAMED(fadeIn, musicFadeInSpeed, winsForwarder, winAudioEntries, bonusBell));
}

void DelayedWheelMusic::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedWheelMusic::ProcessWins);
}

void DelayedWheelMusic::ProcessWins(const WinList& winList) {
  audioClip = nullptr;
  for (const WinAudioEntry& entry : winAudioEntries) {
    const auto fits = [&](const auto& win) { return win->WinType == entry.winType && win->WinName == entry.winName; };
    // No break, so a later entry that fits replaces an earlier one. When none fits, audioClip
    // stays null and LoadMusic leaves the current music alone.
    if (std::any_of(winList.begin(), winList.end(), fits)) audioClip = entry.winAudio;
  }
  WheelMusicController::LoadMusic(audioClip);
}

void DelayedWheelMusic::OnDisabled() {
  // Ends a running fade and the step, but not the music, which only Cleanup stops here.
  StopRoutines();
  Finish();
}

void DelayedWheelMusic::Perform() {
  // Without a clip there is nothing to fade: PlayMusic returns at once and the step finishes.
  if (audioClip && fadeIn) return TimedStep::Perform();
  WheelMusicController::PlayMusic(audioClip, true, 1);
  Finish();
}

Routine DelayedWheelMusic::DelayForTime() {
  WheelMusicController::PlayMusic(audioClip, true, 0);
  // The music starts silent and begins to rise one second before the bell ends: a bell of 4
  // seconds gives a wait of 3.
  if (bonusBell) co_await Seconds(bonusBell->Length() - 1);
  for (float volume = WheelMusicController::GetCurrentVolume(); volume < 1;) {
    volume += musicFadeInSpeed * Clock::FrameTime();
    // At a speed of 0.2 the rise from 0 to 1 takes about 5 seconds. The last step may overshoot,
    // hence the cap.
    WheelMusicController::SetMusicVolume(std::min(volume, 1.0f));
    co_await NextFrame();
  }
}

void WheelSummaryMusicUnloader::OnEnabled() {
  if (!summaryMusic || !GameLayerAudio::Grouping().IsClipPlaying(summaryMusic->SoundId())) return;
  held.Hold(summaryMusic);
  isPlaying = true;
  StartRoutine(UnloadSummaryMusicWhenComplete());
}

void WheelSummaryMusicUnloader::OnDisabled() {
  // isPlaying is already false when the music ended by itself, so playback is stopped only if the
  // player leaves early.
  if (std::exchange(isPlaying, false) && summaryMusic) {
    GameLayerAudio::Grouping().StopAllPlayback(summaryMusic->SoundId());
  }
  held.ReleaseAll();
}

Routine WheelSummaryMusicUnloader::UnloadSummaryMusicWhenComplete() {
  while (GameLayerAudio::Grouping().IsClipPlaying(summaryMusic->SoundId())) co_await NextFrame();
  isPlaying = false;
  held.ReleaseAll();
}

}  // namespace Games::Shared
