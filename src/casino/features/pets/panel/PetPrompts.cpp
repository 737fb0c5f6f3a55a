/*
 * Works out what the pet may say from its data, the tutorial state and the server time. It only
 * reads, so whoever presents a prompt must also mark it as said, or it stays due.
 */
#include "PetPrompts.h"

#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

// An empty list gives false.
bool OwnsAny(const std::vector<PetItemData>& items) { return std::ranges::any_of(items, &PetItemData::Unlocked); }

std::vector<PetPrompt> DuePetPrompts(const IPetModel& pets) {
  using enum PetPrompt;
  static constexpr int daysBetweenOffers = 5;
  const PetData pet = pets.CurrentPetData();
  const PetTutorialStateData said = pets.TutorialState();
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  std::vector<PetPrompt> due;
  // The order of these calls is the order of the result.
  const auto add = [&](PetPrompt prompt, bool isSaid, bool isDue) {
    if (!isSaid && isDue) due.push_back(prompt);
  };
  if (pet.Id.empty()) return due;
  if (pet.Awake) {
    add(LoveTooltip, said.SessionLoveTooltipShown, now >= pet.LoveData.ReminderTimeTooltip);
    add(FoodTooltip, said.SessionFoodTooltipShown, now >= pet.FoodData.ReminderTimeTooltip);
    add(AskForLove, said.SessionAskForLoveAnimationShown, now >= pet.LoveData.ReminderTimeAnimation);
    add(AskForFood, said.SessionAskForFoodAnimationShown, now >= pet.FoodData.ReminderTimeAnimation);
    add(UsePowerUp, said.SessionUsePowerUpTooltipShown,
        !pet.CurrentPowerUp &&
            std::ranges::any_of(pet.PowerUpsData, [](const auto& each) { return each.AvailableCount > 0; }));
  } else {
    // A sleeping pet asks for no food or love; besides waking it, only the purchase offer can be
    // due.
    add(WakePet, said.SessionWakePetTooltipShown, true);
  }
  const int days = said.DailySessionsSinceFeatureUnlock;
  // Offers come at 5, 10, 15 sessions and so on; 7 leaves a remainder of 2 and gives none. The
  // lower bound keeps out 0, which divides evenly too. Owning at least one toy and one trick ends
  // the offers.
  add(Purchase, said.SessionPurchaseTooltipShown,
      days >= daysBetweenOffers && days % daysBetweenOffers == 0 &&
          !(OwnsAny(pet.ToyItemsData) && OwnsAny(pet.TrickItemsData)));
  return due;
}

}  // namespace Vorq::Casino
