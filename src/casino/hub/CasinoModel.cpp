#include "CasinoModel.h"

#include "base/ErrorLogger.h"
#include "base/ServerCommands.h"
#include "casino/crashout/CrashOutModel.h"
#include "casino/events/EventQueueModel.h"
#include "casino/lobby/CarouselModel.h"
#include "casino/model/FeatureModels.h"
#include "casino/model/player/PlayerModel.h"
#include "casino/model/state/ApplicationStateModel.h"
#include "casino/model/widgets/WidgetModel.h"
#include "casino/toasts/ToastQueueModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/UpdateSettingsRequest.h"

namespace Vorq::Casino {

static const Registered<CasinoModel> registeredCasinoModel;

// Sits where a feature will have its model: it answers as for a new account and hears nothing.
template <class Contract>
class NewAccountModel : public DataUpdateModel, public virtual Contract {
 public:
  void UpdateData(const INetworkData&) override {}
};

template <class Model, class Contract>
void CasinoModel::Seat(Ref<Contract>& seat) {
  auto& model = Owner().Add<Model>();
  seat = &model;
  models.push_back(&model);
}

void CasinoModel::OnCreated() {
  Component::OnCreated();
  Seat<Casino::PlayerModel>(playerModel);
  Seat<Casino::EventQueueModel>(eventQueueModel);
  Seat<NewAccountModel<ICasinoStoreModel>>(casinoStoreModel);
  Seat<Casino::ApplicationStateModel>(applicationStateModel);
  Seat<NewAccountModel<IBingoModel>>(bingoModel);
  Seat<NewAccountModel<ICardCollectModel>>(cardCollectModel);
  Seat<Casino::CarouselModel>(carouselModel);
  Seat<Casino::CrashOutModel>(crashOutModel);
  Seat<NewAccountModel<IDailyBonusModel>>(dailyBonusModel);
  Seat<NewAccountModel<IDailyChallengesModel>>(dailyChallengesModel);
  Seat<NewAccountModel<IDealModel>>(dealModel);
  Seat<NewAccountModel<IDebugInfoModel>>(debugInfoModel);
  Seat<NewAccountModel<IDoubleXpZandorModel>>(doubleXpZandorModel);
  Seat<NewAccountModel<IGiftingModel>>(giftingModel);
  Seat<NewAccountModel<IIntegratedAdsModel>>(integratedAdsModel);
  Seat<NewAccountModel<IMysteryBonusModel>>(mysteryBonusModel);
  Seat<NewAccountModel<IPeriodicBonusModel>>(periodicBonusModel);
  Seat<NewAccountModel<IPetModel>>(petModel);
  Seat<NewAccountModel<IPiggyBankModel>>(piggyBankModel);
  Seat<NewAccountModel<IStickerCardModel>>(stickerCardModel);
  Seat<Casino::ToastQueueModel>(toastQueueModel);
  Seat<NewAccountModel<ITournamentModel>>(tournamentModel);
  Seat<NewAccountModel<IVipRewardsModel>>(vipRewardsModel);
  Seat<Casino::WidgetModel>(widgetModel);
}

void CasinoModel::NetworkDataReceivedHandler(const INetworkData& message) {
  const INetworkData data = message["data"];
  if (!data) return;
  std::int64_t time;
  if (TakeValue(data["serverTime"], time)) UpdateServerTime(time);
  TakeValue(data["serverVersion"], serverVersion);
  if (TextOf(message["command"]) == ServerCommands::GetAssetMap) {
    const std::vector<INetworkData> map = ChildrenOf(data["map"]);
    if (!map.empty() && TakeValue(map[0]["fileName"], version))
      Integration::ErrorLogger::Instance().SetVersion(version);
  }
  for (const Ref<IDataUpdateModel>& model : models) {
    Guard(*model.As<Object>(), "UpdateData", [&] { model->UpdateData(message); });
  }
  NetworkDataReceivedEvent(message);
}

void CasinoModel::NetworkErrorReceivedHandler(const INetworkData& message) {
  if (TextOf(message["command"]) == ServerCommands::InGamePurchase) applicationStateModel->UpdateData(message);
  NetworkDataErrorEvent(message);
}

// Between two messages the clock goes on in whole seconds.
void CasinoModel::UpdateServerTime(std::int64_t timestamp) {
  captureTime = timestamp;
  captureOffset = static_cast<std::int64_t>(std::nearbyint(Clock::RealNow())) * 1000;
}

std::int64_t CasinoModel::ServerTime() const {
  return captureTime - captureOffset + static_cast<std::int64_t>(Clock::RealNow()) * 1000;
}

std::int64_t CasinoModel::GetVisibleCoinBalance() const {
  const IApplicationStateModel& state = *applicationStateModel;
  const std::int64_t notShownYet = toastQueueModel->TotalCoinsFromQueuedToasts() +
                                   eventQueueModel->TotalCoinsFromQueuedEvents() + state.CoinsFromActiveSpin() +
                                   state.CoinsWitheldByGame() + state.CoinsFromOutboundWager() +
                                   state.CoinsFromActiveAnimationOverlays();
  return std::max<std::int64_t>(0, playerModel->CoinBalance() - notShownYet);
}

void CasinoModel::SetShareFlag(bool share) {
  shareFlag = share;
  Integration::INetworkManager::Send(Integration::UpdateSettingsRequest(share));
}

}  // namespace Vorq::Casino
