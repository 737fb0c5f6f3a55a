#include "base/commands/offers/PiggyBank.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Machines.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPiggyBankModel.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

// Twice before its end the player is reminded of it, with the next spin.
class PiggyBankModel final : public DataExpirationModel, public virtual IPiggyBankModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == ServerCommands::PiggyBankUpdate || command == ServerCommands::TriggerPiggyBankPopup) {
      const std::int64_t before = account.coins;
      TakeBank(data);
      if (account.coins < before) TakeBackNews(command);
    } else if (command == ServerCommands::StoreInventory && data["piggyBankData"]) {
      TakeProduct(data["piggyBankData"]);
    } else if (Integration::IsSpin(command) && account.reminder) {
      Remind(*std::exchange(account.reminder, {}));
    }
  }
  void ForgetAccount() override {
    account = {};
    dataExpiryTime.reset();
  }

  bool Capped() const override { return account.capped; }
  std::optional<Integration::AssetData> AssetData() const override { return account.assetData; }
  std::int64_t ExpiryTime() const override { return account.expiryTime; }
  Casino::ProductData ProductData() const override { return account.productData; }
  bool PromotionActive() const override { return account.promotionActive; }
  std::string BonusPercent() const override { return account.bonusPercent; }

 protected:
  void HandleDataExpiration() override {
    DataExpirationModel::HandleDataExpiration();
    const std::int64_t left = account.expiryTime - ICasinoModel::Instance()->ServerTime();
    if (left <= 0) {
      account.reminder.reset();
      return Queue(MakeCounted<LaunchPopupEvent>(ServerCommands::TriggerPiggyBankPopup));
    }
    const size_t stage = left > tenMinutes ? 0 : 1;
    if (!std::exchange(account.reminded[stage], true)) account.reminder = stage;
    CalculateNextCheck();
  }

 private:
  static constexpr std::int64_t tenMinutes = 600'000, oneHour = 3'600'000;

  void TakeBank(const INetworkData& data) {
    account.capped = ValueOr(data["capped"], false);
    if (const INetworkData id = data["assetId"]) {
      account.assetData =
          Integration::AssetData::FromId(ReplaceAll(id.GetStringData(), "casino_elements_1", "casino_piggybank"));
    }
    const std::int64_t end = ValueOr(data["expiryTime"], account.expiryTime);
    if (std::exchange(account.expiryTime, end) != end) {  // another bank
      account.reminded = {};
      account.reminder.reset();
    }
    TakeValue(data["total"], account.coins);
    account.defaultCoins = data["oldTotal"] ? std::optional(data["oldTotal"].GetLongData()) : std::nullopt;
    if (account.productData.Deliverables.contains(ProductDeliverableType::Coins)) FillProduct();
    CalculateNextCheck();
    DispatchDataUpdateEvent();
  }
  // It was bought out, and what is still to be said of it would sell the next one.
  static void TakeBackNews(const std::string& latest) {
    const auto casino = ICasinoModel::Instance();
    casino->ToastQueueModel()->RemoveToasts(ServerCommands::PiggyBankCapped);
    casino->ToastQueueModel()->RemoveToasts(ServerCommands::PiggyBankExpiringSoon);
    if (latest != ServerCommands::TriggerPiggyBankPopup)
      casino->EventQueueModel()->RemoveEventsOfType(ServerCommands::TriggerPiggyBankPopup);
  }
  void TakeProduct(const INetworkData& data) {
    account.productData = Casino::ProductData::FromServer(data["inventory"]);
    account.productData.Deliverables[ProductDeliverableType::Coins] = {};
    FillProduct();
    account.bonusPercent = TextOf(data["bonusPercent"]);
    account.promotionActive = account.defaultCoins.has_value();
    DispatchDataUpdateEvent();
  }
  void FillProduct() {
    ProductDeliverableData& goods = account.productData.Deliverables[ProductDeliverableType::Coins];
    goods.Type = ProductDeliverableType::Coins;
    goods.Value = account.coins;
    goods.ValueRegular = account.defaultCoins;
  }

  void CalculateNextCheck() {
    const std::int64_t left = account.expiryTime - ICasinoModel::Instance()->ServerTime();
    if (left <= 0) return;
    dataExpiryTime = account.expiryTime - (left > oneHour ? oneHour : left > tenMinutes ? tenMinutes : 0);
  }
  void Remind(size_t stage) {
    const std::string number = std::to_string(stage + 1), look = account.bonusPercent.empty() ? "Default" : "Promo";
    ToastData toast;
    toast.AssetData = {Network::CasinoAssetBundles::Toasts, "Toast_PiggyBank_ExpiringMessage" + number + "_" + look};
    toast.Type = ServerCommands::PiggyBankExpiringSoon;
    toast.Data = MakeCounted<ProductToastData>(account.productData);
    ICasinoModel::Instance()->ToastQueueModel()->AddToastDataToQueue(toast);
  }

  // All of it is the player's, and goes with him.
  struct Account {
    bool capped = false;
    std::optional<Integration::AssetData> assetData;
    std::int64_t expiryTime = 0, coins = 0;
    std::optional<std::int64_t> defaultCoins;  // without what a promotion puts on top
    Casino::ProductData productData;
    std::string bonusPercent;
    bool promotionActive = false;
    std::array<bool, 2> reminded{};  // an hour and ten minutes before the end
    std::optional<size_t> reminder;  // which of them waits for the next spin
  };
  Account account;
};
static const ModelFor<IPiggyBankModel, PiggyBankModel> model;

}  // namespace Vorq::Casino
