#include "casino/events/server/MessageEvents.h"
#include "casino/events/server/WinEvents.h"
#include "casino/features/Feature.h"
#include "foundation/formats/CoinUtils.h"

// Coins for what players do for the casino: join two accounts, bring friends.
namespace Vorq::Casino {

using Integration::CoinUtils;

static void ShowAccountReward(PopupCTAComponent& popup) {
  const auto text = popup.Get<DynamicTextImage>();
  const std::int64_t coins = ICasinoModel::Instance()->PlayerModel()->AccountMergeReward();
  if (text) text->SetText(CoinUtils::ConvertNumberToCoinString(coins));
}
static const PopupContent<> accounts[] = {
    {PopupLayerComponentType::AccountMergedReward, ShowAccountReward},
    {PopupLayerComponentType::OnboardingAddEmail, ShowAccountReward},
    {PopupLayerComponentType::OnboardingFacebookRewardsIncentivize, ShowAccountReward},
    {PopupLayerComponentType::OnboardingLogin, ShowAccountReward}};

// "Thanks to %DT% you have %DT2% coins more!"
static const PopupContent<ShareWinAwardEvent> shared(
    PopupLayerComponentType::ShareWinAward, [](PopupCTAComponent& popup, const ShareWinAwardEvent& award) {
      const std::string coins = CoinUtils::ConvertNumberToCoinString(award.TotalCoinsAwarded());
      popup.SetText("Message", "%DT%", award.RewardCount == 1 ? "a friend" : "your friends", true);
      popup.SetText("Message", "%DT2%", coins, false);
      popup.SetText("CoinAmount", coins, true);
    });

}  // namespace Vorq::Casino
