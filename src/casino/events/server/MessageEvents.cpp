/*
 * Builds the popups for messages with presents and for the introduction of single features. A
 * message event can take in a later one: ConsolidateEvent decides whether both are about the pet
 * and then runs ParseData again on the same object, so that method has to add to what is there and
 * not start afresh. The onboarding event looks up its view by the feature the server names.
 */
#include "MessageEvents.h"

#include "base/AppSettings.h"
#include "base/commands/players/Outreach.h"
#include "base/commands/rewards/Presents.h"
#include "casino/services/IExternalServicesManager.h"

namespace Vorq::Casino {

static bool IsForPet(ProductDeliverableType type) {
  using enum ProductDeliverableType;
  static constexpr ProductDeliverableType kinds[] = {PetCosmetic, PetExperience,   PetFood, PetPerk, PetPoints,
                                                     PetPowerUp,  PetSuperWhistle, PetToy,  PetTrick};
  return std::ranges::find(kinds, type) != std::end(kinds);
}

static const ServerEvent<TriggerUserMessageEvent> userMessage(ServerCommands::TriggerUserMessagePopup);
static const ServerEvent<TriggerOnboardingPopupEvent> onboarding(
    ServerCommands::TriggerOnboardingPopup, [](const INetworkData& data) {
      // Only the push notification offer depends on the services manager. For other types the test
      // ends here and the manager is not asked.
      return TextOf(data["type"]) != "PushNotificationsIncentive" ||
             IExternalServicesManager::Instance()->MayOfferPushNotifications();
    });

TriggerUserMessageEvent::TriggerUserMessageEvent()
    : ServerEventData(ServerCommands::TriggerUserMessagePopup, EventPriority::GenericRewardPopup) {}

void TriggerUserMessageEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["actionUrl"], ActionUrl);
  TakeValue(data["cta"], ButtonText);
  TakeValue(data["message"], CustomMessageText);
  // A missing field counts as true. Once one message has made the event eligible, a later one that
  // says false does not take it back.
  EligibleForReward |= ValueOr(data["rewardEligible"], true);
  // A set, so that an id that comes again with a later message is held once.
  if (data["rewardId"]) RewardIds.insert(TextOf(data["rewardId"]));
  const INetworkData reward = data["playerRewardData"];
  // The action type changes only when rewards come with it. A later message without them leaves
  // the earlier type in place.
  if (reward["rewards"] && reward["actionType"]) {
    ActionType = RewardedActionTypes::ConvertStringToRewardedActionType(TextOf(reward["actionType"]));
  }
  for (const INetworkData& each : ChildrenOf(reward["rewards"])) {
    const auto type = ProductDeliverableTypes::ConvertTypeStringToEnum(TextOf(each["rewardType"]));
    // Rewards holds at most one entry of each type: a kind that is there already is passed over,
    // within one message as well as across merged ones.
    const bool isKnown = std::ranges::find(Rewards, type, &ProductDeliverableData::Type) != Rewards.end();
    if (type == ProductDeliverableType::Unknown || isKnown) continue;
    Rewards.push_back({.Type = type,
                       .Id = TextOf(each["value"]),
                       .Value = ValueOr(each["amount"], std::int64_t{0}),
                       .ValueRegular = {}});
  }
  // Worked out anew at each parse, and after ActionType, since a forced upgrade locks the popup
  // even when the server does not send "terminate".
  PreventClose = ValueOr(data["terminate"], false) || ActionType == RewardedActionType::ForcedUpgrade;
  // This version of the app has nowhere else to go.
  if (PreventClose && ActionUrl.empty()) ActionUrl = Integration::AppSettings::StorePage();
}

// Merges only when the new message has reward data, its rewards are all for the pet, and at least
// one reward held here is for the pet. An empty list of rewards passes the second test. The tests
// come before ParseData, because that changes Rewards and could not be undone if the answer were
// false.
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

TriggerOnboardingPopupEvent::TriggerOnboardingPopupEvent()
    : ServerEventData(ServerCommands::TriggerOnboardingPopup, EventPriority::TriggerOnboardingPopup) {}

void TriggerOnboardingPopupEvent::ParseData(const INetworkData& data) {
  static const std::map<std::string, const char*, std::less<>> views = {
      {"AddFacebookEmail", "casino_onboarding_permissions/Popup_Onboarding_FacebookPermissions_Email"},
      {"AddFriendsPermission", "casino_onboarding_permissions/Popup_Onboarding_FacebookPermissions_Friends"},
      {"AddEmail", "casino_onboarding_permissions/Popup_Onboarding_IncentivizeEmail"},
      {"AddFacebook", "casino_onboarding_facebooklogin/Popup_Onboarding_FacebookRewardsIncentivize"},
      {"PushNotificationsIncentive", "casino_mobile/Popup_Onboarding_PushIncentivize"},
      {"CasinoHost", "casino_onboarding_casinohost/Popup_Onboarding_CasinoHost"},
      {"VIPBenefits", "casino_vippopups/Popup_Onboarding_VipBenefits"},
      {"FacebookLike", "casino_onboarding_facebooklikeus/Popup_Onboarding_FacebookLikeUs"},
      {"BrimVoltTournaments", "casino_tournaments/Popup_Onboarding_BrimVoltTournaments"},
      {"PiggyBankBreak", "casino_piggybank/Popup_Onboarding_PiggyBankBreak"},
  };
  ServerEventData::ParseData(data);
  TakeValue(data["type"], Feature);
  // A feature that is not in the table keeps whatever view the base class has given the event.
  const auto view = views.find(Feature);
  if (view != views.end()) SetView(view->second);
}

}  // namespace Vorq::Casino
