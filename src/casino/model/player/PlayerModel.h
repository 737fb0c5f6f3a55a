#pragma once

#include "IPlayerModel.h"
#include "casino/model/DataUpdateModel.h"

namespace Vorq::Casino {

class PlayerModel : public DataUpdateModel, public virtual IPlayerModel {
 public:
  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override;

  std::string AccountId() const override { return accountId; }
  std::string UserName() const override { return userName; }
  std::int64_t CoinBalance() const override { return coinBalance; }
  std::int64_t DiamondBalance() const override { return diamondBalance; }
  int Level() const override { return level; }
  float LevelProgress() const override { return levelProgress; }
  Casino::VipLevel VipLevel() const override { return vipLevel; }
  std::int64_t VipExperience() const override { return vipExperience; }
  LevelUpRewards NextLevelRewards() const override { return nextLevelRewards; }
  // The others hear of them at the end of the frame, or of the next.
  bool NextLevelRewardsAvailable() const override { return Clock::Frame() <= nextLevelRewardsFrame + 1; }
  INetworkData NextLevelRewardsData() const override { return nextLevelRewardsData; }
  bool FirstSession() const override { return firstSession; }
  int DailySessionCount() const override { return dailySessionCount; }
  Casino::AccountFlags AccountFlags() const override { return accountFlags; }
  PlayerDailySessionFlags DailySessionFlags() const override { return dailySessionFlags; }
  bool AccountDeleted() const override { return accountDeleted; }
  bool DeleteAccountEnabled() const override { return deleteAccountEnabled; }
  bool AccountMerged() const override { return accountMerged; }
  std::int64_t AccountMergeReward() const override { return accountMergeReward; }
  std::vector<LoginType> EnabledLoginTypes() const override { return enabledLoginTypes; }
  std::string EmailAddress() const override { return emailAddress; }
  bool EmailVerified() const override { return emailVerified; }
  bool AppleConnected() const override { return appleConnected; }
  bool AppleRewardClaimed() const override { return appleRewardClaimed; }
  bool FacebookRewardClaimed() const override { return facebookRewardClaimed; }
  bool SmsAdded() const override { return smsAdded; }
  bool SmsOptIn() const override { return smsOptIn; }
  bool SmsFeatureEnabled() const override { return smsVerificationReward >= 1; }
  std::int64_t SmsVerificationReward() const override { return smsVerificationReward; }
  bool MyProfileFeatureEnabled() const override { return myProfileFeatureEnabled; }
  std::int64_t ShowPromptDelay() const override { return showPromptDelay; }
  Casino::Profile Profile() const override { return profile; }
  bool ShareEnabled() const override { return shareEnabled; }
  bool IsReferralAvailable() const override { return isReferralAvailable; }
  std::int64_t InviteBonus() const override { return inviteBonus; }
  int InviteMinimumLevelRequirement() const override { return inviteMinimumLevelRequirement; }
  bool CasinoHostAvailable() const override { return vipLevel >= VipLevel::Diamond; }
  std::vector<std::pair<std::string, std::int64_t>> SelfExclusionDurations() const override {
    return selfExclusionDurations;
  }
  std::optional<std::int64_t> SelfExclusionExpirationTime() const override { return selfExclusionExpirationTime; }

  void UpdateAccountFlags(const Casino::AccountFlags& flags, bool writeToServer) override;
  void UpdateDailySessionFlags(const PlayerDailySessionFlags& flags, bool writeToServer) override;
  void UpdateProfile(const Casino::Profile& newProfile, bool writeToServer) override;

 protected:
  void OnStarted() override;

 private:
  void TakeFlags(const INetworkData& data);
  // False when the server has told something newer before.
  bool TakePlayer(const INetworkData& player, bool isNews);
  void TakeExtension(const INetworkData& extension);
  void TakeNextLevel(const INetworkData& nextLevel);
  // True when the command is one after which the player counts as changed.
  bool TakeCommand(const std::string& command, const INetworkData& data);
  void TakeLogin(const INetworkData& data);
  bool TakeAccountConfig(const INetworkData& data);
  void TellLogger() const;

  void FacebookLoggedInHandler() { FacebookLoginEvent(); }
  void FacebookLoggedOutHandler() { FacebookLogoutEvent(); }

  std::string accountId, userName, emailAddress;
  std::int64_t coinBalance = 0, diamondBalance = 0, vipExperience = 0;
  int level = 0;
  float levelProgress = 0;
  Casino::VipLevel vipLevel = VipLevel::Bronze;
  LevelUpRewards nextLevelRewards;
  long nextLevelRewardsFrame = -2;  // in which they came
  INetworkData nextLevelRewardsData;
  bool firstSession = false;
  int dailySessionCount = 0;
  Casino::AccountFlags accountFlags;
  PlayerDailySessionFlags dailySessionFlags;
  bool accountDeleted = false, deleteAccountEnabled = false, accountMerged = false;
  std::int64_t accountMergeReward = 0;
  std::vector<LoginType> enabledLoginTypes;
  bool emailVerified = false, appleConnected = false, appleRewardClaimed = false, facebookRewardClaimed = false;
  bool smsAdded = false, smsOptIn = false, myProfileFeatureEnabled = false, shareEnabled = false;
  std::int64_t smsVerificationReward = 0, showPromptDelay = 0, inviteBonus = 0;
  int inviteMinimumLevelRequirement = 0;
  bool isReferralAvailable = false;
  Casino::Profile profile;
  std::vector<std::pair<std::string, std::int64_t>> selfExclusionDurations;
  std::optional<std::int64_t> selfExclusionExpirationTime;
  double lastUpdate = 0;
};

}  // namespace Vorq::Casino
