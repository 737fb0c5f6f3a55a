#include "ToastKinds.h"

#include "base/ServerTexts.h"
#include "base/TakeValue.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

using Integration::AssetData;
using Integration::ChildrenOf;
using Integration::TakeValue;
using Integration::TextOf;
using Network::CasinoAssetBundles;

// The server names views by the bundle in which they once were.
static std::string InToasts(const std::string& assetId) {
  return ReplaceAll(assetId, "casino_elements_1", CasinoAssetBundles::Toasts);
}

LevelUpToastData::LevelUpToastData(const INetworkData& data)
    : CoinAmount(data["totalCoinRewards"].GetLongData()),
      VipXP(data["totalVIPXPRewards"].GetLongData()),
      Level(data["endLevel"].GetIntData()) {
  TakeValue(data["id"], Id);
  if (const INetworkData wager = data["betStopUnlocked"]) BetIncrease = wager.GetLongData();
  TakeValue(data["betStopHighLimit"], IsHighLimit);
}

CrashOutToastData::CrashOutToastData(const INetworkData& data) : ProductData(ProductData::FromServer(data["product"])) {
  TakeValue(data["id"], Id);
  FromName(TextOf(data["product"]["assetIdType"]), CrashOutType);
  if (const INetworkData assetId = data["assetId"]) Asset = AssetData::FromId(InToasts(TextOf(assetId)));
}

ProgressiveJackpotWinnerToastData::ProgressiveJackpotWinnerToastData(const INetworkData& data)
    : Winner{data["winnerAvatarUrl"].GetStringData(), data["winnerName"].GetStringData(),
             data["winnerVIPLevel"].GetStringData(), data["winnerLevel"].GetIntData()} {
  TakeValue(data["id"], Id);
  const std::string assetId = TextOf(data["assetId"]), machineId = TextOf(data["machineId"]);
  for (const char* special : {"Toast_HighLimitJackpot_Winner", "Toast_Blackout_Winner"}) {
    if (assetId.find(special) != std::string::npos) Asset = AssetData::FromId(InToasts(assetId));
  }
  const std::vector<INetworkData> triggers = ChildrenOf(data["byTrigger"]);
  const std::vector<INetworkData> jackpots = triggers.empty() ? triggers : ChildrenOf(triggers[0]);
  if (!jackpots.empty() && jackpots[0]["amount"]) WonAmount = jackpots[0]["amount"].GetLongData();

  if (machineId.empty() || machineId == "TB_Black_Out") return;
  GameAsset = {CasinoAssetBundles::GetGameLobbyBundleId(machineId), "ToastItem_Game_" + machineId};
  const std::string trigger = triggers.empty() ? "" : triggers[0].Name();
  if (trigger == "GameTriggered") JackpotAsset = {GameAsset.BundleId, "ToastItem_Jackpot_" + machineId};
  if (trigger == "CasinoTriggered") JackpotAsset = {CasinoAssetBundles::Toasts, AssetData::FromId(assetId).PrefabName};
}

ShareWinToastData::ShareWinToastData(const INetworkData& data) {
  TakeValue(data["id"], Id);
  TakeValue(data["coins"], CoinAmount);
  Asset = AssetData{CasinoAssetBundles::Toasts, "Toast_ShareAWin"};
}

ReceivedToastData::ReceivedToastData(const INetworkData& data) {
  TakeValue(data["id"], Id);
  TakeValue(data["canGift"], CanGift);
  TakeValue(data["fromAvatarUrl"], FromAvatarUrl);
  TakeValue(data["fromFbId"], FromFbId);
  TakeValue(data["fromName"], FromName);
  TakeValue(data["type"], Type);
  TakeValue(data["vipLevel"], VipLevel);
  TakeValue(data["level"], Level);
}

TournamentWinToastData::TournamentWinToastData(const INetworkData& data)
    : Rank(data["playerResult"]["rank"].GetIntData()),
      Score(data["playerResult"]["score"].GetLongData()),
      WonAmount(data["playerResult"]["reward"].GetLongData()) {
  TakeValue(data["id"], Id);
  TakeValue(data["shareUrl"], ShareUrl);
  Asset = AssetData::FromId(InToasts(TextOf(data["assetId"])));
}

}  // namespace Vorq::Casino
