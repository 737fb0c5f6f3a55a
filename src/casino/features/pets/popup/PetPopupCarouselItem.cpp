/*
 * Shows one pet of the row and reports clicks on it through events. SetData stores the pet and
 * asks the PetStand for its animator, which may come later through PetArrivedHandler, so whatever
 * depends on the animator is done again there. Transitions asked for while the item is not running
 * wait in queuedTransitionAnimation until OnEnabled. While unlockAnimationPlaying is set, the pet
 * and its nameplate stay hidden until the steps of the clip, or their direct calls, release them.
 */
#include "PetPopupCarouselItem.h"

#include "casino/model/ICasinoModel.h"
#include "engine/input/PointerDispatcher.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/bundles/CasinoPrefabs.h"

namespace Vorq::Casino {

static const Registered<PetPopupCarouselItem> registeredPetPopupCarouselItem;

static constexpr char unlockSequence[] = "UnlockSequence";

void PetPopupCarouselItem::Describe(Fields& fields) {
  fields(NAMED(lockedIcon, lockedIconButton, lockedIconComingSoon, nameplate, nameplateDescriptionField));
  fields(NAMED(nameplateNameField, perkContainers, petAnimatorContainer, transitionAnimator, zoomAnimator));
  // These names bind the two steps so that the clip can call them; renaming one here alone would
  // break that link.
  fields("UnlockedAnimationCrateTransition", &PetPopupCarouselItem::UnlockedAnimationCrateTransition);
  fields("UnlockedAnimationComplete", &PetPopupCarouselItem::UnlockedAnimationComplete);
}

void PetPopupCarouselItem::OnCreated() {
  if (nameplate) {
    nameplate->ComponentHiddenEvent.Add({this, [this](Foundation::IVisualComponent&) { NameplateHiddenEvent(); }});
  }
  if (lockedIconButton) {
    lockedIconButton->ClickEvent.Add({this, [this](Foundation::IAnalyticButton&) {
                                        if (lockedIcon) lockedIcon->PlayLockedAnimation();
                                        LockedIconClickedEvent();
                                      }});
  }
}

// What was asked of it out of sight.
void PetPopupCarouselItem::OnEnabled() {
  // The copy is needed: PlayTransitionAnimation takes a reference and clears
  // queuedTransitionAnimation first, which would empty its own argument.
  if (!queuedTransitionAnimation.empty()) PlayTransitionAnimation(std::string(queuedTransitionAnimation));
}

// The pet

void PetPopupCarouselItem::SetData(const Casino::PetData& pet) {
  petData = pet;
  if (pet.Unlocked && petAnimatorContainer) {
    PetStand& stand = PetStand::At(*petAnimatorContainer);
    // SetData may run many times for the same stand, so the handler is added only once. It is
    // added before Show so that a pet that arrives at once is not missed.
    stand.PetArrivedEvent.AddUnique(this, &PetPopupCarouselItem::PetArrivedHandler);
    stand.Show(pet);
  }
  // Dresses a pet that is already there in the new data; one still on its way is dressed in
  // PetArrivedHandler.
  Dress();
  UpdatePerkModules(true);
  if (nameplateDescriptionField) nameplateDescriptionField->SetText(pet.Desciption);
  if (nameplateNameField) nameplateNameField->SetText(pet.Name);
  if (lockedIconComingSoon) lockedIconComingSoon->SetActive(!pet.Unlocked && pet.ComingSoon);
  if (!lockedIcon) return;
  lockedIcon->SetLevel(Integration::CoinUtils::ConvertNumberToCoinString(pet.UnlockLevel));
  // At most one of the two signs is on: a locked pet shows its level, or the coming-soon sign if
  // ComingSoon is set, and an unlocked pet shows neither.
  lockedIcon->Owner().SetActive(!pet.Unlocked && !pet.ComingSoon);
}

Ref<PetAnimator> PetPopupCarouselItem::Pet() const {
  const auto stand = petAnimatorContainer ? petAnimatorContainer->Get<PetStand>() : nullptr;
  return stand ? stand->Pet() : nullptr;
}

void PetPopupCarouselItem::PetArrivedHandler(PetAnimator& pet) {
  pet.ToyIconClickedEvent.Add({this, [this](const std::string& toyId) { PlayToyAnimationEvent(toyId); }});
  pet.ConfigureForLocation(PetAnimator::AnimatorLocationPetPopup);
  // A pet that arrives after the unlock sequence has begun missed the hiding in
  // PlayTransitionAnimation, so it is hidden here.
  if (unlockAnimationPlaying) pet.Owner().SetActive(false);
  if (!petData.Awake) pet.PlayAnimation("Sleeping", false);
  Dress();
}

void PetPopupCarouselItem::Dress(const std::string& newItemId) {
  // The namespace is spelled out because the member Dress hides the free function of that name.
  if (const Ref<PetAnimator> pet = Pet()) Casino::Dress(*pet, petData, newItemId);
}

// Its name

void PetPopupCarouselItem::ShowNameplate() {
  if (nameplate && !unlockAnimationPlaying) nameplate->Show(true);
}

void PetPopupCarouselItem::HideNameplate() {
  if (nameplate) nameplate->Hide();
}

// Coming and going

void PetPopupCarouselItem::PlayTransitionAnimation(const std::string& animationId) {
  queuedTransitionAnimation.clear();
  // Set before the Running check, so that even a queued unlock keeps the nameplate back and hides
  // a pet that arrives meanwhile.
  unlockAnimationPlaying = animationId == unlockSequence;
  const Ref<PetAnimator> pet = Pet();
  if (pet && unlockAnimationPlaying) pet->Owner().SetActive(false);
  const bool hides = animationId.starts_with("Pet_Hide");
  if (pet && hides) pet->SetVolume(0, 0.5f);
  if (!Running()) {
    queuedTransitionAnimation = animationId;
    return;
  }
  if (hides) HideNameplate();
  // Does nothing for the unlock sequence, whose nameplate waits for UnlockedAnimationComplete.
  if (!hides) ShowNameplate();
  if (transitionAnimator) return transitionAnimator->Play(animationId);
  // With no animator there is no clip to call these steps, so they run at once; otherwise the
  // unlock would never end and its listeners would wait for good.
  UnlockedAnimationCrateTransition();
  UnlockedAnimationComplete();
}

void PetPopupCarouselItem::UnlockedAnimationCrateTransition() {
  if (const Ref<PetAnimator> pet = Pet()) pet->Owner().SetActive(true);
}

void PetPopupCarouselItem::UnlockedAnimationComplete() {
  // The exchange lets completion through once per unlock, and stops it for other transitions.
  if (!std::exchange(unlockAnimationPlaying, false)) return;
  UnlockedAnimationCrateTransition();
  ShowNameplate();
  UnlockAnimationCompleteEvent();
}

void PetPopupCarouselItem::AdjustZoomLevel(int zoomLevel) {
  static constexpr const char* names[] = {"Default", "Half", "Full"};
  // The level is stored even without an animator. From 0, a request for 2 plays
  // "Zoom_Default_To_Full"; a request for 5 is clamped to 2 and does the same.
  const int from = std::exchange(currentZoomLevel, std::clamp(zoomLevel, 0, 2));
  if (from == currentZoomLevel || !zoomAnimator) return;
  zoomAnimator->Play(std::string("Zoom_") + names[from] + "_To_" + names[currentZoomLevel]);
}

// Perks

void PetPopupCarouselItem::UpdatePerkModules(bool persistExpiredPerks) {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  // Perks and containers are paired by index, so with three containers and five perks only the
  // first three perks are considered.
  const size_t count = std::min(perkContainers.size(), petData.PerkItemsData.size());
  for (size_t i = 0; i < count; ++i) {
    const PetItemData& perk = petData.PerkItemsData[i];
    const bool hasExpired = std::ranges::count(petData.ExpiredPerks, perk.Id) > 0;
    // A perk that is switched off still counts until its time runs out; one that expires exactly
    // now no longer does.
    const bool isThere = perk.Enabled || (perk.ExpirationTime && *perk.ExpirationTime > now);
    Ref<PetPopupPerkModule> module = FindPerkModule(perk.Id);
    if (!isThere && !(persistExpiredPerks && hasExpired)) {
      // While reminders are kept, nothing is removed, and a perk that is neither there nor listed
      // as expired gets no new module.
      if (persistExpiredPerks || !module) continue;
      // Taken off the list before it is destroyed, so FindPerkModule cannot return it later.
      std::erase(currentPerkModules, module);
      module->Owner().Destroy();
      continue;
    }
    if (!module) module = CreatePerkModule(perk, *perkContainers[i]);
    if (!module) continue;
    module->SetData(perk);
    if (isThere) {
      module->Enable();  // it may have been bought again
    } else {
      module->Disable();
    }
  }
}

Ref<PetPopupPerkModule> PetPopupCarouselItem::FindPerkModule(const std::string& perkId) const {
  for (const auto& module : currentPerkModules) {
    if (module->PetItemData().Id == perkId) return module;
  }
  return {};
}

Ref<PetPopupPerkModule> PetPopupCarouselItem::CreatePerkModule(const PetItemData& perk, SceneObject& place) {
  const Integration::AssetData view = {Network::CasinoAssetBundles::GetPetBundleId(petData.Id, true),
                                       Network::CasinoPrefabs::GetPetPopupPerkModuleId(petData.Id, perk.Id)};
  const auto original =
      Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<PetPopupPerkModule>(view);
  // The perk goes without a module this time; the next UpdatePerkModules tries again, as nothing
  // was added to the list.
  if (!original) return {};
  const Ref<PetPopupPerkModule> module = original->Owner().Copy(place).Get<PetPopupPerkModule>();
  module->ClickEvent.Add(this, &PetPopupCarouselItem::PerkClickHandler);
  currentPerkModules.push_back(module);
  return module;
}

void PetPopupCarouselItem::PerkClickHandler(Foundation::IAnalyticButton& button) {
  const auto module = dynamic_cast<PetPopupPerkModule*>(&button);
  if (!module || module->PetItemData().PermanentlyActivated) return;
  PointerDispatcher::Renew(module);  // the next tap does the opposite
  // Copied before the event, since a listener may refresh the module's data while it runs. The
  // second argument is the state wished for: an enabled perk sends false.
  const PetItemData perk = module->PetItemData();
  PerkAppliedEvent(perk.Id, !perk.Enabled);
}

}  // namespace Vorq::Casino
