#pragma once

#include "casino/model/features/IGiftingModel.h"

// The rows of the lists of gifts, and what each of them says.
namespace Vorq::Casino {

// Without the social network there are no friends to take anything from. These are there all the same.
inline bool ComesFromTheCasino(const BaseFriendListItemModel& item) {
  using enum GiftListItemType;
  return item.Type == CollectCasinoGift || item.Type == CollectMysteryBonusGift || item.Type == CollectInviteReward ||
         item.Type == CollectInviteAcceptedReward;
}

struct SendGiftModel final : BaseFriendListItemModel {
  SendGiftModel() : BaseFriendListItemModel(GiftListItemType::SendGift) {}
  std::string Description() const override;
};

struct AskForHelpModel final : BaseFriendListItemModel {
  AskForHelpModel() : BaseFriendListItemModel(GiftListItemType::AskForHelp) {}
};

struct InviteFriendModel final : BaseFriendListItemModel {
  InviteFriendModel() : BaseFriendListItemModel(GiftListItemType::InviteFriend) {}
};

// Of the casino itself, once a day. Its row is always there.
struct CollectCasinoGiftModel final : BaseFriendListItemModel {
  static constexpr char CantCollectDescription[] = "Come back tomorrow to collect more free coins on us.";

  CollectCasinoGiftModel() : BaseFriendListItemModel(GiftListItemType::CollectCasinoGift) {}
  std::string Description() const override;
};

// Earned by spinning, and to be had from the next day on, for a while.
struct CollectMysteryBonusGiftModel final : BaseFriendListItemModel {
  static constexpr char CountdownDescription[] = "Come back tomorrow to collect your prize!";
  static constexpr char CollectStateClockPrefix[] = "Expires in ";
  static constexpr char CountdownStateClockPrefix[] = "Collect in ";
  static constexpr Color CollectStateClockColor{1, 0, 0, 1}, CountdownStateClockColor{0, 1, 0, 1};

  CollectMysteryBonusGiftModel() : BaseFriendListItemModel(GiftListItemType::CollectMysteryBonusGift) {}
  std::string Description() const override;
  bool IsOpen(std::int64_t now) const { return now >= CollectTime && now < ExpiryTime; }

  std::int64_t CollectTime = 0, ExpiryTime = 0;
};

// Coins of a friend who may get something back.
struct FriendsCoinsModel : BaseFriendListItemModel {
  using BaseFriendListItemModel::BaseFriendListItemModel;

  bool CanGiftBack = false;
  std::string GiftBackId;
};
struct CollectFriendGiftModel final : FriendsCoinsModel {
  CollectFriendGiftModel() : FriendsCoinsModel(GiftListItemType::CollectFriendGift) {}
  std::string Description() const override;
};
struct CollectHelpModel final : FriendsCoinsModel {
  CollectHelpModel() : FriendsCoinsModel(GiftListItemType::CollectHelp) {}
  std::string Description() const override;
};

struct SendHelpModel final : BaseFriendListItemModel {
  SendHelpModel() : BaseFriendListItemModel(GiftListItemType::SendHelp) {}
  std::string Description() const override { return "Needs your help! Send free coins!"; }
};

struct CollectInviteRewardModel final : BaseFriendListItemModel {
  CollectInviteRewardModel() : BaseFriendListItemModel(GiftListItemType::CollectInviteReward) {}
  std::string Description() const override { return "Invited you to play!"; }
};
struct CollectInviteAcceptedRewardModel final : BaseFriendListItemModel {
  CollectInviteAcceptedRewardModel() : BaseFriendListItemModel(GiftListItemType::CollectInviteAcceptedReward) {}
  std::string Description() const override { return "Accepted your invite!"; }
};

// Offers to log in at the social network, where the friends are.
struct FacebookConnectModel final : BaseFriendListItemModel {
  FacebookConnectModel() : BaseFriendListItemModel(GiftListItemType::FacebookConnect) {}
  float VisualHeight() const override { return 160; }

  bool AccountMerged = false;
};

// Somebody has come to the casino because the player had shared a win.
struct ReferralRewardAcceptedModel : BaseFriendListItemModel {
  using BaseFriendListItemModel::BaseFriendListItemModel;
  float VisualHeight() const override { return 160; }

  std::string Message;
};
struct CollectShareJackpotModel final : ReferralRewardAcceptedModel {
  CollectShareJackpotModel() : ReferralRewardAcceptedModel(GiftListItemType::ShareJackpot) {}
};
struct CollectShareWinModel final : ReferralRewardAcceptedModel {
  CollectShareWinModel() : ReferralRewardAcceptedModel(GiftListItemType::ShareWin) {}
};

}  // namespace Vorq::Casino
