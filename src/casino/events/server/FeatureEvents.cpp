#include "FeatureEvents.h"

#include "casino/services/IExternalServicesManager.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerBonusGamePowerUpEvent> bonusGame(ServerCommands::TriggerBonusGamePowerUp);
static const ServerEvent<TriggerPetPowerUpSelectAwardPopupEvent> petSale(ServerCommands::TriggerPetSaleAwardPopup);
static const ServerEvent<TriggerPetPowerUpSelectAllocatePopupEvent> petGoods(
    ServerCommands::TriggerPetResourceAllocationPopup);
static const ServerEvent<TriggerTazzleBingoBallsAddedPopupEvent> bingoBalls(
    ServerCommands::TriggerTazzleBingoBallsAddedPopup);
static const ServerEvent<TriggerCardCollectAlbumExpiredPopupEvent> albumEnds(
    ServerCommands::TriggerCardCollectExpirationPopup);
static const ServerEvent<TriggerCardCollectPendingAlbumRewardPopupEvent> album(
    ServerCommands::CardCollectPendingAlbumReward);
static const ServerEvent<TriggerCardCollectPendingSetRewardPopupEvent> cardSet(
    ServerCommands::CardCollectPendingSetReward);
static const ServerEvent<TriggerDailyChallengesPurchaseStreakPopupEvent> streak(
    ServerCommands::TriggerDailyChallengesPurchaseStreakPopup);
static const ServerEvent<TournamentUnlockedEvent> tournament(ServerCommands::TournamentUnlocked);
static const ServerEvent<TriggerDailyBonusEvent> dailyBonus(ServerCommands::TriggerDailyBonus);
static const ServerEvent<TriggerDailyBonusPowerUpEvent> dailyBonusOffer(ServerCommands::TriggerDailyBonusPurchase);
static const ServerEvent<VIPLevelUpEvent> vipLevel(ServerCommands::VIPLevelUp);
static const ServerEvent<TriggerOnboardingPopupEvent> onboarding(
    ServerCommands::TriggerOnboardingPopup, [](const INetworkData& data) {
      const auto services = IExternalServicesManager::Instance();
      const bool isAllowed = services && services->PushNotificationsAllowed();
      return !isAllowed || TextOf(data["type"]) != "PushNotificationsIncentive";
    });
static const ServerEvent<TriggerOnboardingEconomyUpdatePopupEvent> economy(
    ServerCommands::TriggerOnboardingEconomyUpdatePopup);

void TriggerBonusGamePowerUpEvent::ParseData(const INetworkData& data) {
  PowerUpEvent::ParseData(data);
  assetData = PowerUpAssetId;
}

void TriggerPetPowerUpSelectAwardPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["powerUpAdded"], PowerUpsAwarded);
  TakeValue(data["powerUp"], PowerUpsAwarded);
}

void TriggerTazzleBingoBallsAddedPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["bingoUnlocked"], BingoUnlocked);
  TakeValue(data["bingoUnlockLevel"], BingoUnlockLevel);
  const INetworkData balls = data["bingoBallsAdded"], powerUpBalls = data["powerUpBallsAdded"];
  Message = balls ? "I+" + std::to_string(balls.GetIntData()) : "";
  if (powerUpBalls) Message += " L+" + std::to_string(powerUpBalls.GetIntData());
}

void CardAlbumEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["albumId"], AlbumId);
  TakeValue(data["coinAward"], totalCoinsAwarded);
  AddSecondaryAssetBundle(Network::CasinoAssetBundles::GetCardCollectAlbumBundleId(AlbumId));
}

void TriggerCardCollectAlbumExpiredPopupEvent::ParseData(const INetworkData& data) {
  CardAlbumEvent::ParseData(data);
  TakeValue(data["coinReward"], totalCoinsAwarded);
  SetView(totalCoinsAwarded > 0 ? "casino_cardcollect/Popup_AlbumEnded_Prize"
                                : "casino_cardcollect/Popup_AlbumEnded_NoPrize");
}

void TriggerCardCollectPendingAlbumRewardPopupEvent::ParseData(const INetworkData& data) {
  CardAlbumEvent::ParseData(data);
  SetView("casino_cardcollect/Popup_AlbumCompleted");
}

void TriggerCardCollectPendingSetRewardPopupEvent::ParseData(const INetworkData& data) {
  CardAlbumEvent::ParseData(data);
  SetView("casino_cardcollect/Popup_SetCompleted");
  TakeValue(data["bonusAward"], BonusCoins);
  TakeValue(data["setIndex"], SetIndex);
}

void TriggerDailyChallengesPurchaseStreakPopupEvent::ParseData(const INetworkData& data) {
  SetView("casino_dailychallenges/Popup_Challenges_StreakOffer");
  TakeValue(data["hotStreak"], HotStreak);
  TakeValue(data["streakCount"], CurrentStreak);
  if (data["product"]) ProductData = Casino::ProductData::FromServer(data["product"]);
}

void TournamentUnlockedEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  if (!assetData) SetView("casino_tournaments/Popup_Onboarding_BrimVoltTrellVane");
  SetBundle("casino_tournaments");
  if (const INetworkData room = data["room"]) RoomType = ConvertRoomStringToCarouselRoomType(TextOf(room));
  TournamentType = TournamentTypes::ConvertTypeStringToEnum(TextOf(data["tournament"]));
}

void TriggerDailyBonusPowerUpEvent::ParseData(const INetworkData& data) {
  TriggerDailyBonusEvent::ParseData(data);
  TakeValue(data["duration"], Duration);
  TakeValue(data["multiplier"], Multiplier);
  TakeValue(data["promoText"], PromoText);
  if (data["product"]) ProductData = Casino::ProductData::FromServer(data["product"]);
  if (data["wheelAmounts"]) WheelValues = data["wheelAmounts"].GetLongArrayData();
}

void VIPLevelUpEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  SetView("casino_vippopups/Popup_VipLevelUp");
  StartLevel = FromServerText(TextOf(data["startLevel"]), VipLevel::Bronze);
  EndLevel = FromServerText(TextOf(data["endLevel"]), VipLevel::Bronze);
  TakeValue(data["startXP"], StartXP);
  TakeValue(data["endXP"], EndXP);
}

void TriggerOnboardingPopupEvent::ParseData(const INetworkData& data) {
  static const std::map<std::string, const char*, std::less<>> views = {
      {"AddFacebookEmail", "casino_onboarding_permissions/Popup_Onboarding_FacebookPermissions_Email"},
      {"AddFriendsPermission", "casino_onboarding_permissions/Popup_Onboarding_FacebookPermissions_Friends"},
      {"AddEmail", "casino_onboarding_permissions/Popup_Onboarding_IncentivizeEmail"},
      {"AddFacebook", "casino_onboarding_facebooklogin/Popup_Onboarding_FacebookRewardsIncentivize"},
      {"PushNotificationsIncentive", "casino_mobile/Popup_Onboarding_PushIncentivize"},
      {"CasinoHost", "casino_onboarding_casinohost/Popup_Onboarding_CasinoHost"},
      {"VIPBenefits", "casino_vippopups/Popup_Onboarding_VipBenefits"},
      {"FacebookLike", "casino_onboarding_facebooklikeus/Popup_Onboarding_FacebookLikeUs"},
      {"BrimVoltTournaments", "casino_tournaments/Popup_Onboarding_BrimVoltTournaments"},
      {"PiggyBankBreak", "casino_piggybank/Popup_Onboarding_PiggyBankBreak"},
  };
  ServerEventData::ParseData(data);
  TakeValue(data["type"], Feature);
  const auto view = views.find(Feature);
  if (view != views.end()) SetView(view->second);
}

void TriggerOnboardingEconomyUpdatePopupEvent::ParseData(const INetworkData& data) {
  SetView("casino_onboarding_economyupdate/Popup_Onboarding_EconomyUpdate");
  TakeValue(data["previousLevel"], PreviousLevel);
  TakeValue(data["updatedLevel"], UpdatedLevel);
  TakeValue(data["coinReward"], totalCoinsAwarded);
}

}  // namespace Vorq::Casino
