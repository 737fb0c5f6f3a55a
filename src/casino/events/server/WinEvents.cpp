#include "WinEvents.h"

#include "integration/games/IAvailableGames.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

using Network::CasinoAssetBundles;

static bool IsKnownGame(const INetworkData& data) {
  return TextOf(data["type"]) != "ComingSoon" &&
         Integration::IAvailableGames::Instance()->IsSupported(TextOf(data["machineId"]));
}

static const ServerEvent<BigWinEvent> bigWin(ServerCommands::BigWin);
static const ServerEvent<ProgressiveJackpotHitEvent> jackpot(ServerCommands::ProgressiveJackpotHit,
                                                             [](const INetworkData& data) {
                                                               return !ValueOr(data["suppressPopup"], false);
                                                             });
static const ServerEvent<ShareWinAwardEvent> shared(ServerCommands::ReferralRewardPopup);
static const ServerEvent<SlotUnlockedEvent> game(ServerCommands::GameUnlocked, IsKnownGame);
static const ServerEvent<RoomUnlockedEvent> room(ServerCommands::RoomUnlocked);

void PowerUpEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  const INetworkData offer = data["powerUp"];
  if (!offer) return;
  PowerUpAssetId = Integration::AssetData::FromId(
      ReplaceAll(TextOf(offer["assetId"]), "casino_progressivejackpots", "casino_progressivejackpots_shared"));
  PowerUpProductData = ProductData::FromServer(offer["product"]);
  ShowPowerUp = true;
}

void WinEvent::ParseShare(const INetworkData& data) {
  const INetworkData reward = data["referralReward"];
  ShowShare = bool(reward);
  ImageUrl = TextOf(data["imageUrl"]);
  Reward = ValueOr(reward["amount"], std::int64_t{0});
  ShareButtonText = TextOf(reward["multiple"]);
}

void BigWinEvent::ParseData(const INetworkData& data) {
  PowerUpEvent::ParseData(data);
  ParseShare(data);
  TakeValue(data["amountWon"], totalCoinsAwarded);
  const std::string size = TextOf(data["type"]);
  const bool isKnown =
      size == "BigWinEvent" || size == "ColossalWinEvent" || size == "GreatWinEvent" || size == "MassiveWinEvent";
  SetView("casino_winevents/WinEvent_" + (isKnown ? ReplaceAll(size, "Event", "") : ""));
}

// The number in the name of a jackpot: "Level2". -1 when there is none.
static int LevelOf(const std::string& name) {
  std::string digits;
  std::copy_if(name.begin(), name.end(), std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
  return digits.empty() || digits.size() > 9 ? -1 : std::stoi(digits);
}

// Every family of jackpots has a bundle of its own.
static std::string BundleOf(const std::string& view, const std::string& otherwise) {
  static constexpr std::pair<std::string_view, const char*> families[] = {
      {"GrommundJackpots", "gmj"},          {"PellamJackpots", "pellamjackpots"}, {"HighLimitJackpot", "highroller"},
      {"FlambrelProgressives", "flambrel"}, {"GrandaVeloRespins", "gvr"},         {"SuperKaldora", "superkaldora"},
      {"QuarroJackpots", "quarrojackpots"}};
  for (const auto& [family, bundle] : families) {
    if (view.find(family) != std::string::npos) return std::string("casino_progressivejackpots_") + bundle;
  }
  return otherwise;
}

void ProgressiveJackpotHitEvent::ParseData(const INetworkData& data) {
  PowerUpEvent::ParseData(data);
  ParseShare(data);
  ParseHit(data);
}

void ProgressiveJackpotHitEvent::ParseHit(const INetworkData& data) {
  if (assetData) {
    const std::string gameId = TextOf(data["machineId"]);
    SetBundle(BundleOf(assetData->PrefabName,
                       gameId.empty() ? assetData->BundleId : CasinoAssetBundles::GetGameUnlockedBundleId(gameId)));
  }
  level = -1;
  totalCoinsAwarded = 0;
  if (data["topAwardWin"] && data["topAward"]) {
    totalCoinsAwarded = data["topAwardWin"].GetLongData();
    level = LevelOf(TextOf(data["topAward"]));
    isHighRoller = TextOf(data["machineName"]) == "High Roller Progressive";
    return;
  }
  const std::vector<INetworkData> triggers = ChildrenOf(data["byTrigger"]);
  for (const INetworkData& hit : triggers.empty() ? triggers : ChildrenOf(triggers[0])) {
    totalCoinsAwarded += ValueOr(hit["amount"], std::int64_t{0});
    const int hitLevel = LevelOf(hit.Name());
    if (hitLevel >= 0 && (level < 0 || hitLevel < level)) level = hitLevel;
  }
}

bool ProgressiveJackpotHitEvent::ConsolidateEvent(const INetworkData& data) {
  ProgressiveJackpotHitEvent other;
  other.ParseData(data);
  const bool isBetter = other.isHighRoller || (!isHighRoller && other.totalCoinsAwarded > totalCoinsAwarded);
  if (!isBetter) return true;
  totalCoinsAwarded = other.totalCoinsAwarded;
  level = other.level;
  isHighRoller = other.isHighRoller;
  assetData = other.assetData;
  return true;
}

void ShareWinAwardEvent::ParseData(const INetworkData& data) {
  SetView("casino_sharedingamecontent/Popup_Award_ShareAWin");
  RewardCount = ValueOr(data["rewardCount"], 1);
  totalCoinsAwarded = ValueOr(data["totalAmount"], std::int64_t{0});
}

void SlotUnlockedEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["machineId"], MachineId);
  TakeValue(data["type"], MachineType);
  assetData = {CasinoAssetBundles::GetGameUnlockedBundleId(MachineId), "Popup_SlotUnlock_" + MachineId};
}

void RoomUnlockedEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  SetView("casino_onboarding_highlimitroom/Popup_Onboarding_HighLimitRoom");
  RoomType = ConvertRoomStringToCarouselRoomType(TextOf(data["room"]));
}

}  // namespace Vorq::Casino
