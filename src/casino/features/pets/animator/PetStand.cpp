#include "PetStand.h"

#include "casino/icons/BundledPicture.h"

namespace Vorq::Casino {

static const Registered<PetStand> registeredPetStand;

void PetStand::Show(const PetData& petData) {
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

}  // namespace Vorq::Casino
