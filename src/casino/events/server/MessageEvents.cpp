#include "MessageEvents.h"

#include "base/ServerTexts.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerUserMessageEvent> userMessage(ServerCommands::TriggerUserMessagePopup);
static const ServerEvent<TriggerCommunityOutreachPopupEvent> outreach(ServerCommands::TriggerCommunityOutreachPopup);
static const ServerEvent<EmailVerifiedEvent> emailVerified(ServerCommands::EmailVerified);
static const ServerEvent<AccountMergedRewardEvent> accountMerged(ServerCommands::AccountMergedReward);
static const ServerEvent<TriggerReferralCodePopup> referralCode(ServerCommands::TriggerReferralCodePopup);
static const ServerEvent<ReferralRewardClaimedEvent> referralReward(ServerCommands::ReferralRewardClaimed);
static const ServerEvent<TriggerPrivacyPopupEvent> privacy(ServerCommands::TriggerPrivacyPopup);

// Messages

static bool IsForPet(ProductDeliverableType type) {
  using enum ProductDeliverableType;
  static constexpr ProductDeliverableType kinds[] = {PetCosmetic, PetExperience,   PetFood, PetPerk, PetPoints,
                                                     PetPowerUp,  PetSuperWhistle, PetToy,  PetTrick};
  return std::ranges::find(kinds, type) != std::end(kinds);
}

void TriggerUserMessageEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["actionUrl"], ActionUrl);
  TakeValue(data["cta"], ButtonText);
  TakeValue(data["message"], CustomMessageText);
  EligibleForReward |= ValueOr(data["rewardEligible"], true);
  if (data["rewardId"]) RewardIds.insert(TextOf(data["rewardId"]));
  const INetworkData reward = data["playerRewardData"];
  if (reward["rewards"] && reward["actionType"]) {
    ActionType = RewardedActionTypes::ConvertStringToRewardedActionType(TextOf(reward["actionType"]));
  }
  for (const INetworkData& each : ChildrenOf(reward["rewards"])) {
    const auto type = ProductDeliverableTypes::ConvertTypeStringToEnum(TextOf(each["rewardType"]));
    const bool isKnown = std::ranges::find(Rewards, type, &ProductDeliverableData::Type) != Rewards.end();
    if (type == ProductDeliverableType::Unknown || isKnown) continue;
    Rewards.push_back({.Type = type,
                       .Id = TextOf(each["value"]),
                       .Value = ValueOr(each["amount"], std::int64_t{0}),
                       .ValueRegular = {}});
  }
  PreventClose = ValueOr(data["terminate"], false) || ActionType == RewardedActionType::ForcedUpgrade;
}

bool TriggerUserMessageEvent::ConsolidateEvent(const INetworkData& data) {
  const std::vector<INetworkData> others = ChildrenOf(data["playerRewardData"]["rewards"]);
  const bool areForPet = std::ranges::all_of(others, [](const INetworkData& each) {
    return IsForPet(ProductDeliverableTypes::ConvertTypeStringToEnum(TextOf(each["rewardType"])));
  });
  const bool isForPet = std::ranges::any_of(Rewards, IsForPet, &ProductDeliverableData::Type);
  if (!data["playerRewardData"] || !areForPet || !isForPet) return false;
  ParseData(data);
  return true;
}

TriggerCommunityOutreachPopupEvent::TriggerCommunityOutreachPopupEvent()
    : ServerEventData(ServerCommands::TriggerCommunityOutreachPopup, EventPriority::StartOfQueue(), Repeat::Stays) {}

void TriggerCommunityOutreachPopupEvent::ParseData(const INetworkData& data) {
  static constexpr std::string_view kinds[] = {"", "Information", "InfoWithArtWork", "GraphicPoll", "RadioButtonsPoll"};
  SetView("casino_onboarding_communityoutreach/Popup_CommunityOutreach");
  TakeValue(data["actionUrl"], ActionUrl);
  TakeValue(data["messageText"], BodyText);
  TakeValue(data["ctaButtonText"], ButtonText);
  TakeValue(data["titleText"], TitleText);
  CommunityOutreachType = Integration::FromServerText(kinds, TextOf(data["configuration"]), Kind::None);
  if (CommunityOutreachType == Kind::InformationalWithArtwork) TakeValue(data["titleImage"], Image);
  if (CommunityOutreachType < Kind::PollAudienceGraphic) return;
  TakeValue(data["pollData"]["id"], PollId);
  for (const INetworkData& option : ChildrenOf(data["pollData"]["options"])) {
    PollItems.push_back({ValueOr(option["optionId"], 0), TextOf(option["optionImage"]), TextOf(option["optionText"])});
  }
}

void EmailVerifiedEvent::ParseData(const INetworkData& data) {
  SetView("casino_mobile/Popup_Reward_EmailVerification");
  TakeValue(data["coinReward"], totalCoinsAwarded);
  Result = Integration::FromServerText(TextOf(data["type"]), Result);
}

void AccountMergedRewardEvent::ParseData(const INetworkData& data) {
  SetView("casino_onboarding_facebooklogin/Popup_Reward_AccountMerged");
  TakeValue(data["coins"], totalCoinsAwarded);
}

void TriggerReferralCodePopup::ParseData(const INetworkData& data) {
  SetView("application/Popup_ReferralCode_Entry");
  TakeValue(data["amount"], totalCoinsAwarded);
}

void ReferralRewardClaimedEvent::ParseData(const INetworkData& data) {
  SetView("application/Popup_ReferralCode_Reward");
  TakeValue(data["amount"], totalCoinsAwarded);
}

void TriggerPrivacyPopupEvent::ParseData(const INetworkData& data) {
  SetView("casino_onboarding_privacypopup/Popup_Privacy");
  TakeValue(data["id"], CallbackId);
  TakeValue(data["header"], Header);
  TakeValue(data["description"], Description);
  TakeValue(data["urlPrivacy"], PrivacyPolicyUrl);
  TakeValue(data["urlTOS"], TermsOfServiceUrl);
}

}  // namespace Vorq::Casino
