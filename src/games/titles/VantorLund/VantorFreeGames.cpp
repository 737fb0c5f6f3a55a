/*
 * Adapts three parts of the free games: autoplay, which also goes on while cells are marked for
 * respins, the meters for the current and the total game, and the intro screen. All three work
 * from what forwarders last told them.
 */
#include "VantorFreeGames.h"

namespace Games::VantorLund {

static const Registered<VantorFreeGamesEnableAutoPlay> registeredVantorFreeGamesEnableAutoPlay;
static const Registered<VantorFreeGamesMetersController> registeredVantorFreeGamesMetersController;
static const Registered<VantorIntroScreenController> registeredVantorIntroScreenController;

void VantorFreeGamesEnableAutoPlay::Describe(Fields& fields) {
  FreeGamesEnableAutoPlay::Describe(fields);
  fields(NAMED(respinDataForwarder));
}

void VantorFreeGamesEnableAutoPlay::OnStarted() {
  FreeGamesEnableAutoPlay::OnStarted();
  if (!respinDataForwarder) return;
  respinDataForwarder->RespinOverlayDataReceived.Add(this, &VantorFreeGamesEnableAutoPlay::OverlayLocationsUpdated);
  // The event tells only of later changes, so cells marked before this start are copied here.
  overlayLocations = respinDataForwarder->OverlayLocations;
}

void VantorFreeGamesMetersController::DisplayMeters(bool displayNextSpin) {
  const IFreeGamesParameters& games = freeGamesParameters;
  if (currentGameMeter) currentGameMeter->SetValue(games.FreeGamesUsed + (displayNextSpin ? 1 : 0));
  if (!totalGamesMeter) return;
  // With 12 awarded, 3 of them just now, the total stays at 9 after the spin and becomes 12 when
  // the next one is shown.
  const std::int64_t all = games.FreeGamesAwarded - (displayNextSpin ? 0 : games.AdditionalFreeGamesAwarded);
  const bool noneIsPlayed = games.FreeGamesRemaining == games.FreeGamesAwarded && games.AdditionalFreeGamesAwarded == 0;
  if (!noneIsPlayed) return totalGamesMeter->SetValue(all);
  // Before the first game the total counts up from 0. If the next spin is already shown, it starts
  // at its final value and so doesn't move.
  totalGamesMeter->SetValue(displayNextSpin ? all : 0);
  totalGamesMeter->ChangeValue(all);
}

void VantorIntroScreenController::Describe(Fields& fields) {
  fields(NAMED(FreeGamesForwarder, NumberOfLinesInitiatedText, NumberOfFreeGamesAwardedText));
}

void VantorIntroScreenController::OnCreated() {
  if (!FreeGamesForwarder) return;
  FreeGamesForwarder->DataReceived.Add(this, &VantorIntroScreenController::FreeGamesParametersRecieved);
}

void VantorIntroScreenController::FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) {
  SetNumberOfFreeGamesAwarded(parameters.FreeGamesAwarded);
  // Three games to a line: 9 games make 3 lines, and a remainder is dropped.
  SetNumberOfLinesText(static_cast<int>(parameters.FreeGamesAwarded / 3));
}

void VantorIntroScreenController::SetNumberOfFreeGamesAwarded(std::int64_t numberOfFreeGames) {
  for (const auto& text : NumberOfFreeGamesAwardedText) text->SetText(numberOfFreeGames);
}

void VantorIntroScreenController::SetNumberOfLinesText(int numberOfInitiatingLines) {
  // Both 0 and 1 take the singular.
  const std::string lines = numberOfInitiatingLines > 1 ? "LINES" : "LINE";
  for (const auto& text : NumberOfLinesInitiatedText) text->SetText(numberOfInitiatingLines, lines);
}

}  // namespace Games::VantorLund
