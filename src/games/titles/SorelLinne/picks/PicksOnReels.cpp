#include "PicksOnReels.h"

namespace Games::SorelLinne {

static const Registered<SymbolLocationsController> registeredSymbolLocationsController;
static const Registered<SymbolPositionConditional> registeredSymbolPositionConditional;
static const Registered<DelayedMovePickButtons> registeredDelayedMovePickButtons;

void SymbolLocationsController::OnStarted() {
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &SymbolLocationsController::OnSymbolWindowReceived);
}

void SymbolLocationsController::OnSymbolWindowReceived(const SymbolNames& symbolWindow, bool) {
  symbolLocations = PlacesOf({symbolID}, symbolWindow);
  SymbolLocationsUpdated(symbolLocations);
}

void SymbolPositionConditional::OnStarted() {
  if (!ListOfSymbolsToSearch) return;
  ListOfSymbolsToSearch->SymbolLocationsUpdated.Add(this, &SymbolPositionConditional::SymbolLocationsUpdated);
}

void SymbolPositionConditional::SymbolLocationsUpdated(const SymbolLocationsController::Locations& locations) {
  SetPasses(std::any_of(locations.begin(), locations.end(), [this](const SymbolLocation& location) {
    return location.reel == reelIndex && location.row == symbolRow;
  }));
}

void DelayedMovePickButtons::Perform() {
  const auto& buttons = pickButtonContainer->PickButtons();
  const auto& locations = bonusSymbolLocations->SymbolLocations();
  for (size_t i = 0; i < buttons.size(); ++i) {
    if (i < locations.size()) {
      SetButtonPosition(static_cast<int>(i), locations[i]);
    } else if (buttons[i]) {
      buttons[i]->GameObject().SetActive(false);
      buttons[i]->SetPicked(true);
    }
  }
  Finish();
}

// The reels are smaller while there is a panel beside the game, and the buttons with them.
void DelayedMovePickButtons::SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) {
  const Ref<Symbol> symbol = SymbolForPick(reelContainer, symbolLocation, Owner().name);
  const Ref<IPickButton> pickButton = pickButtonContainer->PickButtons()[static_cast<size_t>(buttonIndex)];
  if (!symbol || !pickButton) return;
  SceneObject& button = pickButton->GameObject();
  button.SetActive(true);
  const glm::vec3 place = symbol->Owner().WorldPosition();
  button.SetWorldPosition({place.x, place.y, button.WorldPosition().z});
}

}  // namespace Games::SorelLinne
