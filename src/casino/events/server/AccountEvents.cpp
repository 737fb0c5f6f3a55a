#include "AccountEvents.h"

#include "casino/model/AccountScreenType.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IGiftingModel.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerAccountManagementScreenEvent> accountScreen(
    ServerCommands::TriggerAccountManagementScreen, TriggerAccountManagementScreenEvent::NamesAScreen);
static const ServerEvent<TriggerUserProfilePopupEvent> profile(ServerCommands::TriggerUserProfilePopup);
static const ServerEvent<IntegratedAdRewardEvent> adReward(ServerCommands::IntegratedAdReward,
                                                           IntegratedAdRewardEvent::IsWorthAPopup);

TriggerAccountManagementScreenEvent::TriggerAccountManagementScreenEvent()
    : ServerEventData(ServerCommands::TriggerAccountManagementScreen, EventPriority::TriggerAccountManagementPopup,
                      Repeat::IsAbsorbed) {
  SetView("casino_mobile/Popup_AccountManagement");
}

TriggerAccountManagementScreenEvent::TriggerAccountManagementScreenEvent(const std::string& defaultScreen,
                                                                         bool isCancelAllowed)
    : TriggerAccountManagementScreenEvent() {
  DefaultScreen = defaultScreen;
  IsCancelAllowed = isCancelAllowed;
}

bool TriggerAccountManagementScreenEvent::NamesAScreen(const INetworkData& data) {
  return AccountScreenTypes::ConvertStringToEnum(TextOf(data["popupType"])) != AccountScreenType::None;
}

void TriggerAccountManagementScreenEvent::ParseData(const INetworkData& data) {
  TakeValue(data["popupType"], DefaultScreen);
  for (const INetworkData& type : ChildrenOf(data["enabledLoginTypes"])) {
    EnabledLoginTypes.push_back(FromServerText(TextOf(type), LoginType::None));
  }
  TakeValue(data["isCancelAllowed"], IsCancelAllowed);
  TakeValue(data["isGuestLoginAllowed"], IsGuestLoginAllowed);
  TakeValue(data["lastFormattedNumber"], LastFormattedNumber);
  TakeValue(data["verifyNumber"], VerifyNumber);
}

void TriggerUserProfilePopupEvent::ParseData(const INetworkData& data) {
  static constexpr std::string_view prompts[] = {"Address", "Birthday", "Name"};
  const std::string type = TextOf(data["popupType"]);
  const bool isPrompt = std::ranges::find(prompts, type) != std::end(prompts);
  SetView((isPrompt ? "casino_mobile/Popup_Prompt" : "casino_mobile/Popup_SMS") + type);
}

bool IntegratedAdRewardEvent::IsWorthAPopup(const INetworkData& data) {
  using enum Casino::AdType;
  const std::string state = TextOf(data["state"]);
  const Casino::AdType type = IntegratedAdsUtils::TryGetAdType(TextOf(data["advertisementId"])).value_or(BingoPlay);
  return type == GameUnlock ? state == "GrantedPendingCollect" : type != DailyChallenge && state == "Granted";
}

static std::int64_t CoinsOfGift(const std::string& id) {
  const auto gifts = ICasinoModel::Instance()->GiftingModel();
  for (const GiftList* const list : {&gifts->CollectGiftList(), &gifts->HelpList()}) {
    const auto gift = std::ranges::find(*list, id, [](const auto& item) { return item->ItemId; });
    if (gift != list->end()) return (*gift)->Coins;
  }
  return 0;
}

// Coins that were paid for a periodic bonus or to go on playing are in the balance already, but not shown yet.
void IntegratedAdRewardEvent::ParseData(const INetworkData& data) {
  using enum Casino::AdType;
  SetView("casino_onboarding_integratedrewardsads/Popup_IntegratedRewardsAds_Reward");
  AdType = IntegratedAdsUtils::TryGetAdType(TextOf(data["advertisementId"])).value_or(BingoPlay);
  TakeValue(data["item"], GameId);
  TakeValue(data["rewardId"], RewardId);
  TakeValue(data["amount"], AdReward);
  if (AdType == PeriodicBonus || AdType == CrashOut) totalCoinsAwarded = AdReward;
  if (AdType == GiftCollect && !data["amount"]) {
    totalCoinsAwarded = AdReward = CoinsOfGift(GameId) * ValueOr(data["multiplier"], std::int64_t{1});
  }
}

}  // namespace Vorq::Casino
