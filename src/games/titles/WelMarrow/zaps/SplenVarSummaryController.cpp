/*
 * Fills in the summary of a zapped spin and changes the sound of the reels meanwhile. Parameters,
 * bet and wins come from three forwarders in whatever order; each is stored and the texts are
 * written anew, so the last to arrive completes them. Perform then only has to run the summary
 * step. The sound controller is separate: it starts a loop in Perform and gives the reels their
 * own sound back in Cleanup.
 */
#include "SplenVarSummaryController.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/WriteInto.h"

namespace Games::WelMarrow {

static const Registered<SplenVarSummaryController> registeredSplenVarSummaryController;
static const Registered<SplenVarSpinSoundController> registeredSplenVarSpinSoundController;

void SplenVarSummaryController::Describe(Fields& fields) {
  fields("summaryMono, splenVarClearDelayMono", summary, splenVarClearDelay);
  fields(NAMED(splenVarDataForwarder, winsForwarder, betInfoForwarder, multiplierTexts, totalBetTexts, normalWinTexts,
               totalBonusWinTexts, summaryObject, gameRulesController));
}

void SplenVarSummaryController::OnCreated() {
  splenVarDataForwarder->SplenVarParametersReceivedEvent.Add(this,
                                                             &SplenVarSummaryController::SplenVarParametersReceived);
  betInfoForwarder->ForwardBetInfo.Add(this, &SplenVarSummaryController::BetInfoReceived);
  winsForwarder->ForwardWins.Add(this, &SplenVarSummaryController::WinsReceived);
  // The rules are optional, while the three forwarders above must be set.
  if (gameRulesController) gameRulesController->Opened.Add(this, &SplenVarSummaryController::GameRulesOpened);
}

void SplenVarSummaryController::SplenVarParametersReceived(const ISplenVarParameters& received) {
  parameters = received;
  UpdateText();
}

void SplenVarSummaryController::BetInfoReceived(const IBetInfo& betInfo) {
  bet = betInfo;
  UpdateText();
}

void SplenVarSummaryController::WinsReceived(const WinList& wins) {
  // Each list replaces the one before, so the sum starts from zero; an empty list leaves a win of
  // 0.
  normalWin = 0;
  for (const auto& win : wins) normalWin += win->BaseValue;
  UpdateText();
}

void SplenVarSummaryController::UpdateText() {
  // There is nothing to reckon with until a bet has arrived, and the texts of a spin that isn't
  // zapped stay untouched.
  if (!parameters.SplenVarTriggered || !bet) return;
  const auto shorten = [](std::int64_t coins, bool round = true) {
    return Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(coins, 5, true, "0.#", round);
  };
  WriteInto(multiplierTexts, std::to_string(parameters.SplenVarMultiplier) + "X");
  WriteInto(totalBetTexts, shorten(bet->TotalWager));
  WriteInto(normalWinTexts, shorten(normalWin));
  // The bet is multiplied together with the win: at 3X, a bet of 100 and a win of 50 give 3 * (100
  // + 50) = 450.
  WriteInto(totalBonusWinTexts, shorten(parameters.SplenVarMultiplier * (bet->TotalWager + normalWin), false));
}

void SplenVarSummaryController::Perform() {
  if (!parameters.SplenVarTriggered) return Finish();
  summary->PerformDelayAction({this, &SplenVarSummaryController::OnSummaryDelayFinished});
}

void SplenVarSummaryController::GameRulesOpened() {
  if (parameters.SplenVarTriggered) splenVarClearDelay->PerformDelayAction({});
}

void SplenVarSummaryController::OnDisabled() {
  if (summaryObject) summaryObject->SetActive(false);
}

// The sound

void SplenVarSpinSoundController::Perform() {
  PlaySpinSound();
  // Finishes at once while the sound loops on, so the steps after it aren't held up. Cleanup or
  // disabling ends the loop.
  Finish();
}

void SplenVarSpinSoundController::PlaySpinSound() {
  if (reelAudioPlayer) reelAudioPlayer->PauseSpinSound();
  if (spinSounds.empty()) return;
  spinSound.Unload();
  // The index starts at -1 and is kept between spins, so three sounds play as 0, 1, 2 and then 0
  // again.
  currentSpinSoundIndex = (currentSpinSoundIndex + 1) % static_cast<int>(spinSounds.size());
  spinSound.clip = spinSounds[static_cast<size_t>(currentSpinSoundIndex)].clip;
  spinSound.LoadAndPlay(Foundation::AudioPlaybackParameters{.loop = true});
}

void SplenVarSpinSoundController::Cleanup() {
  spinSound.Unload();
  if (reelAudioPlayer) reelAudioPlayer->ResumeSpinSound();
}

}  // namespace Games::WelMarrow
