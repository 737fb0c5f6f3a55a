#pragma once

#include "base/commands/offers/Store.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPeriodicBonusModel.h"

namespace Vorq::Casino {

// Knows the server's plan: from when on there are how many coins.
class PeriodicBonusModel : public DataExpirationModel, public virtual IPeriodicBonusModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == ServerCommands::HourlyBonusCollect) return PeriodicBonusCollectedEvent();
    if (command == ServerCommands::HourlyBonusUpdate) {
      TakePlan(data);
    } else if (command == ServerCommands::StoreInventory) {
      if (ValueOr(data["clearData"], false)) account.productData.reset();
      if (const INetworkData product = data["hourlyBonus"])
        account.productData = Casino::ProductData::FromServer(product);
    } else if (command == ServerCommands::TriggerPromoVimbletonInfoPopup) {
      account.promoExpiration = ValueOr(data["expiryTime"], std::int64_t{0});
      account.frequentBonusPromoActive = account.promoExpiration > Now();
      account.promoPopupData = ICasinoModel::Instance()->EventQueueModel()->GetQueuedEventByType(command, false);
    } else {
      return;
    }
    DispatchDataUpdateEvent();
  }
  void ForgetAccount() override {
    account = {};
    dataExpiryTime.reset();
  }

  PeriodicBonusState CurrentState() const override {
    return CollectCount() > 0 ? PeriodicBonusState::Collect : PeriodicBonusState::Countdown;
  }
  std::int64_t CoinsToCollect() const {
    return CollectCount() > 0 ? account.steps[size_t(CollectCount()) - 1].coins : 0;
  }
  int CollectCount() const {
    return static_cast<int>(std::ranges::count_if(account.steps, [](const Step& step) { return step.time <= Now(); }));
  }
  std::int64_t CollectTime() const { return account.steps.empty() ? 0 : account.steps[0].time; }
  std::optional<Casino::ProductData> ProductData() const override { return account.productData; }
  // Whoever has just collected is offered more, once until the app ends.
  bool TakePurchasePopup() { return account.productData && std::exchange(account.showPurchasePopup, false); }
  bool FrequentBonusPromoActive() const { return account.frequentBonusPromoActive; }
  Counted<IEventData> FrequentBonusPromoPopupData() const { return account.promoPopupData; }

 protected:
  void Update() override {
    DataExpirationModel::Update();
    if (!account.frequentBonusPromoActive || account.promoExpiration >= Now()) return;
    account.frequentBonusPromoActive = false;
    DispatchDataUpdateEvent();
  }
  // The next step is reached.
  void HandleDataExpiration() override {
    WaitForNextStep();
    DispatchDataUpdateEvent();
  }

 private:
  struct Step {
    std::int64_t time = 0, coins = 0;
  };
  static std::int64_t Now() { return ICasinoModel::Instance()->ServerTime(); }

  // A plan of a single step stands for all four. While there is none the old one holds: its button would sell coins
  // where it has offered them.
  void TakePlan(const INetworkData& data) {
    const std::vector<INetworkData> periods = ChildrenOf(data["periods"]);
    std::vector<Step> plan;
    for (const INetworkData& period : periods.empty() ? std::vector(4, data) : periods) {
      plan.push_back({period["collectTime"].GetLongData(), period["total"].GetLongData()});
    }
    std::ranges::sort(plan, {}, &Step::time);
    account.steps = std::move(plan);
    WaitForNextStep();
  }
  void WaitForNextStep() {
    const auto next = std::ranges::find_if(account.steps, [](const Step& step) { return step.time > Now(); });
    dataExpiryTime = next == account.steps.end() ? std::nullopt : std::optional(next->time);
  }

  // All of it is the player's, and goes with him.
  struct Account {
    std::vector<Step> steps;
    std::optional<Casino::ProductData> productData;
    bool showPurchasePopup = true;
    std::int64_t promoExpiration = 0;
    bool frequentBonusPromoActive = false;
    Counted<IEventData> promoPopupData;
  };
  Account account;
};

}  // namespace Vorq::Casino
