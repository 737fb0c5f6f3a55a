/*
 * Fills the popup that shows what a player was given for a pet: first the amount from before the
 * award, then, when the animation asks for it, the amount he has now. PetAwardPresenter chooses
 * the pet and a Set method by the type of the goods; for experience and food these show the
 * reduced amount and leave the final one as a closure in settle, which TabulateBalance runs.
 * Power-ups go through a queue: SetPetPowerUps fills it and shows the first, and TriggerHiding or
 * CheckForAndProcessPowerUps brings on the next until none is left and the popup can hide.
 */
#include "PetAwards.h"

#include <fmt/format.h>

#include "PetModel.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<PetAwardSequencePopup> registeredPetAwardSequencePopup;

void PetAwardSequencePopup::Describe(Fields& fields) {
  AwardSequencePopup::Describe(fields);
  fields(NAMED(petExperienceMeter, petExperienceText, petPerkTimeText, petItemThumbnail));
  fields(NAMED(petResourceThumbnail, petResourceMeter));
  fields(NAMED(petPowerUpThumbnail, petPowerUpThumbnails));
  // No code in this class calls these two methods. They are reached through the names given here,
  // so a new name must also be changed wherever it is used to call them.
  fields("TabulateBalance", &PetAwardSequencePopup::TabulateBalance);
  fields("CheckForAndProcessPowerUps", &PetAwardSequencePopup::CheckForAndProcessPowerUps);
}

void PetAwardSequencePopup::TabulateBalance() {
  // SetPetItem leaves settle empty, and so do the meters when they are missing. Calling an empty
  // std::function throws, hence the check.
  if (settle) settle();
}

void PetAwardSequencePopup::SetPetItem(const ProductDeliverableData& goods) {
  using enum ProductDeliverableType;
  // "Maple|ToyBall" gives the pet "Maple" and the item "ToyBall". Without a bar, end is npos:
  // substr then takes the whole id as the pet's, and the item id stays empty.
  const size_t end = goods.Id.find('|');
  const PetData pet = ICasinoModel::Instance()->PetModel()->GetPetDataById(goods.Id.substr(0, end));
  const std::string itemId = end == std::string::npos ? "" : goods.Id.substr(end + 1);
  const auto& items = goods.Type == PetCosmetic ? pet.CosmeticItemsData
                      : goods.Type == PetPerk   ? pet.PerkItemsData
                      : goods.Type == PetToy    ? pet.ToyItemsData
                                                : pet.TrickItemsData;
  const auto item = std::ranges::find(items, itemId, &PetItemData::Id);
  // An item that the pet does not have is shown as empty data, since the end iterator must not be
  // dereferenced.
  if (petItemThumbnail) petItemThumbnail->SetData(item == items.end() ? PetItemData() : *item);
  // Milliseconds in a day, as a float so that parts of a day are kept: a value of 129600000 reads
  // "1.5 days".
  static constexpr float day = 24 * 60 * 60 * 1000;
  if (petPerkTimeText) petPerkTimeText->SetText(fmt::format("{} days", static_cast<float>(goods.Value) / day));
}

void PetAwardSequencePopup::SetPetExperience(const PetData& pet, std::int64_t purchased) {
  if (petExperienceText) petExperienceText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(purchased));
  if (!petExperienceMeter) return;
  // The pet's data already includes the award. With 500 now and 200 purchased, the meter starts at
  // 300 and settle takes it to 500.
  petExperienceMeter->SetData(pet.CurrentPowerUpExperience - purchased);
  // The pet is captured by value because settle runs after this call, when the caller's object may
  // be gone.
  settle = [this, pet] { petExperienceMeter->SetData(pet); };
}

void PetAwardSequencePopup::SetPetFood(const PetResourceData& food, std::int64_t purchased) {
  if (petResourceThumbnail) petResourceThumbnail->SetResourceCount(purchased);
  if (!petResourceMeter) return;
  petResourceMeter->SetData(food);
  petResourceMeter->UpdateResourceCount(food.AvailableCount - static_cast<int>(purchased));
  settle = [this, food] { petResourceMeter->UpdateResourceCount(food.AvailableCount); };
}

// Power-ups

void PetAwardSequencePopup::SetPetPowerUps(const PetData& pet, const std::vector<ProductDeliverableData>& goods) {
  // Kept as a member because later power-ups are looked up in it long after this call has
  // returned.
  petData = pet;
  // Reversed, so that pop_back takes them in the order of the award: A, B, C is stored as C, B, A,
  // and A comes first.
  queuedPowerUps.assign(goods.rbegin(), goods.rend());
  const size_t count = std::min(pet.PowerUpsData.size(), petPowerUpThumbnails.size());
  for (size_t i = 0; i < count; ++i) {
    const PetPowerUpData& powerUp = pet.PowerUpsData[i];
    petPowerUpThumbnails[i]->SetData(powerUp);
    for (const ProductDeliverableData& each : goods) {  // what comes later is not there yet
      if (PetPowerUpTypes::ConvertTypeStringToEnum(each.Id) != powerUp.PowerUpType) continue;
      petPowerUpThumbnails[i]->SetPowerUpCount(powerUp.AvailableCount - static_cast<int>(each.Value));
    }
  }
  ShowNextPowerUp();
  // Must follow ShowNextPowerUp, which sets the plain name. A lone "PowerUp3" becomes
  // "ItemCelebration_PowerUp3"; an empty name stays empty, so that PlayPowerUp still does nothing.
  if (goods.size() == 1 && !powerUpAnimation.empty()) powerUpAnimation = "ItemCelebration_" + powerUpAnimation;
}

bool PetAwardSequencePopup::ShowNextPowerUp() {
  while (!queuedPowerUps.empty()) {
    // A copy, because pop_back destroys the element in the queue.
    const ProductDeliverableData goods = queuedPowerUps.back();
    queuedPowerUps.pop_back();
    const auto powerUp = std::ranges::find(petData.PowerUpsData, PetPowerUpTypes::ConvertTypeStringToEnum(goods.Id),
                                           &PetPowerUpData::PowerUpType);
    // Goods that match no power-up of this pet are dropped, and the loop tries the next one. False
    // therefore means that nothing was left to show.
    if (powerUp == petData.PowerUpsData.end()) continue;
    const auto purchased = static_cast<int>(goods.Value);
    if (petPowerUpThumbnail) {
      petPowerUpThumbnail->SetData(*powerUp);
      petPowerUpThumbnail->SetPowerUpCount(purchased);
    }
    // The position in the pet's list picks both the animation and the thumbnail: the third
    // power-up has place 2 and plays "PowerUp3".
    const auto place = static_cast<size_t>(powerUp - petData.PowerUpsData.begin());
    powerUpAnimation = "PowerUp" + std::to_string(place + 1);
    // The popup may have fewer thumbnails than the pet has power-ups. Such a power-up is still
    // presented, only without a count in the row.
    if (place >= petPowerUpThumbnails.size()) return true;
    const auto target = petPowerUpThumbnails[place];
    const int owned = powerUp->AvailableCount;
    target->SetPowerUpCount(owned - purchased);
    target->PlayHighlightAnimation();
    // Holds its own thumbnail and count, so it does not depend on what is looked up for a later
    // power-up.
    settle = [target, owned] { target->SetPowerUpCount(owned); };
    return true;
  }
  return false;
}

bool PetAwardSequencePopup::PresentNextPowerUp() {
  // Has to come before ShowNextPowerUp, which starts the highlight of the next thumbnail.
  for (const auto& each : petPowerUpThumbnails) each->StopHighlightAnimation();
  const bool isThere = ShowNextPowerUp();
  if (isThere && componentAnimator) {
    componentAnimator->speed = 1;  // a tap hurries only the one that it was for
    PlayAnimation(Animation::Show);
  }
  return isThere;
}

void PetAwardSequencePopup::TriggerHiding() {
  if (!PresentNextPowerUp()) AwardSequencePopup::TriggerHiding();
}

// In haste a clip may ask for the next one and end in the same frame. That one has only just begun.
void PetAwardSequencePopup::AnimationComplete() {
  const bool hasJustBegun = componentAnimator && componentAnimator->CurrentState().normalizedTime <= 0;
  if (!hasJustBegun) AwardSequencePopup::AnimationComplete();
}

// For clips that present one power-up each, and leave it to another one to take the popup away.
void PetAwardSequencePopup::CheckForAndProcessPowerUps() {
  if (PresentNextPowerUp()) return;
  Hide();
  // Without a state for hiding there is no such clip to report the end, so the popup is declared
  // hidden here.
  if (componentAnimator && !componentAnimator->HasState(hideAnimation)) ComponentHidden();
}

// Each power-up may have an animation of its own.
void PetAwardSequencePopup::PlayPowerUp() {
  const bool hasOwn = componentAnimator && !powerUpAnimation.empty() && componentAnimator->HasState(powerUpAnimation);
  if (hasOwn) componentAnimator->Play(powerUpAnimation);
}

void PetAwardSequencePopup::PlayAnimation(Animation animation) {
  // The general animation goes first, so that the power-up's own state is the last one asked for.
  AwardSequencePopup::PlayAnimation(animation);
  if (animation == Animation::Show) PlayPowerUp();
}

void PetAwardSequencePopup::OnEnabled() {
  AwardSequencePopup::OnEnabled();
  if (ShownOrShowing()) PlayPowerUp();
}

// The news of the pets may come after the award, or tell of the next one already.
static PetData AsOf(const TriggerAwardSequencePresentationEvent& award, PetData pet) {
  const INetworkData supplies = award.OtherHoldings["petSupplies"];
  // Without supplies in the award, or without this pet among them, the model's numbers are used as
  // they are.
  if (!supplies) return pet;
  const auto told = PetModel::SetPetData(award.OtherHoldings["petState"], supplies);
  const auto found = told.find(pet.Id);
  if (found == told.end()) return pet;
  const PetData& now = found->second;
  // Only the amounts that the popup counts up are replaced. Names, items and the rest stay as the
  // model has them.
  pet.CurrentPowerUpExperience = now.CurrentPowerUpExperience;
  pet.FoodData.AvailableCount = now.FoodData.AvailableCount;
  for (PetPowerUpData& powerUp : pet.PowerUpsData) {
    if (const auto* const same = now.FindPowerUp(powerUp.PowerUpType)) powerUp.AvailableCount = same->AvailableCount;
  }
  return pet;
}

class PetAwardPresenter final : public AwardPresenter {
 public:
  void Present(AwardSequencePopup& popup, const ProductDeliverableData& goods,
               const TriggerAwardSequencePresentationEvent& award) override {
    using enum ProductDeliverableType;
    const auto view = dynamic_cast<PetAwardSequencePopup*>(&popup);
    if (!view) return;
    const auto pets = ICasinoModel::Instance()->PetModel();
    // It may be for one that stays at home. Everything else is for all of them.
    if (goods.Type == PetExperience) {
      return view->SetPetExperience(AsOf(award, pets->GetPetDataById(goods.Id)), goods.Value);
    }
    const PetData pet = AsOf(award, pets->CurrentPetData());
    if (goods.Type == PetFood) return view->SetPetFood(pet.FoodData, goods.Value);
    // Power-ups take all deliverables of the award, since the popup queues them itself. The other
    // types are given only their own goods.
    if (goods.Type == PetPowerUp) return view->SetPetPowerUps(pet, award.Deliverables);
    view->SetPetItem(goods);
  }
};
static const AwardPresenterFor<PetAwardPresenter> presenter(
    {ProductDeliverableType::PetCosmetic, ProductDeliverableType::PetExperience, ProductDeliverableType::PetFood,
     ProductDeliverableType::PetPerk, ProductDeliverableType::PetPowerUp, ProductDeliverableType::PetToy,
     ProductDeliverableType::PetTrick});

}  // namespace Vorq::Casino
