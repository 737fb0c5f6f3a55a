/*
 * Keeps the multiplier of this free game and of the next, and hands one of them to the displays.
 * Both come from the forwarder's events and are read again when the controller is enabled;
 * disabling sets them to 0. The step shows the next one, while an arriving one is shown at once
 * only if updateDisplayElementsOnMultiplierReceived is set.
 */
#include "MultiplierController.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<MultiplierController> registeredMultiplierController;
static const Registered<FreeGamesCoinWithholder> registeredFreeGamesCoinWithholder{
    "Games.DZB7.FreeGames.Control.WinCycle.DZB7FreeGamesWinWithholder"};
static const Registered<MultiplierText> registeredMultiplierText;

void MultiplierText::SetMultiplier(int multiplier) {
  // A multiplier of 0, as it is after disabling, is written as 1x.
  if (const auto label = Get<Label>()) label->text = std::to_string(std::max(multiplier, 1)) + "x";
}

void MultiplierController::Describe(Fields& fields) {
  fields(NAMED(multiplierForwarder, multiplierSequence, multiplierDisplayObjects,
               updateDisplayElementsOnMultiplierReceived));
}

void MultiplierController::OnCreated() {
  if (!multiplierForwarder) return;
  multiplierForwarder->MultiplierRecieved.Add(this, &MultiplierController::MultiplierRecieved);
  multiplierForwarder->DataReceived.Add(this, &MultiplierController::FreeGamesParametersRecieved);
}

void MultiplierController::MultiplierRecieved(int multiplier) {
  currentMultiplier = multiplier;
  if (updateDisplayElementsOnMultiplierReceived) UpdateDisplayElements(false);
}

// Behind the end of the sequence it is what the server has told last.
void MultiplierController::FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) {
  const auto played = static_cast<size_t>(std::max<std::int64_t>(parameters.FreeGamesUsed, 0));
  // With the sequence 1, 2, 5, two used games pick the 5, and three pick the current multiplier,
  // as an empty sequence does for any count.
  nextMultiplier = played < multiplierSequence.size() ? multiplierSequence[played] : CurrentMultiplier();
}

void MultiplierController::UpdateDisplayElements(bool useNextMultiplier) {
  const int multiplier = useNextMultiplier ? NextMultiplier() : CurrentMultiplier();
  TellEach(multiplierDisplayObjects, "SetMultiplier", [&](auto& each) { each.SetMultiplier(multiplier); });
}

void MultiplierController::Perform() {
  UpdateDisplayElements(true);
  Finish();
}

}  // namespace Games::Shared
