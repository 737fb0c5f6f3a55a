#pragma once

#include "PetAnimator.h"
#include "casino/model/features/IPetModel.h"

namespace Vorq::Casino {

// A place where a pet stands. The pet comes as soon as its pictures are there. Until then, and for a pet that nobody
// knows, something else is shown in its place.
class PetStand final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(placeholder)); }

  // That of a view. Only content can say what stands there without a pet.
  static PetStand& At(SceneObject& place) { return place.Ensure<PetStand>(); }

  // Nothing changes when it stands there already.
  void Show(const PetData& pet);
  void Clear();
  Ref<PetAnimator> Pet() const { return pet; }

  Event<PetAnimator&> PetArrivedEvent;

 private:
  void PictureShownHandler(SceneObject& picture);

  Ref<SceneObject> placeholder;
  Ref<PetAnimator> pet;
};

// Puts on the pet what its player has chosen, and takes off the rest.
void PutOnCosmetics(PetAnimator& pet, const PetData& data);
// The same, and gives it what he owns to play with. The new item it takes up first.
void Dress(PetAnimator& pet, const PetData& data, const std::string& newItemId = {});

}  // namespace Vorq::Casino
