#include "ClientEvents.h"

#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

using Network::CasinoAssetBundles;

LaunchGameEvent::LaunchGameEvent(const std::string& gameId) : GameId(gameId) {
  if (CasinoAssetBundles::IsClassicRoomGame(gameId)) return;
  assetData = Integration::AssetData{CasinoAssetBundles::GetGameUnlockedBundleId(gameId), "LoadingSlate_" + gameId};
}

// Every section of the store is loaded before it opens, whichever comes first.
TriggerCasinoStorePopupEvent::TriggerCasinoStorePopupEvent(Casino::CasinoStoreSection section,
                                                           std::optional<Casino::CasinoStorePage> page,
                                                           const std::string& petId)
    : CasinoStoreSection(section), CasinoStorePage(page), PetId(petId) {
  assetData = Integration::AssetData::FromId("casino_store_shared/Store_Default");
  for (const char* bundle : {"casino_store_bingo", "casino_store_coins", "casino_store_diamonds", "casino_store_pet"}) {
    AddSecondaryAssetBundle(bundle);
  }
  if (!petId.empty()) AddSecondaryAssetBundle(CasinoAssetBundles::GetPetBundleId(petId, true));
}

}  // namespace Vorq::Casino
