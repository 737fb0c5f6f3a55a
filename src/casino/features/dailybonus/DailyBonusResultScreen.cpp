/*
 * Shows what the wheel has brought and the reasons for it: the streak of days, the VIP level and
 * the playing friends. SetDailyBonusResult keeps the result and passes it to the modules the
 * screen has. StartTallyTotalAmount then counts up the total and makes the collect button answer.
 * A click raises CollectBonusEvent at once or, when the player shares, after the content has been
 * shared.
 */
#include "DailyBonusResultScreen.h"

#include "casino/services/proxies/IFacebookProxy.h"
#include "casino/texts/FilledText.h"
#include "engine/scenes/Switch.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<DailyBonusResultScreenStreakModule> registeredDailyBonusResultScreenStreakModule;
static const Registered<DailyBonusResultScreenVipModule> registeredDailyBonusResultScreenVipModule;
static const Registered<DailyBonusResultScreenFriendModule> registeredDailyBonusResultScreenFriendModule;
static const Registered<DailyBonusResultScreen> registeredDailyBonusResultScreen;

// The reasons

void DailyBonusResultScreenModule::Describe(Fields& fields) {
  fields("CoinAwardTextField, NoCoinAwardTextField", coinAwardTextField, noCoinAwardTextField);
  fields(NAMED(initialCoinAwardText, initialNoCoinAwardText));
}

void DailyBonusResultScreenModule::SetCoinsAwarded(double coins) {
  const std::string number = CoinUtils::ConvertNumberToCoinString(coins);
  // The initial text goes in, not the one on show, so a second result is written into the same
  // pattern again.
  Write(coinAwardTextField, initialCoinAwardText, number);
  Write(noCoinAwardTextField, initialNoCoinAwardText, number);
  // One of the two texts is seen at a time: 500 coins show the first, 0 coins the second.
  Switch(coinAwardTextField, coins > 0);
  Switch(noCoinAwardTextField, coins <= 0);
}

void DailyBonusResultScreenStreakModule::Describe(Fields& fields) {
  DailyBonusResultScreenModule::Describe(fields);
  fields(NAMED(currentStreakText, maximumStreakText));
  fields(NAMED(maximumStreakDisclaimerText, initialMaximumStreakDisclaimerText));
}

void DailyBonusResultScreenStreakModule::SetResultData(const DailyBonusResultData& result) {
  SetCoinsAwarded(result.ConsecutiveDaysTotalBonus);
  const std::string most = std::to_string(result.ConsecutiveDaysMaximum);
  // The day shown stops at the maximum: on day 9 of at most 7 both texts say 7, while day 3 stays
  // 3.
  Write(currentStreakText, "%DT%", std::to_string(std::min(result.ConsecutiveDays, result.ConsecutiveDaysMaximum)));
  Write(maximumStreakText, "%DT%", most);
  Write(maximumStreakDisclaimerText, initialMaximumStreakDisclaimerText, most);
}

void DailyBonusResultScreenVipModule::Describe(Fields& fields) {
  DailyBonusResultScreenModule::Describe(fields);
  fields(NAMED(bonusPercentText, initialBonusPercent, vipIcons));
}

void DailyBonusResultScreenVipModule::SetResultData(const DailyBonusResultData& result) {
  SetCoinsAwarded(result.VipBonusTotal);
  for (const auto& icon : vipIcons) icon->SetVipLevel(result.VipLevel);
  // Made visible for a bonus of 0 percent as well.
  if (bonusPercentText) bonusPercentText->Owner().SetActive(true);
  Write(bonusPercentText, initialBonusPercent, std::to_string(result.VipBonusPercent));
}

void DailyBonusResultScreenFriendModule::Describe(Fields& fields) {
  DailyBonusResultScreenModule::Describe(fields);
  fields(NAMED(facebookConnectedContainer, facebookNotConnectedContainer, facebookConnectButton, playingFriendsText));
  fields(NAMED(maximumPlayingFriendsText, initialMaximumPlayingFriendsText));
  fields(NAMED(coinsPerFriendText, initialCoinsPerFriendText));
}

void DailyBonusResultScreenFriendModule::SetResultData(const DailyBonusResultData& result) {
  SetCoinsAwarded(result.PlayingFriendsTotalBonus);
  // The two containers exclude each other: either the player is connected and sees his friends'
  // bonus, or he sees the other one. A layout may lack either.
  if (facebookConnectedContainer) facebookConnectedContainer->SetActive(result.FacebookConnected);
  if (facebookNotConnectedContainer) facebookNotConnectedContainer->SetActive(!result.FacebookConnected);
  Write(playingFriendsText, "%DT%", std::to_string(result.PlayingFriends));
  Write(maximumPlayingFriendsText, initialMaximumPlayingFriendsText, std::to_string(result.PlayingFriendsMaximum));
  Write(coinsPerFriendText, initialCoinsPerFriendText,
        CoinUtils::ConvertNumberToCoinString(result.PlayingFriendsBonusPerFriend));
}

void DailyBonusResultScreenFriendModule::OnEnabled() {
  if (!facebookConnectButton) return;
  // Connected again on each enabling, because a click takes the handler off; AddUnique keeps it
  // from being added twice when there was no click.
  facebookConnectButton->ClickEvent.AddUnique(this, &DailyBonusResultScreenFriendModule::ConnectClickHandler);
}

void DailyBonusResultScreenFriendModule::ConnectClickHandler(Foundation::IAnalyticButton&) {
  // Removed before the event goes out, so that quick clicks ask for one login.
  facebookConnectButton->ClickEvent.Remove(this, &DailyBonusResultScreenFriendModule::ConnectClickHandler);
  FacebookConnectEvent();
}

// The screen

void DailyBonusResultScreen::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("CollectButton, TallyMeter, ShareCheckbox, StreakModule, FriendModule, VipModule", collectButton, tallyMeter,
         shareCheckbox, streakModule, friendModule, vipModule);
  // Bound by name, and nothing else in this class starts it. Until it runs, the collect button
  // does not answer.
  fields("StartTallyTotalAmount", &DailyBonusResultScreen::StartTallyTotalAmount);
}

void DailyBonusResultScreen::OnEnabled() {
  AnimatedComponent::OnEnabled();
  if (friendModule) friendModule->FacebookConnectEvent.AddUnique(this, &DailyBonusResultScreen::FacebookConnectHandler);
  // Share relies on this: a box that is hidden here is not active in the scene and so counts as
  // unticked, which is why the proxy is used there without another check.
  if (shareCheckbox)
    shareCheckbox->Owner().SetActive(IShareProxy::Instance() && IShareProxy::Instance()->ShareEnabled());
}

void DailyBonusResultScreen::SetDailyBonusResult(const DailyBonusResultData& result) {
  // Kept because the total is needed when the count begins and the link when the player clicks.
  dailyBonusResultData = result;
  if (streakModule) streakModule->SetResultData(result);
  if (vipModule) vipModule->SetResultData(result);
  if (friendModule) friendModule->SetResultData(result);
}

void DailyBonusResultScreen::StartTallyTotalAmount() {
  // Done before the meter is looked for, so a screen without one can still be closed. AddUnique
  // covers a second start of the count.
  collectButton->ClickEvent.AddUnique(this, &DailyBonusResultScreen::CollectClickHandler);
  if (!tallyMeter) return;
  // Back to zero first, so the meter climbs to the win from there and not from an earlier amount.
  tallyMeter->SetBalance(0, false, false);
  tallyMeter->SetBalance(dailyBonusResultData.TotalCoinsWon, true, true);
}

void DailyBonusResultScreen::CollectClickHandler(Foundation::IAnalyticButton&) {
  // One click collects once. During sharing a further click does nothing, as the handler is off
  // already.
  collectButton->ClickEvent.Remove(this, &DailyBonusResultScreen::CollectClickHandler);
  if (!Share()) CollectBonusEvent();
}

// True when the player is to come back first.
bool DailyBonusResultScreen::Share() {
  const bool isWished = shareCheckbox && shareCheckbox->Owner().ActiveInScene() && shareCheckbox->CheckedState();
  // A ticked box without a link does not hold the player up; the bonus is collected at once.
  if (!isWished || dailyBonusResultData.ShareUrl.empty()) return false;
  // Connected before the sharing starts, so that an answer given at once is not missed.
  IShareProxy::Instance()->ContentSharedEvent.AddUnique(this, &DailyBonusResultScreen::ContentSharedHandler);
  IShareProxy::Instance()->ShareContent(dailyBonusResultData.ShareUrl);
  return true;
}

void DailyBonusResultScreen::ContentSharedHandler(const std::string&) {
  // Taken off again, or content shared later from another place would collect the bonus a second
  // time.
  IShareProxy::Instance()->ContentSharedEvent.Remove(this, &DailyBonusResultScreen::ContentSharedHandler);
  CollectBonusEvent();
}

}  // namespace Vorq::Casino
