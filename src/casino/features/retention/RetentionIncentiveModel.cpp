#include "base/commands/rewards/Presents.h"
#include "base/commands/rewards/Retention.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IRetentionIncentiveModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

// Keeps the calendar as the server last told it, and asks for a new one when the next day begins.
class RetentionIncentiveModel final : public DataExpirationModel, public virtual IRetentionIncentiveModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const std::string command = TextOf(message["command"]);
    if (command == ServerCommands::CollectReward) return CollectRewardEvent();
    if (command != ServerCommands::RetentionIncentiveUpdate) return;
    const INetworkData data = message["data"];
    TakeValue(data["consecutiveDay"], consecutiveDays);
    if (const INetworkData time = data["nextCollectTime"]) dataExpiryTime = time.GetLongData();
    TakeValue(data["isNewPlayer"], isNewPlayer);
    if (const INetworkData days = data["playerRewardData"]) {
      playerRewards.clear();
      for (const INetworkData& day : ChildrenOf(days)) playerRewards.push_back(ReadDay(day));
    }
    DispatchDataUpdateEvent();
  }

  int ConsecutiveDays() const override { return consecutiveDays; }
  bool IsNewPlayer() const override { return isNewPlayer; }
  std::optional<std::int64_t> NextCollectTime() const override { return dataExpiryTime; }
  std::vector<PlayerReward> PlayerRewards() const override { return playerRewards; }

  void CheckIfPromotionEnded() override {
    if (consecutiveDays == lastDay) PromotionEndedEvent();
  }

 protected:
  void OnStarted() override {
    DataExpirationModel::OnStarted();
    ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::RetentionIncentive, false);
    ICasinoModel::Instance()->EventQueueModel()->DataUpdateEvent();  // the calendar may have waited for its days
  }
  void HandleDataExpiration() override {
    DataExpirationModel::HandleDataExpiration();
    if (!PauseDataExpiration()) Integration::INetworkManager::Send(Integration::RefreshPromoRequest("Retention"));
  }

 private:
  static constexpr int lastDay = 7;

  static PlayerReward ReadDay(const INetworkData& day) {
    PlayerReward read = {.ActionType = TextOf(day["actionType"]), .RewardDeliverables = {}};
    for (const INetworkData& reward : ChildrenOf(day["rewards"])) {
      const auto type = ProductDeliverableTypes::ConvertTypeStringToEnum(TextOf(reward["rewardType"]));
      auto& rewards = read.RewardDeliverables;
      if (std::ranges::find(rewards, type, &ProductDeliverableData::Type) != rewards.end()) continue;
      rewards.push_back({.Type = type,
                         .Id = TextOf(reward["value"]),
                         .Value = ValueOr(reward["amount"], std::int64_t{0}),
                         .ValueRegular = {}});
    }
    return read;
  }

  int consecutiveDays = 0;
  bool isNewPlayer = false;
  std::vector<PlayerReward> playerRewards;
};
static const ModelFor<IRetentionIncentiveModel, RetentionIncentiveModel> model;

}  // namespace Vorq::Casino
