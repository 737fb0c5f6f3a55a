#pragma once

#include "casino/features/pets/common/PetMeters.h"
#include "casino/features/pets/common/PetThumbnails.h"
#include "casino/features/rewards/AwardSequencePopup.h"

namespace Vorq::Casino {

// What the player was given for his pet. Beside it stands what he had of it, and then has. Time with several power-ups
// is presented one after the other.
class PetAwardSequencePopup final : public AwardSequencePopup {
 public:
  void Describe(Fields& fields) override;

  // The goods name the pet and the thing: "Maple|ToyBall".
  void SetPetItem(const ProductDeliverableData& goods);
  void SetPetExperience(const PetData& pet, std::int64_t purchased);
  void SetPetFood(const PetResourceData& food, std::int64_t purchased);
  void SetPetPowerUps(const PetData& pet, const std::vector<ProductDeliverableData>& goods);

 protected:
  void OnEnabled() override;
  void PlayAnimation(Animation animation) override;
  void AnimationComplete() override;
  void TriggerHiding() override;

 private:
  void TabulateBalance();
  void CheckForAndProcessPowerUps();
  bool PresentNextPowerUp();
  bool ShowNextPowerUp();
  void PlayPowerUp();

  Ref<PetExperienceMeter> petExperienceMeter;
  Ref<Foundation::TextFieldWrapper> petExperienceText, petPerkTimeText;
  Ref<PetItemThumbnail> petItemThumbnail;
  Ref<PetResourceThumbnail> petResourceThumbnail;
  Ref<PetResourceMeter> petResourceMeter;
  Ref<PetPowerUpThumbnail> petPowerUpThumbnail;                // the one that is presented
  std::vector<Ref<PetPowerUpThumbnail>> petPowerUpThumbnails;  // all, in the order of the pet

  PetData petData;
  std::vector<ProductDeliverableData> queuedPowerUps;  // the next one is the last
  std::string powerUpAnimation;                        // of the one that is presented: "PowerUp3"
  std::function<void()> settle;                        // the view of what the player has now
};

}  // namespace Vorq::Casino
