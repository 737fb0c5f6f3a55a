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
  if (!petId.empty()) AddSecondaryAssetBundle(Network::CasinoAssetBundles::GetPetBundleId(petId, true));
}

}  // namespace Vorq::Casino
