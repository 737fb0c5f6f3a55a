/*
 * Counts wilds down before a spin, or winds their counters up while the reels turn, with a beetle
 * flying to the wild for each added turn. The wind-up step keeps the reels spinning, takes beetles
 * from a growing pool, and raises a counter when its beetle arrives. If the reels stop early the
 * routine gives up, and Rest brings the counters to their final values and releases the reels. The
 * remaining steps play closing animations, restore the wilds for a returning player and clear them
 * away.
 */
#include "CountdownSteps.h"

#include <fmt/format.h>

#include "DovelSmartAnimationPresentation.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SphrDvl_5R {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<SotdCwRetriggerScarab> registeredSotdCwRetriggerScarab;
static const Registered<DovelDelayedIncrementWilds> registeredDovelDelayedIncrementWilds;
static const Registered<DelayedFinalCWAnimation> registeredDelayedFinalCWAnimation;
static const Registered<DelayedCWBonusFailAnimation> registeredDelayedCWBonusFailAnimation;
static const Registered<DovelCountdownWildPowerHitController> registeredDovelCountdownWildPowerHitController;
static const Registered<DovelDelayedFreeGamesWildCleanUp> registeredDovelDelayedFreeGamesWildCleanUp;

// The beetle

void SotdCwRetriggerScarab::Describe(Fields& fields) {
  fields(NAMED(animationPlayer, scarabRenderer, resetAnimation));
  fields("particleSystem", trail);
}

static std::string FlightTo(const SymbolLocation& location) {
  // The player needs a clip for each cell a wild can be in: reel 2, row 1 gives CW_Scarab_R2P1.
  return fmt::format("CW_Scarab_R{}P{}", location.reel, location.row);
}

float SotdCwRetriggerScarab::Play(const SymbolLocation& location) {
  // Marks the beetle as taken, so that FreeScarab passes it over until Cleanup.
  isPlaying = true;
  Owner().SetActive(true);
  if (scarabRenderer) scarabRenderer->SwitchOn(true);
  if (trail) trail->Play();
  return AnimationExtensions::PlayFromStart(animationPlayer, FlightTo(location));
}

void SotdCwRetriggerScarab::WaitForParticles(const SymbolLocation& location) {
  SampleAnimationWithoutPlaying(animationPlayer, FlightTo(location));
  if (scarabRenderer) scarabRenderer->SwitchOn(false);
  if (trail) trail->Stop();
  // The beetle is hidden, but its object stays on and counts as playing until the trail has died
  // away. Reusing it earlier would cut the trail off.
  StartRoutine(EndWithTrail());
}

Routine SotdCwRetriggerScarab::EndWithTrail() {
  while (trail && trail->IsAlive()) co_await NextFrame();
  // Cleanup stops the routines, this one included, so nothing may follow it here.
  Cleanup();
}

void SotdCwRetriggerScarab::Cleanup() {
  isPlaying = false;
  StopRoutines();
  // Particles still in the air are removed too, since Cleanup may also come in the middle of a
  // flight.
  if (trail) trail->Stop(true, ParticleSystem::StopMode::EmittingAndClear);
  SampleAnimationWithoutPlaying(animationPlayer, resetAnimation);
  Owner().SetActive(false);
}

// The counters

void DovelDelayedIncrementWilds::Describe(Fields& fields) {
  fields(NAMED(cdWildController, reelController, whooshAudio, scarabTemplate, delayType));
  fields("IncrementAudio", incrementAudio);
}

void DovelDelayedIncrementWilds::Perform() {
  if (delayType == DelayType::PreSpin) {
    cdWildController->CountDown();
    return Finish();
  }
  // An earlier wind-up is stopped first, or two of them would raise the same counters.
  windingUp.Stop();
  if (const RoutineHandle started = StartRoutine(WindUp())) windingUp = started;
}

bool DovelDelayedIncrementWilds::ReelsTurn() const {
  const auto reels = reelController->ReelContainer();
  for (int reel = 0; reel < reels->ReelCount(); ++reel) {
    if (reels->Reel(reel)->IsSpinning()) return true;
  }
  return false;
}

// Ends after the given seconds or as soon as no reel turns, whichever comes first. It does not say
// which, so callers have to ask ReelsTurn afterwards.
Routine DovelDelayedIncrementWilds::WaitWhileReelsTurn(float seconds) {
  const double until = Clock::Now() + seconds;
  while (Clock::Now() < until && ReelsTurn()) co_await NextFrame();
}

// The reply may be there before the reels have started.
Routine DovelDelayedIncrementWilds::WindUp() {
  // Waits for the reply to be shown, but gives up waiting once the reels are stopped.
  while (!cdWildController->ReplyIsShown() && !Is(reelController->ReelContainer()->State(), ReelState::Stopped)) {
    co_await NextFrame();
  }
  const auto wilds = cdWildController->GetReInitiatedWilds();
  if (!wilds.empty()) {
    // Without this the reels could land before the counters are done. Rest takes it back.
    reelController->SpinForever(true);
    co_await WaitWhileReelsTurn(1);
    for (const auto& wild : wilds) co_await WindUpOne(wild);
  }
  // With the handle cleared, Rest does not silence sounds that are still fading out after a normal
  // end.
  if (ReelsTurn()) windingUp = {};  // else the player has cut it short
  Finish();
}

Routine DovelDelayedIncrementWilds::WindUpOne(Ref<DovelCountdownWildSymbol> wild) {
  const SymbolLocation place = wild->Location();
  // If the reply says 5 and the counter shows 2, three beetles fly. A counter that is already
  // there or beyond gets none.
  const int turns = wild->GetWildData().SpinsRemaing - wild->GetCounterValue();
  for (int turn = 0; turn < turns; ++turn) {
    SotdCwRetriggerScarab& scarab = FreeScarab();
    const Ref<SotdCwRetriggerScarab> flying = &scarab;
    whooshAudio->PerformDelayAction({});
    co_await WaitWhileReelsTurn(flying->Play(place));
    // The turn under way is not counted when the reels have stopped; FinishReInitiatedWilds
    // settles the counter in Rest.
    if (!ReelsTurn()) co_return;
    flying->WaitForParticles(place);
    wild->IncrementWild();
    if (!incrementAudio.empty()) {
      // Each turn has its own sound, and the last one is repeated when they run out: with two
      // sounds, three turns use 0, 1 and 1.
      incrementAudio[std::min(incrementAudio.size() - 1, static_cast<size_t>(turn))]->PerformDelayAction({});
    }
  }
}

// Adds a copy only when all beetles are busy, which happens when trails outlast the next start.
// The one returned is not marked as taken until Play is called on it, so that has to happen before
// asking again.
SotdCwRetriggerScarab& DovelDelayedIncrementWilds::FreeScarab() {
  for (const auto& scarab : scarabs) {
    if (!scarab->IsPlaying()) return *scarab;
  }
  SceneObject& copy = scarabTemplate->Owner().Copy(*scarabTemplate->Owner().Parent());
  scarabs.emplace_back(copy.Get<SotdCwRetriggerScarab>());
  return *scarabs.back();
}

// Also when the player is in a hurry: the counters say what they have to, and the reels land.
void DovelDelayedIncrementWilds::Rest() {
  if (delayType == DelayType::PreSpin) return;
  // Asked before the stop below, while the handle still tells whether the wind-up was cut short.
  if (windingUp) {
    Silence({whooshAudio});
    Silence(incrementAudio);
  }
  windingUp.Stop();
  for (const auto& scarab : scarabs) {
    // While reels still turn, beetles are left to end with their trails; once they stand, the rest
    // are cleared at once.
    if (scarab->IsPlaying() && !ReelsTurn()) scarab->Cleanup();
  }
  if (cdWildController->ReplyIsShown()) cdWildController->FinishReInitiatedWilds();
  reelController->SpinForever(false);
}

// The end

void DelayedFinalCWAnimation::Describe(Fields& fields) {
  fields(NAMED(ignoreSymoblsInWins, winsForwarder, cwController, symbolAnimationPlayer));
}

void DelayedFinalCWAnimation::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedFinalCWAnimation::OnWins);
}

void DelayedFinalCWAnimation::Perform() {
  // Without ignoreSymoblsInWins the list is empty, and the step only finishes.
  for (const auto& wild :
       ignoreSymoblsInWins ? cwController->GetActiveWilds() : std::vector<Ref<DovelCountdownWildSymbol>>()) {
    const auto hasWild = [&](const auto& win) {
      return std::ranges::count(win->SymbolLocations, wild->Location()) > 0;
    };
    // Only wilds that have run down to 0 and lie in no win are animated here. A wild at 0 whose
    // location is part of any win is passed over.
    if (wild->GetCounterValue() == 0 && std::ranges::none_of(wins, hasWild))
      symbolAnimationPlayer->PerformAnimation(*wild);
  }
  Finish();
}

Routine DelayedCWBonusFailAnimation::DelayForTime() {
  const float seconds = smartPlayer ? smartPlayer->PlayBonusFail() : 0;
  // Without a player, or with an animation of no length, there is no wait.
  if (seconds > 0) co_await Seconds(seconds);
}

void DovelCountdownWildPowerHitController::OnStarted() {
  dataForwarder->DataReceived.Add(this, &DovelCountdownWildPowerHitController::OnWildData);
}

void DovelCountdownWildPowerHitController::Perform() {
  // Nothing is restored unless parameters are present and resetFreeGames is off; the step finishes
  // either way.
  if (currentParameters && !resetFreeGames) cdController->PowerHitReInitialize(*currentParameters);
  Finish();
}

void DovelDelayedFreeGamesWildCleanUp::Perform() {
  cdwController->DeactivateCurrentActiveWilds();
  Finish();
}

}  // namespace Games::SphrDvl_5R
