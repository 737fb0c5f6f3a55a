/*
 * Brings a pet onto its place by asking BundledPicture on the same object for its picture, and
 * learns in PictureShownHandler when that has come. Until then pet is null and the placeholder
 * stays in view. Show begins with Clear, so a new pet always starts from the empty state. The free
 * functions need no stand, only a PetAnimator.
 */
#include "PetStand.h"

#include "casino/icons/BundledPicture.h"

namespace Vorq::Casino {

static const Registered<PetStand> registeredPetStand;

void PetStand::Show(const PetData& petData) {
  // Only a pet that has arrived counts. While its picture is awaited pet is null, and a second
  // call with the same Id asks again.
  if (pet && pet->PetId() == petData.Id) return;
  Clear();
  Owner().Ensure<BundledPicture>().PictureShownEvent.AddUnique(this, &PetStand::PictureShownHandler);
  BundledPicture::Show(Owner(), petData.AssetList.PetAnimator);
}

void PetStand::Clear() {
  pet = nullptr;
  if (placeholder) placeholder->SetActive(true);
  BundledPicture::Show(Owner(), Ref<SceneObject>());
}

void PetStand::PictureShownHandler(SceneObject& picture) {
  pet = picture.Get<PetAnimator>();
  if (!pet) return;
  if (placeholder) placeholder->SetActive(false);
  PetArrivedEvent(*pet);
}

static std::vector<std::string> OwnedItems(const std::vector<PetItemData>& items) {
  std::vector<std::string> owned;
  for (const PetItemData& item : items) {
    if (item.Unlocked) owned.push_back(item.Id);
  }
  return owned;
}

// First off with the old things: the new ones may need their places.
void PutOnCosmetics(PetAnimator& pet, const PetData& data) {
  for (const bool puts : {false, true}) {
    for (const PetItemData& item : data.CosmeticItemsData) {
      // An item that is enabled but still locked counts as not chosen and is taken off.
      const bool isChosen = item.Unlocked && item.Enabled;
      if (puts && isChosen) pet.ApplyCosmeticById(item.Id);
      if (!puts && !isChosen) pet.RemoveCosmeticById(item.Id);
    }
  }
}

void Dress(PetAnimator& pet, const PetData& data, const std::string& newItemId) {
  PutOnCosmetics(pet, data);
  const auto newOne = [&](const std::vector<std::string>& items) {
    // An owned new trick is named to the tricks, while the toys get an empty string. A locked one
    // reaches neither.
    return std::ranges::find(items, newItemId) == items.end() ? std::string() : newItemId;
  };
  const std::vector<std::string> toys = OwnedItems(data.ToyItemsData), tricks = OwnedItems(data.TrickItemsData);
  pet.AddUnlockedToyAnimationsToShuffles(newOne(toys), toys);
  pet.AddUnlockedTrickAnimationsToShuffles(newOne(tricks), tricks);
}

}  // namespace Vorq::Casino
