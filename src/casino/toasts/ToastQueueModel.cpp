#include "ToastQueueModel.h"

#include "ToastKinds.h"
#include "base/ServerCommands.h"
#include "casino/model/FeatureModels.h"
#include "casino/model/ICasinoModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/services/IFacebookSession.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

using Integration::AssetData;

static bool IsAmongFriends() {
  const auto session = Integration::IFacebookSession::Instance();
  return session && session->LoggedIn();
}

static std::string UsualView(const std::string& type) {
  if (type == ToastTypes::PiggyBankCapped) {
    const bool isPromoted = ICasinoModel::Instance()->PiggyBankModel()->PromotionActive();
    return isPromoted ? "Toast_PiggyBank_Full_Promo" : "Toast_PiggyBank_Full_Default";
  }
  static const std::map<std::string, std::string> views = {
      {ToastTypes::DailyBonusMysteryHit, "Toast_Daily_MysteryBonusAchieved"},
      {ToastTypes::GiftReceived, "Toast_Gifting_GiftReceived"},
      {ToastTypes::HelpRequestReceived, "Toast_Gifting_HelpFriend"},
      {ToastTypes::InviteRewardReceived, "Toast_Gifting_InviteReward"},
      {ToastTypes::LevelUp, "Toast_LevelUp"},
      {ToastTypes::PiggyBankDealUpgrade, "Toast_PiggyBank_DealUpgrade"},
      {ToastTypes::ProgressiveJackpotWinner, "Toast_Jackpot_Winner"},
      {ToastTypes::TournamentWin, "Toast_Tournament_Win"},
  };
  const auto view = views.find(type);
  return view == views.end() ? "" : view->second;
}

static AssetData ViewOf(const std::string& type, const IToastData& toast) {
  if (toast.Asset) return *toast.Asset;
  const std::string view = UsualView(type);
  return view.empty() ? AssetData() : AssetData{Network::CasinoAssetBundles::Toasts, view};
}

// Each game shows its own jackpots. Those without a picture are not worth a toast.
static Counted<IToastData> MakeJackpotWinner(const INetworkData& data) {
  const auto toast = MakeCounted<ProgressiveJackpotWinnerToastData>(data);
  const AssetData& picture = toast->JackpotAsset;
  const bool isOfGame = !picture.BundleId.empty() && picture.BundleId != Network::CasinoAssetBundles::Toasts;
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  if (isOfGame && !bundles->CheckBundleForPrefabPresence(picture.BundleId, picture.PrefabName)) return {};
  const bool isBlackout = TextOf(data["machineId"]) == "Toast_Blackout_Winner";
  if (isBlackout && ICasinoModel::Instance()->BingoModel()->CurrentState() == BingoState::BlackoutBonusGame) return {};
  return toast;
}

static Counted<IToastData> MakeToast(const std::string& type, const INetworkData& data) {
  using namespace ToastTypes;
  if (type == GiftReceived || type == HelpRequestReceived || type == InviteRewardReceived) {
    return MakeCounted<ReceivedToastData>(data);
  }
  if (type == ProgressiveJackpotWinner) return MakeJackpotWinner(data);
  if (type == CrashOut) return MakeCounted<CrashOutToastData>(data);
  if (type == PiggyBankDealUpgrade || type == DailyBonusMysteryHit) return MakeCounted<GenericToastData>();
  if (type == ReferralRewardReceived) return MakeCounted<ShareWinToastData>(data);
  if (type == PiggyBankCapped) {
    return MakeCounted<ProductToastData>(ICasinoModel::Instance()->PiggyBankModel()->ProductData());
  }
  if (type == LevelUp) return MakeCounted<LevelUpToastData>(data);
  if (type == TournamentWin && data["assetId"]) return MakeCounted<TournamentWinToastData>(data);
  return {};
}

// Gifts that cannot be taken are not announced.
static bool CanAnswer(const std::string& type, const INetworkData& data) {
  if (type == ToastTypes::HelpRequestReceived) return IsAmongFriends();
  if (type != ToastTypes::GiftReceived || TextOf(data["type"]) == "Invite") return true;
  return IsAmongFriends() && !ICasinoModel::Instance()->GiftingModel()->GiftsCollectedLimitReached();
}

void ToastQueueModel::OnStarted() {
  DataUpdateModel::OnStarted();
  ICasinoModel::Instance()->GiftingModel()->DataUpdateEvent.Add(this, &ToastQueueModel::GiftingModelUpdateHandler);
  ICasinoModel::Instance()->PlayerModel()->DataUpdateEvent.Add(this, &ToastQueueModel::PlayerModelUpdateHandler);
}

void ToastQueueModel::UpdateData(const INetworkData& message) {
  const std::string type = TextOf(message["type"]), command = TextOf(message["command"]);
  if (type == "NOTIFICATION") {
    if (!TakeNotification(command, message["data"])) return;
  } else if (type == "RESPONSE" && (command == ServerCommands::CollectGifts || command == ServerCommands::SendHelp)) {
    for (const INetworkData& gift : message["data"]["results"].ChildData()) {
      const std::string id = ValueOr(gift["success"], false) ? TextOf(gift["giftId"]) : "";
      if (!id.empty()) std::erase_if(toastQueue, [&](const ToastData& toast) { return toast.Data->Id == id; });
    }
  } else {
    return;
  }
  DispatchDataUpdateEvent();
}

bool ToastQueueModel::TakeNotification(const std::string& type, const INetworkData& data) {
  if (!CanAnswer(type, data)) return true;
  const Counted<IToastData> toast = MakeToast(type, data);
  if (!toast) return false;
  if (type == ToastTypes::ProgressiveJackpotWinner) RemoveToasts(type);  // the newest winner is the one to cheer
  toastQueue.push_back({ViewOf(type, *toast), toast, type});
  return true;
}

std::int64_t ToastQueueModel::TotalCoinsFromQueuedToasts() const {
  std::int64_t coins = 0;
  for (const ToastData& toast : toastQueue) coins += toast.Data->CoinsToAward();
  return coins;
}

void ToastQueueModel::AddToastDataToQueue(const ToastData& toastData) {
  toastQueue.push_back(toastData);
  DispatchDataUpdateEvent();
}

std::optional<ToastData> ToastQueueModel::GetNextToastData() {
  if (toastQueue.empty()) return {};
  const ToastData next = toastQueue.front();
  toastQueue.erase(toastQueue.begin());
  return next;
}

void ToastQueueModel::RemoveToasts(const std::string& type) {
  std::erase_if(toastQueue, [&](const ToastData& toast) { return toast.Type == type; });
}

void ToastQueueModel::GiftingModelUpdateHandler() {
  if (ICasinoModel::Instance()->GiftingModel()->GiftsCollectedLimitReached()) RemoveToasts(ToastTypes::GiftReceived);
}

void ToastQueueModel::PlayerModelUpdateHandler() {
  if (IsAmongFriends()) return;
  RemoveToasts(ToastTypes::GiftReceived);
  RemoveToasts(ToastTypes::HelpRequestReceived);
}

}  // namespace Vorq::Casino
