/*
 * Shows gift items of many kinds in one long list, which asks for rows by index and reuses them
 * where the kind allows it. Show stores the items, and the list then gets heights, row types and
 * contents from that data through the overridden methods. Clicks go the other way: a row reports
 * to the list, which picks an event by the type of the item and passes on its id.
 */
#include "GiftingScrollList.h"

namespace Vorq::Casino {

using Kind = GiftListItemType;

static const Registered<GiftingScrollList> registeredGiftingScrollList;

void GiftingScrollList::Describe(Fields& fields) {
  LongList::Describe(fields);
  fields(NAMED(askForHelp, casinoGift, friendGift, helpGift, inviteAcceptedReward, inviteReward, socialConnect));
  fields(NAMED(inviteFriend, sendGift, helpRequest, shareJackpot, shareWin, mysteryBonus));
}

void GiftingScrollList::Show(const GiftList& items, bool resetPosition) {
  data = items;
  // The data must be in place before this, as the other overrides look up items in it by index.
  ResetItems(data.size());
  if (resetPosition) ScrollTo(0);
}

// The prefab differs for each type, while several types share a row class.
GenericFriendListItem& GiftingScrollList::MakeRowFor(GiftListItemType type) {
  switch (type) {
    case Kind::SendGift:
      return MakeRow<SendGiftItem>(sendGift);
    case Kind::CollectCasinoGift:
      return MakeRow<CollectCasinoGiftItem>(casinoGift);
    case Kind::CollectMysteryBonusGift:
      return MakeRow<CollectMysteryBonusItem>(mysteryBonus);
    case Kind::CollectFriendGift:
      return MakeRow<CollectFriendGiftItem>(friendGift);
    case Kind::CollectInviteReward:
      return MakeRow<GenericFriendListItem>(inviteReward);
    case Kind::CollectInviteAcceptedReward:
      return MakeRow<GenericFriendListItem>(inviteAcceptedReward);
    case Kind::FacebookConnect:
      return MakeRow<FacebookConnectItem>(socialConnect);
    case Kind::InviteFriend:
      return MakeRow<InviteFriendItem>(inviteFriend);
    case Kind::CollectHelp:
      return MakeRow<CollectHelpListItem>(helpGift);
    case Kind::SendHelp:
      return MakeRow<SendHelpItem>(helpRequest);
    case Kind::ShareJackpot:
      return MakeRow<ShareWinGiftItem>(shareJackpot);
    case Kind::ShareWin:
      return MakeRow<ShareWinGiftItem>(shareWin);
    case Kind::AskForHelp:
      return MakeRow<GenericFriendListItem>(askForHelp);
  }
  // Reached only by a value outside the types listed above.
  throw std::logic_error("Unrecognized model type: " + std::to_string(static_cast<int>(type)));
}

ListRow& GiftingScrollList::CreateViewsHolder(int itemIndex) {
  GenericFriendListItem& row = MakeRowFor(data[static_cast<size_t>(itemIndex)]->Type);
  // The row needs this to report its clicks, so it is set before the row is handed out.
  row.ListController = this;
  return row;
}

void GiftingScrollList::UpdateViewsHolder(ListRow& row) {
  dynamic_cast<GenericFriendListItem&>(row).UpdateViews(data[static_cast<size_t>(row.ItemIndex())]);
  // With 20 items this is raised when the row with index 19 is filled, and again whenever that row
  // is updated.
  if (row.ItemIndex() + 1 == static_cast<int>(data.size())) EndOfListReachedEvent();
}

bool GiftingScrollList::IsRecyclable(const ListRow& row, int itemIndex) const {
  const auto& known = dynamic_cast<const GenericFriendListItem&>(row);
  // A row can only be reused for a type it knows how to present; otherwise the list needs a new
  // one.
  return known.CanPresentModelType(data[static_cast<size_t>(itemIndex)]->Type);
}

void GiftingScrollList::CollectItemsSizes(std::vector<float>& sizes) const {
  // Writes one height per item into existing elements, so sizes must already be at least as long
  // as data.
  std::ranges::transform(data, sizes.begin(), [](const auto& item) { return item->VisualHeight(); });
}

// What the player does with the rows

void GiftingScrollList::ListItemCTAClickedHandler(const GenericFriendListItem& row) {
  // A copy, because the handlers of the event may redraw the list and give this row another item
  // while the id is still in use.
  const std::string id = row.ItemId();
  switch (row.ItemType()) {
    case Kind::SendGift:
      return SendGiftEvent(id);
    case Kind::FacebookConnect:
      return FacebookConnectEvent();
    case Kind::InviteFriend:
      return SendInviteEvent(id);
    case Kind::SendHelp:
      return SendHelpEvent(id, true);
    case Kind::AskForHelp:
      return AskForHelpEvent(id);
    default:
      // The types not named above are all collected in the same way, and without a film.
      return CollectGiftEvent(id, row.CollectButtonBounds(), false);
  }
}

void GiftingScrollList::ListItemCancelledHandler(const GenericFriendListItem& row) {
  // Only a request for help can be refused. For other types the click has no effect.
  if (row.ItemType() == Kind::SendHelp) SendHelpEvent(std::string(row.ItemId()), false);
}

// What the casino gives or a friend brings more with a film.
void GiftingScrollList::ListItemAdClickedHandler(const GenericFriendListItem& row) {
  // The cast to a pointer gives null for other items instead of throwing, and those are ignored.
  if (!ComesFromTheCasino(row.Item()) && !dynamic_cast<const FriendsCoinsModel*>(&row.Item())) return;
  CollectGiftEvent(std::string(row.ItemId()), row.CollectButtonBounds(), true);
}

}  // namespace Vorq::Casino
