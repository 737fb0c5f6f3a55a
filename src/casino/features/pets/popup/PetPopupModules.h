#pragma once

#include "casino/features/pets/common/PetMeters.h"
#include "casino/icons/BundledPicture.h"
#include "foundation/texts/PlaceholderText.h"

// Two things around the pet in its home.
namespace Vorq::Casino {

// Which pet the player has with him, whichever he is looking at, and the way to change it.
class PetPopupActivePetModule final : public Component {
 public:
  void Describe(Fields& fields) override;

  void UpdatePetData(const std::vector<PetData>& petList);
  void ShowPetSwitchedTooltip();
  // From which level on there is another pet.
  void ShowNextPetLockedTooltip();
  void EnableInteraction() { isEnabled = true; }
  void DisableInteraction() { isEnabled = false; }

  Event<> SwitchPetEvent;

 protected:
  void OnCreated() override;

 private:
  Ref<SceneObject> petIconContainer, tooltipCurrentPetIconContainer;
  Ref<Foundation::AnalyticButton> switchPetButton;
  Ref<PetProgressBar> petLevelBar;
  Ref<Foundation::AnimatedComponent> switchPetTooltip, nextPetLockedTooltip;
  Ref<PlaceholderText> switchPetTooltipText, lockedTooltipText;
  Ref<SceneObject> lockedTooltipPetsAvailableState, lockedTooltipAllPetsUnlockedState;

  std::string activePetId;
  bool isEnabled = true;
};

// A perk of the pet. A tap switches it on or off, and tells for how long the player still has it.
class PetPopupPerkModule final : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  void SetData(const Casino::PetItemData& perk);
  const Casino::PetItemData& PetItemData() const { return perk; }

  // "1 day", "3 hours", "40 minutes", "4:05"
  static std::string TextOf(std::int64_t milliseconds);

 protected:
  void Update() override;
  void OnInputClick() override;

 private:
  Ref<SceneObject> activatedTooltipState, activatedPermanentTooltipState, deactivatedTooltipState, highlight;
  Ref<Foundation::TextFieldWrapper> expiryTimeField;
  Ref<Foundation::AnimatedComponent> tooltip;
  Casino::PetItemData perk;
};

}  // namespace Vorq::Casino
