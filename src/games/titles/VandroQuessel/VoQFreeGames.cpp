/*
 * Shows the free games that remain, and tests how many were awarded. The meter lets its base class
 * set all values first and then replays the change of one of them, while the condition keeps the
 * last parameters it was told and compares them when asked.
 */
#include "VoQFreeGames.h"

namespace Games::VandroQuessel {

static const Registered<VoQMetersController> registeredVoQMetersController;
static const Registered<FreeGamesAwardedCondition> registeredFreeGamesAwardedCondition;

void VoQMetersController::DisplayMeters(bool displayNextSpin) {
  const auto& games = freeGamesParameters;
  const bool rolls = games.AdditionalFreeGamesAwarded >= 1 && remainingGamesMeter;
  // Read before the base class overwrites it, as the count has to start from there.
  const std::int64_t shown = rolls ? remainingGamesMeter->CurrentDisplayValue() : 0;
  MetersController::DisplayMeters(displayNextSpin);
  if (!rolls) return;
  remainingGamesMeter->SetValue(shown);
  // With 15 awarded and 5 used, it runs to 10, or to 9 when the next spin is already counted.
  remainingGamesMeter->ChangeValue(games.FreeGamesAwarded - games.FreeGamesUsed - (displayNextSpin ? 1 : 0));
}

void FreeGamesAwardedCondition::Describe(Fields& fields) {
  fields(NAMED(freeGamesParametersForwarder, amountTypeToCheck, amountOfFreeGamesToMatch));
}

void FreeGamesAwardedCondition::OnCreated() {
  if (!freeGamesParametersForwarder) return;
  freeGamesParametersForwarder->DataReceived.Add(this, &FreeGamesAwardedCondition::FreeGamesParametersRecieved);
}

bool FreeGamesAwardedCondition::Passes() const {
  // Fails until the first parameters arrive.
  if (!freeGamesParameters) return false;
  switch (amountTypeToCheck) {
    case TypeOfAward::TOTAL_GAMES:
      return freeGamesParameters->FreeGamesAwarded == amountOfFreeGamesToMatch;
    case TypeOfAward::RETRIGGER_GAMES:
      return freeGamesParameters->AdditionalFreeGamesAwarded == amountOfFreeGamesToMatch;
  }
  return false;
}

}  // namespace Games::VandroQuessel
