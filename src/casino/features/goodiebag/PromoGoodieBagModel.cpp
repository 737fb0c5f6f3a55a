#include "base/commands/Session.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPromoGoodieBagModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/PromoGoodieBagCollectRequest.h"

namespace Vorq::Casino {

class PromoGoodieBagModel final : public DataExpirationModel, public virtual IPromoGoodieBagModel {
 public:
  void UpdateData(const INetworkData& message) override {
    using namespace ServerCommands;
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == TriggerPromoGoodieBagInfoPopup) {
      infoAssetData = Integration::AssetData::FromId(TextOf(data["assetId"]));
      TakeValue(data["maxBonusPercent"], maxBonusPercent);
      if (!promotionExpiryTime && data["expiryTime"]) promotionExpiryTime = data["expiryTime"].GetLongData();
      if (!dataExpiryTime) dataExpiryTime = promotionExpiryTime;
      lastKnownActiveStateAccountId = TextOf(data["accountId"]);
    } else if (command == PromoGoodieBagProgressUpdate) {
      TakeProgress(data);
      DispatchDataUpdateEvent();
    } else if (command == TriggerPromoGoodieBagRewardPopup) {
      currentState = promotionExpiryTime > Now() ? GoodieBagState::Enabled : GoodieBagState::Expired;
      DispatchDataUpdateEvent();
    } else if (Integration::IsLogin(command) || command == AuthenticateUser) {
      const bool isOther = lastKnownActiveStateAccountId != ICasinoModel::Instance()->PlayerModel()->AccountId();
      if (isOther) PromotionEndedEvent();
    }
  }

  GoodieBagState CurrentState() const override { return currentState; }
  double CoinsEarned() const override { return coinsEarned; }
  float CurrentBonusPercentage() const override { return periods.empty() ? 0 : periods.front().bonusPercent; }
  int MaxBonusPercent() const override { return maxBonusPercent; }
  Integration::AssetData InfoAssetData() const override { return infoAssetData; }
  std::optional<std::int64_t> ActivePromotionExpiryTime() const override {
    return periods.empty() ? std::nullopt : periods.back().end;
  }
  std::optional<std::int64_t> PromotionExpiryTime() const override { return promotionExpiryTime; }

 protected:
  void Update() override {
    DataExpirationModel::Update();
    if (periods.empty() || !periods.front().end || periods.front().end >= Now()) return;
    RemoveFinishedPeriods();
    DispatchDataUpdateEvent();
  }
  // The bag is paid out when the last of its periods is over.
  void HandleDataExpiration() override {
    RemoveFinishedPeriods();
    if (currentState == GoodieBagState::Active) {
      Integration::INetworkManager::Send(Integration::PromoGoodieBagCollectRequest());
      ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(
          ServerCommands::TriggerPromoGoodieBagActivatePopup);
    }
    if (!periods.empty()) {
      dataExpiryTime = ActivePromotionExpiryTime();
    } else if (promotionExpiryTime >= Now()) {
      dataExpiryTime = promotionExpiryTime;
      currentState = GoodieBagState::Enabled;
    } else {
      dataExpiryTime.reset();
      promotionExpiryTime.reset();
      currentState = GoodieBagState::Expired;
    }
    DispatchDataUpdateEvent();
    const bool isAnnounced = ICasinoModel::Instance()->EventQueueModel()->CheckEventQueueForType(
        ServerCommands::TriggerPromoGoodieBagActivatePopup);
    if (currentState == GoodieBagState::Expired && !isAnnounced) PromotionEndedEvent();
  }

 private:
  // Each purchase brings one.
  struct Period {
    float bonusPercent = 0;
    std::optional<std::int64_t> end;
  };
  static std::int64_t Now() { return ICasinoModel::Instance()->ServerTime(); }

  void RemoveFinishedPeriods() {
    std::erase_if(periods, [](const Period& period) { return !period.end || *period.end <= Now(); });
  }
  void TakeProgress(const INetworkData& data) {
    RemoveFinishedPeriods();
    if (const INetworkData end = data["expiryTime"]) promotionExpiryTime = end.GetLongData();
    coinsEarned = ValueOr(data["goodieBagBalance"], 0.0);
    if (data["purchases"]) periods.clear();
    for (const INetworkData& purchase : ChildrenOf(data["purchases"])) {
      Period& period = periods.emplace_back();
      TakeValue(purchase["bonusPercent"], period.bonusPercent);
      if (const INetworkData end = purchase["expiryTime"]) period.end = end.GetLongData();
    }
    if (!periods.empty()) {
      dataExpiryTime = ActivePromotionExpiryTime();
      currentState = GoodieBagState::Active;
    } else if (promotionExpiryTime) {
      dataExpiryTime = promotionExpiryTime;
      currentState = GoodieBagState::Enabled;
    }
    lastKnownActiveStateAccountId = TextOf(data["accountId"]);
  }

  GoodieBagState currentState = GoodieBagState::Inactive;
  std::vector<Period> periods;
  double coinsEarned = 0;
  int maxBonusPercent = 0;
  Integration::AssetData infoAssetData;
  std::optional<std::int64_t> promotionExpiryTime;
  std::string lastKnownActiveStateAccountId;
};
static const ModelFor<IPromoGoodieBagModel, PromoGoodieBagModel> model;

}  // namespace Vorq::Casino
