#include "GiftRows.h"

#include "casino/model/ICasinoModel.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;
using Foundation::TextFieldWrapper;
using Integration::CoinUtils;

void GenericFriendListItem::TakeButton(std::string_view path) {
  CTAButton = Part<Foundation::AnalyticButton>(path);
  if (CTAButton) CTAButton->ClickEvent.Add(this, &GenericFriendListItem::CTAClickHandler);
}

void GenericFriendListItem::CollectViews() {
  ProfileImage = Part<Casino::ProfileImage>("Layer_Foreground/Images_Profile");
  DescriptionText = Part<TextFieldWrapper>("Layer_Foreground/Text_ItemDetails/Text_Details/TMP_Details");
  DisplayNameText = Part<TextFieldWrapper>("Layer_Foreground/Text_ItemDetails/TMP_Name");
  TakeButton("Button_CTA");
  WatchAdButton = Part<Foundation::AnalyticButton>("Button_Watch");
  if (!WatchAdButton) return;
  WatchAdButton->ClickEvent.Add(this, &GenericFriendListItem::WatchAdButtonOnClickEvent);
  if (const auto adverts = IIntegratedAdsProxy::Instance())
    adverts->AdAvailabilityChanged.Add(this, &GenericFriendListItem::ShowWatchAd);
}

void GenericFriendListItem::SetModel(const Counted<BaseFriendListItemModel>& item) {
  model = item;
  const auto analytic = CTAButton ? CTAButton->Get<Integration::ClickAnalytic>() : nullptr;
  if (analytic) analytic->parameters.Description = EnumNames<GiftListItemType>()[static_cast<size_t>(item->Type)];
}

void GenericFriendListItem::ShowDescription(const std::string& description) {
  if (!DescriptionText) return;
  DescriptionText->Owner().Parent()->SetActive(!description.empty());
  DescriptionText->SetText(description);
}

// A button that has been pressed rests until the row is shown anew.
void GenericFriendListItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  SetModel(item);
  if (DisplayNameText) DisplayNameText->SetText(item->DisplayName);
  ShowDescription(item->Description());
  if (ProfileImage) {
    ProfileImage->ResetImage();
    ProfileImage->LoadProfileImage(item->ImageUrl);
    ProfileImage->SetPlayerLevel(item->UserLevel);
    ProfileImage->SetPlayerVIPTier(item->UserVIPTier);
  }
  EnableButton(item->CanSelect);
  ShowWatchAd();
}

void GenericFriendListItem::EnableButton(bool enable) { Allow(CTAButton, enable); }

void GenericFriendListItem::ShowWatchAd() {
  if (!WatchAdButton || !model) return;
  const bool isOffered = model->CanSelect && IIntegratedAdsProxy::Offers(AdType::GiftCollect);
  WatchAdButton->SetActive(isOffered);
  if (!isOffered) return;
  WatchAdButton->Enable();
  if (const auto text = WatchAdButton->Owner().GetBelow<TextFieldWrapper>()) {
    text->SetText(std::to_string(IIntegratedAdsProxy::Instance()->GetAdRewardAmount(AdType::GiftCollect)) + "X");
  }
}

void GenericFriendListItem::CTAClickHandler(IAnalyticButton&) {
  EnableButton(false);
  if (ListController) ListController->ListItemCTAClickedHandler(*this);
}

void GenericFriendListItem::WatchAdButtonOnClickEvent(IAnalyticButton&) {
  EnableButton(false);
  WatchAdButton->Disable();
  if (ListController) ListController->ListItemAdClickedHandler(*this);
}

// Rows to tick

void InviteFriendItem::CollectViews() {
  GenericFriendListItem::CollectViews();
  toggle = Part<Checkbox>("Layer_Foreground/Button_Toggle");
  if (toggle) toggle->ChangeCheckboxState.Add(this, &InviteFriendItem::ToggleHandler);
}

void InviteFriendItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  GenericFriendListItem::UpdateViews(item);
  const bool isOn = item->CanSelect && item->Selected;
  if (toggle) {
    toggle->SwitchOn(item->CanSelect);
    toggle->SetCheckedState(isOn);
  }
  if (item->Selected != isOn) ToggleHandler(isOn);
}

void InviteFriendItem::ToggleHandler(bool isOn) {
  model->Selected = isOn;
  if (ListController) ListController->ListItemSelectedHandler(*this);
}

void SendGiftItem::CollectViews() {
  InviteFriendItem::CollectViews();
  trophyIcon = Part<TrophyIcon>("Layer_Foreground/Text_ItemDetails/Text_Details/Image_Coin");
}

void SendGiftItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  InviteFriendItem::UpdateViews(item);
  if (trophyIcon) trophyIcon->SetRank(item->Index);
}

// Gifts

void CollectCasinoGiftItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  GenericFriendListItem::UpdateViews(item);
  if (!item->CanSelect) ShowDescription(CollectCasinoGiftModel::CantCollectDescription);
}

void CollectFriendGiftItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  GenericFriendListItem::UpdateViews(item);
  const auto gift = item.As<FriendsCoinsModel>();
  using enum CollectGiftButton::CollectGiftButtonSkin;
  if (const auto button = CTAButton.As<CollectGiftButton>()) {
    button->SetButtonSkin(gift && gift->CanGiftBack ? CollectAndGiftBack : Collect);
  }
}

void SendHelpItem::CollectViews() {
  GenericFriendListItem::CollectViews();
  cancelButton = Part<Foundation::AnalyticButton>("Button_X");
  if (cancelButton) cancelButton->ClickEvent.Add(this, &SendHelpItem::CancelHandler);
}

void SendHelpItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  GenericFriendListItem::UpdateViews(item);
  if (!cancelButton) return;
  if (item->CanSelect) {
    cancelButton->Enable();
  } else {
    cancelButton->Disable();
  }
}

void CollectMysteryBonusItem::CollectViews() {
  GenericFriendListItem::CollectViews();
  CountdownClock = Part<Casino::CountdownClock>("Layer_Foreground/Text_ItemDetails/CountdownClock");
}

// Who earned it, and with what, stands in the template.
void CollectMysteryBonusItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  using Bonus = CollectMysteryBonusGiftModel;
  const auto bonus = item.As<Bonus>();
  SetModel(item);
  if (!bonus) return;
  const bool isOpen = bonus->IsOpen(ICasinoModel::Instance()->ServerTime());
  EnableButton(item->CanSelect);
  ShowWatchAd();
  ShowDescription(isOpen ? item->Description() : Bonus::CountdownDescription);
  if (!CountdownClock) return;
  CountdownClock->SetDefaultTextColor(isOpen ? Bonus::CollectStateClockColor : Bonus::CountdownStateClockColor);
  CountdownClock->SetTimePrefix(isOpen ? Bonus::CollectStateClockPrefix : Bonus::CountdownStateClockPrefix);
  CountDown(CountdownClock, isOpen ? bonus->ExpiryTime : bonus->CollectTime);
}

// Others

void FacebookConnectItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  SetModel(item);
  EnableButton(item->CanSelect);
  const auto facebookButton = CTAButton.As<FacebookButton>();
  const auto connect = item.As<FacebookConnectModel>();
  if (!facebookButton || !connect) return;
  facebookButton->SetCoinAmount(connect->Coins);
  facebookButton->SetState(connect->AccountMerged);
  if (const auto analytic = facebookButton->ClickAnalytic()) analytic->parameters.Description = "FacebookConnect";
}

void ShareWinGiftItem::CollectViews() {
  TakeButton("Layer_Foreground/Button_CTA");
  coinAmountText = Part<PlaceholderText>("Layer_Foreground/Content_CoinAmount/SimpleTextField_CoinAmount");
  messageText = Part<PlaceholderText>("Layer_Foreground/SimpleTextField_Congratulations");
}

void ShareWinGiftItem::UpdateViews(const Counted<BaseFriendListItemModel>& item) {
  SetModel(item);
  EnableButton(item->CanSelect);
  const std::string coins = CoinUtils::ConvertNumberToCoinString(item->Coins);
  if (const auto reward = item.As<ReferralRewardAcceptedModel>()) Message = reward->Message;
  if (coinAmountText) coinAmountText->SetText(coins);
  if (messageText) messageText->SetText(coins);
}

}  // namespace Vorq::Casino
