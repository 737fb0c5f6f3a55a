#pragma once

#include "GiftRows.h"

namespace Vorq::Casino {

// The list in the gifts' popup: a row for each gift, friend and request, of its own kind.
class GiftingScrollList final : public LongList, public virtual GenericFriendListItem::IFriendListItemsController {
 public:
  void Describe(Fields& fields) override;

  // Begins at the top, or stays where it is.
  void Show(const GiftList& items, bool resetPosition);

  Event<const std::string& /*friendId*/> AskForHelpEvent, SendGiftEvent, SendInviteEvent;
  Event<const std::string& /*itemId*/, const Rect& /*button*/, bool /*watchAd*/> CollectGiftEvent;
  Event<const std::string& /*helpId*/, bool /*sendHelp*/> SendHelpEvent;
  Event<> FacebookConnectEvent, ItemSelectionsChangedEvent, EndOfListReachedEvent;

  void ListItemCTAClickedHandler(const GenericFriendListItem& row) override;
  void ListItemCancelledHandler(const GenericFriendListItem& row) override;
  void ListItemSelectedHandler(const GenericFriendListItem&) override { ItemSelectionsChangedEvent(); }
  void ListItemAdClickedHandler(const GenericFriendListItem& row) override;

 protected:
  ListRow& CreateViewsHolder(int itemIndex) override;
  void UpdateViewsHolder(ListRow& row) override;
  bool IsRecyclable(const ListRow& row, int itemIndex) const override;
  void CollectItemsSizes(std::vector<float>& sizes) const override;

 private:
  GenericFriendListItem& MakeRowFor(GiftListItemType type);

  GiftList data;
  Ref<SceneObject> askForHelp, casinoGift, friendGift, helpGift, inviteAcceptedReward, inviteReward, socialConnect,
      inviteFriend, sendGift, helpRequest, shareJackpot, shareWin, mysteryBonus;  // the templates
};

}  // namespace Vorq::Casino
