#pragma once

#include "casino/features/pets/common/PetThumbnails.h"

namespace Vorq::Casino {

// One of the power-ups in the menu beside their pages: what the player has of it, and how long it still runs.
class PetPowerUpProgressMenuItem final : public PetResourceThumbnail {
 public:
  void Describe(Fields& fields) override;

  using PetResourceThumbnail::SetData;
  void SetData(const Casino::PetPowerUpData& powerUp) override;
  void SetAsCurrentlySelectedPage(bool selected);

 protected:
  void OnEnabled() override;
  void Update() override { ShowTimeLeft(); }

 private:
  void ShowTimeLeft();
  void UpdateRotatingCountAnimationState();

  Ref<SceneObject> frameActive, framePause, frameSelected;
  Ref<Animator> timeAnimator;
  Ref<Foundation::TextFieldWrapper> timeActiveText;
  bool currentlySelectedPage = false;
};

}  // namespace Vorq::Casino
