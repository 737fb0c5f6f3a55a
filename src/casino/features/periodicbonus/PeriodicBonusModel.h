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
      if (ValueOr(data["clearData"], false)) productData.reset();
      if (const INetworkData product = data["hourlyBonus"]) productData = Casino::ProductData::FromServer(product);
    } else if (command == ServerCommands::TriggerPromoVimbletonInfoPopup) {
      promoExpiration = ValueOr(data["expiryTime"], std::int64_t{0});
      frequentBonusPromoActive = promoExpiration > Now();
      promoPopupData = ICasinoModel::Instance()->EventQueueModel()->GetQueuedEventByType(command, false);
    } else {
      return;
    }
    DispatchDataUpdateEvent();
  }
  void ForgetAccount() override {
    productData.reset();
    frequentBonusPromoActive = false;
    promoPopupData = nullptr;
  }

  PeriodicBonusState CurrentState() const override {
    return CollectCount() > 0 ? PeriodicBonusState::Collect : PeriodicBonusState::Countdown;
  }
  std::int64_t CoinsToCollect() const { return CollectCount() > 0 ? steps[size_t(CollectCount()) - 1].coins : 0; }
  int CollectCount() const {
    return static_cast<int>(std::ranges::count_if(steps, [](const Step& step) { return step.time <= Now(); }));
  }
  std::int64_t CollectTime() const { return steps.empty() ? 0 : steps[0].time; }
  std::optional<Casino::ProductData> ProductData() const override { return productData; }
  // Whoever has just collected is offered more, once until the app ends.
  bool TakePurchasePopup() { return productData && std::exchange(showPurchasePopup, false); }
  bool FrequentBonusPromoActive() const { return frequentBonusPromoActive; }
  Counted<IEventData> FrequentBonusPromoPopupData() const { return promoPopupData; }

 protected:
  void Update() override {
    DataExpirationModel::Update();
    if (!frequentBonusPromoActive || promoExpiration >= Now()) return;
    frequentBonusPromoActive = false;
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
    steps = std::move(plan);
    WaitForNextStep();
  }
  void WaitForNextStep() {
    const auto next = std::ranges::find_if(steps, [](const Step& step) { return step.time > Now(); });
    dataExpiryTime = next == steps.end() ? std::nullopt : std::optional(next->time);
  }

  std::vector<Step> steps;
  std::optional<Casino::ProductData> productData;
  bool showPurchasePopup = true;
  std::int64_t promoExpiration = 0;
  bool frequentBonusPromoActive = false;
  Counted<IEventData> promoPopupData;
};

}  // namespace Vorq::Casino
