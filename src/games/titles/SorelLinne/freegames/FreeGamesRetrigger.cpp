/*
 * Tells whether more free games were won and counts them onto the total meter. DisplayMeters
 * stores the total without the new games, and the rollup then sets the meter to that total plus
 * its running value, so DisplayMeters has to run before the count.
 */
#include "FreeGamesRetrigger.h"

namespace Games::SorelLinne {

static const Registered<FreeGamesRetriggerCondition> registeredFreeGamesRetriggerCondition;
static const Registered<SorelLinneFreeGamesMetersController> registeredSorelLinneFreeGamesMetersController;
static const Registered<DelayedRetriggerPickRollup> registeredDelayedRetriggerPickRollup;
static const Registered<DelayedClearText> registeredDelayedClearText;

void FreeGamesRetriggerCondition::OnCreated() {
  if (!dataForwarder) return;
  dataForwarder->onDataReceived.Add(this, &FreeGamesRetriggerCondition::DataForwarder_onDataReceived);
}

void FreeGamesRetriggerCondition::DataForwarder_onDataReceived(const ForwarderData& data) {
  // Data without the flag leave the condition as it was.
  SetPasses(data.FetchData<bool>(freeGamesRetriggeredPathName).value_or(Passes()));
}

// The meters

void SorelLinneFreeGamesMetersController::DisplayMeters(bool displayNextSpin) {
  const IFreeGamesParameters& games = freeGamesParameters;
  if (currentGameMeter) currentGameMeter->SetValue(games.FreeGamesUsed + (displayNextSpin ? 1 : 0));
  // With 13 games awarded, 3 of them additional, this is 10 while displayNextSpin is false, and 13
  // once it is true.
  totalGamesValue = games.FreeGamesAwarded - (displayNextSpin ? 0 : games.AdditionalFreeGamesAwarded);
  if (!totalGamesMeter) return;
  const bool isNew = games.FreeGamesRemaining == games.FreeGamesAwarded && games.AdditionalFreeGamesAwarded == 0;
  // Before the first free game the meter is put to 0 and then changed to the total.
  totalGamesMeter->SetValue(isNew ? 0 : totalGamesValue);
  if (isNew) totalGamesMeter->ChangeValue(totalGamesValue);
}

void SorelLinneFreeGamesMetersController::SetTotalFreeGamesRollupValue(std::int64_t increment) {
  // The increment is the whole count so far, not a step: 1, 2, 3 on a total of 10 give 11, 12, 13.
  if (totalGamesMeter) totalGamesMeter->SetValue(totalGamesValue + increment);
}

// The count

void DelayedRetriggerPickRollup::UpdatePickValueData(const Picks& pickData) {
  finalValue = pickData.empty() ? 1 : pickData.front().second.PickValue;
}

void DelayedRetriggerPickRollup::Perform() {
  if (finalValue < 2) return Finish();
  StopRoutines();
  StartRoutine(RollupValue());
}

Routine DelayedRetriggerPickRollup::RollupValue() {
  // With a finalValue of 3 the text shows 1 and 2 for timeBetweenIncrement each, and then the
  // meter gets the 3; the text for it is written in Rest.
  for (std::int64_t value = 1; value < finalValue; ++value) {
    Write(value);
    if (metersController) metersController->SetTotalFreeGamesRollupValue(value);
    co_await Seconds(timeBetweenIncrement);
  }
  if (metersController) metersController->SetTotalFreeGamesRollupValue(finalValue);
  Finish();
}

void DelayedRetriggerPickRollup::Rest() {
  // Stopped first, so that a running count cannot write over the final value.
  StopRoutines();
  Write(finalValue);
}

void DelayedRetriggerPickRollup::Write(std::int64_t value) const {
  if (textArea) textArea->text = ShortCoins(value, true);
}

void DelayedClearText::Perform() {
  WriteInto(listOfTextMeshPros, stringToSet);
  WriteInto(listOfTexts, stringToSet);
  Finish();
}

}  // namespace Games::SorelLinne
