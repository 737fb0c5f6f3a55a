#pragma once

#include <set>

#include "ServerEventData.h"
#include "casino/store/ProductData.h"
#include "integration/casino/RewardTypes.h"

// What the casino has to say to its players.
namespace Vorq::Casino {

// Free words, with presents where there are any. Presents for the pet that come one after the other make one message.
class TriggerUserMessageEvent final : public ServerEventData {
 public:
  TriggerUserMessageEvent()
      : ServerEventData(ServerCommands::TriggerUserMessagePopup, EventPriority::GenericRewardPopup) {}
  bool ConsolidateEvent(const INetworkData& data) override;
  void ParseData(const INetworkData& data) override;

  RewardedActionType ActionType = RewardedActionType::Generic;
  std::string ActionUrl, ButtonText, CustomMessageText;
  bool EligibleForReward = false;
  std::vector<ProductDeliverableData> Rewards;
  std::set<std::string> RewardIds;
  bool PreventClose = false;
};

// Words and a picture, or a question with several answers.
class TriggerCommunityOutreachPopupEvent final : public ServerEventData {
 public:
  enum class Kind { None, InformationalOnly, InformationalWithArtwork, PollAudienceGraphic, PollAudienceRadioButtons };
  struct PollItem {
    int ItemId = 0;
    std::string Image, Text;
  };

  TriggerCommunityOutreachPopupEvent();
  void ParseData(const INetworkData& data) override;

  Kind CommunityOutreachType = Kind::None;
  std::string ActionUrl, BodyText, ButtonText, Image, TitleText;
  std::string PollId;
  std::vector<PollItem> PollItems;
};

// A coins' worth of news: the e-mail is verified, two accounts are one, a friend has used the player's code.
class EmailVerifiedEvent final : public ServerEventData {
 public:
  enum class VerificationResult { Verified, AlreadyVerified, AccountNotFound, MalformedData, VerifiedOtherAccount };

  EmailVerifiedEvent()
      : ServerEventData(ServerCommands::EmailVerified, EventPriority::EmailVerified, Repeat::IsAbsorbed) {}
  void ParseData(const INetworkData& data) override;

  VerificationResult Result = VerificationResult::Verified;
};
class AccountMergedRewardEvent final : public LobbyEventData {
 public:
  AccountMergedRewardEvent()
      : LobbyEventData(ServerCommands::AccountMergedReward, EventPriority::AccountMergedReward) {}
  void ParseData(const INetworkData& data) override;
};
class TriggerReferralCodePopup final : public ServerEventData {
 public:
  TriggerReferralCodePopup()
      : ServerEventData(ServerCommands::TriggerReferralCodePopup, EventPriority::ReferralCodePopup) {}
  void ParseData(const INetworkData& data) override;
};
class ReferralRewardClaimedEvent final : public ServerEventData {
 public:
  ReferralRewardClaimedEvent()
      : ServerEventData(ServerCommands::ReferralRewardClaimed, EventPriority::ReferralCodePopup,
                        Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override;
};

// The terms have changed, and the player has to accept them.
class TriggerPrivacyPopupEvent final : public ServerEventData {
 public:
  TriggerPrivacyPopupEvent()
      : ServerEventData(ServerCommands::TriggerPrivacyPopup, EventPriority::TriggerPrivacyPopup) {}
  void ParseData(const INetworkData& data) override;

  std::string CallbackId, Description, Header, PrivacyPolicyUrl, TermsOfServiceUrl;
};

}  // namespace Vorq::Casino
