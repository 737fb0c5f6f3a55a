/*
 * Plays an intro, a loop and an outro around the counting of a win, and keeps autoplay off
 * meanwhile. Incoming wins arm the celebration, and either the start of the rollup or the win
 * cycle sets it off. The loop lasts as long as rollingUp is set; then the outro plays and autoplay
 * returns if free games remain. The steps are chained by callbacks, so stopping them has to
 * suppress those callbacks.
 */
#include "PartyMultipliersCelebrationController.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::TrpMavrin_PM {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<PartyMultipliersCelebrationController> registeredPartyMultipliersCelebrationController;
static const Registered<PartyMultipliersWinCycleController> registeredPartyMultipliersWinCycleController;

void PartyMultipliersCelebrationController::Describe(Fields& fields) {
  fields("celebrationIntroMono", celebrationIntro);
  fields("celebrationLoopMono", celebrationLoop);
  fields("celebrationOutroMono", celebrationOutro);
  fields("onEnableMono", onEnable);
  fields(NAMED(winsForwarder, reelContainer, freeGamesParametersForwarder));
}

void PartyMultipliersCelebrationController::OnCreated() {
  winsForwarder->ForwardWins.Add(this, &PartyMultipliersCelebrationController::WinsForwarder_ForwardWins);
  reelContainer->AllReelsStarted.Add(this, &PartyMultipliersCelebrationController::ReelContainer_AllReelsStarted);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->WinRollupStartedEvent.Add(this, &PartyMultipliersCelebrationController::Casino_RollupStarted);
  cabinet->WinRollupCompleteEvent.Add(this, &PartyMultipliersCelebrationController::Casino_RollupComplete);
  freeGamesParametersForwarder->DataReceived.Add(
      this, &PartyMultipliersCelebrationController::FreeGamesParametersForwarder_FreeGamesParametersRecieved);
}

void PartyMultipliersCelebrationController::OnDisabled() {
  // False means that no callback is made, so an interrupted intro cannot go on to start the loop.
  for (const auto* step : {&celebrationIntro, &celebrationLoop, &celebrationOutro}) (*step)->InterruptReset(false);
  celebrationPlaying = rollingUp = false;
}

void PartyMultipliersCelebrationController::WinsForwarder_ForwardWins(const Shared::WinList& wins) {
  // One win of at least 1 is enough to arm the celebration; an empty list disarms it.
  shouldPlayCelebration = std::ranges::any_of(wins, [](const auto& win) { return win->AwardValue >= 1; });
  // Wins can only set this flag, so a list without awards does not cut short a count under way.
  rollingUp |= shouldPlayCelebration;
}

// The win cycle comes to its wins only when small ones have been counted already.
void PartyMultipliersCelebrationController::Casino_RollupStarted(float seconds) {
  if (seconds > 0 && Running()) PlayCelebration();
}

// Once for each spin, whoever asks first.
void PartyMultipliersCelebrationController::PlayCelebration() {
  // The order matters: while a celebration plays, the exchange is not reached and the armed flag
  // stays as it is.
  if (celebrationPlaying || !std::exchange(shouldPlayCelebration, false)) return;
  celebrationPlaying = true;
  UpdateAutoPlay(false);
  celebrationIntro->PerformDelayAction({this, &PartyMultipliersCelebrationController::OnCelebrationIntroComplete});
}

void PartyMultipliersCelebrationController::OnCelebrationIntroComplete(Shared::IDelayElement&) {
  // True only during the call below, which lets LoopCelebration tell a callback made at once from
  // one made when the clip has ended.
  loopBegins = true;
  celebrationLoop->PerformDelayAction({this, &PartyMultipliersCelebrationController::LoopCelebration});
  loopBegins = false;
}

void PartyMultipliersCelebrationController::LoopCelebration(Shared::IDelayElement& step) {
  // If the count is over before the loop reports back, the outro follows without another pass.
  if (!rollingUp) return StopCelebration(true);
  if (loopBegins) {  // a clip that loops: whoever plays it is ready at once, and it goes on by itself
    StartRoutine(StopWhenCounted());
  } else {
    // The clip has run to its end while the win is still being counted, so it is played again.
    OnCelebrationIntroComplete(step);
  }
}

// A clip that loops by itself makes no further callback, so the end of the count is looked for
// once a frame.
Routine PartyMultipliersCelebrationController::StopWhenCounted() {
  while (rollingUp) co_await NextFrame();
  StopCelebration(true);
}

void PartyMultipliersCelebrationController::StopCelebration(bool updateAutoPlay) {
  // Only the first call for a celebration gets past this line, so the outro is not played twice.
  if (!std::exchange(celebrationPlaying, false)) return;
  // Ends a wait begun in LoopCelebration, which would otherwise outlive the celebration.
  StopRoutines();
  rollingUp = false;
  celebrationIntro->InterruptReset(false);
  celebrationLoop->InterruptReset(false);
  celebrationOutro->PerformDelayAction({});
  if (updateAutoPlay) UpdateAutoPlay(freeGamesData.FreeGamesRemaining > 0);
}

void PartyMultipliersCelebrationController::FreeGamesParametersForwarder_FreeGamesParametersRecieved(
    const Shared::IFreeGamesParameters& parameters) {
  // Kept even when the controller is not running, because StopCelebration later reads the
  // remaining games from it.
  freeGamesData = parameters;
  // The spin that leads there is still in the base game, whose buttons are the player's.
  if (Running()) UpdateAutoPlay(parameters.FreeGamesRemaining > 0 && parameters.AdditionalFreeGamesAwarded == 0);
}

void PartyMultipliersCelebrationController::UpdateAutoPlay(bool newValue) {
  const auto cabinet = ICabinetManager::Instance();
  // The cabinet is called only when the setting would really change.
  if (cabinet->GetCurrentDashConfiguration().AutoPlayEnabled != newValue) {
    cabinet->SetGameControlledAutoPlay(newValue, true);
  }
}

void PartyMultipliersWinCycleController::Describe(Fields& fields) {
  FreeGamesWinCycleController::Describe(fields);
  fields(NAMED(celebrationController));
}

bool PartyMultipliersWinCycleController::StartWinCycle() {
  if (!FreeGamesWinCycleController::StartWinCycle()) return false;
  // Does nothing if the rollup has already set the celebration off. The base has to have started
  // its cycle first, and without patterns to show there is no celebration from here.
  if (celebrationController && !cyclingWinPatterns.empty()) celebrationController->PlayCelebration();
  return true;
}

}  // namespace Games::TrpMavrin_PM
