/*
 * Leads a spin through its multiplier steps while the reels are held turning, and then lets them
 * land. The steps are chained by events: the activation leads to the placing of the wilds, and
 * that either to the release of the reels or to the announcement of a great multiplier, which
 * releases them when it ends. Each of these later steps first drops all listeners, so a late event
 * from an earlier one can't move the chain again. A timer started with the spin releases the reels
 * if the chain gets stuck, and a slam cuts the chain short.
 */
#include "QodMultiplierPresentation.h"

#include "base/commands/play/Machines.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::QmblDrr_5R {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<QodMultiplierAnticipation> registeredQodMultiplierAnticipation;
static const Registered<QodMultiplierPresentation> registeredQodMultiplierPresentation;

// A great one

void QodMultiplierAnticipation::Describe(Fields& fields) {
  fields(NAMED(multiplierDataForwarder, freeGamesParametersForwarder, onNextWinAnimation, multiplierAnimation,
               onNextWinIntro, onNextWinOutro, multiplierIntro, multiplierLoop, multiplierOutro, loopCount,
               multiplierParticles, multiplierSprites, multiplierDisplay, anticipationAudio, fadeOutDuration));
}

void QodMultiplierAnticipation::StartAnticipation() {
  // The event is fired even when there is nothing to announce, since the presentation waits for it
  // before it releases the reels.
  if (!Running() || !multiplierDataForwarder->ActiveMultiplier()) return AnticipationCompleteEvent();
  // Sound and pictures run side by side. Sound works out its length from the same clips that
  // Announce waits for.
  StartRoutine(Sound());
  StartRoutine(Announce());
}

Routine QodMultiplierAnticipation::Announce() {
  const MultiplierData active = *multiplierDataForwarder->ActiveMultiplier();
  // Gold is for a multiplier that has been there for one spin more than the free games used: with
  // 4 used, spinsActive has to be 5. Without a forwarder for free games nothing is gold.
  const bool isGold = freeGamesParametersForwarder &&
                      freeGamesParametersForwarder->CurrentData().FreeGamesUsed + 1 == active.spinsActive;
  // If there is no picture, the tag is not switched on, but the clips still run and the event
  // still comes.
  if (multiplierDisplay->Show(*multiplierSprites, active.currentMultiplier, active.startingMultiplier, isGold)) {
    multiplierDisplay->Owner().SetActive(true);
  }
  onNextWinAnimation->Play(onNextWinIntro->name);
  multiplierAnimation->Play(multiplierIntro->name);
  co_await Seconds(multiplierIntro->length);
  if (!multiplierParticles.empty()) {
    const int chosen = Random::Shared().Range(0, static_cast<int>(multiplierParticles.size()));
    multiplierParticles[static_cast<size_t>(chosen)]->Owner().SetActive(true);
  }
  for (int loop = 0; loop < loopCount; ++loop) {
    multiplierAnimation->Play(multiplierLoop->name);
    co_await Seconds(multiplierLoop->length);
    multiplierAnimation->Stop();
  }
  multiplierAnimation->Play(multiplierOutro->name);
  onNextWinAnimation->Play(onNextWinOutro->name);
  co_await Seconds(multiplierOutro->length);
  Hide();
  AnticipationCompleteEvent();
}

Routine QodMultiplierAnticipation::Sound() {
  if (!anticipationAudio) co_return;
  anticipationAudio->Play();
  // An intro of 1 second, two loops of 2 and an outro of 1 make 6. With a fade of 0.5 the sound
  // begins to fade at 5.5 and ends with the pictures. Where the clips are shorter than the fade,
  // it starts at once.
  const float all =
      multiplierIntro->length + multiplierOutro->length + multiplierLoop->length * static_cast<float>(loopCount);
  co_await Seconds(std::max(0.0f, all - fadeOutDuration));
  anticipationAudio->StartFade(1, 0, fadeOutDuration);
  co_await Seconds(fadeOutDuration);
  anticipationAudio->Stop(true);
}

void QodMultiplierAnticipation::Hide() {
  for (const auto& sparks : multiplierParticles) sparks->Owner().SetActive(false);
  multiplierDisplay->Owner().SetActive(false);
}

void QodMultiplierAnticipation::StopAnticipation() {
  // Has to stop Announce, which would otherwise go on to its event after the slam.
  StopRoutines();
  if (anticipationAudio) anticipationAudio->Stop(true);
  SampleAnimationWithoutPlaying(multiplierAnimation, multiplierOutro);
  SampleAnimationWithoutPlaying(onNextWinAnimation, onNextWinOutro);
  Hide();
}

// The spin

void QodMultiplierPresentation::Describe(Fields& fields) {
  LastingWilds::Describe(fields);
  fields(NAMED(multiplierDataForwarder, stopWinCycle, minAnticipationMultiplier, multiplierAnticipation,
               wildOverlayController, multiplierController, messageController, columnMessages, freeGamesForwarder));
}

void QodMultiplierPresentation::OnCreated() {
  LastingWilds::OnCreated();
  reelContainer->Slammed.Add(this, &QodMultiplierPresentation::OnSlammed);
  reelContainer->AllReelsStopped.Add(this, &QodMultiplierPresentation::OnAllReelsStopped);
}

void QodMultiplierPresentation::OnEnabled() {
  // Until the machine info is there nothing can be shown; AllDataForwarded catches up on it then.
  if (!isKnown) return;
  // No free game used yet means that a new round begins. What was kept from the last one has to go
  // before SnapUpdate would show it.
  if (freeGamesForwarder && freeGamesForwarder->CurrentData().FreeGamesUsed == 0) ForgetLastFreeGames();
  SnapUpdate();
}

void QodMultiplierPresentation::ForgetLastFreeGames() {
  multiplierDataForwarder->Forget();
  wildOverlayController->overlayForwarder->Forget();
  wildOverlayController->Cleanup();
}

void QodMultiplierPresentation::SnapUpdate() {
  multiplierController->SnapUpdate(true);
  wildOverlayController->ShowBet(BetStop());
  if (messageController) messageController->SnapUpdate();
  if (columnMessages) columnMessages->SnapUpdate();
}

// Other parts of the game ask the server, too, while these reels stand.
void QodMultiplierPresentation::AllDataForwarded(const std::string& command) {
  LastingWilds::AllDataForwarded(command);
  if (command == ServerCommands::GetMachineInfo) {
    isKnown = true;
    SnapUpdate();
  } else if (Integration::IsSpin(command) && Running() && reelContainer->WillLand()) {
    TakeReply();
  }
}

void QodMultiplierPresentation::ShowBet(int) {
  stopWinCycle->PerformDelayAction({});
  SnapUpdate();
}

void QodMultiplierPresentation::CoverReels() {
  // Cleared for each spin, because ShowReply reads it to learn whether the player slammed before
  // the reply came.
  isSlammed = false;
  wildOverlayController->PreSpinUpdate();
}

void QodMultiplierPresentation::EndLastSpin() {
  reelContainer->SpinForever(true, std::vector<int>());
  // A timer left from the spin before would release the reels of this one too early.
  holding.Stop();
  holding = StartRoutine(ReleaseInTheEnd());
  multiplierController->HandleSpinStarted();
  if (columnMessages) columnMessages->PreSpinUpdate();
}

// Whatever fails meanwhile, the reels land.
Routine QodMultiplierPresentation::ReleaseInTheEnd() {
  co_await Seconds(15);
  ReleaseReels();
}

void QodMultiplierPresentation::ReleaseReels() {
  // Timer and listeners end with the release, whichever way led here, so that neither acts on
  // these reels a second time.
  holding.Stop();
  StopListening();
  reelContainer->SpinForever(false, std::vector<int>());
}

void QodMultiplierPresentation::ShowReply() {
  // Both controllers take in the reply before anything is activated, as the steps below build on
  // it.
  wildOverlayController->TakeReply();
  multiplierController->HandleUpdatedData();
  const bool isNew = multiplierDataForwarder->MultiplierActivatedOnSpin;
  if (isNew) {
    // Listens before it starts the activation, so that one which ends at once is heard as well.
    multiplierController->OnMultiplierActivated.AddUnique(this, &QodMultiplierPresentation::MultiplierIsActive);
    multiplierController->ActivateNewMultiplier();
  }
  // A slam that came before the reply is carried out now: it drops the listener added above and
  // ends the activation. Without a slam, no active multiplier means nothing to wait for. One that
  // was active before goes straight on to the wilds, since no activation will report it.
  if (isSlammed) {
    OnSlammed(-1);
  } else if (!multiplierDataForwarder->IsMultiplierActive()) {
    ReleaseReels();
  } else if (!isNew) {
    MultiplierIsActive();
  }
}

void QodMultiplierPresentation::MultiplierIsActive() {
  StopListening();
  wildOverlayController->WildOverlayPlacementCompleteEvent.AddUnique(this, &QodMultiplierPresentation::WildsAreThere);
  wildOverlayController->PlaceOverlays();
}

void QodMultiplierPresentation::WildsAreThere() {
  StopListening();
  const auto isGreat = [&](const MultiplierData* data) {
    return data && data->currentMultiplier >= minAnticipationMultiplier;
  };
  const MultiplierData* const active = multiplierDataForwarder->ActiveMultiplier();
  // With the default of 7, an active multiplier of 7 is announced and one of 6 is not, unless the
  // one that this spin has paid with reaches 7. The announcement shows the active one in either
  // case, so without it the reels are released.
  if (!multiplierAnticipation || !active ||
      !(isGreat(active) || isGreat(multiplierDataForwarder->AppliedMultiplier()))) {
    return ReleaseReels();
  }
  multiplierAnticipation->AnticipationCompleteEvent.AddUnique(this, &QodMultiplierPresentation::ReleaseReels);
  multiplierAnticipation->StartAnticipation();
}

void QodMultiplierPresentation::StopListening() {
  // Called at different stages, without knowing which step is being waited for, so it takes off
  // all of them.
  multiplierController->OnMultiplierActivated.Remove(this, &QodMultiplierPresentation::MultiplierIsActive);
  wildOverlayController->WildOverlayPlacementCompleteEvent.Remove(this, &QodMultiplierPresentation::WildsAreThere);
  if (multiplierAnticipation) {
    multiplierAnticipation->AnticipationCompleteEvent.Remove(this, &QodMultiplierPresentation::ReleaseReels);
  }
}

// The reels land by themselves then.
void QodMultiplierPresentation::OnSlammed(int reel) {
  // Any other number leaves the chain as it is. ShowReply passes -1 to carry out an early slam.
  if (reel != -1) return;
  isSlammed = true;
  // Comes before the calls below: an end that they report must not start the next step.
  StopListening();
  multiplierController->SlamMultiplierActivation();
  wildOverlayController->SlamActiveOverlays();
  if (multiplierAnticipation) multiplierAnticipation->StopAnticipation();
}

void QodMultiplierPresentation::OnAllReelsStopped() {
  // OnSlammed leaves the timer running, so after a slam it is stopped here.
  holding.Stop();
  StopListening();
  multiplierController->CheckPlayWin();
  if (messageController) messageController->PostSpinUpdate();
  if (columnMessages) columnMessages->PostSpinUpdate();
}

}  // namespace Games::QmblDrr_5R
