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
    return DueSteps() > 0 ? PeriodicBonusState::Collect : PeriodicBonusState::Countdown;
  }
  std::int64_t CoinsToCollect() const { return DueSteps() > 0 ? account.steps[DueSteps() - 1].coins : 0; }
  // How many of the four steps are filled. A bonus without steps is always whole.
  int CollectCount() const { return account.isWhole ? 4 : static_cast<int>(DueSteps()); }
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
  size_t DueSteps() const {
    return static_cast<size_t>(
        std::ranges::count_if(account.steps, [](const Step& step) { return step.time <= Now(); }));
  }

  // While there is no plan the old one holds: its button would sell coins where it has offered them.
  void TakePlan(const INetworkData& data) {
    const std::vector<INetworkData> periods = ChildrenOf(data["periods"]);
    std::vector<Step> plan;
    for (const INetworkData& period : periods.empty() ? std::vector{data} : periods) {
      plan.push_back({period["collectTime"].GetLongData(), period["total"].GetLongData()});
    }
    std::ranges::sort(plan, {}, &Step::time);
    account.steps = std::move(plan);
    account.isWhole = periods.empty();
    WaitForNextStep();
  }
  void WaitForNextStep() {
    const auto next = std::ranges::find_if(account.steps, [](const Step& step) { return step.time > Now(); });
    dataExpiryTime = next == account.steps.end() ? std::nullopt : std::optional(next->time);
  }

  // All of it is the player's, and goes with him.
  struct Account {
    std::vector<Step> steps;
    bool isWhole = false;  // all of it comes at once
    std::optional<Casino::ProductData> productData;
    bool showPurchasePopup = true;
    std::int64_t promoExpiration = 0;
    bool frequentBonusPromoActive = false;
    Counted<IEventData> promoPopupData;
  };
  Account account;
};

}  // namespace Vorq::Casino
