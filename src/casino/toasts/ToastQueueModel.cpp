#include "ToastQueueModel.h"

#include "base/commands/offers/CrashOut.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/players/Gifts.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/Registry.h"
#include "casino/model/features/IGiftingModel.h"
#include "integration/services/IFacebookSession.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

static const ModelFor<IToastQueueModel, ToastQueueModel> toastQueue;

namespace {

struct KnownToast {
  ToastQueueModel::MakeToast make;
  std::string view;
};

// A function, because toasts register before main begins.
auto& KnownToasts() {
  static Registry<std::string, KnownToast> toasts;
  return toasts;
}

}  // namespace

void ToastQueueModel::RegisterToast(const std::string& notice, MakeToast make, const std::string& view) {
  KnownToasts().Add(notice, {std::move(make), view});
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
      if (!id.empty()) Remove([&](const ToastData& toast) { return toast.Data->Id == id; });
    }
  } else if (command == ServerCommands::PurchaseValidationSuccess) {
    RemoveToasts(ServerCommands::CrashOut);  // like the popup for those who are out of coins
  } else {
    return;
  }
  DispatchDataUpdateEvent();
}

bool ToastQueueModel::TakeNotification(const std::string& notice, const INetworkData& data) {
  const KnownToast* const known = KnownToasts().Find(notice);
  const Counted<IToastData> toast = known ? known->make(data) : nullptr;
  if (!toast) return false;
  if (notice == ServerCommands::ProgressiveJackpotWinner)
    std::erase_if(toastQueue, IsOf(notice));  // the newest winner is the one to cheer
  const Integration::AssetData usualView{Network::CasinoAssetBundles::Toasts, known->view};
  toastQueue.push_back({toast->Asset.value_or(usualView), toast, notice});
  return true;
}

std::int64_t ToastQueueModel::TotalCoinsFromQueuedToasts() const {
  std::int64_t coins = 0;
  for (const ToastData& toast : toastQueue) coins += toast.Data->CoinsToAward();
  return coins;
}

void ToastQueueModel::AddToastDataToQueue(const ToastData& toastData) {
  toastQueue.push_back(toastData);
  DataUpdateEvent();  // at once, as with whatever the app itself adds
}

std::optional<ToastData> ToastQueueModel::GetNextToastData() {
  if (toastQueue.empty()) return {};
  const ToastData next = toastQueue.front();
  toastQueue.erase(toastQueue.begin());
  return next;
}

IToastQueueModel::Condition ToastQueueModel::IsOf(const std::string& type) {
  return [type](const ToastData& toast) { return toast.Type == type; };
}

void ToastQueueModel::Remove(const Condition& isOver) {
  std::erase_if(toastQueue, isOver);
  ToastsRemovedEvent(isOver);
}

void ToastQueueModel::GiftingModelUpdateHandler() {
  if (ICasinoModel::Instance()->GiftingModel()->GiftsCollectedLimitReached())
    RemoveToasts(ServerCommands::GiftReceived);
}

void ToastQueueModel::PlayerModelUpdateHandler() {
  const auto session = Integration::IFacebookSession::Instance();
  if (session && session->LoggedIn()) return;
  std::erase_if(toastQueue, IsOf(ServerCommands::GiftReceived));
  std::erase_if(toastQueue, IsOf(ServerCommands::HelpRequestReceived));
}

}  // namespace Vorq::Casino
