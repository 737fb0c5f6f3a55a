/*
 * Runs a wheel bonus from the server's data to the end of its summary. The data names the winning
 * wedge, which is labelled at once and handed to the ring as its stop before a spin or a snap.
 * When the ring reports that it has stopped, the summary starts: the wedge grows, the win screen
 * appears, the music changes over and completion is fired. A slam stops the running routines and
 * either goes straight to the win screen or ends the bonus. The presentation elements are
 * optional, but the ring, the parent object and the forwarder are not.
 */
#include "Wheel.h"

#include "engine/input/Collider2D.h"
#include "games/core/GameLoadUtility.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/progressives/IProgressiveManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<Wheel> registeredWheel;

void Wheel::Describe(Fields& fields) {
  fields(NAMED(glowDelayTime, summaryScreenDuration, wheelParentObject, wheelRing, center,
               wheelBonusPresentationElements, wheelParametersForwarder, useLegacyCrossFadeBehavior,
               musicAndSummaryCrossFadeTime, wheelBonusMusic, wheelTerminatorMusic, wheelWedgeLandedMusic,
               wheelEnterSound, summaryMusic));
}

void Wheel::OnStarted() {
  wheelRing->WheelSpinComplete.Add(this, &Wheel::WheelRing_WheelSpinComplete);
  wheelParametersForwarder->DataReceived.Add(this, &Wheel::WheelParametersForwarder_ParametersRecieved);
  wheelParentObject->SetActive(true);
}

void Wheel::WheelParametersForwarder_ParametersRecieved(const IWheelBonusParameters& newData) {
  wheelData = newData;
  WriteWedge(newData.WedgeBaseValue);
}

// Relies on wheelData being stored already. A negative stop index turns into a huge number when
// cast and so fails the bounds check as well. A value of 0 or less leaves the wedge as it is.
void Wheel::WriteWedge(std::int64_t value) const {
  const auto& wedges = wheelRing->wheelSegments;
  const auto won = static_cast<size_t>(wheelData.WheelStopIndex);
  if (won < wedges.size() && value > 0) wedges[won]->DisplayValue(FormatNumber(value), true, true, value);
}

void Wheel::DisplayGeometry(bool enable) {
  if (const auto hub = center.wheelCenterParentGameObject) hub->SetActive(enable);
  wheelRing->DisplayGeometry(enable);
}

void Wheel::AllowTouchAndDragAnimation(bool allow) {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->TouchAndDragCanAnimate = allow;
}

void Wheel::StartTouchAndDragDelay() {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->StartTouchAndDragTimer();
}

void Wheel::InterruptTouchAndDragDelay() {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->InterruptTouchAndDragTimer();
}

void Wheel::PlayWheelZoom() {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->PlayWheelZoom();
}

// The spin

void Wheel::SpinWheels(float initialSpeed, WheelRotation rotation) {
  // Without control, the same call is put off until the game has it. The stop index is read only
  // then, so the spin uses the data current at that time.
  if (!GameLoadUtility::GameHasControl()) {
    return GameLoadUtility::RunAfterGameReceivesControl({this, [=, this] { SpinWheels(initialSpeed, rotation); }});
  }
  if (wheelBonusPresentationElements) {
    wheelBonusPresentationElements->ToggleTouchDragText(false);
    wheelBonusPresentationElements->SetSlamState(WheelBonusSlam::SlamWheel);
  }
  wheelRing->SegmentOffset = wheelData.WheelStopIndex;
  wheelRing->SpinWheel(initialSpeed, rotation, MayTease());
}

void Wheel::SnapWheels() {
  wheelRing->SegmentOffset = wheelData.WheelStopIndex;
  wheelRing->SnapWheel();
}

void Wheel::ResetWheelElements() {
  wheelRing->ResetWheelRotation();
  if (!wheelBonusPresentationElements) return;
  wheelBonusPresentationElements->ResetPresentationElements();
  // A summary that ran to its end has not removed this handler, so it is removed here.
  wheelBonusPresentationElements->SummarySlammedEvent.Remove(
      this, &Wheel::WheelBonusPresentationElements_SummarySlammedEvent);
}

// The summary

void Wheel::WheelRing_WheelSpinComplete() {
  Integration::ProgressiveInterface::IProgressiveManager::Instance()->ProcessResets();
  StartSummary(false);
}

// What fails on the way has ended it: the game goes on all the same.
Routine Wheel::UntilOver(Routine summary) {
  try {
    co_await std::move(summary);
  } catch (...) {
    FireSummaryComplete();
    throw;
  }
}

// With a summaryScreenDuration of 5, the win screen stays for 0.5 and then 4 seconds before
// completion, 4.5 in all. It can be slammed only after the first 0.5.
Routine Wheel::HandleWheelSummary(bool skipWedgeDisplay) {
  const auto elements = wheelBonusPresentationElements;
  if (elements) elements->EnableWedgeCanvas(wheelRing->wheelSegments);
  if (!skipWedgeDisplay) {
    PlayWedgeLandedMusic();
    if (elements) {
      // AddUnique keeps a handler left from an earlier summary from being called twice.
      elements->WedgeSlammedEvent.AddUnique(this, &Wheel::WheelBonusPresentationElements_WedgeSlammedEvent);
      elements->DisplayWedgeGrow(wheelRing->wheelSegments);
    }
    co_await Seconds(glowDelayTime);
  }
  // The wheel should not be grabbed while the win screen is up.
  if (Collider2D* face = wheelParentObject->Get<Collider2D>()) face->SwitchOn(false);
  if (elements) {
    elements->ToggleTouchDragText(false);
    elements->SummarySlammedEvent.AddUnique(this, &Wheel::WheelBonusPresentationElements_SummarySlammedEvent);
    elements->PlayWinScreenSummary();
  }
  CrossfadeBonusAndSummaryMusic();
  co_await Seconds(0.5);
  ICabinetManager::Instance()->PlayWinRollupAnimation();
  if (elements) elements->EnableSummarySlam();
  co_await Seconds(summaryScreenDuration - 1);
  if (elements) elements->SetSlamState(WheelBonusSlam::Unavailable);
  StopBonusMusic();
  FireSummaryComplete();
}

WheelBonusSlam Wheel::GetWheelSlamState() const {
  return wheelBonusPresentationElements ? wheelBonusPresentationElements->GetSlamState() : WheelBonusSlam::Unavailable;
}

void Wheel::SlamWedge() {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->InvokeWedgeSlammed();
}

void Wheel::SlamSummary() {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->InvokeSummarySlam();
}

void Wheel::WheelBonusPresentationElements_WedgeSlammedEvent() {
  // Removed first, so that a second slam does nothing. StopRoutines ends the summary that waits
  // for the glow, and has to come before StartSummary, or it would stop the new one too.
  wheelBonusPresentationElements->WedgeSlammedEvent.Remove(this,
                                                           &Wheel::WheelBonusPresentationElements_WedgeSlammedEvent);
  wheelBonusPresentationElements->SnapWedgeGrow(wheelRing->wheelSegments);
  StopRoutines();
  StartSummary(true);
}

void Wheel::WheelBonusPresentationElements_SummarySlammedEvent() {
  wheelBonusPresentationElements->SummarySlammedEvent.Remove(
      this, &Wheel::WheelBonusPresentationElements_SummarySlammedEvent);
  // The fades end with the other routines, so both pieces of music have to be stopped by hand.
  // Stopping the summary routine also keeps it from firing completion a second time.
  StopSummaryMusic();
  StopBonusMusic();
  StopRoutines();
  FireSummaryComplete();
}

// What is heard

void Wheel::LoadAudio() {
  for (const auto& clip : {wheelTerminatorMusic, wheelWedgeLandedMusic, summaryMusic}) sounds.Hold(clip);
  wheelRing->LoadAudio();
}

void Wheel::UnloadAudio() {
  sounds.ReleaseAll();
  wheelRing->UnloadAudio();
}

// Gives -1 without a clip, which CrossfadeBonusAndSummaryMusic takes as nothing to fade.
int Wheel::Play(const Ref<AudioClip>& clip, float volume) {
  return clip ? GameLayerAudio::Grouping().PlayClip(clip->SoundId(), {.volume = volume}) : -1;
}

void Wheel::PlayBonusMusic() {
  if (WheelMusicController::CheckForIsPlaying()) {
    // Music that is already playing is brought back to full volume instead of starting over.
    WheelMusicController::SetMusicVolume(1);
  } else {
    WheelMusicController::PlayMusic(wheelBonusMusic, true, 1);
  }
}

void Wheel::StopSummaryMusic() {
  if (summaryMusic) GameLayerAudio::Grouping().StopPlayback(summaryMusic->SoundId(), summaryMusicPlayback);
}

void Wheel::CrossfadeBonusAndSummaryMusic() {
  const float time = musicAndSummaryCrossFadeTime;
  StartRoutine(FadeOutBonusMusic2(time));
  // Starts silent, and FadeMusic raises it. The bonus music fades out even if there is no summary
  // music.
  summaryMusicPlayback = Play(summaryMusic, 0);
  if (summaryMusicPlayback < 0) return;
  // The legacy way takes the inverse: a time of 2 fades in over 0.5 seconds, while the fade-out
  // still takes 2. A time of 0 is left as it is, as it cannot be divided by.
  const float fadeIn = useLegacyCrossFadeBehavior && time > 0 ? 1 / time : time;
  StartRoutine(FadeMusic(summaryMusic->SoundId(), summaryMusicPlayback, 0, 1, fadeIn));
}

// Goes in a straight line: from 0 to 1 over 2 seconds, the volume is 0.25 after 0.5 seconds. The
// last frame may overshoot, hence the min. A duration of 0 skips the loop and sets the destination
// at once.
Routine Wheel::FadeMusic(int clipId, int playbackInstance, float startingVolume, float destinationVolume,
                         float duration) {
  for (float time = 0; time < duration;) {
    co_await NextFrame();
    time += Clock::FrameTime();
    GameLayerAudio::Grouping().SetPlaybackVolume(
        clipId, playbackInstance, glm::mix(startingVolume, destinationVolume, std::min(time / duration, 1.0f)));
  }
  GameLayerAudio::Grouping().SetPlaybackVolume(clipId, playbackInstance, destinationVolume);
}

Routine Wheel::FadeOutBonusMusic2(float duration) {
  const float before = WheelMusicController::GetCurrentVolume();
  for (float time = 0; time < duration;) {
    co_await NextFrame();
    time += Clock::FrameTime();
    WheelMusicController::SetMusicVolume(before * std::max(1 - time / duration, 0.0f));
  }
  StopBonusMusic();
}

}  // namespace Games::Shared
