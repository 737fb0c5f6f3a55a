#include "LaunchPopupEvent.h"

#include "base/TakeValue.h"

namespace Vorq::Casino {

namespace {

// A popup that can be asked for by its type alone.
struct KnownPopup {
  const char* type;
  const char* assetId;
  std::optional<float> priority;  // at the start of the queue, where there is none
  bool mayBeWished = false;       // whoever asks may name another priority
  bool consolidate = true;
};

const KnownPopup knownPopups[] = {
    {"CardCollectFeatureUnlocked", "casino_cardcollect/Popup_CardCollect_FeatureUnlocked", -36},
    {"RetentionIncentiveInfoPopup",
     "casino_onboarding_userretention/Popup_Onboarding_UserRetention_Info",
     {},
     false,
     false},
    {"TriggerPromoBigWinnerBonusProgress", "casino_promo_bigwinnerbonus/Popup_Promo_BigWinnerBonus_Activated", {}},
    {"TriggerPeriodicBonusKerflufflePopup", "casino_periodicbonus/Popup_PeriodicBonus_Kerfluffle", {}, false, false},
    {"TriggerStickerCardPopup", "casino_stickercard/Popup_StickerCard", 6, true},
    {"TriggerPetPurchaseSuperWhistlePopup", "casino_pet/Popup_SuperWhistleOffer", {}},
    {"TriggerVipRewardsPopup", "casino_vippopups/Popup_VipRewards", {}},
    {"CardCollectPromoInfoPopup", "casino_promo_extraincentive_cardbooster/Popup_Promo_ExtraIncentive_CardBooster_Info",
     10},
    {"TriggerCardCollectPopup", "casino_cardcollect/Popup_CardCollect", {}, true},
    {"TriggerDiamondOnboardingTooltip", "", -30},
    {"TriggerChallengesProgressPopup", "casino_dailychallenges/Popup_Challenges_Progress", 1},
    {"TriggerCrashoutPopup", "casino_crashoutpopup/Popup_CrashOut", {}},
    {"TriggerMysteryBonusProgressPopup", "casino_dailymysteryprize/Popup_DailyMysteryPrize", {}},
    {"TriggerPiggyBankPopup", "", {}, true},
    {"TriggerBingoPopup", "casino_bingo/Popup_Bingo", 7},
    {"TriggerCardCollectNewAlbumStartedPopup", "casino_cardcollect/Popup_NewAlbumStarted", -34, true},
    {"TriggerStartSpinAtMinimumBet", "", {}},
};

}  // namespace

LaunchPopupEvent::LaunchPopupEvent(const std::string& type, const std::optional<Integration::AssetData>& view,
                                   std::optional<float> wantedPriority)
    : type(type) {
  const auto known = std::find_if(std::begin(knownPopups), std::end(knownPopups),
                                  [&](const KnownPopup& popup) { return popup.type == type; });
  if (known != std::end(knownPopups)) {
    consolidate = known->consolidate;
    if (*known->assetId) assetData = Integration::AssetData::FromId(known->assetId);
    if (known->mayBeWished && wantedPriority) {
      priority = *wantedPriority;
    } else {
      priority = known->priority ? *known->priority : EventPriority::StartOfQueue();
    }
  }
  if (view) assetData = view;
}

void ShareableEventData::ParseData(const INetworkData& data) {
  EventData::ParseData(data);
  const std::string url = Integration::TextOf(data["shareUrl"]);
  if (!url.empty()) shareUrl = url;
}

}  // namespace Vorq::Casino
