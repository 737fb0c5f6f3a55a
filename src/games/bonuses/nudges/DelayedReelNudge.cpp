/*
 * Moves landed reels on to their final stops, while symbol clips and a sound may run beside them.
 * Perform starts all three, and three flags say which of them are over; reel events and one timing
 * routine set the flags, and TryFinish ends the step once they are all true. Rest breaks off what
 * still runs, then has the reel controller take over the final stops and gives the window they
 * show to the symbol animations.
 */
#include "DelayedReelNudge.h"

namespace Games::Shared {

static const Registered<DelayedReelNudge> registeredDelayedReelNudge{
    "Assets.Games.Shared.ReelNudge.Control.DelayedReelNudge"};

void DelayedReelNudge::Describe(Fields& fields) {
  fields(NAMED(waitForSound, waitForSymbolAnimation, slamAudio, slamSymbolAnimation, nudgeSpeed, reelController,
               symbolAnimationController, reels, nudgeAudio));
}

void DelayedReelNudge::Perform() {
  isRunning = true;
  float symbols = PlaySymbolAnimations(), sound = -1;
  symbolAnimationComplete = symbols < 0 || !waitForSymbolAnimation;
  nudgeAudioComplete = false;  // nothing ends the step before all has begun
  // A reel that can't turn is slammed and reports back from inside this call, which leads to
  // TryFinish while the sound hasn't started yet.
  const bool nudges = PlayNudge();
  reelNudgeComplete = !SomeReelNudges();
  if (nudges) sound = PlayNudgeAudio();
  nudgeAudioComplete = sound < 0 || !waitForSound;
  if (nudges && symbolAnimationComplete) symbols = PlaySymbolAnimations();  // anew, together with the reels
  if (!TryFinish()) StartRoutine(WaitForSymbolAnimationAndSound(symbols, sound));
}

Routine DelayedReelNudge::WaitForSymbolAnimationAndSound(float symbols, float sound) {
  // With clips of 1.5 seconds and a sound of 2, both awaited, the first wait is 1.5 and ends the
  // clips, the second is 0.5 and ends the sound. What isn't awaited counts as 0. Reels that still
  // move after that end the step through their own event.
  symbols = waitForSymbolAnimation ? std::max(symbols, 0.0f) : 0;
  sound = waitForSound ? std::max(sound, 0.0f) : 0;
  const float first = std::min(symbols, sound);
  if (first > 0) co_await Seconds(first);
  symbolAnimationComplete |= symbols <= first;
  nudgeAudioComplete |= sound <= first;
  if (TryFinish()) co_return;
  if (symbols != sound) co_await Seconds(std::max(symbols, sound) - first);
  symbolAnimationComplete = nudgeAudioComplete = true;
  TryFinish();
}

bool DelayedReelNudge::TryFinish() {
  if (!symbolAnimationComplete || !reelNudgeComplete || !nudgeAudioComplete) return false;
  Finish();
  return true;
}

// A flow that is interrupted before it has come to this step interrupts it, too. The reels may not stay where they have
// landed then: that is not what pays.
void DelayedReelNudge::Rest() {
  // Without a Perform before it, the nudge is started here only so that the cleanup below slams
  // the reels to their final stops. A second call finds equal stops in the controller and returns.
  if (!std::exchange(isRunning, false)) {
    if (!reelController || !reelController->NudgeIsDue()) return;
    PlayNudge();
  }
  CleanupReelNudge();
  CleanupSymbolAnimations();
  CleanupNudgeAudio();
  if (!reelController) return;
  reelController->UpdateReelStopsPostNudge();
  if (symbolAnimationController) {
    symbolAnimationController->SetSymbolWindow(reelController->ReelContainer()->DisplayingSymbols());
  }
}

// The reels

bool DelayedReelNudge::PlayNudge() {
  nudgingReels.clear();
  const auto distances = reelController ? reelController->GetNudgeDistances(reels) : std::map<int, int>();
  if (distances.empty()) return false;
  RegisterNudgeEvents();
  // All reels are marked before the first one starts: one that reports at once would otherwise
  // look like the last, or be marked after its report and stay so.
  for (const auto& [reel, distance] : distances) nudgingReels[reel] = true;
  for (const auto& [reel, distance] : distances) reels[reel]->PlayNudge(distance, nudgeSpeed);
  return true;
}

void DelayedReelNudge::RegisterNudgeEvents() {
  for (const auto& reel : reels) {
    if (reel) reel->ReelNudgeComplete.AddUnique(this, &DelayedReelNudge::OnReelNudgeComplete);
  }
}

void DelayedReelNudge::UnregisterNudgeEvents() {
  for (const auto& reel : reels) {
    if (reel) reel->ReelNudgeComplete.Remove(this, &DelayedReelNudge::OnReelNudgeComplete);
  }
}

bool DelayedReelNudge::SomeReelNudges() const {
  return std::ranges::any_of(nudgingReels, [](const auto& each) { return each.second; });
}

void DelayedReelNudge::OnReelNudgeComplete(int reelIndex) {
  if (const auto reel = nudgingReels.find(reelIndex); reel != nudgingReels.end()) reel->second = false;
  reelNudgeComplete = !SomeReelNudges();
  TryFinish();
}

void DelayedReelNudge::CleanupReelNudge() {
  // The listeners go first, so that the slams below can't come back through OnReelNudgeComplete
  // and try to finish the step.
  UnregisterNudgeEvents();
  reelNudgeComplete = false;
  for (const auto& [reel, nudges] : std::exchange(nudgingReels, {})) {
    if (nudges) reels[reel]->SlamNudge();
  }
}

// What moves and sounds with them

float DelayedReelNudge::PlaySymbolAnimations() {
  float longest = -1;
  nudgingSymbols = reelController ? reelController->GetNudgingSymbols() : decltype(nudgingSymbols)();
  for (const auto& [reel, symbols] : nudgingSymbols) {
    for (const auto& symbol : symbols) longest = std::max(longest, symbol->PlayNudgeAnimation());
  }
  return longest;
}

void DelayedReelNudge::CleanupSymbolAnimations() {
  StopRoutines();
  symbolAnimationComplete = false;
  for (const auto& [reel, symbols] : std::exchange(nudgingSymbols, {})) {
    for (const auto& symbol : symbols) {
      if (slamSymbolAnimation && symbol) symbol->SlamNudge();
    }
  }
}

float DelayedReelNudge::PlayNudgeAudio() {
  // Without a playable sound, -1 makes Perform count it as over.
  if (!nudgeAudio.IsLoaded() || nudgeAudio.Duration() <= 0) return -1;
  nudgeAudio.Play();
  return nudgeAudio.Duration();
}

void DelayedReelNudge::CleanupNudgeAudio() {
  nudgeAudioComplete = false;
  if (slamAudio) nudgeAudio.StopAll();
}

}  // namespace Games::Shared
