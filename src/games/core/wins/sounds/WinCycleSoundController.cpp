/*
 * Plays a clip for a win that has one and holds the win's presentation until the clip is over.
 * Display looks the audio up through GetWinAudio, loads the clip if need be and hands over to
 * PlayAudio, whose callback AudioComplete releases the clip and reports the win. A win without a
 * sound, or whose sound may not begin now, is reported at once. The record of the last sound begun
 * is shared between controllers.
 */
#include "WinCycleSoundController.h"

namespace Games::Shared {

static const Registered<WinSoundsController> registeredWinSoundsController;
static const Registered<WinSoundEventDelays> registeredWinSoundEventDelays;

// A clip that its holder does not keep is loaded for each win.
static void LetGo(AudioHolder& audio) {
  if (!audio.loadOnEnable && !audio.loadOnStart) audio.Unload();
}

void WinCycleSoundController::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const Ref<AudioHolder> audio = GetWinAudio(win);
  if (!audio) return complete(*this, win);
  if (audio->StopCurrentFade(false)) audio->Stop(true);  // from the win before
  if (audio->IsClipLoaded()) return PlayAudio(*audio, win, complete);
  audio->Load(true, {this, [this, win, complete](AudioHolder& loaded) { PlayAudio(loaded, win, complete); }});
}

void WinCycleSoundController::PlayAudio(AudioHolder& audio, const Counted<IWinData>& win,
                                        const WinCyclePresentationCallback& complete) {
  // Another win has it, or a grander one, and is shown until that is over.
  if (audio.PlaybackExists() || IsOutdone(audio)) return complete(*this, win);
  // Only a sound that really begins gets here, so a win that was reported just above raises
  // neither this event nor OnWinSoundComplete.
  OnWinSoundStarted(audio);
  audio.Play({this, [this, win, complete](AudioHolder& played) { AudioComplete(played, win, complete); }});
}

// Several fanfares at once are a noise.
bool WinCycleSoundController::IsOutdone(AudioHolder& audio) {
  if (!onlyLongest || !audio.IsClipLoaded()) return false;
  // A 3 s clip that begins in the same frame as a playing 2 s clip stops it and takes its place;
  // in the reverse order, or at equal length, the newcomer gives way. Controllers without
  // onlyLongest leave no record here.
  const bool isTogether = lastBegun && lastBegun->isPlaying && lastBegin == Clock::Frame();
  if (isTogether && lastBegun->clip->Length() >= audio.clip->Length()) return true;
  if (isTogether) lastBegun->Stop(true);
  lastBegun = &audio;
  lastBegin = Clock::Frame();
  return false;
}

void WinCycleSoundController::AudioComplete(AudioHolder& audio, const Counted<IWinData>& win,
                                            const WinCyclePresentationCallback& complete) {
  LetGo(audio);
  complete(*this, win);
  OnWinSoundComplete(audio);
}

void WinCycleSoundController::Stop(const Counted<IWinData>& win) {
  // The audio is looked up anew, so GetWinAudio must give the same one for a win as it gave to
  // Display.
  const Ref<AudioHolder> audio = GetWinAudio(win);
  if (!audio) return;
  const Event<AudioHolder&> end(this, [](AudioHolder& stopped) {
    stopped.Stop(true);
    LetGo(stopped);
  });
  // With a fade the clip still plays when this returns and is stopped and released only at the
  // fade's end, so Display has to end a running fade before it plays the clip again.
  if (fadeOnStop && audio->isPlaying) {
    audio->StartFade(0, fadeOnStopDuration, end);
  } else {
    end(*audio);
  }
}

void WinSoundsController::Describe(Fields& fields) {
  WinCycleSoundController::Describe(fields);
  fields(NAMED(winSounds));
}

bool WinSoundsController::WinSound::IsFor(const IWinData& win) const {
  // With neither name nor type set, the names are compared, so such an entry fits a win whose name
  // is empty.
  return winName.empty() && winType != WinType::Unknown ? winType == win.WinType : winName == win.WinName;
}

Ref<AudioHolder> WinSoundsController::GetWinAudio(const Counted<IWinData>& win) const {
  for (const WinSound& each : winSounds) {
    // The first fit ends the search even if its audio is empty; the win then stays silent.
    if (each.IsFor(*win)) return each.audio;
  }
  return nullptr;
}

void WinSoundEventDelays::Describe(Fields& fields) {
  fields(NAMED(winSoundController, onWinSoundStartedDelay, onWinSoundCompleteDelay));
}

void WinSoundEventDelays::OnStarted() {
  if (!winSoundController) return;
  winSoundController->OnWinSoundStarted.Add(this, &WinSoundEventDelays::WinSoundStartedHandler);
  winSoundController->OnWinSoundComplete.Add(this, &WinSoundEventDelays::WinSoundCompleteHandler);
}

}  // namespace Games::Shared
