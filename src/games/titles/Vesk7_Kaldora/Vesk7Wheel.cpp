/*
 * Leads the wheel from its landed wedge to the end of the summary. freeGamesAwarded decides
 * between two ways: below 1 the coins are counted with summary music, otherwise the free games
 * screen is shown. The number comes with DataReceived, or is read from the forwarder in the
 * powerhit summary, and is cleared once shown or when the wheel is disabled. Both summaries go
 * through PrepareSummary and end with FireSummaryComplete; if the player slams, the running
 * routine is stopped and FadeAllMusic reports the end in its place.
 */
#include "Vesk7Wheel.h"

#include "engine/input/Collider2D.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/media/GameLayerAudio.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::Vesk7_Kaldora {

using Integration::CabinetInterface::ICabinetManager;
using Shared::GameLayerAudio;
using Shared::WheelBonusSlam;

static const Registered<Vesk7WheelBonusPresentationElements> registeredVesk7WheelBonusPresentationElements{
    "Games.Vesk7_Kaldora.WheelBonus.Scripts.Vesk7WheelBonusPresentationElements"};
static const Registered<Vesk7Wheel> registeredVesk7Wheel{"Games.Vesk7_Kaldora.WheelBonus.Scripts.Vesk7Wheel"};

// The screens

void Vesk7WheelBonusPresentationElements::Describe(Fields& fields) {
  WheelBonusPresentationElementsWithProgressives::Describe(fields);
  fields(NAMED(FreeGames, freeGamesAwarded));
}

void Vesk7WheelBonusPresentationElements::OnStarted() {
  if (!FreeGames) Platform::Log::Error("Please assign a game object to FreeGames.");
  WheelBonusPresentationElementsWithProgressives::OnStarted();
}

// The standard objects and FreeGames take turns. Coins after free games therefore need a call with
// false first, which the summaries make through ResetFreeGamesSummary.
void Vesk7WheelBonusPresentationElements::ShowFreeGames(bool show) {
  for (const auto& object : standardSummaryObjects) {
    if (object) object->SetActive(!show);
  }
  if (FreeGames) FreeGames->SetActive(show);
}

void Vesk7WheelBonusPresentationElements::PlayFreeGamesSummaryAnimation() {
  ShowFreeGames(true);
  WheelBonusPresentationElements::PlayWinScreenSummary();
}

void Vesk7WheelBonusPresentationElements::SlamFreeGamesSummaryAnimation() {
  ShowFreeGames(true);
  SlamWinScreenSummaryAnimation();
}

void Vesk7WheelBonusPresentationElements::SlamWinScreenSummaryAnimation() {
  Shared::AnimationExtensions::SampleAnimationWithoutPlaying(gameStageAnimations, "WinScreenFadeIn");
}

// The wheel

void Vesk7Wheel::Describe(Fields& fields) {
  Wheel::Describe(fields);
  fields(NAMED(freeGamesParameters));
}

void Vesk7Wheel::OnStarted() {
  Wheel::OnStarted();
  // The summaries use this pointer without asking, so the wheel must be given elements of the
  // Vesk7 type.
  vesk7WheelBonusPresentationElements = wheelBonusPresentationElements.As<Vesk7WheelBonusPresentationElements>();
  if (freeGamesParameters) {
    freeGamesParameters->DataReceived.Add(this, &Vesk7Wheel::FreeGamesParameters_DataReceived);
  }
}

void Vesk7Wheel::FreeGamesParameters_DataReceived(const Shared::IFreeGamesParameters& parameters) {
  // An award that arrives while this wheel is out of the scene counts as 0, so it cannot lead its
  // next summary to the free games screen.
  freeGamesAwarded = Owner().ActiveInScene() ? parameters.FreeGamesAwarded : 0;
  WriteWedge(freeGamesAwarded);
}

void Vesk7Wheel::SlamWheels(bool fireWheelSpinComplete) {
  // Only a Vesk7WheelRing can take the flag. With another ring the plain slam is used and the flag
  // has no effect.
  if (const auto ring = wheelRing.As<Vesk7WheelRing>()) return ring->SlamWheel(fireWheelSpinComplete);
  wheelRing->SlamWheel();
}

// What it has brought

Routine Vesk7Wheel::HandleWheelSummary(bool skipWedgeDisplay) {
  const auto elements = vesk7WheelBonusPresentationElements;
  elements->EnableWedgeCanvas(wheelRing->wheelSegments);
  if (!skipWedgeDisplay) {
    PlayWedgeLandedMusic();
    // AddUnique keeps a single handler although this runs again with each summary.
    elements->WedgeSlammedEvent.AddUnique(this, &Vesk7Wheel::WheelBonusPresentationElements_WedgeSlammedEvent);
    elements->DisplayWedgeGrow(wheelRing->wheelSegments);
    co_await Seconds(glowDelayTime);
  }
  PrepareSummary();
  if (freeGamesAwarded < 1) {
    elements->ResetFreeGamesSummary();
    elements->PlayWinScreenSummary();
    co_await CountTheCoins();
  } else {
    elements->SetSlamState(WheelBonusSlam::Unavailable);
    elements->SetFGAwardedValue(freeGamesAwarded);
    elements->PlayFreeGamesSummaryAnimation();
    co_await Seconds(0.75);
    // The award is used up. Without this, a later summary that got no new number would show the
    // free games again instead of its coins.
    freeGamesAwarded = 0;
  }
  FireSummaryComplete();
}

// Whoever has left meanwhile finds the wheel on its wedge. Nobody has told a wheel that was not there of free games.
Routine Vesk7Wheel::HandlePowerhitSummary() {
  const auto elements = vesk7WheelBonusPresentationElements;
  if (freeGamesParameters) freeGamesAwarded = freeGamesParameters->CurrentData().FreeGamesAwarded;
  WriteWedge(freeGamesAwarded);
  // With control of the game the wheel is spun and slammed at once; without it, only the snap
  // below places it. The false asks for no report of a completed spin, since this routine goes on
  // to the summary itself.
  if (Shared::GameLoadUtility::GameHasControl()) {
    SpinWheels(10, Shared::WheelRotation::Clockwise);
    SlamWheels(false);
  }
  SnapWheels();
  elements->EnableWedgeCanvas(wheelRing->wheelSegments);
  PrepareSummary();
  elements->SnapWedgeGrow(wheelRing->wheelSegments);
  if (freeGamesAwarded < 1) {
    elements->ResetFreeGamesSummary();
    elements->SlamWinScreenSummaryAnimation();
    co_await CountTheCoins();
  } else {
    elements->SetSlamState(WheelBonusSlam::Unavailable);
    elements->SetFGAwardedValue(freeGamesAwarded);
    elements->SlamFreeGamesSummaryAnimation();
    // Cleared before the wait, when the screen already has its number.
    freeGamesAwarded = 0;
    co_await NextFrame();
  }
  FireSummaryComplete();
}

void Vesk7Wheel::PrepareSummary() {
  // With its collider off the face no longer takes touches, so the wheel cannot be dragged under
  // its summary.
  if (Collider2D* const face = wheelParentObject->Get<Collider2D>()) face->SwitchOn(false);
  vesk7WheelBonusPresentationElements->ToggleTouchDragText(false);
  vesk7WheelBonusPresentationElements->SummarySlammedEvent.AddUnique(
      this, &Vesk7Wheel::WheelBonusPresentationElements_SummarySlammedEvent);
}

// Runs on a fixed clock. With a summaryScreenDuration of 5, the rollup begins and the slam opens
// after 0.5 seconds, and the slam closes 4 seconds later, at 4.5. It closes before the last fade,
// so that a slam does not cut into an ending already under way.
Routine Vesk7Wheel::CountTheCoins() {
  CrossfadeBonusAndSummaryMusic();
  co_await Seconds(0.5);
  ICabinetManager::Instance()->PlayWinRollupAnimation();
  vesk7WheelBonusPresentationElements->EnableSummarySlam();
  co_await Seconds(summaryScreenDuration - 1);
  vesk7WheelBonusPresentationElements->SetSlamState(WheelBonusSlam::Unavailable);
  co_await FadeOutBonusMusic2(musicAndSummaryCrossFadeTime);
}

// The player has seen enough. The music still ends softly.
void Vesk7Wheel::WheelBonusPresentationElements_SummarySlammedEvent() {
  // Removed first, so that a second slam cannot start the fade again; PrepareSummary adds it back
  // for the next summary. The routines must stop before FadeAllMusic starts, or the old one would
  // go on and report the end as well.
  vesk7WheelBonusPresentationElements->SummarySlammedEvent.Remove(
      this, &Vesk7Wheel::WheelBonusPresentationElements_SummarySlammedEvent);
  StopRoutines();
  StartRoutine(FadeAllMusic());
}

Routine Vesk7Wheel::FadeAllMusic() {
  co_await NextFrame();
  // Started but not awaited, so that both pieces fade side by side over the same time. Awaiting
  // the summary fade below then covers both before the bonus music is stopped.
  StartRoutine(FadeOutBonusMusic2(musicAndSummaryCrossFadeTime));
  if (summaryMusic && GameLayerAudio::Grouping().IsClipPlaying(summaryMusic->SoundId(), summaryMusicPlayback)) {
    const int clip = summaryMusic->SoundId();
    // The fade sets out from the volume of this moment, so a piece that is still fading in does
    // not jump.
    const float volume = GameLayerAudio::Grouping().GetPlaybackVolume(clip, summaryMusicPlayback);
    co_await FadeMusic(clip, summaryMusicPlayback, volume, 0, musicAndSummaryCrossFadeTime);
    StopSummaryMusic();
  }
  StopBonusMusic();
  FireSummaryComplete();
}

}  // namespace Games::Vesk7_Kaldora
