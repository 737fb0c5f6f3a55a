/*
 * Shows the pets one at a time in a carousel and keeps the menus, meters and sound around the
 * front one in step with it. News comes through UpdatePetData, which refreshes the front view or
 * has ShowPetCarouselItem exchange it. That method finds or copies the view, or parks the pet in
 * queuedPetData until its asset bundle is loaded. ChangeItems then sets currentItem, on which
 * ShownPet and the update of a single pet rely. An unlock animation or a running tour holds the
 * menu bars back until it is over.
 */
#include "PetPopup.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Foundation::ComponentState;
using Foundation::GestureType;
using Integration::ICasinoAssetBundleManager;

static const Registered<PetPopup> registeredPetPopup;

void PetPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(diamondMeterAnimator, carouselContainer, placeholder, menus, leftMenuAnimator));
  fields(NAMED(rightMenuAnimator, topMenuAnimator, infoOverlay, switchPetMenu, switchPetMenuContainer));
  fields(NAMED(tutorialOverlay, activePetModule, carouselLeftButton, carouselRightButton, infoButton, settingsButton));
  fields(NAMED(cosmeticsButton, petStoreButton, toysButton, tricksButton, gestureComponent, whistleButton));
  fields(NAMED(foodMeter, loveMeter, powerUpMeter, settingsMenu, settingsMenuMuteCheckbox));
  fields(NAMED(settingsMenuPetDashCheckbox, settingsMenuSnoozeModeCheckbox));
}

void PetPopup::OnCreated() {
  PopupComponent::OnCreated();
  ListenToControls();
  ListenToTour();
}

void PetPopup::Init(const std::vector<PetData>& pets) {
  // Meant to be called once, since the buttons are added to those already there. An empty list is
  // allowed: petList then stays empty, and UpdatePetData makes the buttons when the pets come.
  petList = pets;
  activePetModule->UpdatePetData(pets);
  CreateSwitchPetButtons();
}

void PetPopup::CreateSwitchPetButtons() {
  for (const PetData& pet : petList) {
    // Pets that are coming soon, or whose button cannot be loaded, get none. Buttons therefore do
    // not line up with petList and are found by pet id.
    if (pet.ComingSoon) continue;
    const auto original = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<SwitchPetMenuButton>(
        pet.AssetList.SwitchPetMenuButton);
    if (!original) continue;
    const Ref<SwitchPetMenuButton> button = original->Owner().Copy(*switchPetMenuContainer).Get<SwitchPetMenuButton>();
    button->SetData(pet);
    button->ClickEvent.Add(this, &PetPopup::SwitchPetHandler);
    switchPetMenuButtons.push_back(button);
  }
}

// The row of pets

static const Integration::AssetData& ViewOf(const PetData& pet) {
  // A pet has two views, so unlocking it changes the asset id under which its item is looked up.
  return pet.Unlocked ? pet.AssetList.UnlockedCarouselItem : pet.AssetList.LockedCarouselItem;
}

void PetPopup::ShowPetCarouselItem(const PetData& pet, bool playUnlockAnimation) {
  menus->HideAllMenus(true);
  // The pet in front needs a new view only if its lock has changed or the unlock animation is
  // wanted. The menus are closed in either case.
  if (IsInFront(pet) && ShownPet().Unlocked == pet.Unlocked && !playUnlockAnimation) return;
  const Item item = FindOrCreateItem(pet);
  if (!item) return WaitFor(pet, playUnlockAnimation);
  // Whatever was still waiting is given up, so a bundle that loads late cannot push this pet
  // aside.
  queuedPetData.reset();
  item->Owner().SetSiblingIndex(static_cast<int>(carouselContainer->Children().size()) - 1);
  item->SetData(pet);
  if (const Ref<PetAnimator> animator = item->Pet()) {
    if (!pet.Awake) animator->PlayAnimation("Sleeping", false);
    animator->SetVolume(Volume(), 0);
  }
  // petList must already hold the pet, or the index would lie one past the last. UpdatePetData
  // therefore stores the list before it shows anything.
  const auto place = std::ranges::find(petList, pet.Id, &PetData::Id);
  const int index = static_cast<int>(place - petList.begin());
  const int previous = std::exchange(currentCarouselIndex, index);
  // Going from index 1 to 3 is forward, so the old view leaves with Pet_HideRightLeft and the new
  // one enters with Pet_ShowRightLeft. Going from 3 to 1 uses the LeftRight pair.
  ChangeItems(item, previous < index, playUnlockAnimation);
  if (placeholder) placeholder->SetActive(false);
  // While the popup is still opening, Show sees to the bars and arrows, and after an unlock
  // UnlockAnimationCompleteHandler does.
  if (VisualState() == ComponentState::Shown && !playUnlockAnimation) {
    ShowMenuBars(pet.Unlocked);
    UpdatePetCarouselArrows();
  }
  // Must follow ChangeItems, because it uses currentItem without a check.
  UpdatePetData(pet);
}

PetPopup::Item PetPopup::FindOrCreateItem(const PetData& pet) {
  const Integration::AssetData& view = ViewOf(pet);
  // A view is copied once and then reused, which is why its events can be hooked up below without
  // doubling.
  if (const auto known = petCarouselItemLookup.find(view.AssetId()); known != petCarouselItemLookup.end()) {
    return known->second;
  }
  const auto bundles = ICasinoAssetBundleManager::Instance();
  if (!bundles->IsAssetBundleLoaded(view.BundleId)) return {};
  const auto original = bundles->LoadPrefabFromBundle<PetPopupCarouselItem>(view);
  if (!original) return {};
  const Item item = original->Owner().Copy(*carouselContainer).Get<PetPopupCarouselItem>();
  item->LockedIconClickedEvent.Add(activePetModule.Get(), &PetPopupActivePetModule::ShowNextPetLockedTooltip);
  item->NameplateHiddenEvent.Add(this, &PetPopup::CheckTutorialStateAndShowPresentation);
  item->PerkAppliedEvent.Add({this, [this](const std::string& perk, bool on) { PerkAppliedEvent(perk, on); }});
  item->PlayToyAnimationEvent.Add(this, &PetPopup::PlayToyHandler);
  return petCarouselItemLookup[view.AssetId()] = item;
}

// Until then the one before stays in front.
void PetPopup::WaitFor(const PetData& pet, bool playUnlockAnimation) {
  // Just one pet waits at a time; a later wish replaces the earlier one.
  queuedPetData = pet;
  queuedUnlockAnimation = playUnlockAnimation;
  const auto bundles = ICasinoAssetBundleManager::Instance();
  const std::string& bundle = ViewOf(pet).BundleId;
  if (bundles->IsAssetBundleLoaded(bundle)) return;  // it has no view for the pet
  // Subscribed before the request, so that a bundle finished within the call is not missed.
  bundles->ImmediateAssetBundleLoadCompleteEvent.AddUnique(this, &PetPopup::AssetBundleLoadedHandler);
  bundles->ImmediatelyLoadAssetBundle(bundle);
}

void PetPopup::AssetBundleLoadedHandler(const std::string& bundleId, bool success) {
  // Bundles load for other reasons too. If the player has moved on from one pet to another in a
  // different bundle, the first bundle's arrival is ignored here.
  if (!success || !queuedPetData || ViewOf(*queuedPetData).BundleId != bundleId) return;
  // The copy is needed: ShowPetCarouselItem resets queuedPetData while it still uses its argument,
  // and a reference into the optional would dangle.
  ShowPetCarouselItem(PetData(*queuedPetData), queuedUnlockAnimation);
}

void PetPopup::ChangeItems(const Item& item, bool forward, bool playUnlockAnimation) {
  const Item before = std::exchange(currentItem, item);
  if (tutorialOverlay) tutorialOverlay->SetPetCarouselItemComponentReference(item);
  if (before && before != item) {
    before->PlayTransitionAnimation(forward ? "Pet_HideRightLeft" : "Pet_HideLeftRight");
  }
  if (playUnlockAnimation) {
    for (const auto& arrow : {carouselLeftButton, carouselRightButton}) {
      if (arrow) arrow->SetActive(false);
    }
    HideMenuBars();
    item->UnlockAnimationCompleteEvent.AddUnique(this, &PetPopup::UnlockAnimationCompleteHandler);
    item->PlayTransitionAnimation("UnlockSequence");
  } else if (before && before != item) {
    // The first item of all has none to replace and appears without a transition, as does one that
    // is already in front. For these the bars alone are shown, once the tour is over.
    item->PlayTransitionAnimation(forward ? "Pet_ShowRightLeft" : "Pet_ShowLeftRight");
  } else if (IsTourOver()) {
    ShowMenuBars(item->PetData().Unlocked);
  }
}

void PetPopup::UnlockAnimationCompleteHandler() {
  // With the first pet the count is 1 and there is nothing to switch between; from the second on
  // the tooltip is queued. The |= keeps one that is already waiting.
  queuedPetSwitchedTooltip |= std::ranges::count(petList, true, &PetData::Unlocked) > 1;
  CheckTutorialStateAndShowPresentation();
  // Asked after the prompts have been checked, so a tour under way by then keeps the bars and
  // arrows away.
  if (!tutorialOverlay || !tutorialOverlay->TutorialSequenceActive()) {
    ShowMenuBars(true);
    UpdatePetCarouselArrows();
  }
  UnlockPresentationCompleteEvent();
}

void PetPopup::UpdatePetCarouselArrows() {
  const bool hasPets = std::ranges::count(petList, true, &PetData::Unlocked) > 0 || Seen().PetPopupCarouselTooltipShown;
  if (carouselLeftButton) carouselLeftButton->SetActive(hasPets && currentCarouselIndex >= 1);
  // Converted to int before subtracting, so an empty list gives -1 and hides the right arrow. With
  // four pets last is 3: index 0 has just the right arrow, index 3 just the left.
  const int last = static_cast<int>(petList.size()) - 1;
  if (carouselRightButton) carouselRightButton->SetActive(hasPets && currentCarouselIndex < last);
}

// Its news

void PetPopup::UpdatePetData(const std::vector<PetData>& pets) {
  // Taken before petList is overwritten on the next line.
  const bool isFirstNews = petList.empty();  // the player has come before the pets
  petList = pets;
  activePetModule->UpdatePetData(pets);
  if (isFirstNews) {
    CreateSwitchPetButtons();
    const auto active = std::ranges::find(pets, true, &PetData::Active);
    if (active != pets.end()) ShowPetCarouselItem(*active, false);
  }
  for (const PetData& pet : pets) {
    const auto button = std::ranges::find_if(switchPetMenuButtons,
                                             [&](const auto& each) { return each && each->PetData.Id == pet.Id; });
    if (button != switchPetMenuButtons.end()) (*button)->SetData(pet);
    if (!IsInFront(pet)) continue;
    // One that has moved in since comes out from behind its lock.
    ShownPet().Unlocked == pet.Unlocked ? UpdatePetData(pet) : ShowPetCarouselItem(pet, false);
  }
}

void PetPopup::UpdatePetData(const PetData& pet) {
  const bool isTour = tutorialOverlay && tutorialOverlay->TutorialSequenceActive();
  menus->UpdateCurrentPetData(pet);
  if (whistleButton) {
    whistleButton->UpdateActiveState(pet.Awake);
    // A locked pet cannot be woken, so it gets no whistle even though it may be asleep.
    whistleButton->SetActive(!pet.Awake && pet.Unlocked);
  }
  // Fresh data means the pet has had its food or love, so the ten-second rest set by
  // EnableMeters(false) ends early.
  EnableMeters(true);
  if (foodMeter) foodMeter->SetData(pet, pet.FoodData);
  if (loveMeter) loveMeter->SetData(pet, pet.LoveData);
  if (powerUpMeter) {
    if (!isTour) powerUpMeter->Enable();
    powerUpMeter->SetData(pet.CurrentPowerUp);
  }
  currentItem->SetData(pet);
  const std::vector<GestureType> taps = {GestureType::DoubleTap, GestureType::Tap};
  if (pet.Active && pet.Awake) {
    PerformPetAnimation("WakeUp");
    // During the tour gestures are not switched on, but a pet that sleeps or is not active still
    // loses them below.
    if (gestureComponent && !isTour) gestureComponent->EnableGestures(taps);
  } else if (gestureComponent) {
    gestureComponent->DisableGestures(taps);
  }
  if (isTour && pet.Active) tutorialOverlay->UpdatePetData(pet);
}

void PetPopup::UpdateWhistleCountdown(std::optional<std::int64_t> whistleActiveTime) {
  if (whistleButton) whistleButton->UpdateCountdown(whistleActiveTime);
}

// Showing and hiding

void PetPopup::ShowMenuBars(bool sides) {
  if (topMenuAnimator) topMenuAnimator->Show();
  for (const auto& bar : {leftMenuAnimator, rightMenuAnimator}) {
    if (!bar) continue;
    // A locked pet has the top bar alone, so the player can still leave.
    if (sides) {
      bar->Show();
    } else {
      bar->Hide();
    }
  }
}

void PetPopup::HideMenuBars() {
  for (const auto& bar : {leftMenuAnimator, rightMenuAnimator, topMenuAnimator}) {
    if (bar) bar->Hide();
  }
}

void PetPopup::Show(bool autoHide) {
  PopupComponent::Show(autoHide);
  for (const auto& bar : {leftMenuAnimator, rightMenuAnimator, topMenuAnimator}) {
    if (bar) bar->SetActive(false);
  }
  if (!currentItem) {
    ShowMenuBars(false);  // who waits for a pet may leave
  } else if (!currentItem->UnlockAnimationPlaying()) {
    if (IsTourOver()) ShowMenuBars(ShownPet().Unlocked);
    UpdatePetCarouselArrows();
  }
  // Hide has faded the pet to silence, so its volume is set again at once when the popup returns.
  FadePet(0);
}

void PetPopup::ComponentShown() {
  PopupComponent::ComponentShown();
  const bool isTour = tutorialOverlay && tutorialOverlay->TutorialSequenceActive();
  if (currentItem && !isTour) currentItem->ShowNameplate();
  // The same check runs again when the nameplate has gone, through NameplateHiddenEvent.
  CheckTutorialStateAndShowPresentation();
}

void PetPopup::Hide() {
  PopupComponent::Hide();
  // FadePet would not do here, as Volume() knows nothing of hiding and might still give 1.
  if (const Ref<PetAnimator> pet = ShownAnimator()) pet->SetVolume(0, 0.5f);
  HideMenuBars();
  if (tutorialOverlay) tutorialOverlay->PreventSecondaryTooltipsFromRendering(true);
}

// A step back: what lies over the pets goes first.
void PetPopup::HandleBackKey() {
  // One press takes away one layer: the tour step, then the settings or the pet switcher, then the
  // other menus. With none of them open, the press goes to the base class.
  if (tutorialOverlay && tutorialOverlay->SkipByBackKey()) return;
  for (const auto& menu : {settingsMenu, switchPetMenu}) {
    if (menu && menu->ShownOrShowing()) return menu->Hide();
  }
  if (menus->AnyMenuOpen()) return menus->HideAllMenus(true);
  PopupComponent::HandleBackKey();
}

// Settings and sound

void PetPopup::UpdateSettings(const PetSettingsData& settings) {
  currentSettings = settings;
  // The first two boxes stand for the opposite of their settings: MutePetAudio true leaves the
  // sound box unchecked. Snooze mode is shown as it is.
  if (settingsMenuMuteCheckbox) settingsMenuMuteCheckbox->SetCheckedState(!settings.MutePetAudio);
  if (settingsMenuPetDashCheckbox) settingsMenuPetDashCheckbox->SetCheckedState(!settings.HidePetDashModule);
  if (settingsMenuSnoozeModeCheckbox) settingsMenuSnoozeModeCheckbox->SetCheckedState(settings.SnoozeModeActive);
  FadePet(0.25f);
}

void PetPopup::MutePetAudio(bool mute) {
  // Kept apart from the player's own setting, so uncovering the popup does not bring back a sound
  // he has switched off. Volume() gives 1 only when neither mutes.
  petAudioMuted = mute;
  FadePet(0.5f);
}

void PetPopup::FadePet(float duration) {
  if (const Ref<PetAnimator> pet = ShownAnimator()) pet->SetVolume(Volume(), duration);
}

// What the pet does

void PetPopup::PerformPetAnimation(const std::string& animationId) {
  if (const Ref<PetAnimator> pet = ShownAnimator()) pet->PlayAnimation(animationId, false);
  // A sleeping pet may call for a different prompt, so the check is made even when there is no
  // animator to play.
  if (animationId == "FallAsleep") CheckTutorialStateAndShowPresentation();
}

void PetPopup::PlayIdleAnimation() {
  if (const Ref<PetAnimator> pet = ShownAnimator()) pet->PlayIdleAnimation(false);
}

void PetPopup::PlayPowerUpActivatedAnimation(PetPowerUpType powerUpType, bool active) {
  if (const Ref<PetAnimator> pet = ShownAnimator()) pet->PlayPowerUpActivatedAnimation(powerUpType, active);
}

void PetPopup::PlayHeartParticleBurst() {
  if (const Ref<PetAnimator> pet = ShownAnimator()) pet->PlayHeartParticleBurst();
}

void PetPopup::AddUnlockedItemToAnimatorShuffle(const std::string& itemId) {
  if (currentItem) currentItem->Dress(PetAnimator::ItemIdWithoutKind(itemId));
}

// Diamonds

void PetPopup::SetDiamondBalance(std::int64_t balance, float duration) {
  if (!diamondMeter) return;
  // Without a positive duration the meter keeps its earlier tally time, and false goes to
  // SetBalance as its second argument.
  if (duration > 0) diamondMeter->SetTallyDuration(duration);
  diamondMeter->SetBalance(balance, duration > 0, true);
}

void PetPopup::ShowDiamondMeter() {
  if (diamondMeterAnimator) diamondMeterAnimator->Show();
}

void PetPopup::HideDiamondMeter() {
  if (diamondMeterAnimator) diamondMeterAnimator->Hide();
}

}  // namespace Vorq::Casino
