/*
 * Puts coin amounts into popups about joined accounts and shared wins. Two server commands are
 * read into events that name a view and keep the amount, and the PopupContent entries write it
 * into the popup as a coin string. The onboarding popups have no such event here: they take the
 * promised amount from the player model when they are filled.
 */
#include "base/commands/players/Account.h"
#include "base/commands/players/Referrals.h"
#include "casino/features/Feature.h"
#include "foundation/formats/CoinUtils.h"

// Coins for what players do for the casino: join two accounts, bring friends.
namespace Vorq::Casino {

using Integration::CoinUtils;

class AccountMergedRewardEvent final : public LobbyEventData {
 public:
  AccountMergedRewardEvent()
      : LobbyEventData(ServerCommands::AccountMergedReward, EventPriority::AccountMergedReward) {}
  void ParseData(const INetworkData& data) override {
    SetView("casino_onboarding_facebooklogin/Popup_Reward_AccountMerged");
    TakeValue(data["coins"], totalCoinsAwarded);
  }
};
static const ServerEvent<AccountMergedRewardEvent> accountMerged(ServerCommands::AccountMergedReward);

// Friends have come because of a win that the player shared.
class ShareWinAwardEvent final : public ServerEventData {
 public:
  ShareWinAwardEvent()
      : ServerEventData(ServerCommands::ReferralRewardPopup, EventPriority::ShareWinAwardPopup,
                        Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override {
    SetView("casino_sharedingamecontent/Popup_Award_ShareAWin");
    // A message without rewardCount counts as one friend, and one without totalAmount as 0 coins.
    RewardCount = ValueOr(data["rewardCount"], 1);
    totalCoinsAwarded = ValueOr(data["totalAmount"], std::int64_t{0});
  }

  int RewardCount = 1;
};
static const ServerEvent<ShareWinAwardEvent> friendsHaveCome(ServerCommands::ReferralRewardPopup);

// A popup without a DynamicTextImage is left as it is.
static void ShowCoins(PopupCTAComponent& popup, std::int64_t coins) {
  if (const auto text = popup.Get<DynamicTextImage>()) text->SetText(CoinUtils::ConvertNumberToCoinString(coins));
}
static void ShowAccountReward(PopupCTAComponent& popup) {
  ShowCoins(popup, ICasinoModel::Instance()->PlayerModel()->AccountMergeReward());
}
// One function serves these popups, so another one that promises the same reward needs just an
// entry here.
static const PopupContent<> accounts[] = {
    {PopupLayerComponentType::OnboardingAddEmail, ShowAccountReward},
    {PopupLayerComponentType::OnboardingFacebookRewardsIncentivize, ShowAccountReward},
    {PopupLayerComponentType::OnboardingLogin, ShowAccountReward}};
// What is given need not be what was promised.
static const PopupContent<AccountMergedRewardEvent> merged([](PopupCTAComponent& popup,
                                                              const AccountMergedRewardEvent& reward) {
  ShowCoins(popup, reward.TotalCoinsAwarded());
});

// "Thanks to %DT% you have %DT2% more coins!"
static const PopupContent<ShareWinAwardEvent> shared(
    PopupLayerComponentType::ShareWinAward, [](PopupCTAComponent& popup, const ShareWinAwardEvent& award) {
      const std::string coins = CoinUtils::ConvertNumberToCoinString(award.TotalCoinsAwarded());
      // A RewardCount of 1 gives "a friend"; 3 gives "your friends", and so does 0. The number
      // itself is not written into the message.
      popup.SetText("Message", "%DT%", award.RewardCount == 1 ? "a friend" : "your friends", true);
      popup.SetText("Message", "%DT2%", coins, false);
      popup.SetText("CoinAmount", coins, true);
    });

}  // namespace Vorq::Casino
