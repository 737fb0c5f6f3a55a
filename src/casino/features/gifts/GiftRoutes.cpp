#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IGiftingModel.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "integration/INetworkManager.h"
#include "integration/services/IFacebookSession.h"
#include "network/requests/gifts/CollectGiftRequest.h"
#include "network/requests/gifts/SendHelpRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;

template <GiftingPopupTab tab>
static void Open(CasinoHub& hub) {
  hub.Queue(MakeCounted<TriggerGiftingPopupEvent>(tab));
}
static const WidgetRoute button(WidgetType::Gifting, Open<GiftingPopupTab::CollectGifts>);
static const PopupRoute award(PopupLayerComponentType::ShareWinAward, Open<GiftingPopupTab::CollectGifts>);
static const TileRoute invite(CarouselItemType::PromoInvite, Open<GiftingPopupTab::InviteFriends>);

// What friends send can be taken, or answered, with a tap on its toast. What cannot be is not announced.

static bool IsAmongFriends(const INetworkData&) {
  const auto session = Integration::IFacebookSession::Instance();
  return session && session->LoggedIn();
}
static bool CanBeTaken(const INetworkData& gift) {
  if (TextOf(gift["type"]) == "Invite") return true;
  return IsAmongFriends(gift) && !ICasinoModel::Instance()->GiftingModel()->GiftsCollectedLimitReached();
}

static const ServerToast<ReceivedToastData> gift(ServerCommands::GiftReceived, "Toast_Gifting_GiftReceived",
                                                 CanBeTaken);
static const ServerToast<ReceivedToastData> reward(ServerCommands::InviteRewardReceived, "Toast_Gifting_InviteReward");
static const ServerToast<ReceivedToastData> cry(ServerCommands::HelpRequestReceived, "Toast_Gifting_HelpFriend",
                                                IsAmongFriends);

static void Collect(CasinoHub&, const ToastData& toast) {
  INetworkManager::Send(Integration::CollectGiftRequest({toast.Data->Id}));
}
static const ToastRoute collectGift(ServerCommands::GiftReceived, [](CasinoHub& hub, const ToastData& toast) {
  Collect(hub, toast);
  const auto gift = toast.Data.As<ReceivedToastData>();
  if (!gift || !gift->CanGift) return;
  IExternalServicesManager::Instance()->FacebookProxy()->SendGifts({gift->FromFbId}, true);  // as its button says
});
static const ToastRoute collectReward(ServerCommands::InviteRewardReceived, Collect);

static const ToastRoute help(ServerCommands::HelpRequestReceived, [](CasinoHub&, const ToastData& toast) {
  INetworkManager::Send(Integration::SendHelpRequest({toast.Data->Id}, false));
});

static const Opening opening([](CasinoHub& hub) {
  ICasinoModel::Instance()->GiftingModel()->GiftCollectedEvent.Add({&hub, [&hub] { hub.UpdateCoinBalance(2); }});
  // From the last gift of the day no coins fly.
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(
      {&hub, [&hub](const INetworkData& message) {
         const bool isLast = ICasinoModel::Instance()->GiftingModel()->GiftsCollectedLimitReached();
         if (isLast && TextOf(message["command"]) == ServerCommands::CollectGifts) hub.UpdateCoinBalance(2);
       }});
});

}  // namespace Vorq::Casino
