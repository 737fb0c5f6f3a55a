#include "ClientEvents.h"

#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/bundles/CasinoPrefabs.h"

namespace Vorq::Casino {

using Network::CasinoAssetBundles;

LaunchGameEvent::LaunchGameEvent(const std::string& gameId, std::optional<Casino::TournamentType> tournamentType)
    : GameId(gameId), TournamentType(tournamentType) {
  if (CasinoAssetBundles::IsClassicRoomGame(gameId)) return;
  assetData = Integration::AssetData{CasinoAssetBundles::GetGameUnlockedBundleId(gameId),
                                     Network::CasinoPrefabs::GetGameLoadingScreenId(gameId)};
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

static std::int64_t RewardOf(AdType adType) {
  const auto adverts = IIntegratedAdsProxy::Instance();
  return adverts ? adverts->GetAdRewardAmount(adType) : -1;
}

TriggerIntegratedAdsWatchPopupEvent::TriggerIntegratedAdsWatchPopupEvent(Casino::AdType adType,
                                                                         const std::string& gameId, bool expired)
    : ClientEvent(EventPriority::IntegratedAdWatch),
      AdType(adType),
      GameId(gameId),
      UnlockTime(RewardOf(adType)),
      Expired(expired) {
  assetData = Integration::AssetData::FromId("casino_onboarding_integratedrewardsads/Popup_IntegratedRewardsAds_Watch");
}

}  // namespace Vorq::Casino
