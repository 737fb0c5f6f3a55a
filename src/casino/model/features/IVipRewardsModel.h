#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/model/player/PlayerTypes.h"

namespace Vorq::Casino {

// What a tier of the VIP programme is worth, in percent on top, and the experience that it takes.
struct VipLevelData {
  int AcceptedInviteIncrease = 0;
  int CoinPurchaseIncrease = 0;
  int DailyBonusWinningsIncrease = 0;
  int MarketingEmailGiftIncrease = 0;
  int FanPageGiftIncrease = 0;
  int FriendGiftIncrease = 0;
  int PeriodicBonusIncrease = 0;
  int VipExperienceIncrease = 0;
  Casino::VipLevel VipLevel = Casino::VipLevel::Bronze;
  int VipExperienceRequired = 1;
};

// The tiers of loyal players, and what each of them brings.
class IVipRewardsModel : public virtual IDataUpdateModel {
 public:
  // All tiers, the lowest first. Empty until the server has told of them.
  virtual std::vector<Casino::VipLevelData> VipLevelData() const { return {}; }
  virtual Casino::VipLevelData GetVipDataByLevel(VipLevel /*level*/) const { return {}; }
  // By its place. Behind the last one there is nothing more to reach.
  virtual Casino::VipLevelData GetVipDataByLevel(int /*index*/) const { return {}; }
};

}  // namespace Vorq::Casino
