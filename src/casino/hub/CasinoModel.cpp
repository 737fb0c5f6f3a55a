#include "CasinoModel.h"

#include "base/ErrorLogger.h"
#include "base/commands/Session.h"
#include "base/commands/offers/BigWinner.h"
#include "base/commands/offers/GoodieBag.h"
#include "base/commands/offers/OpenToAll.h"
#include "base/commands/offers/SpinToWin.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Machines.h"
#include "base/commands/rewards/Retention.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/CoinTicket.h"
#include "casino/model/FeatureModels.h"
#include "casino/toasts/IToastQueueModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/UpdateSettingsRequest.h"

namespace Vorq::Casino {

static const Registered<CasinoModel> registeredCasinoModel;

// Sits where a feature has no model: it answers as for a new account and hears nothing.
template <class Contract>
class NewAccountModel : public DataUpdateModel, public virtual Contract {
 public:
  void UpdateData(const INetworkData&) override {}
};

template <class Contract>
void CasinoModel::Seat(Ref<Contract>& seat) {
  Contract& model = makeModel<Contract> ? makeModel<Contract>(Owner()) : Owner().Add<NewAccountModel<Contract>>();
  seat = &model;
  models.push_back(&model);
}

void CasinoModel::OnCreated() {
  Component::OnCreated();
  Seat(playerModel);
  Seat(eventQueueModel);
  Seat(casinoStoreModel);
  Seat(applicationStateModel);
  Seat(bingoModel);
  Seat(cardCollectModel);
  Seat(carouselModel);
  Seat(crashOutModel);
  Seat(dailyBonusModel);
  Seat(dailyChallengesModel);
  Seat(dealModel);
  Seat(debugInfoModel);
  Seat(doubleXpZandorModel);
  Seat(giftingModel);
  Seat(integratedAdsModel);
  Seat(mysteryBonusModel);
  Seat(periodicBonusModel);
  Seat(petModel);
  Seat(piggyBankModel);
  Seat(stickerCardModel);
  Seat(toastQueueModel);
  Seat(tournamentModel);
  Seat(vipRewardsModel);
  for (const auto make : OwnModels()) models.push_back(&make(Owner()));
  Seat(widgetModel);
  playerModel->AccountChangedEvent.Add(this, &CasinoModel::ForgetAccount);
}

// Whoever has asked for something waits for its answer, often with his buttons off. One that cannot be read is as good
// as a refusal. Spins, games and sign-ins see to that themselves.
static bool IsAwaited(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  return TextOf(message["type"]) == "RESPONSE" && !Integration::IsSpin(command) && !Integration::IsLogin(command) &&
         command != ServerCommands::AuthenticateUser && command != ServerCommands::GetMachineInfo;
}

void CasinoModel::NetworkDataReceivedHandler(const INetworkData& message) {
  if (!message["data"]) {
    // The name says it all: the player waits for the end of a purchase, or his session or game is over.
    static constexpr std::string_view words[] = {ServerCommands::PurchaseValidationSuccess,
                                                 ServerCommands::PurchaseValidationFailure,
                                                 ServerCommands::InGamePurchase,
                                                 ServerCommands::ConcurrencyError,
                                                 ServerCommands::IdleError,
                                                 ServerCommands::ForcedToLobby};
    if (std::ranges::find(words, TextOf(message["command"])) != std::end(words)) {
      HandTo(applicationStateModel, message);
    } else if (IsAwaited(message)) {
      NetworkErrorReceivedHandler(message);
    }
    return;
  }
  Guard(*this, "UpdateData", [&] { TakeVersions(message); });
  bool isRead = true;
  for (const Ref<IDataUpdateModel>& model : models) {
    if (model == widgetModel) UpdatePromotions(message);
    isRead &= HandTo(model, message);
  }
  NetworkDataReceivedEvent(message);
  if (!isRead && IsAwaited(message)) NetworkDataErrorEvent(message);
}

// The time in it has been taken when it came. It may have waited since.
void CasinoModel::TakeVersions(const INetworkData& message) {
  const INetworkData data = message["data"];
  TakeValue(data["serverVersion"], serverVersion);
  if (TextOf(message["command"]) != ServerCommands::GetAssetMap) return;
  const std::vector<INetworkData> map = ChildrenOf(data["map"]);
  if (!map.empty() && TakeValue(map[0]["fileName"], version)) Integration::ErrorLogger::Instance().SetVersion(version);
}

// Before anybody reads or shows what the server says of the new player.
void CasinoModel::ForgetAccount() {
  shareFlag.reset();
  for (const Ref<IDataUpdateModel>& model : models) {
    Guard(*model.As<Object>(), "ForgetAccount", [&] { model->ForgetAccount(); });
  }
}

bool CasinoModel::HandTo(const Ref<IDataUpdateModel>& model, const INetworkData& message) {
  return Guard(*model.As<Object>(), "UpdateData", [&] { model->UpdateData(message); });
}

void CasinoModel::UpdatePromotions(const INetworkData& message) {
  using namespace ServerCommands;
  UpdatePromotion(
      promoBigWinnerBonusModel, message,
      {TriggerPromoBigWinnerBonusActivatedPopup, TriggerPromoBigWinnerBonusInfoPopup, PromoBigWinnerBonusUpdate},
      TriggerPromoBigWinnerBonusInfoPopup, WidgetType::PromoBigWinnerBonus);
  UpdatePromotion(promoGameUnlockModel, message, {PopupOpenToAllPromo}, PopupOpenToAllPromo);
  UpdatePromotion(promoGoodieBagModel, message,
                  {TriggerPromoGoodieBagInfoPopup, TriggerPromoGoodieBagActivatePopup, PromoGoodieBagProgressUpdate},
                  TriggerPromoGoodieBagInfoPopup, WidgetType::PromoGoodieBag);
  UpdatePromotion(promoSpinAndWinModel, message, {PromoSpinToWinProgressUpdate, TriggerPromoSpinToWinProgressPopup},
                  TriggerPromoSpinToWinProgressPopup, WidgetType::PromoSpinAndWin);
  UpdatePromotion(retentionIncentiveModel, message, {RetentionIncentiveUpdate}, TriggerRetentionIncentivePopup,
                  WidgetType::RetentionIncentive);
}

template <class Contract>
void CasinoModel::UpdatePromotion(Ref<Contract>& seat, const INetworkData& message,
                                  std::initializer_list<std::string_view> beginnings, const char* popup,
                                  std::optional<WidgetType> widget) {
  const bool begins = std::ranges::find(beginnings, TextOf(message["command"])) != beginnings.end();
  if (!seat && begins && makeModel<Contract>) {
    SceneObject& place = Owner().AddChild("Promotion");
    seat = &makeModel<Contract>(place);
    seat->PromotionEndedEvent.Add({this, [this, &seat, &place, popup, widget] {
                                     eventQueueModel->RemoveEventsOfType(popup);
                                     if (widget) widgetModel->RemoveAllWidgetsOfType(*widget);
                                     seat = nullptr;
                                     place.Destroy();
                                   }});
  }
  if (seat) HandTo(seat, message);
}

void CasinoModel::NetworkErrorReceivedHandler(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  // Whoever wants to leave a game leaves it, whatever the server says.
  const bool concernsState = command == ServerCommands::InGamePurchase || command == ServerCommands::ReturnToLobby;
  if (concernsState) applicationStateModel->UpdateData(message);
  NetworkDataErrorEvent(message);
}

// Between two messages the clock goes on in whole seconds.
void CasinoModel::UpdateServerTime(std::int64_t timestamp) {
  static constexpr std::int64_t year3000 = 32'503'680'000'000;
  if (timestamp < 0 || timestamp > year3000) return;  // every countdown would go wrong with it
  captureTime = timestamp;
  captureOffset = static_cast<std::int64_t>(std::nearbyint(Clock::RealNow())) * 1000;
}

std::int64_t CasinoModel::ServerTime() const {
  return captureTime - captureOffset + static_cast<std::int64_t>(Clock::RealNow()) * 1000;
}

std::int64_t CasinoModel::GetVisibleCoinBalance() const {
  return std::max<std::int64_t>(0, playerModel->CoinBalance() - CoinTicket::TotalCoins());
}

void CasinoModel::SetShareFlag(bool share) {
  shareFlag = share;
  Integration::INetworkManager::Send(Integration::UpdateSettingsRequest(share));
}

}  // namespace Vorq::Casino
