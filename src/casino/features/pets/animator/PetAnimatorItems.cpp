/*
 * Keeps what a pet owns: the pools from which it picks toys and tricks, the bubble that offers a
 * toy, and the cosmetics on its skeleton. The bubble runs in a circle: ShowToyIcon starts
 * RotateToyIcon, which hides the icon after a while, and ToyIconHiddenHandler clears it and lets
 * CheckAnimationStateAndUpdateToyIcon show the next. The toy shown last is shared between
 * animators of the same pet. Cosmetics are remembered by id even while the skeleton cannot take
 * them yet.
 */
#include "PetAnimator.h"

// What a pet may be given: toys, tricks, and things to wear.
namespace Vorq::Casino {

static constexpr double waitForSecondsToSwitchToyIcon = 60;

void PetAnimator::AddUnlockedToyAnimationsToShuffles(const std::string& newlyPurchasedItemId,
                                                     const std::vector<std::string>& toyAnimation) {
  const bool changed = unlockedToyIds.ids.size() != toyAnimation.size();
  // The sizes are compared first because this form of is_permutation needs ranges of equal length.
  // The same toys in another order change nothing, so the current round goes on.
  if (changed || !std::is_permutation(toyAnimation.begin(), toyAnimation.end(), unlockedToyIds.ids.begin())) {
    unlockedToyIds = {toyAnimation};
    Random::Shared().Shuffle(unlockedToyIds.ids);
  }
  // The new item has to go in before the line below, which leaves out whatever this queue holds;
  // otherwise it would be drawn from both.
  if (!newlyPurchasedItemId.empty()) idleNewlyPurchasedItemAnimationQueue.Add({newlyPurchasedItemId});
  if (toy.Size() > 0) idleToyAnimationQueue.Add(toyAnimation, &idleNewlyPurchasedItemAnimationQueue);
}

void PetAnimator::AddUnlockedTrickAnimationsToShuffles(const std::string& newlyPurchasedItemId,
                                                       const std::vector<std::string>& trickAnimation) {
  if (!newlyPurchasedItemId.empty()) idleNewlyPurchasedItemAnimationQueue.Add({newlyPurchasedItemId});
  idleTrickAnimationQueue.Add(trickAnimation, &idleNewlyPurchasedItemAnimationQueue);
  // Each trick also serves as a celebration, large or small, for all animators of this pet.
  Shared().CelebrationAnimationQueue.Add(trickAnimation);
  Shared().SmallCelebrationAnimationQueue.Add(trickAnimation);
}

// Counts only unlocked toys, where toy.Has would accept any that the pet has a clip for.
bool PetAnimator::ToyAnimationPlaying() const { return unlockedToyIds.Has(CurrentAnimation()); }

// Only where the player can give it the toy.
bool PetAnimator::OffersToys() const {
  if (!Owner().ActiveInScene()) return false;
  return currentLocation == AnimatorLocationWidgetPanel ||
         (currentLocation == AnimatorLocationPetPopup && !CurrentAnimation().empty());
}

void PetAnimator::CheckAnimationStateAndUpdateToyIcon() {
  if (!OffersToys()) return;
  const std::string playing = CurrentAnimation();
  if (playing == "EatFood" || playing == "Sleeping" || playing == "WakeUp" || ToyAnimationPlaying()) {
    // When the icon is gone, its hidden handler comes back here, and a new one appears only once
    // the pet does something else.
    HideToyIcon();
  } else if (!currentToyIcon && Running() && !toyIconRotationPaused) {
    ShowToyIcon();
  }
}

void PetAnimator::ShowToyIcon() {
  const std::string& last = Shared().LastShownToyIconId;
  const std::string id = useStaticLastShownToyIconId && unlockedToyIds.Has(last)
                             ? last
                             : unlockedToyIds.Next(std::exchange(lastPlayedToyAnimationId, ""));
  currentInstancedToyIconId = id;
  if (id.empty() || !toyIcon || !toyIconContainer) return;
  // The old copy goes before a new one is made, so the container holds one at most.
  RemoveToyIcon();
  const auto place = std::find(toyIconIds.begin(), toyIconIds.end(), id) - toyIconIds.begin();
  if (place < static_cast<std::ptrdiff_t>(toyIcons.size()) && toyIcons[place]) {
    currentToyIcon = &toyIcons[place]->Copy(*toyIconContainer);
    currentToyIcon->SetActive(true);
  }
  Shared().LastShownToyIconId = id;
  toyIcon->Show();
  if (toyIconButton) toyIconButton->Enable();
  useStaticLastShownToyIconId = false;
  RestartToyIconRotation();
}

void PetAnimator::RestartToyIconRotation() {
  toyIconRotation.Stop();
  // With a single toy there is nothing to change to, and its icon stays.
  if (unlockedToyIds.ids.size() > 1) toyIconRotation = StartRoutine(RotateToyIcon());
}

Routine PetAnimator::RotateToyIcon() {
  co_await Seconds(waitForSecondsToSwitchToyIcon);
  co_await Until([this] { return !toyIconRotationPaused; });
  // This comes last, because HideToyIcon stops this very routine.
  HideToyIcon();
}

void PetAnimator::RemoveToyIcon() {
  if (!currentToyIcon) return;
  currentToyIcon->SetActive(false);
  currentToyIcon->Destroy();
  currentToyIcon = nullptr;
}

void PetAnimator::HideToyIcon() {
  if (!currentToyIcon) return;
  toyIconRotation.Stop();
  if (Owner().ActiveInScene() && toyIcon) {
    // The copy stays visible while the icon hides, and ToyIconHiddenHandler removes it. A pet that
    // is not active in the scene drops it at once.
    toyIcon->Hide();
  } else {
    RemoveToyIcon();
  }
}

void PetAnimator::ToyIconHiddenHandler(Foundation::IVisualComponent&) {
  // Must come before the check, which shows nothing while there is still a current icon.
  RemoveToyIcon();
  CheckAnimationStateAndUpdateToyIcon();
}

void PetAnimator::ToyIconButtonClickHandler(Foundation::IAnalyticButton&) {
  // A second click while the icon is already hiding is ignored.
  if (!toyIcon || toyIcon->VisualState() != Foundation::ComponentState::Shown) return;
  // Copied first, since hiding can bring up the next toy and change the id.
  const std::string toyId = currentInstancedToyIconId;
  HideToyIcon();
  toyIconButton->Disable();
  if (!toyId.empty()) ToyIconClickedEvent(toyId);
}

void PetAnimator::DisableToyIconButton(bool disable) {
  toyIconRotationPaused = disable;
  if (!toyIconButton) return;
  if (disable) {
    toyIconButton->Disable();
  } else {
    toyIconButton->Enable();
  }
}

void PetAnimator::ForceSynchronizeToyIcon() {
  useStaticLastShownToyIconId = true;
  toyIconRotationPaused = false;
  if (Shared().LastShownToyIconId == currentInstancedToyIconId) return;
  if (currentToyIcon) {
    // The shared toy follows through the hidden handler, as the flag set above is still standing.
    HideToyIcon();
  } else {
    CheckAnimationStateAndUpdateToyIcon();
  }
}

// The pointer leads into the skin of the skeleton and is good only as long as that list is not
// changed.
const Skeleton::Attachment* PetAnimator::FindCosmetic(const std::string& id) const {
  if (!skeleton || !hasStarted || id.find("Cosmetic") == id.npos) return nullptr;
  const auto& skin = skeleton->skin;
  const auto found = std::find_if(skin.begin(), skin.end(), [&](const auto& entry) { return entry.name == id; });
  return found == skin.end() ? nullptr : &*found;
}

std::string PetAnimator::ApplyCosmeticById(const std::string& cosmeticId) {
  const std::string id = ItemIdWithoutKind(cosmeticId);
  currentCosmetics.insert(id);
  std::string displaced;
  if (const Skeleton::Attachment* entry = FindCosmetic(id)) {
    const Ref<Sprite> before = SetAttachment(*entry);
    for (const Skeleton::Attachment& each : skeleton->skin) {
      // SetAttachment hands back the sprite that was in the slot. The skin entry with the same
      // sprite and slot, but another name, is what had to give way.
      if (before && each.sprite == before && each.slot == entry->slot && each.name != id) displaced = each.name;
    }
    currentCosmetics.erase(displaced);
  }
  ResolveConflicts();
  return displaced;
}

void PetAnimator::RemoveCosmeticById(const std::string& id) {
  currentCosmetics.erase(id);
  if (const Skeleton::Attachment* entry = FindCosmetic(id)) RemoveAttachment(*entry);
  ResolveConflicts();
}

void PetAnimator::ResolveConflicts() {
  if (attachmentConflictResolver && skeleton) attachmentConflictResolver->Resolve(*skeleton, currentCosmetics);
}

}  // namespace Vorq::Casino
