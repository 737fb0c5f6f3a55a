#pragma once

#include "PlayerTypes.h"
#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// The player and the account, as the server last told them.
class IPlayerModel : public virtual IDataUpdateModel {
 public:
  virtual std::string AccountId() const { return {}; }
  virtual std::string UserName() const { return {}; }
  virtual std::int64_t CoinBalance() const { return {}; }
  virtual std::int64_t DiamondBalance() const { return {}; }
  virtual int Level() const { return {}; }
  virtual float LevelProgress() const { return {}; }  // towards the next level
  virtual Casino::VipLevel VipLevel() const { return {}; }
  virtual std::int64_t VipExperience() const { return {}; }
  virtual LevelUpRewards NextLevelRewards() const { return {}; }
  virtual bool NextLevelRewardsAvailable() const { return {}; }  // with a message of this frame
  virtual INetworkData NextLevelRewardsData() const { return {}; }

  virtual bool FirstSession() const { return {}; }
  virtual int DailySessionCount() const { return {}; }
  virtual Casino::AccountFlags AccountFlags() const { return {}; }
  virtual PlayerDailySessionFlags DailySessionFlags() const { return {}; }

  // The account
  virtual bool AccountDeleted() const { return {}; }
  virtual bool DeleteAccountEnabled() const { return {}; }
  virtual bool AccountMerged() const { return {}; }
  virtual std::int64_t AccountMergeReward() const { return {}; }
  virtual std::vector<LoginType> EnabledLoginTypes() const { return {}; }
  virtual std::string EmailAddress() const { return {}; }
  virtual bool EmailVerified() const { return {}; }
  virtual bool AppleConnected() const { return {}; }
  virtual bool AppleRewardClaimed() const { return {}; }
  virtual bool FacebookRewardClaimed() const { return {}; }
  virtual bool SmsAdded() const { return {}; }
  virtual bool SmsOptIn() const { return {}; }
  virtual bool SmsFeatureEnabled() const { return {}; }
  virtual std::int64_t SmsVerificationReward() const { return {}; }
  virtual bool MyProfileFeatureEnabled() const { return {}; }
  virtual std::int64_t ShowPromptDelay() const { return {}; }  // milliseconds
  virtual Casino::Profile Profile() const { return {}; }
  virtual bool ShareEnabled() const { return {}; }
  virtual bool IsReferralAvailable() const { return {}; }
  virtual std::int64_t InviteBonus() const { return {}; }
  virtual int InviteMinimumLevelRequirement() const { return {}; }
  virtual bool CasinoHostAvailable() const { return {}; }

  // The player may shut himself out for a while. A time of -1 means for good.
  virtual std::vector<std::pair<std::string, std::int64_t>> SelfExclusionDurations() const { return {}; }
  virtual std::optional<std::int64_t> SelfExclusionExpirationTime() const { return {}; }

  virtual void UpdateAccountFlags(const Casino::AccountFlags& flags, bool writeToServer) {}
  virtual void UpdateDailySessionFlags(const PlayerDailySessionFlags& flags, bool writeToServer) {}
  virtual void UpdateProfile(const Casino::Profile& profile, bool writeToServer) {}

  Event<> AccountChangedEvent;  // somebody else signs in; nothing of him is known yet
  Event<> FacebookLoginEvent;
  Event<> FacebookLogoutEvent;
  Event<const std::string&> ShowDialogEvent;  // "accountMerge" or "accountSwitch"
  Event<> UserAuthenticatedEvent;
  Event<> UserLoggedInEvent;
};

}  // namespace Vorq::Casino
