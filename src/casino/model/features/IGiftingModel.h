#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// What the button of the gifts has to tell.
enum class GiftingToolTipState { Disabled, DailyMysteryNew, DailyMysteryCollect };

// The kinds of rows in the lists of gifts, in the order in which they stand there.
enum class GiftListItemType {
  SendGift,
  CollectCasinoGift,
  CollectMysteryBonusGift,
  CollectFriendGift,
  CollectInviteReward,
  CollectInviteAcceptedReward,
  FacebookConnect,
  InviteFriend,
  CollectHelp,
  SendHelp,
  ShareJackpot,
  ShareWin,
  AskForHelp
};

// One of them: a gift that waits, a friend who wants one. The lists and the rows on the screen share it.
struct BaseFriendListItemModel {
  explicit BaseFriendListItemModel(GiftListItemType type) : Type(type) {}
  virtual ~BaseFriendListItemModel() = default;

  virtual std::string Description() const { return {}; }
  virtual float VisualHeight() const { return 100; }

  const GiftListItemType Type;
  bool CanSelect = false;  // can be taken, sent or answered now
  bool Selected = false;   // ticked by the player
  std::int64_t Coins = 0;
  int Index = 0;       // of a friend, from 1
  std::string ItemId;  // by which the server knows it: that of the gift, or of the friend
  std::string DisplayName, ImageUrl, UserVIPTier;
  int UserLevel = 0;
};
using GiftList = std::vector<Counted<BaseFriendListItemModel>>;

// Gifts among friends. A player may take so many a day.
class IGiftingModel : public virtual IDataUpdateModel {
 public:
  virtual int GiftsCollected() const { return 0; }
  virtual int GiftsCollectedLimit() const { return 0; }
  bool GiftsCollectedLimitReached() const { return GiftsCollected() >= GiftsCollectedLimit(); }
  virtual int AvailableGifts() const { return 0; }
  virtual GiftingToolTipState ToolTipState() const { return GiftingToolTipState::Disabled; }

  // What waits for the player, whom he can help or ask for help, and to whom he can send something.
  const GiftList& CollectGiftList() const { return collectGiftList; }
  const GiftList& HelpList() const { return helpList; }
  const GiftList& SendGiftList() const { return sendGiftList; }
  // One that he has earned on another day, and can have now.
  bool HasMysteryBonus() const {
    return std::ranges::any_of(collectGiftList, [](const auto& item) {
      return item->Type == GiftListItemType::CollectMysteryBonusGift && item->CanSelect;
    });
  }

  // The player has taken, sent or answered these. They rest until the server says what becomes of them; when it says
  // nothing, he may try again.
  virtual void AwaitAnswer(const GiftList& items) {}
  // None of the friends was reached whom he has sent or asked something, and he may try again at once.
  virtual void GiveUpWaiting() {}
  // He does not want to help.
  void RemoveHelp(const std::string& itemId) {
    std::erase_if(helpList, [&](const auto& item) { return item->ItemId == itemId; });
  }

  Event<> GiftCollectedEvent;

 protected:
  GiftList collectGiftList, helpList, sendGiftList;
};

}  // namespace Vorq::Casino
