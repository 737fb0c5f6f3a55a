#pragma once

#include "base/commands/Session.h"
#include "base/commands/offers/DoubleXp.h"
#include "base/commands/play/Levels.h"
#include "casino/features/Feature.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IDoubleXpZandorModel.h"

namespace Vorq::Casino {

enum class DoubleXpZandorState { Hidden, Locked, Active };

// For a while every spin earns double the experience. Most players come by it with a purchase during a sale. Times are
// the server's, in milliseconds.
class DoubleXpZandorModel : public DataExpirationModel, public virtual IDoubleXpZandorModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == ServerCommands::DoubleXpZandorProgressUpdate) {
      currentState = DoubleXpZandorState::Active;
      accountId = TextOf(data["accountId"]);
      expiryTime = dataExpiryTime = data["endTime"].GetLongData();
    } else if (command == ServerCommands::AccountConfigUpdate) {
      TakeValue(data["doubleXpZandorMultiplier"], multiplier);
      TakeValue(data["doubleXpZandorUnlockLevel"], unlockLevel);
    } else if (command == ServerCommands::TriggerDoubleXpZandorSaleInfoPopup) {
      startingDuration = ValueOr(data["upToMax"], std::int64_t{0});
      purchaseActivates = true;
    } else if (command == ServerCommands::TriggerDoubleXpZandorActivatedPopup) {
      startingDuration = ValueOr(data["duration"], std::int64_t{0});
      QueueTooltip();
    } else if (command == ServerCommands::AuthenticateUser || command == ServerCommands::DebugCommand ||
               Integration::IsLogin(command)) {
      CheckAccount();
    } else if (command == ServerCommands::LevelUp && currentState == DoubleXpZandorState::Locked) {
      currentState = StateWithoutPromotion();
    } else {
      return;
    }
    DispatchDataUpdateEvent();
  }

  DoubleXpZandorState CurrentState() const { return currentState; }
  std::optional<std::int64_t> ExpiryTime() const { return expiryTime; }
  std::optional<std::int64_t> StartingDuration() const { return startingDuration; }
  int Multiplier() const { return multiplier; }
  int UnlockLevel() const { return unlockLevel; }
  bool PurchaseActivatesDoubleBetZandor() const { return purchaseActivates; }
  // Its bar has something to tell, and tells it when nothing else goes on.
  bool TooltipQueued() const { return tooltipQueued; }
  void SetTooltipState(bool tooltipShowing) {
    if (!tooltipShowing) tooltipQueued = false;
    ICasinoModel::Instance()->WidgetModel()->PauseWidgetTooltipQueue(tooltipShowing);
  }

  Event<> ActiveDoubleBetZandorEndedEvent;

 protected:
  void OnStarted() override {
    DataExpirationModel::OnStarted();
    ICasinoModel::Instance()->CasinoStoreModel()->CasinoStoreSaleEndedEvent.Add(this,
                                                                                &DoubleXpZandorModel::SaleEndedHandler);
  }
  void HandleDataExpiration() override {
    dataExpiryTime.reset();
    currentState = StateWithoutPromotion();
    QueueTooltip();
    ActiveDoubleBetZandorEndedEvent();
    ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(
        ServerCommands::TriggerDoubleXpZandorActivatedPopup);
  }

 private:
  // With the sale goes what tells of it.
  void SaleEndedHandler(CasinoStoreSection section) {
    if (section != CasinoStoreSection::CoinStore || !std::exchange(purchaseActivates, false)) return;
    ICasinoModel::Instance()->WidgetModel()->RemoveAllWidgetsOfType(WidgetType::DoubleXpZandor);
    ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(ServerCommands::TriggerDoubleXpZandorSaleInfoPopup);
    DispatchDataUpdateEvent();
  }
  DoubleXpZandorState StateWithoutPromotion() const {
    return ICasinoModel::Instance()->PlayerModel()->Level() < unlockLevel ? DoubleXpZandorState::Locked
                                                                          : DoubleXpZandorState::Hidden;
  }
  // Somebody else may have signed in.
  void CheckAccount() {
    const bool isSame = accountId == ICasinoModel::Instance()->PlayerModel()->AccountId();
    if (isSame && currentState == DoubleXpZandorState::Active) return;
    if (!isSame) dataExpiryTime.reset();
    currentState = StateWithoutPromotion();
  }
  // In a game the tooltips of the widgets wait for it.
  void QueueTooltip() {
    tooltipQueued = true;
    const bool inGame = ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game;
    if (inGame) ICasinoModel::Instance()->WidgetModel()->PauseWidgetTooltipQueue(true);
  }

  DoubleXpZandorState currentState = DoubleXpZandorState::Hidden;
  std::optional<std::int64_t> expiryTime, startingDuration;
  int multiplier = 1, unlockLevel = 0;
  bool purchaseActivates = false;  // as long as the coins are on sale
  bool tooltipQueued = false;
  std::string accountId;  // whose promotion runs
};

}  // namespace Vorq::Casino
