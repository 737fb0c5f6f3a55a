/*
 * Picks the advert rewards that deserve a popup and reads them into the event that the popup
 * shows. IsWorthAPopup is handed over with the registration as the test for a message, and
 * ParseData fills the fields.
 */
#include "AdvertEvents.h"

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IGiftingModel.h"

namespace Vorq::Casino {

static const ServerEvent<IntegratedAdRewardEvent> adReward(ServerCommands::IntegratedAdReward,
                                                           IntegratedAdRewardEvent::IsWorthAPopup);

bool IntegratedAdRewardEvent::IsWorthAPopup(const INetworkData& data) {
  using enum Casino::AdType;
  const std::string state = TextOf(data["state"]);
  const Casino::AdType type = IntegratedAdsUtils::TryGetAdType(TextOf(data["advertisementId"])).value_or(BingoPlay);
  // A game is shown while it still waits to be collected, the other kinds once they are granted,
  // and a daily challenge never. An unknown advert id counts as BingoPlay.
  return type == GameUnlock ? state == "GrantedPendingCollect" : type != DailyChallenge && state == "Granted";
}

// The gifts to collect are searched before the requests for help, and the first match wins. An
// unknown id gives 0.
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
  // An amount from the server takes precedence. Without one, a gift of 500 coins with multiplier 3
  // gives 1500, and without a multiplier it stays 500.
  if (AdType == GiftCollect && !data["amount"]) {
    totalCoinsAwarded = AdReward = CoinsOfGift(GameId) * ValueOr(data["multiplier"], std::int64_t{1});
  }
}

}  // namespace Vorq::Casino
