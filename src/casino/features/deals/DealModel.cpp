#include "base/commands/offers/Deals.h"
#include "base/commands/offers/Store.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IDealModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

class DealModel final : public DataExpirationModel, public virtual IDealModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const std::string command = TextOf(message["command"]);
    if (command == ServerCommands::TriggerDealPopup) {
      const bool isSuppressed = ValueOr(message["data"]["suppressPopup"], false);  // it waits behind the button
      dealPopupData = news = ICasinoModel::Instance()->EventQueueModel()->GetQueuedEventByType(command, isSuppressed);
    } else if (command == ServerCommands::PurchaseTimedPromo) {
      End();
      DispatchDataUpdateEvent();
    } else if (command == ServerCommands::StoreInventory) {
      TakeInventory(message["data"]);
    }
  }
  void ForgetAccount() override {
    Clear();
    news = nullptr;
    dataExpiryTime.reset();
    DispatchDataUpdateEvent();
  }

  std::optional<std::int64_t> ExpiryTime() const override { return expiryTime; }
  std::optional<Casino::ProductData> ProductData() const override { return productData; }
  Counted<IEventData> DealPopupData() const override { return dealPopupData; }

 protected:
  // There may be another one.
  void HandleDataExpiration() override {
    End();
    Integration::INetworkManager::Send(Integration::RefreshPromoRequest("Deal"));
    DataExpirationModel::HandleDataExpiration();
  }

 private:
  void Clear() {
    dealPopupData = nullptr;
    expiryTime.reset();
    productData.reset();
  }
  // Its news may still wait for the player to leave his game, or behind others. He would buy it once more.
  void End() {
    Clear();
    ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(ServerCommands::TriggerDealPopup);
  }
  void TakeInventory(const INetworkData& data) {
    if (ValueOr(data["clearData"], false)) Clear();
    const INetworkData deal = data["dealButton"];
    if (!deal) return;
    const auto end = ValueOr(deal["expiryTime"], std::int64_t{0});
    if (ICasinoModel::Instance()->ServerTime() < end) {
      productData = Casino::ProductData::FromServer(deal["product"]);
      expiryTime = dataExpiryTime = end;
      // The button in the bar opens the news of it once more, with what holds now.
      if (news) news->ConsolidateEvent(deal);
      dealPopupData = news;
    } else {
      Clear();
    }
    DispatchDataUpdateEvent();
  }

  Counted<IEventData> dealPopupData;
  Counted<IEventData> news;  // the last; the server may clear all that is on sale, and send the deal again later
  std::optional<Casino::ProductData> productData;
  std::optional<std::int64_t> expiryTime;
};
static const ModelFor<IDealModel, DealModel> model;

}  // namespace Vorq::Casino
