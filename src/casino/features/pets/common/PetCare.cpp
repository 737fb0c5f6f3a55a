/*
 * Decides what a pet can be given and sends the matching request. PetTap only chooses an action
 * and an item, and sends nothing; AskOfPet checks whether the pet can take an action and sends it.
 * WhistleForPet does both for waking the current pet.
 */
#include "PetCare.h"

#include "casino/features/pets/animator/PetAnimator.h"
#include "casino/model/ICasinoModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetActionPerformTrickRequest.h"
#include "network/requests/pets/PetActionUseToyRequest.h"
#include "network/requests/pets/PetRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;
using enum PetActionType;

static IPetModel& Pets() { return *ICasinoModel::Instance()->PetModel(); }

bool AskOfPet(const PetData& pet, PetActionType action, const std::string& itemId) {
  // Only food is held back when the pet is full. Love goes out to an awake pet even when it needs
  // none.
  const bool isFull = action == Feed && !Pets().CheckIfResourceCanBeReplenished(pet.FoodData);
  if (!pet.Awake || isFull) return false;
  if (action == Feed) INetworkManager::Send(Integration::PetActionFeedRequest(pet.Id));
  if (action == Love) INetworkManager::Send(Integration::PetActionLoveRequest(pet.Id));
  if (action == PerformTrick) INetworkManager::Send(Integration::PetActionPerformTrickRequest(pet.Id, itemId));
  if (action == UseToy) INetworkManager::Send(Integration::PetActionUseToyRequest(pet.Id, itemId));
  return true;
}

bool WhistleForPet() {
  const auto restsUntil = Pets().WhistleAvailableTime();
  // An awake pet, or no known time, counts as success although nothing is sent.
  if (Pets().CurrentPetData().Awake || !restsUntil) return true;
  // At server time 100, a rest until 101 gives false, and one until 100 lets the request go.
  if (*restsUntil > ICasinoModel::Instance()->ServerTime()) return false;
  INetworkManager::Send(Integration::PetActionWhistleRequest());
  return true;
}

PetTap::PetTap(const PetData& pet) {
  const bool needsLove = Pets().CheckIfResourceCanBeReplenished(pet.LoveData);
  const bool needsFood = Pets().CheckIfResourceCanBeReplenished(pet.FoodData) && pet.FoodData.AvailableCount > 0;
  // Feeding is settled before the queue is asked, so a queued toy or trick is not used up by a tap
  // that feeds.
  if (!needsLove && needsFood) {
    Action = Feed;
  } else if (const auto item = Pets().GetQueuedPetToyOrTrickPresentationId()) {  // which is handed out once
    ItemId = item->Id;
    // When love is needed, the queued item takes the place of plain Love.
    if (needsLove) Action = item->ItemType == PetItemType::Toy ? UseToy : PerformTrick;
  } else if (needsLove) {
    Action = Love;
  }
}

std::string GreetingFor(const ProductDeliverableData& goods) {
  using enum ProductDeliverableType;
  if (goods.Type == PetFood) return "AskForFood";
  if (goods.Type == PetPowerUp) return "AskForPowerUp";
  if (goods.Type == PetSuperWhistle || goods.Type == PetWhistle) return "WakeUp";
  return goods.Type == PetToy || goods.Type == PetTrick ? PetAnimator::ItemIdWithoutKind(goods.Id) : "";
}

}  // namespace Vorq::Casino
