#include "ToastKinds.h"

#include "ToastQueueModel.h"
#include "base/ServerTexts.h"
#include "base/TakeValue.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Tournaments.h"
#include "base/commands/players/Referrals.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IBingoModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

using Integration::AssetData;
using Network::CasinoAssetBundles;

// The server names views by the bundle in which they once were.
static std::string InToasts(const std::string& assetId) {
  return ReplaceAll(assetId, "casino_elements_1", CasinoAssetBundles::Toasts);
}

static const ServerToast<LevelUpToastData> levelUp(ServerCommands::LevelUp, "Toast_LevelUp");
static const ServerToast<ShareWinToastData> friendCame(ServerCommands::ReferralRewardReceived);
static bool HasView(const INetworkData& data) { return bool(data["assetId"]); }
static const ServerToast<TournamentWinToastData> tournamentWin(ServerCommands::TournamentComplete,
                                                               "Toast_Tournament_Win", HasView);

// Each game shows its own jackpots. Those without a picture are not worth a toast. With the lights out, the bingo hall
// cheers its winners itself, as long as the player is in it.
static const ServerToast<ProgressiveJackpotWinnerToastData> jackpotWinner(
    ServerCommands::ProgressiveJackpotWinner, "Toast_Jackpot_Winner", [](const INetworkData& data) {
      const AssetData picture = ProgressiveJackpotWinnerToastData(data).JackpotAsset;
      const bool isOfGame = !picture.BundleId.empty() && picture.BundleId != CasinoAssetBundles::Toasts;
      const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
      if (isOfGame && !bundles->CheckBundleForPrefabPresence(picture.BundleId, picture.PrefabName)) return false;
      const bool isBlackout = TextOf(data["machineId"]) == "TB_Black_Out";
      return !isBlackout || !ICasinoModel::Instance()->BingoModel()->BlackoutJackpotWon;
    });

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
    : Winner{TextOf(data["winnerAvatarUrl"]), TextOf(data["winnerName"]), TextOf(data["winnerVIPLevel"]),
             ValueOr(data["winnerLevel"], 0)} {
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
