/*
 * Turns clicks, gestures and menu events into steps along the row of pets, popups to launch, or
 * actions sent out as events. ListenToControls wires it all up; the handlers then work on
 * currentItem and the pet that ShownPet() returns. Care for the active pet leaves through Trigger
 * as PetActionTriggeredEvent, which PetPopupController answers, while a pet that is not active
 * only plays its animation here. What the player has seen of the tutorial decides whether swipes
 * count and whether a tooltip is queued.
 */
#include "PetPopup.h"

// What the player does in the home of the pets.
namespace Vorq::Casino {

using Foundation::GestureType;
using Foundation::IAnalyticButton;

void PetPopup::ListenToControls() {
  // Skips buttons that are absent, and checks currentItem at the click rather than at wiring,
  // since the acts below ask for the shown pet. The act is captured by value because it outlives
  // this call.
  const auto on = [this](const Ref<Foundation::AnalyticButton>& button, auto act) {
    if (!button) return;
    button->ClickEvent.Add({this, [this, act](IAnalyticButton&) {
                              if (currentItem) act();
                            }});
  };
  on(carouselLeftButton, [this] { StepThroughPets(-1); });
  on(carouselRightButton, [this] { StepThroughPets(1); });
  on(cosmeticsButton, [this] { LaunchPetStorePopupEvent(ShownPet().Id, CasinoStorePage::PetCosmetics); });
  on(petStoreButton, [this] { LaunchPetStorePopupEvent(ShownPet().Id, std::nullopt); });
  on(toysButton, [this] { menus->ShowToyMenu(); });
  on(tricksButton, [this] { menus->ShowTrickMenu(); });
  on(whistleButton, [this] { Trigger(PetActionType::Whistle); });
  on(foodMeter, [this] { FoodMeterHandler(); });
  on(loveMeter, [this] { LoveMeterHandler(); });
  on(powerUpMeter, [this] { LaunchPetProgressPopupEvent(ShownPet().Id); });
  on(infoButton, [this] {
    if (infoOverlay) infoOverlay->Show();
  });
  on(settingsButton, [this] {
    if (settingsMenu) settingsMenu->Show();
  });
  if (activePetModule && switchPetMenu) {
    activePetModule->SwitchPetEvent.Add({this, [this] { switchPetMenu->Show(); }});
  }
  if (gestureComponent) gestureComponent->Gesture.Add(this, &PetPopup::GestureHandler);
  for (const auto& box : {settingsMenuMuteCheckbox, settingsMenuPetDashCheckbox, settingsMenuSnoozeModeCheckbox}) {
    if (box) box->ChangeCheckboxState.Add(this, &PetPopup::SettingsHandler);
  }
  menus->MenusChangedEvent.Add(this, &PetPopup::MenusChangedHandler);
  menus->PlayPetItemAnimationEvent.Add(this, &PetPopup::PlayItemHandler);
  menus->PurchaseItemMenuHiddenEvent.Add(this, &PetPopup::PurchaseMenuHiddenHandler);
  menus->LaunchPetStorePopupEvent.Add(
      {this, [this](CasinoStorePage page) { LaunchPetStorePopupEvent(ShownPet().Id, page); }});
  // The true asks the controller to write the state to the server as well.
  menus->TutorialStateChangedEvent.Add(
      {this, [this](const PetTutorialStateData& seen) { TutorialStateChangedEvent(seen, true); }});
}

// From pet to pet

void PetPopup::GestureHandler(GestureType gesture) {
  // During the unlock animation neither taps nor swipes count, so the new pet cannot be swiped
  // away halfway.
  if (!currentItem || currentItem->UnlockAnimationPlaying()) return;
  const Ref<PetAnimator> pet = ShownAnimator();
  const bool isPlaying = pet && pet->ToyAnimationPlaying();
  // Without an animator isPlaying is false, so the tap still goes out. The id is passed as a copy
  // that lasts through the event, even if a listener replaces the pet data.
  if (gesture == GestureType::Tap && !isPlaying) PetGestureTappedEvent(std::string(ShownPet().Id));
  if (!Seen().PetPopupCarouselTooltipShown) return;
  if (gesture == GestureType::SwipeRight) StepThroughPets(-1);
  if (gesture == GestureType::SwipeLeft) StepThroughPets(1);
}

void PetPopup::StepThroughPets(int by) {
  if (by > 0) Note(&PetTutorialStateData::PetPopupCarouselTooltipShown, true);
  // Even a step that the next check turns down sets the flag. GestureHandler ignores swipes until
  // it is set, while the arrow buttons work from the start.
  const int next = currentCarouselIndex + by;
  // The row does not wrap: with four pets, a step of 1 from index 3 gives 4 and stops here, as
  // does -1 from index 0.
  if (next < 0 || next >= static_cast<int>(petList.size())) return;
  const PetData pet = petList[next];
  const PetTutorialStateData seen = Seen();
  // Set anew on each step, so a wish left from the pet before is dropped. With the tooltip last
  // shown in session 2 and the count now at 3 it is queued; at 3 and 3 it is not.
  queuedPetSwitchedTooltip =
      pet.Unlocked && !pet.Active && seen.LastDailySessionSwitchPetTooltipShown < seen.DailySessionsSinceFeatureUnlock;
  ShowPetCarouselItem(pet, false);
}

void PetPopup::SwitchPetHandler(IAnalyticButton& button) {
  const auto choice = dynamic_cast<const SwitchPetMenuButton*>(&button);
  if (!choice) return;
  if (!choice->PetData.Unlocked) {
    if (!choice->SaysItsLevel()) activePetModule->ShowNextPetLockedTooltip();
    return;
  }
  if (switchPetMenu) switchPetMenu->Hide();
  // Choosing the pet that is already active just closes the menu.
  if (!choice->PetData.Active) ActivatePetEvent(std::string(choice->PetData.Id));
}

// Food, love, toys and tricks

void PetPopup::Trigger(PetActionType action, const std::string& itemId) {
  PetActionTriggeredEvent(std::string(ShownPet().Id), action, itemId);
}

void PetPopup::FoodMeterHandler() {
  if (Clock::RealNow() < metersRestUntil) return;
  // Food is checked before sleep, so a sleeping pet with an empty bowl leads to the purchase menu
  // and not to the wake-up tooltip.
  if (ShownPet().FoodData.AvailableCount < 1) return menus->ShowPurchaseFoodMenu();
  if (!ShownPet().Awake) return whistleButton->ShowWakeUpTooltip();
  // The meters go off before the event: a listener that turns them on again while Trigger runs
  // would otherwise be overruled.
  EnableMeters(false);
  Trigger(PetActionType::Feed);
}

void PetPopup::LoveMeterHandler() {
  if (Clock::RealNow() < metersRestUntil) return;
  if (!ShownPet().Awake) return whistleButton->ShowWakeUpTooltip();
  EnableMeters(false);
  Trigger(PetActionType::Love);
}

// Pets that stay at home play for themselves.
void PetPopup::PlayItemHandler(const PetItemData& item) {
  if (!ShownPet().Awake) return whistleButton->ShowWakeUpTooltip();
  if (!ShownPet().Active) return PerformPetAnimation(item.Id);
  Trigger(item.ItemType == PetItemType::Toy ? PetActionType::UseToy : PetActionType::PerformTrick, item.Id);
}

void PetPopup::PlayToyHandler(const std::string& toyId) {
  if (!ShownPet().Active) {
    PerformPetAnimation(toyId);
  } else if (!toyId.empty()) {
    Trigger(PetActionType::UseToy, toyId);
  }
}

// Menus

void PetPopup::MenusChangedHandler() {
  const bool sells = menus->AnyPurchaseMenuOpen(), isOpen = menus->AnyMenuOpen();
  if (currentItem) {
    // A purchase menu wins over a plain one: it gives 2, other open menus 1, none 0.
    currentItem->AdjustZoomLevel(sells ? 2 : isOpen ? 1 : 0);
    if (isOpen) currentItem->HideNameplate();
  }
  if (sells) {
    ShowDiamondMeter();
  } else {
    HideDiamondMeter();
  }
}

void PetPopup::PurchaseMenuHiddenHandler(const PetItemData& item) {
  if (item.ItemType == PetItemType::Perk && currentItem) currentItem->UpdatePerkModules(false);
  CheckTutorialStateAndShowPresentation();
}

void PetPopup::SettingsHandler(bool) {
  // The argument is ignored and all three boxes are read again, whichever of them changed.
  const auto isOn = [](const Ref<Checkbox>& box) { return box && box->CheckedState(); };
  currentSettings.MutePetAudio = !isOn(settingsMenuMuteCheckbox);
  currentSettings.HidePetDashModule = !isOn(settingsMenuPetDashCheckbox);
  currentSettings.SnoozeModeActive = isOn(settingsMenuSnoozeModeCheckbox);
  FadePet(0.25f);
  SettingsStateChangedEvent(PetSettingsData(currentSettings));
}

}  // namespace Vorq::Casino
