#include "ToastBase.h"
#include "ToastKinds.h"
#include "casino/buttons/SkinButtons.h"
#include "casino/events/ClientEvents.h"
#include "casino/icons/ProfileImage.h"
#include "casino/model/ICasinoModel.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "casino/texts/FilledText.h"
#include "foundation/formats/CoinUtils.h"
#include "foundation/texts/PlaceholderText.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "platform/Log.h"

// What toasts show, kind by kind. The queue says which view belongs to which notice.
namespace Vorq::Casino {

using Integration::CoinUtils;
using Integration::ICasinoAssetBundleManager;

// Something from a friend, with his picture.
class FriendToast : public ToastBase {
 public:
  void Describe(Fields& fields) override {
    ToastBase::Describe(fields);
    fields(NAMED(descriptionText, displayNameText, profileImage));
  }
  void SetDataModel(const ToastData& toastData) override {
    ToastBase::SetDataModel(toastData);
    const auto received = toastData.Data.As<ReceivedToastData>();
    if (!received) return;
    if (displayNameText) displayNameText->SetText(received->FromName);
    if (!profileImage) return;
    profileImage->SetPlayerLevel(received->Level);
    profileImage->SetPlayerVIPTier(received->VipLevel);
    profileImage->LoadProfileImage(received->FromAvatarUrl);
  }

 protected:
  void SetDescription(const std::string& text) {
    if (descriptionText) descriptionText->SetText(text);
  }
  void DescribeClick(const char* description) {
    if (clickAnalytic) clickAnalytic->parameters.Description = description;
  }

  Ref<Foundation::TextFieldWrapper> descriptionText, displayNameText;
  Ref<ProfileImage> profileImage;
};

// It waits for the picture a moment. A player who can take no more gifts today is told so.
class GiftReceivedToast final : public FriendToast {
 public:
  void Describe(Fields& fields) override {
    FriendToast::Describe(fields);
    fields(NAMED(collectGiftButton));
  }
  void SetDataModel(const ToastData& toastData) override {
    if (profileImage) profileImage->ImageLoadedEvent.AddUnique(this, &GiftReceivedToast::ImageLoadedHandler);
    FriendToast::SetDataModel(toastData);
    const auto received = toastData.Data.As<ReceivedToastData>();
    isReady = !received || received->FromAvatarUrl.empty() || !profileImage;
    using enum CollectGiftButton::CollectGiftButtonSkin;
    if (received && collectGiftButton)
      collectGiftButton->SetButtonSkin(received->CanGift ? CollectAndGiftBack : Collect);
  }
  void RestrictCollectingGifts(bool limitReached) override {
    giftLimitReached = limitReached;
    if (ctaButton) ctaButton->SetActive(!limitReached);
    SetDescription(limitReached ? "Sent you a gift!\n...but your daily limit has been reached." : "Sent you a gift!");
  }

 protected:
  void OnInputClick() override {
    if (!giftLimitReached) FriendToast::OnInputClick();
  }
  void UpdateAnalyticData() override { DescribeClick("CollectFriendGift"); }

 private:
  void ImageLoadedHandler() { isReady = true; }

  Ref<CollectGiftButton> collectGiftButton;
  bool giftLimitReached = false;
};
static const Registered<GiftReceivedToast> registeredGiftReceivedToast;

class HelpRequestReceivedToast final : public FriendToast {
 protected:
  void UpdateAnalyticData() override { DescribeClick("SendHelp"); }
};
static const Registered<HelpRequestReceivedToast> registeredHelpRequestReceivedToast;

class InviteRewardReceivedToast final : public FriendToast {
 public:
  void SetDataModel(const ToastData& toastData) override {
    FriendToast::SetDataModel(toastData);
    const auto received = toastData.Data.As<ReceivedToastData>();
    if (received && received->Type == "Invite") SetDescription("Sent you\nan invite gift!");
    if (received && received->Type == "InviteAccepted") SetDescription("Accepted\nyour invite!");
  }

 protected:
  void UpdateAnalyticData() override { DescribeClick("CollectInviteAcceptedReward"); }
};
static const Registered<InviteRewardReceivedToast> registeredInviteRewardReceivedToast;

// Somebody has won a jackpot. The pictures of the game follow when they have come.
class ProgressiveJackpotWinner final : public ToastBase {
 public:
  void Describe(Fields& fields) override {
    ToastBase::Describe(fields);
    fields(NAMED(profileImage, playerNameTxt, coinsTxt, gameArtContainer, jackpotArtContainer, initialCoins));
  }
  void SetDataModel(const ToastData& toastData) override {
    ToastBase::SetDataModel(toastData);
    const auto win = toastData.Data.As<ProgressiveJackpotWinnerToastData>();
    isReady = win && win->WonAmount;
    if (!isReady) return;
    Write(coinsTxt, initialCoins, CoinUtils::ConvertNumberToCoinString(*win->WonAmount));
    if (playerNameTxt) playerNameTxt->SetText(win->Winner.Name);
    if (profileImage) {
      profileImage->SetPlayerLevel(win->Winner.Level);
      profileImage->SetPlayerVIPTier(win->Winner.VipLevel);
      profileImage->LoadProfileImage(win->Winner.AvatarUrl);
    }
    awaitedArt.clear();
    ShowArt(win->GameAsset, gameArtContainer);
    ShowArt(win->JackpotAsset, jackpotArtContainer);
  }

 private:
  void ShowArt(const Integration::AssetData& art, const Ref<SceneObject>& container) {
    using enum Integration::AssetBundleStatus;
    const auto bundles = ICasinoAssetBundleManager::Instance();
    const auto status = art.BundleId.empty() ? Unknown : bundles->CheckBundleLoadedStatus(art.BundleId);
    if (!container || status == Unknown) return;
    if (status == Loaded) {
      if (!bundles->CheckBundleForPrefabPresence(art.BundleId, art.PrefabName)) return;
      if (const auto original = bundles->LoadPrefabFromBundle(art)) original->Copy(*container);
      return;
    }
    awaitedArt.push_back({art, container});
    bundles->ImmediateAssetBundleLoadCompleteEvent.AddUnique(this, &ProgressiveJackpotWinner::BundleLoadedHandler);
    bundles->ImmediatelyLoadAssetBundle(art.BundleId);
  }
  void BundleLoadedHandler(const std::string& bundleId, bool success) {
    for (const auto& [art, container] : std::exchange(awaitedArt, {})) {
      if (art.BundleId != bundleId) {
        awaitedArt.push_back({art, container});
      } else if (success) {
        ShowArt(art, container);
      }
    }
  }

  Ref<ProfileImage> profileImage;
  Ref<Foundation::TextFieldWrapper> playerNameTxt, coinsTxt;
  Ref<SceneObject> gameArtContainer, jackpotArtContainer;
  std::string initialCoins = "%DT%";
  std::vector<std::pair<Integration::AssetData, Ref<SceneObject>>> awaitedArt;
};
static const Registered<ProgressiveJackpotWinner> registeredProgressiveJackpotWinner;

// How the player has done in a tournament. He may tell his friends.
class TournamentWinToast final : public ToastBase {
 public:
  void Describe(Fields& fields) override {
    ToastBase::Describe(fields);
    fields("RankText, WonAmountText, ShareButton, InitialRankString, InitialWonAmountString", rankText, wonAmountText,
           shareButton, initialRankString, initialWonAmountString);
  }
  void SetDataModel(const ToastData& toastData) override {
    ToastBase::SetDataModel(toastData);
    const auto win = toastData.Data.As<TournamentWinToastData>();
    if (!win) return;
    Write(rankText, initialRankString, RankOf(win->Rank));
    if (win->WonAmount > 0) {  // a place may bring nothing
      Write(wonAmountText, initialWonAmountString, CoinUtils::ConvertNumberToCoinString(win->WonAmount));
    }
    shareUrl = win->ShareUrl;
  }

  // "1S", "22N", "13T": the letters stand for pictures.
  static std::string RankOf(int rank) {
    static constexpr char letters[] = "TSNRTTTTTT";
    return std::to_string(rank) + (rank / 10 % 10 == 1 ? 'T' : letters[rank % 10]);
  }

 protected:
  void OnEnabled() override {
    ToastBase::OnEnabled();
    if (!shareButton) return;
    shareButton->ClickEvent.AddUnique(this, &TournamentWinToast::ShareHandler);
    shareButton->SetActive(IShareProxy::Instance()->ShareEnabled());
  }

 private:
  void ShareHandler(Foundation::IAnalyticButton&) {
    if (shareUrl.empty()) return Platform::Log::Error("Unable to find share url for tournament win toast");
    IShareProxy::Instance()->ContentSharedEvent.AddUnique(this, &TournamentWinToast::SharedHandler);
    IShareProxy::Instance()->ShareContent(shareUrl);
  }
  void SharedHandler(const std::string&) {
    IShareProxy::Instance()->ContentSharedEvent.Remove(this, &TournamentWinToast::SharedHandler);
    Hide();
  }

  Ref<Foundation::TextFieldWrapper> rankText, wonAmountText;
  Ref<Foundation::ImageButton> shareButton;
  std::string initialRankString = "%DT%", initialWonAmountString = "%DT%", shareUrl;
};
static const Registered<TournamentWinToast> registeredTournamentWinToast;

// A friend has come by the player's invitation. The coins lie among the gifts.
class ShareWinToast final : public ToastBase {
 public:
  void Describe(Fields& fields) override {
    ToastBase::Describe(fields);
    fields("CoinAmountText, MessageText", coinAmountText, messageText);
  }
  void SetDataModel(const ToastData& toastData) override {
    ToastBase::SetDataModel(toastData);
    const auto reward = toastData.Data.As<ShareWinToastData>();
    if (!reward) return;
    const std::string coins = CoinUtils::ConvertNumberToCoinString(reward->CoinAmount);
    for (const auto& text : {coinAmountText, messageText}) {
      if (text) text->SetText(coins);
    }
  }

 protected:
  void CTAButtonClickHandler(Foundation::IAnalyticButton&) override {
    Queue(MakeCounted<TriggerGiftingPopupEvent>(GiftingPopupTab::CollectGifts));
    Hide();
  }

 private:
  Ref<PlaceholderText> coinAmountText, messageText;
};
static const Registered<ShareWinToast> registeredShareWinToast;

}  // namespace Vorq::Casino
