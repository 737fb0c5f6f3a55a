/*
 * Answers questions about the player's pets from the account data, and passes his settings and
 * tutorial progress on to the server. Lookups come in two kinds: the public ones return copies,
 * while Find and CurrentPowerUp give pointers into account.pets for changes in place. The product
 * methods fill the patterns of the shop with the ids of a pet, an item or a power-up.
 */
#include "PetModel.h"

#include "casino/model/features/ICasinoStoreModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/game/CasinoPowerHitRequest.h"
#include "network/requests/pets/PetSaveSettingsRequest.h"

namespace Vorq::Casino {

static const ModelFor<IPetModel, PetModel> petModel;

// The pets

PetData* PetModel::Find(const std::string& petId) {
  const auto found = std::ranges::find(account.pets, petId, &PetData::Id);
  // The pointer leads into the vector and must not be kept across a change to account.pets that
  // may move its elements. It is null for an unknown id.
  return found == account.pets.end() ? nullptr : &*found;
}

PetData PetModel::GetPetDataById(const std::string& petId) const {
  const auto found = std::ranges::find(account.pets, petId, &PetData::Id);
  // An unknown id gives a default PetData. NewPetData recognises that by its empty Id and falls
  // back to the current pet.
  return found == account.pets.end() ? PetData() : *found;
}

PetData PetModel::CurrentPetData() const { return GetPetDataById(account.currentPetId); }

PetData PetModel::NewPetData() const {
  const PetData named = GetPetDataById(account.newPetId);
  return named.Id.empty() ? CurrentPetData() : named;
}

PetPowerUpData* PetModel::CurrentPowerUp() {
  PetData* const pet = Current();
  return pet && pet->CurrentPowerUp ? &*pet->CurrentPowerUp : nullptr;
}

void PetModel::MarkPetUnlockPresentationAsComplete() {
  // Cleared before the event, so that a listener who asks PetUnlockPresentationQueued already gets
  // false.
  account.petUnlockPresentationQueued = false;
  UnlockedPetPresentationCompleteEvent();
}

// What was bought for another pet waits for that one.
std::optional<PetItemData> PetModel::GetQueuedPetToyOrTrickPresentationId() {
  const PetData pet = CurrentPetData();
  const auto isIt = [&](const PetItemData& item) {
    return item.Unlocked && item.Id == account.queuedPetToyOrTrickItem->Id;
  };
  // The check of the optional comes first because isIt dereferences it. An item that is not
  // unlocked yet does not match and stays queued.
  const bool isOwn = account.queuedPetToyOrTrickItem &&
                     (std::ranges::any_of(pet.ToyItemsData, isIt) || std::ranges::any_of(pet.TrickItemsData, isIt));
  // Handing it out empties the queue, so a second call returns nothing and the presentation is not
  // repeated.
  return isOwn ? std::exchange(account.queuedPetToyOrTrickItem, std::nullopt) : std::nullopt;
}

void PetModel::ClearExpiredPerkFromCurrentPet(const std::string& perkId) {
  if (PetData* const pet = Current()) std::erase(pet->ExpiredPerks, perkId);
}

// What the player has chosen and seen

void PetModel::UpdateSettingsData(const PetSettingsData& updated) {
  account.settings = updated;
  Integration::INetworkManager::Send(Integration::PetSaveSettingsRequest(account.settings));
}

void PetModel::UpdateTutorialStateData(const PetTutorialStateData& tutorial, bool writeToServer) {
  account.tutorialState = tutorial;
  if (writeToServer)
    Integration::INetworkManager::Send(Integration::CasinoPowerHitPetTutorialRequest(account.tutorialState));
}

// Supplies

// In single precision, as the server does it. What does not grow less divides by nothing, and then takes more.
bool PetModel::CheckIfResourceCanBeReplenished(const PetResourceData& resource) const {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  // The share of the time that has passed. Starting at 1 with a threshold of 0.5, 0.6 of the time
  // leaves 0.4 and allows more; 0.4 of it leaves 0.6 and does not.
  const float elapsed = static_cast<float>(now - resource.LastUpdatedTime) /
                        static_cast<float>(resource.ExpirationTime - resource.LastUpdatedTime);
  return resource.ReplenishThreshold >= resource.StartingPercentage - resource.StartingPercentage * elapsed;
}

std::int64_t PetModel::ConvertPetPowerUpCountToTime(std::int64_t count) const { return count * timePerPowerUp; }

// Products

static Ref<ICasinoStoreModel> Store() { return ICasinoModel::Instance()->CasinoStoreModel(); }

std::optional<ProductData> PetModel::GetPetItemPurchaseProductData(const std::string& petId,
                                                                   const PetItemData& item) const {
  const auto pattern = itemPatterns.find(item.ProductKey);
  if (pattern == itemPatterns.end()) return std::nullopt;
  // Filled in two steps: the inner call puts in the pet, the outer one the item. An item whose
  // product key has no pattern has no product.
  return Store()->GetTemplatedProductData(Store()->GetTemplatedPetProductData(pattern->second, petId), item.Id);
}

ProductData PetModel::GetPowerUpPurchaseProductData(const ProductData& pattern, PetPowerUpType powerUp) const {
  return Store()->GetTemplatedPetProductData(pattern, powerUp);
}

// The shop sells the experience of all pets as one thing. So its own id stays.
ProductData PetModel::GetPetExperiencePurchaseProductData(const ProductData& pattern, const std::string& petId) const {
  ProductData product = pattern;
  // From the filled pattern only ProductId is taken; every other field stays as it was in the
  // pattern.
  product.ProductId = Store()->GetTemplatedPetProductData(pattern, petId).ProductId;
  return product;
}

}  // namespace Vorq::Casino
