#include "PaytableDrawer.h"

#include "engine/ui/CanvasPoint.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<PaytableButton> registeredPaytableButton;
static const Registered<PaytableLeaderboardEntry> registeredPaytableLeaderboardEntry;
static const Registered<PaytableListItem> registeredPaytableListItem;
static const Registered<PaytableScrollList> registeredPaytableScrollList;
static const Registered<PaytableDrawer> registeredPaytableDrawer;

void PaytableButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("CloseSkin", closeSkin);
}

void PaytableButton::SetButtonSkin(PaytableButtonSkin skin) {
  SetSkin(skin == PaytableButtonSkin::Close ? std::optional(closeSkin) : std::nullopt);
}

void PaytableLeaderboardEntry::Describe(Fields& fields) {
  fields(NAMED(playerNameText, pointsText, prizeText, profileImage));
  fields(NAMED(initialPlayerNameString, initialPointsString, initialPrizeString));
}

void PaytableLeaderboardEntry::SetPlayerData(const TournamentLeaderboardEntry& entry) {
  const bool isSomebody = entry.Type != TournamentLeaderboardEntry::Empty;
  playerNameText->SetText(ReplaceAll(initialPlayerNameString, "$Name", isSomebody ? entry.DisplayName : "Player N."));
  const std::string points = CoinUtils::ConvertNumberToCoinString(isSomebody ? entry.Score : 0);
  pointsText->SetText(ReplaceAll(initialPointsString, "$Score", points));
  if (!isSomebody) return profileImage->ResetImage();
  profileImage->LoadProfileImage(entry.ImageUrl);
  profileImage->SetPlayerLevel(entry.UserLevel);
  profileImage->SetPlayerVIPTier(entry.UserVipLevel);
}

void PaytableLeaderboardEntry::SetPayoutData(std::int64_t payout) {
  prizeText->SetText(ReplaceAll(initialPrizeString, "%DT%", CoinUtils::ConvertNumberToCoinString(payout)));
}

void PaytableListItem::CollectViews() {
  payoutText = Part<Foundation::TextFieldWrapper>("STF_Prize");
  rankText = Part<Foundation::TextFieldWrapper>("STF_Rank");
}

void PaytableListItem::UpdateViews(const TournamentPaytableEntry& model) {
  if (payoutText) payoutText->SetText("*" + CoinUtils::ConvertNumberToCoinString(model.Payout));
  if (rankText) rankText->SetText(model.Rank);
}

void PaytableScrollList::Describe(Fields& fields) {
  LongList::Describe(fields);
  fields(NAMED(paytableListItem));
}

void PaytableScrollList::SetData(const std::vector<TournamentPaytableEntry>& prizes) {
  data = prizes;
  if (data.size() == ItemCount()) return Refresh();
  ResetItems(data.size());
}

void PaytableScrollList::UpdateViewsHolder(ListRow& row) {
  dynamic_cast<PaytableListItem&>(row).UpdateViews(data[static_cast<size_t>(row.ItemIndex())]);
}

void PaytableDrawer::Describe(Fields& fields) {
  SelfClosing::Describe(fields);
  fields(NAMED(firstPlace, secondPlace, thirdPlace, scrollList));
}

void PaytableDrawer::SetLeaderData(const std::vector<TournamentLeaderboardEntry>& leaders) {
  size_t place = 0;
  for (const auto& entry : {firstPlace, secondPlace, thirdPlace}) {
    entry->Owner().SetActive(place < leaders.size());
    if (place < leaders.size()) entry->SetPlayerData(leaders[place++]);
  }
}

// The second and the third may share a prize.
static std::vector<TournamentPaytableEntry>::const_iterator PrizeFor(
    size_t place, const std::vector<TournamentPaytableEntry>& prizes) {
  const auto shared =
      std::ranges::find_if(prizes, [&](const auto& prize) { return prize.LastPlace() >= static_cast<int>(place); });
  return shared == prizes.end() && place <= prizes.size() ? prizes.begin() + static_cast<int>(place) - 1 : shared;
}

void PaytableDrawer::SetPaytableData(const std::vector<TournamentPaytableEntry>& payoutBuckets) {
  size_t place = 0;
  for (const auto& entry : {firstPlace, secondPlace, thirdPlace}) {
    const auto prize = PrizeFor(++place, payoutBuckets);
    entry->SetPayoutData(prize == payoutBuckets.end() ? 0 : prize->Payout);  // the last tournament may have paid it
  }
  scrollList->SetData(payoutBuckets);
}

void PaytableDrawer::Update() {
  if (Input::Pressed()) isTouched = Owner().EnsureRect().LocalRect().Contains(FromScreen(Input::Position(), Owner()));
  SelfClosing::Update();
}

}  // namespace Vorq::Casino
