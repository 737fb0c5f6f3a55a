#pragma once

namespace Vorq::Casino {

// The order in which what waits is presented: the lowest number comes first.
struct EventPriority {
  enum : int {
    TriggerAccountManagementPopup = -25000,
    TriggerPrivacyPopup = -20000,
    IntegratedAdReward = -40,
    IntegratedAdWatch = -39,
    TriggerAwardSequencePresentation = -35,
    GenericRewardPopup = -30,
    TriggerCardCollectDuplicateCardRewardsPopup = -30,
    TriggerIdfaOptInPopup = -15,
    ReferralCodePopup = -11,
    AddFacebook = -10,
    PromoLinkClaimed = -10,
    PromoLinkError = -10,
    WelcomeBonusPromo = -10,
    TriggerDailyBonus = -5,
    TriggerDailyBonusPowerUp = 0,
    RetentionIncentivePopup = 0,
    DailyChallengesProgress = 1,
    EmailVerified = 2,
    AccountMergedReward = 2,
    Win = 4,
    TriggerBonusGamePowerUp = 4,
    CoinPurchase = 5,
    TriggerStickerCardPopup = 6,
    TriggerFeatureUnlockPopup = 6,
    TriggerBingoPopup = 7,
    TriggerPromoGoodieBagActivatePopup = 7,
    TriggerPromoSaleActivatedPopup = 7,
    TriggerUnderMaintenancePopup = 7,
    TriggerOnboardingPopup = 10,
    TriggerSalePopup = 11,
    TriggerDealPopup = 11,
    TriggerMarketingPopup = 12,
    TriggerBOGOCongratsPopup = 12,
    TriggerBOGORewardPopup = 12,
    TriggerBOGOInfoPopup = 12,
    FreeCoinsOffer = 12,
    TriggerPetPowerUpAllocationPopup = 13,
    TriggerPromoSaleInfoPopup = 16,
    TriggerPromoSpinToWinEndedPopup = 16,
    TriggerPromoVimbeltonInfoPopup = 16,
    TriggerPromoZubberLuneInfoPopup = 16,
    TriggerPromoActivatedPopup = 17,
    TriggerPromoGoodieBagRewardPopup = 17,
    TriggerPromoRewardPopup = 18,
    TriggerPromoSpinToWinRewardPopup = 18,
    TriggerPromoGoodieBagInfoPopup = 18,
    TriggerPromoSpinToWinProgressPopup = 19,
    ShareWinAwardPopup = 20,
    VIPLevelUp = 23,
    PlayerLevelUp = 23,
    RoomUnlocked = 24,
    TournamentUnlocked = 24,
    SlotUnlocked = 24,
    TournamentComplete = 30,
    PushNotificationsEnableInstructions = 36,
    RateUs = 40,
    PopupOpenToAllPromo = 999,
    DeepLinkIntoLocation = 1000,
    TriggerProgressiveBetSelectorPopup = 1100
  };

  // Before and behind most others. Of those at the start the newest comes first.
  static float StartOfQueue() { return static_cast<float>(startOfQueue--); }
  static float EndOfQueue() { return static_cast<float>(endOfQueue++); }

 private:
  static inline int startOfQueue = -10000, endOfQueue = 10000;
};

}  // namespace Vorq::Casino
