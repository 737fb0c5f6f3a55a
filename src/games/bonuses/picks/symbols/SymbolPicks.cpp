/*
 * Turns symbols that show on the reels into things the player can pick, in two ways. The container
 * uses the button part that certain symbols carry themselves; the controller has buttons of its
 * own and lays them on the symbols. Both note the places whenever the symbol window changes and
 * use them later, when the reels have stopped or the feature begins, so the window has to be heard
 * first. Places and buttons are matched by their order alone, reel by reel from the top.
 */
#include "SymbolPicks.h"

#include "base/commands/play/Machines.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<SymbolPickButton> registeredSymbolPickButton;
static const Registered<SymbolPickButtonContainer> registeredSymbolPickButtonContainer;
static const Registered<BonusSymbolPickFeatureController> registeredBonusSymbolPickFeatureController;

// A window {{"A", "BN"}, {"BN", "K"}} with the name "BN" gives {0, 1} and {1, 0}. A name listed
// twice still gives its place once, since the count is only tested for being above zero.
std::vector<SymbolLocation> PlacesOf(const std::vector<std::string>& names, const SymbolNames& window) {
  std::vector<SymbolLocation> places;
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    const auto& rows = window[static_cast<size_t>(reel)];
    for (int row = 0; row < static_cast<int>(rows.size()); ++row) {
      if (std::count(names.begin(), names.end(), rows[static_cast<size_t>(row)])) places.push_back({reel, row});
    }
  }
  return places;
}

// Symbols as buttons

void SymbolPickButtonContainer::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, reelContainer, symbolNames, minSymbolCount));
}

void SymbolPickButtonContainer::OnStarted() {
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &SymbolPickButtonContainer::SymbolWindowChanged);
  }
  if (!reelContainer) return;
  reelContainer->AllReelsStopped.Add(this, &SymbolPickButtonContainer::RegisterButtons);
  reelContainer->FirstReelStarted.Add(this, &SymbolPickButtonContainer::DropButtons);
}

// This way does not wait for the reels to stop: the buttons are there as soon as the machine's
// data has been handed out.
void SymbolPickButtonContainer::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) RegisterButtons();
}

// Only the places change here. The buttons stay as they are until RegisterButtons or DropButtons
// runs.
void SymbolPickButtonContainer::SymbolWindowChanged(const SymbolNames& window, bool) {
  pickSymbolLocations = PlacesOf(symbolNames, window);
}

// Drops the old buttons first, so a second call without a spin in between does not listen to the
// same button twice. When too few symbols show, the list therefore stays empty.
void SymbolPickButtonContainer::RegisterButtons() {
  DropButtons();
  // Counts places, not buttons: with a minimum of 3, three places are enough even if one of their
  // symbols has no button part.
  if (static_cast<int>(pickSymbolLocations.size()) < minSymbolCount) return;
  for (const SymbolLocation& place : pickSymbolLocations) {
    const Ref<IReel> reel = reelContainer->Reel(place.reel);
    const Ref<Symbol> symbol = reel ? reel->GetSymbol(place.row) : nullptr;
    const Ref<SymbolPickButton> button = symbol ? symbol->GetSubSymbol<SymbolPickButton>() : nullptr;
    if (!button) continue;
    // Taken before the push, so the index is the button's position in pickButtons. Symbols without
    // a button leave no gap: if the second of three has none, the others get 0 and 1.
    button->SetPickIndex(static_cast<int>(pickButtons.size()));
    button->SetPicked(false);  // the pool may have lent the symbol before
    pickButtons.push_back(button);
    Hear(*button);
  }
}

void SymbolPickButtonContainer::DropButtons() {
  for (const Ref<IPickButton>& button : std::exchange(pickButtons, {})) {
    if (button) HearNoMore(*button);
  }
}

// Buttons on symbols

void BonusSymbolPickFeatureController::Describe(Fields& fields) {
  PickFeatureController::Describe(fields);
  fields(NAMED(bonusSymbol, symbolWindowForwarder, reelContainer));
}

void BonusSymbolPickFeatureController::OnStarted() {
  PickFeatureController::OnStarted();
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &BonusSymbolPickFeatureController::SymbolWindowChanged);
}

void BonusSymbolPickFeatureController::SymbolWindowChanged(const SymbolNames& window, bool) {
  bonusSymbolLocations = PlacesOf({bonusSymbol}, window);
}

// The presentation has forgotten all picks before, so those that count as picked are marked afterwards.
void BonusSymbolPickFeatureController::TransitionToFeature() {
  AwaitAllPicks();
  pickPresentation->Initialize();
  SetPickButtonPositions();
  // Goes straight to FeatureBase, so the steps that this class needs must stand above.
  FeatureBase::TransitionToFeature();
}

void BonusSymbolPickFeatureController::LoadOnPowerHit(const INetworkData& powerhitData) {
  AwaitAllPicks();
  pickPresentation->Initialize();
  // Comes after Initialize, which forgets picks, and before the positions, which mark the
  // left-over buttons as picked.
  pickPresentation->HandlePowerHitData(powerhitData);
  SetPickButtonPositions();
  FeatureBase::LoadOnPowerHit(powerhitData);
}

// Button i belongs to place i. With five buttons and three places, 0 to 2 are laid on symbols
// while 3 and 4 are hidden and count as picked. A null button still uses up its place.
void BonusSymbolPickFeatureController::SetPickButtonPositions() {
  // Whoever comes back in the middle of it has heard of picks only. The reels stand as they did.
  if (bonusSymbolLocations.empty() && reelContainer) {
    bonusSymbolLocations = PlacesOf({bonusSymbol}, reelContainer->SymbolWindow());
  }
  const auto buttons = pickPresentation->PickButtonContainer()->PickButtons();
  for (size_t i = 0; i < buttons.size(); ++i) {
    if (!buttons[i]) continue;
    if (i < bonusSymbolLocations.size()) {
      SetButtonPosition(static_cast<int>(i), bonusSymbolLocations[i]);
    } else {
      buttons[i]->GameObject().SetActive(false);
      buttons[i]->SetPicked(true);
    }
  }
}

// Checks from the outside in, so that no index is used before its range is known. A symbol that is
// null is reported like a row that does not exist, and each failure returns a null Ref for the
// caller to test.
Ref<Symbol> SymbolForPick(const Ref<ReelContainerBase>& reelContainer, SymbolLocation place, const std::string& asker) {
  const auto [reel, row] = place;
  const auto fail = [](const std::string& why) {
    Platform::Log::Error(why);
    return Ref<Symbol>();
  };
  if (!reelContainer) return fail(asker + " ReelContainer reference is null.  Please hook up a reel container.");
  const auto symbols = reelContainer->DisplayingSymbols();
  if (symbols.empty()) return fail("ReelContainer.DisplayingSymbols is null.");
  if (reel < 0 || reel >= static_cast<int>(symbols.size())) {
    return fail("ReelContainer.DisplayingSymbols does not contain a reel with index " + std::to_string(reel) + ".");
  }
  const auto& rows = symbols[reel];
  if (row < 0 || row >= static_cast<int>(rows.size()) || !rows[row]) {
    return fail("ReelContainer.DisplayingSymbols does not contain a row with index " + std::to_string(row) + ".");
  }
  return rows[row];
}

// Without a symbol the button stays as it was, neither moved nor switched on.
void BonusSymbolPickFeatureController::SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) {
  const Ref<Symbol> symbol = SymbolForPick(reelContainer, symbolLocation, Owner().name);
  if (!symbol) return;
  SceneObject& button = pickPresentation->PickButtonContainer()->PickButtons().at(buttonIndex)->GameObject();
  const glm::vec3 place = symbol->Owner().WorldPosition();
  button.SetActive(true);
  // Only x and y come from the symbol. The button keeps its own depth, and with it its order
  // before or behind the reels.
  button.SetWorldPosition({place.x, place.y, button.WorldPosition().z});  // the machine around both may be scaled
}

}  // namespace Games::Shared
