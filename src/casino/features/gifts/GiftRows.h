#pragma once

#include "GiftListItems.h"
#include "casino/buttons/Checkbox.h"
#include "casino/buttons/FacebookButton.h"
#include "casino/buttons/SkinButtons.h"
#include "casino/icons/ProfileImage.h"
#include "casino/icons/TrophyIcon.h"
#include "casino/texts/CountdownClock.h"
#include "engine/ui/LongList.h"

// The rows of the list of gifts. Their templates have the parts under fixed names; any may be missing.
namespace Vorq::Casino {

// Shows a friend, what he has to do with the player, and a button for it. With an advert the same brings more.
class GenericFriendListItem : public ListRow {
 public:
  // Hears what the player does with the rows.
  class IFriendListItemsController {
   public:
    virtual ~IFriendListItemsController() = default;
    virtual void ListItemCTAClickedHandler(const GenericFriendListItem& row) = 0;
    virtual void ListItemCancelledHandler(const GenericFriendListItem& row) = 0;
    virtual void ListItemSelectedHandler(const GenericFriendListItem& row) = 0;
    virtual void ListItemAdClickedHandler(const GenericFriendListItem& row) = 0;
  };
  Ref<IFriendListItemsController> ListController;

  virtual void UpdateViews(const Counted<BaseFriendListItemModel>& item);
  bool CanPresentModelType(GiftListItemType type) const { return model && model->Type == type; }
  const BaseFriendListItemModel& Item() const { return *model; }
  const std::string& ItemId() const { return model->ItemId; }
  GiftListItemType ItemType() const { return model->Type; }
  // From where coins fly that the row brings. In the world.
  Rect CollectButtonBounds() const { return CTAButton->Owner().EnsureRect().WorldRect(); }

 protected:
  void CollectViews() override;
  virtual void WatchAdButtonOnClickEvent(Foundation::IAnalyticButton& button);

  void TakeButton(std::string_view path);
  void EnableButton(bool enable);
  void ShowWatchAd();
  void SetModel(const Counted<BaseFriendListItemModel>& item);
  void ShowDescription(const std::string& description);

  Counted<BaseFriendListItemModel> model;
  Ref<Foundation::AnalyticButton> CTAButton, WatchAdButton;

 private:
  void CTAClickHandler(Foundation::IAnalyticButton& button);

  Ref<Foundation::TextFieldWrapper> DescriptionText, DisplayNameText;
  Ref<Casino::ProfileImage> ProfileImage;
};

// One of several that the player may tick, to do the same with all of them.
class InviteFriendItem : public GenericFriendListItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;

 protected:
  void CollectViews() override;

 private:
  void ToggleHandler(bool isOn);

  Ref<Checkbox> toggle;
};
class SendGiftItem final : public InviteFriendItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;

 protected:
  void CollectViews() override;

 private:
  Ref<TrophyIcon> trophyIcon;
};

class CollectCasinoGiftItem final : public GenericFriendListItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;
};

// A gift of a friend, or his help. He may get something back.
class CollectFriendGiftItem : public GenericFriendListItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;
};
class CollectHelpListItem final : public CollectFriendGiftItem {};

class SendHelpItem final : public GenericFriendListItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;

 protected:
  void CollectViews() override;

 private:
  void CancelHandler(Foundation::IAnalyticButton&) { ListController->ListItemCancelledHandler(*this); }

  Ref<Foundation::AnalyticButton> cancelButton;
};

class CollectMysteryBonusItem final : public GenericFriendListItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;

 protected:
  void CollectViews() override;

 private:
  Ref<Casino::CountdownClock> CountdownClock;
};

class FacebookConnectItem final : public GenericFriendListItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;

 protected:
  void CollectViews() override { TakeButton("Layer_Foreground/Banner_FacebookConnect"); }
};

class ShareWinGiftItem final : public GenericFriendListItem {
 public:
  void UpdateViews(const Counted<BaseFriendListItemModel>& item) override;
  std::string Message;

 protected:
  void CollectViews() override;

 private:
  Ref<PlaceholderText> coinAmountText, messageText;
};

}  // namespace Vorq::Casino
