/*
 * Finds the places of a symbol in each new symbol window, and moves pick buttons onto them. The
 * controller keeps the latest list and announces it, while the step reads that list when it is
 * performed, so a window has to arrive first for buttons to be placed.
 */
#include "SymbolLocations.h"

namespace Games::Shared {

static const Registered<SymbolLocationsController> registeredSymbolLocationsController{
    "Games.SorelLinne.SymbolLocationsController"};
static const Registered<DelayedMovePickButtons> registeredDelayedMovePickButtons{
    "Games.SorelLinne.DelayedMovePickButtons"};

void SymbolLocationsController::OnStarted() {
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &SymbolLocationsController::OnSymbolWindowReceived);
}

void SymbolLocationsController::OnSymbolWindowReceived(const SymbolNames& symbolWindow, bool) {
  symbolLocations = PlacesOf({symbolID}, symbolWindow);
  // Sent after the list is stored, so a listener finds the same places through SymbolLocations.
  SymbolLocationsUpdated(symbolLocations);
}

void DelayedMovePickButtons::Perform() {
  const auto& locations = bonusSymbolLocations->SymbolLocations();
  const auto buttons = pickButtonContainer->PickButtons();
  for (size_t i = 0; i < buttons.size(); ++i) {
    if (!buttons[i]) continue;
    // Buttons and places pair up by index. With 5 buttons and 3 symbols, buttons 0 to 2 are placed
    // and 3 and 4 hidden; symbols beyond the last button get none.
    if (i < locations.size()) {
      SetButtonPosition(static_cast<int>(i), locations[i]);
    } else {
      buttons[i]->GameObject().SetActive(false);
      buttons[i]->SetPicked(true);
    }
  }
  Finish();
}

// The reels are smaller while there is a panel beside the game, and the buttons go along with their symbols.
void DelayedMovePickButtons::SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) {
  const Ref<Symbol> symbol = SymbolForPick(reelContainer, symbolLocation, Owner().name);
  // Without a symbol the button stays where it was, shown or hidden.
  if (!symbol) return;
  SceneObject& button = pickButtonContainer->PickButtons()[static_cast<size_t>(buttonIndex)]->GameObject();
  // An earlier run may have hidden this button.
  button.SetActive(true);
  button.SetWorldPosition(symbol->Owner().WorldPosition());
  // Set after the world position, which would otherwise replace it.
  button.localPosition.z = -1;  // in front of the symbols
}

}  // namespace Games::Shared
