/*
 * Shows one multiplying wild: a skeleton plays its figure's animations, and a clip player on the
 * overlay object brings it in and takes it away. Whatever changes its state stops the running
 * routines first, so that a swap or a departure left halfway can't touch the newer state. A time
 * scale of 0 holds the figure still, and Play sets it back to 1.
 */
#include "KalVenorWildOverlay.h"

#include <fmt/format.h>

namespace Games::KlVnr_5R {

static const Registered<KalVenorWildOverlay> registeredKalVenorWildOverlay;

void KalVenorWildOverlay::SetMultiplier(int mult) {
  currentMult = mult;
  if (multiplierText) multiplierText->text = fmt::format("{}x", mult);
}

TrackEntry& KalVenorWildOverlay::Play(const std::string& animation, bool loops) {
  winAnimation->Owner().SetActive(true);
  winAnimation->timeScale = 1;
  return winAnimation->SetAnimation(0, winAnimation->FindAnimation(animation), loops);
}

void KalVenorWildOverlay::Freeze(TrackEntry& entry) {
  entry.time = 0;
  winAnimation->timeScale = 0;
  winAnimation->Advance(0);
}

void KalVenorWildOverlay::EnableMultiplier(int mult, const std::string& animation, bool snap) {
  StopRoutines();
  active = true;
  overlay->Owner().SetActive(true);
  SetMultiplier(mult);
  TrackEntry& entry = Play(animation, false);
  // Only a wild that also stood there last spin, and isn't snapped, plays on; otherwise the first
  // frame stays.
  if (snap || !activeLastSpin) Freeze(entry);
}

void KalVenorWildOverlay::SwapMultiplier(int mult, const std::string& oldAnimation, const std::string& newAnimation) {
  StopRoutines();
  StartRoutine(Swap(mult, oldAnimation, newAnimation));
}

// The names are copies, since the routine outlives the call that starts it. The new animation goes
// on from the time the old one had reached, or from 0 if its entry is gone.
Routine KalVenorWildOverlay::Swap(int mult, std::string oldAnimation, std::string newAnimation) {
  currentMult = mult;
  const Ref<TrackEntry> old = &Play(oldAnimation, false);
  co_await Seconds(0.66);
  const auto time = old ? old->time : 0;
  winAnimation->ClearTracks();
  SetMultiplier(mult);
  Play(newAnimation, false).time = time;
  winAnimation->Advance(0);
}

void KalVenorWildOverlay::PlayWin(const std::string& animation) { Play(animation, true); }

// It stands as its animation begins.
void KalVenorWildOverlay::StopWin() {
  // The clip has to be fetched before the tracks are cleared, as the entry can't be asked for it
  // afterwards.
  const Ref<TrackEntry> playing = winAnimation->Current(0);
  const Ref<Clip> animation = playing ? playing->clip : nullptr;
  winAnimation->ClearTracks();
  if (animation) Freeze(winAnimation->SetAnimation(0, animation, false));
}

void KalVenorWildOverlay::DisableAll(bool cleanup) {
  StopRoutines();
  // Must be read before active is cleared. A second call in a row therefore leaves activeLastSpin
  // false.
  activeLastSpin = active && !cleanup;
  active = false;
  currentMult = -1;
  StopWin();
  winAnimation->ClearTracks();
  overlay->Owner().SetActive(false);
}

void KalVenorWildOverlay::Show(const std::string& introClip) {
  StopRoutines();
  overlay->Owner().SetActive(true);
  overlay->Play(introClip);
}

void KalVenorWildOverlay::Hide(const std::string& outroClip) {
  StopRoutines();
  StartRoutine(GoWith(outroClip));
}

// Without a state for the clip the wait is 0 seconds. IsActive stays true, as this only hides the
// object.
Routine KalVenorWildOverlay::GoWith(std::string outroClip) {
  const auto state = overlay->State(outroClip);
  overlay->Play(outroClip);
  co_await Seconds(state ? state->Length() : 0);
  overlay->Owner().SetActive(false);
}

}  // namespace Games::KlVnr_5R
