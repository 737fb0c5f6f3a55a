/*
 * Runs a pick from a menu: places dishes on lines, plays the answer to the pick, cooks the dish,
 * and reveals what was won and missed. Menu calls its lines, a line passes the call to its dish,
 * and a dish plays a delay; the end of a rollup or flash comes back the same way as an event. The
 * steps at the end drive Menu and the cook. ResetMenu has to come before a pick, since it puts the
 * dishes on the lines and forgets the last choice.
 */
#include "ShrimpShackMenu.h"

#include "games/bonuses/picks/buckets/Bucket.h"

namespace Games::GimboRella {

static const Registered<MenuItem> registeredMenuItem;
static const Registered<SelectableMenuItem> registeredSelectableMenuItem;
static const Registered<Menu> registeredMenu;
static const Registered<ShrimpShackFerrickController> registeredShrimpShackFerrickController;
static const Registered<DelayedResetMenu> registeredDelayedResetMenu;
static const Registered<DelayedStartMenuPick> registeredDelayedStartMenuPick;
static const Registered<DelayedShrimpShackPick> registeredDelayedShrimpShackPick;
static const Registered<DelayedShrimpShackSummary> registeredDelayedShrimpShackSummary;
static const Registered<DelayedSlamShrimpShack> registeredDelayedSlamShrimpShack;
static const Registered<DelayedDeactivateFood> registeredDelayedDeactivateFood;

// A dish

void MenuItem::Describe(Fields& fields) {
  fields(NAMED(item, displayObject, idleDelay, pickDelay, dimDelay, rollupDelay, rollupMeter, dimRevealDelay,
               dimRevealValueText, flashFinalResultDelay, resetDelay));
}

void MenuItem::Play(const DelayObject& step, const DelayCallback& finished) {
  // Noted before it starts, so that played keeps the order of beginning even if finished runs at
  // once and plays another step.
  played.push_back(step);
  step->PerformDelayAction(finished);
}

void MenuItem::ResetItem() {
  // The old steps are forgotten, not interrupted, and resetDelay is not noted, so a later Slam
  // leaves it alone.
  played.clear();
  if (rollupMeter) rollupMeter->SetValue(0);
  resetDelay->PerformDelayAction({});
}

void MenuItem::Rollup(std::int64_t finalAmount) {
  if (rollupMeter) {
    rollupMeter->SetValue(0);
    rollupMeter->ChangeValue(finalAmount);
  }
  Play(rollupDelay, {this, &MenuItem::OnRollupComplete});
}

void MenuItem::DimReveal(std::int64_t value) {
  if (dimRevealValueText) dimRevealValueText->text = BucketAmount(value);
  Play(dimRevealDelay);
}

void MenuItem::FlashFinalResult() { Play(flashFinalResultDelay, {this, &MenuItem::OnFlashFinalResultsComplete}); }

// An interrupted step shows its end, so they end in the order in which they have begun.
void MenuItem::Slam() {
  // The list is emptied as it is taken, so a second Slam does not interrupt the same steps again.
  for (const DelayObject& step : std::exchange(played, {})) step->InterruptReset(false);
}

// On the menu

static void Move(const Ref<SceneObject>& object, const Ref<SceneObject>& parent, bool isShown) {
  if (!object) return;
  if (parent) object->SetParent(*parent);
  // Set after the change of parent, so that the object sits at the origin of the new one.
  object->localPosition = {};
  object->SetActive(isShown);
}

void SelectableMenuItem::SetMenuItem(const Ref<MenuItem>& dish) {
  // The old dish is let go first. ResetMenu sets the same dishes again each time, and without this
  // a line would hear its dish twice.
  if (menuItem) {
    menuItem->RollupComplete.Remove(this, &SelectableMenuItem::DishRolledUp);
    menuItem->FlashFinalResultComplete.Remove(this, &SelectableMenuItem::DishFlashed);
  }
  menuItem = dish;
  if (!dish) return;
  Move(dish->DisplayObject(), &Owner(), true);
  dish->RollupComplete.Add(this, &SelectableMenuItem::DishRolledUp);
  dish->FlashFinalResultComplete.Add(this, &SelectableMenuItem::DishFlashed);
}

void SelectableMenuItem::ClearMenuItem(const Ref<SceneObject>& defaultParent) {
  if (menuItem) Move(menuItem->DisplayObject(), defaultParent, false);
  SetMenuItem({});
}

void SelectableMenuItem::Rollup(std::int64_t finalAmount) {
  if (menuItem) menuItem->Rollup(finalAmount);
}

void SelectableMenuItem::DimReveal(std::int64_t value) {
  if (menuItem) menuItem->DimReveal(value);
}

// The menu

void Menu::Describe(Fields& fields) {
  fields(NAMED(possibleMenuItemsParent, revealDelay, possibleMenuItems, selectableMenuItems));
}

void Menu::UpdateCurrentMenuItems() {
  for (size_t i = 0; i < std::min(selectableMenuItems.size(), possibleMenuItems.size()); ++i) {
    if (selectableMenuItems[i]) selectableMenuItems[i]->SetMenuItem(possibleMenuItems[i]);
  }
}

void Menu::ResetMenu() {
  // Forget stops listening to the old choice, and the dishes must stand on their lines before
  // ResetItem can reach them.
  Forget();
  UpdateCurrentMenuItems();
  for (const auto& line : selectableMenuItems) {
    if (line) line->ResetItem();
  }
}

void Menu::StartMenuPickSequence() {
  for (const auto& line : selectableMenuItems) {
    if (!line) continue;
    line->Enable(true);
    line->Idle();
  }
}

std::optional<MenuItems> Menu::PickButtonPressed(int pickIndex) {
  for (int i = 0; i < std::ssize(selectableMenuItems); ++i) {
    const Ref<SelectableMenuItem> line = selectableMenuItems[i];
    if (!line) continue;
    // The loop runs on after the pick so that the remaining lines are closed and dimmed: with pick
    // 1 of three lines, 0 and 2 dim.
    line->Enable(false);
    if (i == pickIndex) selectedMenuItem = line;
    i == pickIndex ? line->Pick() : line->Dim();
  }
  return selectedMenuItem ? std::optional(selectedMenuItem->Item()) : std::nullopt;
}

std::int64_t Menu::GetPickValue(int pickIndex) const {
  // The list holds pairs of index and value and is searched by index; an index without a pair is
  // worth 0.
  const auto found = std::ranges::find(savedPicksData, pickIndex, &Picks::value_type::first);
  return found != savedPicksData.end() ? found->second : 0;
}

void Menu::RollupAward() {
  nextToReveal = 0;
  // Without a choice the end is told at once, or the summary step would wait for an event that
  // does not come.
  if (!selectedMenuItem) return FlashFinalResultComplete();
  selectedMenuItem->RollupComplete.AddUnique(this, &Menu::SelectedMenuItem_RollupComplete);
  selectedMenuItem->FlashFinalResultComplete.AddUnique(this, &Menu::SelectedMenuItem_FlashFinalResultComplete);
  selectedMenuItem->Rollup(savedPickedIndices.empty() ? 0 : GetPickValue(savedPickedIndices.front()));
}

void Menu::SelectedMenuItem_RollupComplete() {
  if (selectedMenuItem) selectedMenuItem->RollupComplete.Remove(this, &Menu::SelectedMenuItem_RollupComplete);
  revealDelay->PerformDelayAction({this, &Menu::OnRevealDelayComplete});
}

void Menu::DisplayNextDimCredits() {
  while (nextToReveal < std::ssize(selectableMenuItems)) {
    // Counted on before anything is played, because the end of revealDelay leads back here. With
    // four lines and pick 1 the calls reveal 0, 2 and 3, and the next one starts the flash.
    const int index = nextToReveal++;
    const Ref<SelectableMenuItem> line = selectableMenuItems[index];
    if (!line || line == selectedMenuItem) continue;
    line->DimReveal(GetPickValue(index));
    return revealDelay->PerformDelayAction({this, &Menu::OnRevealDelayComplete});
  }
  if (selectedMenuItem) selectedMenuItem->FlashFinalResult();
}

void Menu::SelectedMenuItem_FlashFinalResultComplete() {
  if (selectedMenuItem) {
    selectedMenuItem->FlashFinalResultComplete.Remove(this, &Menu::SelectedMenuItem_FlashFinalResultComplete);
  }
  FlashFinalResultComplete();
}

void Menu::HearNoMore() {
  if (!selectedMenuItem) return;
  selectedMenuItem->RollupComplete.Remove(this, &Menu::SelectedMenuItem_RollupComplete);
  selectedMenuItem->FlashFinalResultComplete.Remove(this, &Menu::SelectedMenuItem_FlashFinalResultComplete);
}

void Menu::Forget() {
  HearNoMore();
  selectedMenuItem = {};
}

void Menu::Slam() {
  if (!selectedMenuItem) return;  // the player is still reading
  // Menu stops listening before the steps are ended, so none of them can set off the next reveal.
  HearNoMore();
  revealDelay->InterruptReset(false);
  for (const auto& line : selectableMenuItems) {
    if (line) line->Slam();
  }
}

void Menu::OnDisabled() {
  // The dishes go back hidden under possibleMenuItemsParent, and ResetMenu must run before the
  // lines can show them again.
  Forget();
  for (const auto& line : selectableMenuItems) {
    if (line) line->ClearMenuItem(possibleMenuItemsParent);
  }
}

// The cook

void ShrimpShackFerrickController::ShowFood(bool isShown) {
  if (currentItem) currentItem->SetActive(isShown);
}

void ShrimpShackFerrickController::MakeFood(MenuItems item) {
  const auto dish = std::ranges::find(possibleMenuItems, item, &MenuItemMapping::item);
  if (dish != possibleMenuItems.end()) currentItem = dish->itemParent;
  makeFoodDelay->PerformDelayAction({this, &ShrimpShackFerrickController::OnMakeFoodComplete});
}

void ShrimpShackFerrickController::OnMakeFoodComplete(IDelayElement&) {
  ShowFood(true);
  // Nothing waits for the food to be brought: MakeFoodComplete is raised as soon as this delay has
  // begun.
  bringFoodDelay->PerformDelayAction({});
  MakeFoodComplete();
}

void ShrimpShackFerrickController::Slam() {
  makeFoodDelay->InterruptReset(false);
  bringFoodDelay->InterruptReset(false);
  DeactivateFood();
}

// Steps

void DelayedShrimpShackPick::Perform() {
  const auto dish = menu ? menu->PickButtonPressed(pickedIndex) : std::nullopt;
  if (!dish || !ferrickController) return Finish();
  // Heard before the cooking starts, in case the delay ends within the call; Rest takes the
  // listener off again.
  ferrickController->MakeFoodComplete.AddUnique(this, &DelayedShrimpShackPick::FoodMade);
  ferrickController->MakeFood(*dish);
}

void DelayedShrimpShackPick::Rest() {
  if (ferrickController) ferrickController->MakeFoodComplete.Remove(this, &DelayedShrimpShackPick::FoodMade);
}

void DelayedShrimpShackSummary::Perform() {
  if (!menu) return Finish();
  // Must be heard first: RollupAward raises the event within the call when nothing has been
  // chosen.
  menu->FlashFinalResultComplete.AddUnique(this, &DelayedShrimpShackSummary::Flashed);
  menu->RollupAward();
}

void DelayedShrimpShackSummary::Rest() {
  if (menu) menu->FlashFinalResultComplete.Remove(this, &DelayedShrimpShackSummary::Flashed);
}

void DelayedSlamShrimpShack::Perform() {
  if (menu) menu->Slam();
  if (ferrickController) ferrickController->Slam();
  Finish();
}

void DelayedDeactivateFood::Perform() {
  if (ferrickController) ferrickController->DeactivateFood();
  Finish();
}

}  // namespace Games::GimboRella
