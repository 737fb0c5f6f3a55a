/*
 * Gives the pet popup events their place in the queue and their assets, and reads the number of
 * awarded power-ups from two server commands. The allocation event builds on the sale event and
 * shares its PowerUpsAwarded.
 */
#include "PetEvents.h"

#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

TriggerPetPopupEvent::TriggerPetPopupEvent(const std::string& petId, bool showUnlockAnimation, bool placeAtFrontOfQueue)
    : ClientEvent(placeAtFrontOfQueue ? EventPriority::StartOfQueue() : EventPriority::EndOfQueue()),
      PetId(petId),
      PlayUnlockAnimation(showUnlockAnimation) {
  assetData = Integration::AssetData::FromId("casino_pet/Popup_Pet");
}

TriggerPetProgressPopupEvent::TriggerPetProgressPopupEvent(const std::string& petId) : PetId(petId) {
  assetData = Integration::AssetData::FromId("casino_pet/Popup_Pet_Progress");
  // A pet's own bundle can only be named with an id. Without one, just the popup's asset is set.
  if (!petId.empty()) AddSecondaryAssetBundle(Network::CasinoAssetBundles::GetPetBundleId(petId, true));
}

static const ServerEvent<TriggerPetPowerUpSelectAwardPopupEvent> petSale(ServerCommands::TriggerPetSaleAwardPopup);
static const ServerEvent<TriggerPetPowerUpSelectAllocatePopupEvent> petGoods(
    ServerCommands::TriggerPetResourceAllocationPopup);

void TriggerPetPowerUpSelectAwardPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["powerUpAdded"], PowerUpsAwarded);
}

void TriggerPetPowerUpSelectAllocatePopupEvent::ParseData(const INetworkData& data) {
  TriggerPetPowerUpSelectAwardPopupEvent::ParseData(data);
  // Read after the base class has read "powerUpAdded" into the same field, so this key has the
  // last word. A count of -3 ends up as 0.
  TakeValue(data["powerUp"], PowerUpsAwarded);
  PowerUpsAwarded = std::max(PowerUpsAwarded, 0);  // fewer than none could never be shared out
}

}  // namespace Vorq::Casino
