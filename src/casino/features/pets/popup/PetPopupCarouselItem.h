#pragma once

#include "PetPopupModules.h"
#include "casino/features/pets/animator/PetStand.h"
#include "casino/icons/LockIcon.h"

namespace Vorq::Casino {

// One pet in the row of all pets: the living pet with its perks, or the basket of one that is still to come.
class PetPopupCarouselItem final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetData(const PetData& pet);
  const Casino::PetData& PetData() const { return petData; }
  // Empty for a pet that the player has not got, or whose pictures are on their way.
  Ref<PetAnimator> Pet() const;

  // "Pet_ShowLeftRight", "Pet_HideRightLeft" …, or "UnlockSequence", in which a new pet comes out of its basket.
  void PlayTransitionAnimation(const std::string& animationId);
  bool UnlockAnimationPlaying() const { return unlockAnimationPlaying; }
  // 0 from afar, 1 closer, for a menu beside it, 2 closest.
  void AdjustZoomLevel(int zoomLevel);
  // With what it wears, and what it can play with. The new item it takes up first.
  void Dress(const std::string& newItemId = {});
  // Perks that have run out go, or stay as a reminder until the player has seen it.
  void UpdatePerkModules(bool persistExpiredPerks);

  void ShowNameplate();
  void HideNameplate();
  bool NameplateShowing() const { return nameplate && nameplate->ShownOrShowing(); }

  Event<> LockedIconClickedEvent;
  Event<> NameplateHiddenEvent;
  Event<const std::string& /*perk*/, bool /*on*/> PerkAppliedEvent;
  Event<const std::string& /*toy*/> PlayToyAnimationEvent;
  Event<> UnlockAnimationCompleteEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  // Steps of the clip "UnlockSequence".
  void UnlockedAnimationCrateTransition();
  void UnlockedAnimationComplete();

  void PetArrivedHandler(PetAnimator& pet);
  Ref<PetPopupPerkModule> FindPerkModule(const std::string& perkId) const;
  Ref<PetPopupPerkModule> CreatePerkModule(const PetItemData& perk, SceneObject& place);
  void PerkClickHandler(Foundation::IAnalyticButton& button);

  Ref<LockIcon> lockedIcon;
  Ref<Foundation::AnalyticButton> lockedIconButton;
  Ref<SceneObject> lockedIconComingSoon;
  Ref<Foundation::ReversableAnimatedComponent> nameplate;
  Ref<Foundation::TextFieldWrapper> nameplateDescriptionField, nameplateNameField;
  std::vector<Ref<SceneObject>> perkContainers;
  Ref<SceneObject> petAnimatorContainer;
  Ref<Animator> transitionAnimator, zoomAnimator;

  Casino::PetData petData;
  bool unlockAnimationPlaying = false;
  std::string queuedTransitionAnimation;
  std::vector<Ref<PetPopupPerkModule>> currentPerkModules;
  int currentZoomLevel = 0;
};

}  // namespace Vorq::Casino
