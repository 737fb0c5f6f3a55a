/*
 * Holds one row of benefits for each VIP tier and answers questions about them with copies.
 * UpdateData looks for the table in whatever message it is given, writes the tiers named there
 * over their rows, and then tells the listeners once, when the whole message has been taken in.
 */
#include "casino/features/Feature.h"
#include "casino/model/features/IVipRewardsModel.h"

namespace Vorq::Casino {

// The table of the tiers. It may come along with any message.
class VipRewardsModel final : public DataUpdateModel, public virtual IVipRewardsModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const INetworkData rewards = message["data"]["vipRewards"];
    if (!rewards) return;
    // The rows are made once, before TakeTier writes to them by index. A tier's number is its
    // index, which needs VipLevel to count from 0 without gaps.
    if (levels.empty()) {
      for (size_t i = 0; i < EnumNames<VipLevel>().size(); ++i)
        levels.push_back({.VipLevel = static_cast<VipLevel>(i)});
    }
    for (const INetworkData& tier : ChildrenOf(rewards["levelDetails"])) TakeTier(tier);
    DispatchDataUpdateEvent();
  }

  std::vector<Casino::VipLevelData> VipLevelData() const override { return levels; }
  Casino::VipLevelData GetVipDataByLevel(VipLevel level) const override {
    return levels.empty() ? Casino::VipLevelData() : levels[static_cast<size_t>(level)];
  }
  Casino::VipLevelData GetVipDataByLevel(int index) const override {
    // An index past the end gives the last row: with 5 rows, index 5 becomes 4. VipRewardsPopup
    // relies on this when it asks for the tier above the highest. An empty table is caught first,
    // as size() - 1 would wrap around.
    return levels.empty() ? Casino::VipLevelData() : levels[std::min(static_cast<size_t>(index), levels.size() - 1)];
  }

 private:
  void TakeTier(const INetworkData& tier) {
    const auto level = FromServerText(tier.Name(), VipLevel::Bronze);
    // It starts from a fresh row, so numbers of an earlier message do not linger where this one
    // has none.
    Casino::VipLevelData read = {.VipLevel = level};
    TakeValue(tier["invitePercentExtra"], read.AcceptedInviteIncrease);
    TakeValue(tier["coinPackagePercentExtra"], read.CoinPurchaseIncrease);
    TakeValue(tier["dailyBonusPercentExtra"], read.DailyBonusWinningsIncrease);
    TakeValue(tier["emailGiftPercentExtra"], read.MarketingEmailGiftIncrease);
    TakeValue(tier["fanPageGiftPercentExtra"], read.FanPageGiftIncrease);
    TakeValue(tier["friendGiftBonus"], read.FriendGiftIncrease);
    TakeValue(tier["hourlyBonusPercentExtra"], read.PeriodicBonusIncrease);
    TakeValue(tier["vipXPPercentExtra"], read.VipExperienceIncrease);
    TakeValue(tier["vipXPRequired"], read.VipExperienceRequired);
    levels[static_cast<size_t>(level)] = read;
  }

  std::vector<Casino::VipLevelData> levels;  // one for each tier
};
static const ModelFor<IVipRewardsModel, VipRewardsModel> model;

}  // namespace Vorq::Casino
