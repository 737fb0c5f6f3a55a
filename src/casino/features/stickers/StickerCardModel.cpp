#include "base/commands/Session.h"
#include "base/commands/offers/Stickers.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IStickerCardModel.h"
#include "integration/INetworkManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

// Purchases bring stickers. A card that is not full in time begins anew, and shortly before that the player is warned.
class StickerCardModel final : public DataExpirationModel, public virtual IStickerCardModel {
 public:
  void UpdateData(const INetworkData& message) override {
    using namespace ServerCommands;
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == StickerCardUpdate || command == TriggerStickerCardPopup) {
      TakeCard(data);
    } else if (command == AccountConfigUpdate) {
      TakeValue(data["stickerCardDuration"], card.StartingDuration);
    } else if (command == RefreshPromo && TextOf(data["promoId"]) == "StickerCard") {
      CardWasReset();
    } else if (command == CollectReward) {
      using enum RewardedActionType;
      const auto action = RewardedActionTypes::ConvertStringToRewardedActionType(TextOf(data["actionType"]));
      if (action == StickerCardComplete) CardCollected();
    } else if (command == AuthenticateUser && std::exchange(resetStickerCardRequestOutbound, false)) {
      CalculateNextDataExpirationTime();  // the answer got lost with the connection
    }
  }
  void ForgetAccount() override {
    card = {.AssetData = {}, .StartingDuration = card.StartingDuration};
    dataExpiryTime.reset();
    pendingStickerCount = stickersAcquired = 0;
    firstUpdateReceived = warningShownThisSession = resetStickerCardRequestOutbound = awaitsNextCard = false;
    cardExpiredThisSession = isNextCard = false;
  }

  Casino::StickerCardData StickerCardData() const override { return card; }
  int PendingStickerCount() const override { return pendingStickerCount; }
  int StickersAcquiredInLastPurchaseThisSession() const override { return stickersAcquired; }
  std::int64_t PreviousEstimatedCoinAward() const override { return previousEstimatedCoinAward; }
  bool CardExpiredThisSession() const override { return cardExpiredThisSession; }
  void ClearPendingValues() override {
    pendingStickerCount = 0;
    previousEstimatedCoinAward = card.EstimatedCoinAward;
  }

 protected:
  void HandleDataExpiration() override {
    if (ICasinoModel::Instance()->ServerTime() < card.ExpirationTime) {
      if (!std::exchange(warningShownThisSession, true)) ShowCard();
    } else if (card.StickerCount < card.RequiredStickersToComplete) {
      Integration::INetworkManager::Send(Integration::ResetStickerCardRequest());
      resetStickerCardRequestOutbound = true;
    }
    CalculateNextDataExpirationTime();
  }

 private:
  static constexpr std::int64_t warningThresholdTime = 300'000;  // milliseconds

  void TakeCard(const INetworkData& data) {
    const Casino::StickerCardData before = card;
    if (data["themeId"]) {
      card.AssetData = {Network::CasinoAssetBundles::GetStickerCardBundleId(TextOf(data["themeId"])),
                        "StickerCard_Theme"};
    }
    TakeValue(data["coinsAmount"], card.EstimatedCoinAward);
    TakeValue(data["expiryTime"], card.ExpirationTime);
    TakeValue(data["total"], card.RequiredStickersToComplete);
    TakeValue(data["count"], card.StickerCount);
    const int added = std::min(card.StickerCount, card.RequiredStickersToComplete) - before.StickerCount;
    if (std::exchange(firstUpdateReceived, true) && added > 0) pendingStickerCount = added;
    stickersAcquired = pendingStickerCount;
    previousEstimatedCoinAward = pendingStickerCount > 0 ? before.EstimatedCoinAward : card.EstimatedCoinAward;
    CalculateNextDataExpirationTime();
    if (card.StickerCount != before.StickerCount) isNextCard = card.StickerCount < before.StickerCount;
    if (std::exchange(awaitsNextCard, false)) ShowNextCard();
  }

  void CardWasReset() {
    if (!std::exchange(resetStickerCardRequestOutbound, false)) return;
    cardExpiredThisSession = true;
    CalculateNextDataExpirationTime();
    if (IsExpired()) dataExpiryTime.reset();  // the next card is still on its way
    StickerCardExpiredEvent();
  }

  // The server may tell of the next card before or after it has paid for the full one.
  void CardCollected() {
    StickerCardCollectedEvent();
    awaitsNextCard = !isNextCard && card.StickerCount >= card.RequiredStickersToComplete;
    if (!awaitsNextCard) ShowNextCard();
  }

  // What did not fit on the full card is on it.
  void ShowNextCard() {
    if (card.StickerCount < 1) return;
    pendingStickerCount = stickersAcquired = card.StickerCount;
    previousEstimatedCoinAward = 0;
    ShowCard();
  }

  // Only one that has begun, is not full and has an end can be lost.
  void CalculateNextDataExpirationTime() {
    dataExpiryTime.reset();
    const bool canBeLost = card.StickerCount > 0 && card.StickerCount < card.RequiredStickersToComplete;
    if (resetStickerCardRequestOutbound || !canBeLost || card.ExpirationTime <= 0) return;
    const std::int64_t left = card.ExpirationTime - ICasinoModel::Instance()->ServerTime();
    const bool isWarned = warningShownThisSession || left <= warningThresholdTime;
    dataExpiryTime = card.ExpirationTime - (isWarned ? 0 : warningThresholdTime);
  }

  void ShowCard() const {
    const auto popup = MakeCounted<LaunchPopupEvent>(ServerCommands::TriggerStickerCardPopup);
    popup->AddSecondaryAssetBundle(card.AssetData.BundleId);
    Queue(popup);
  }

  Casino::StickerCardData card;
  int pendingStickerCount = 0, stickersAcquired = 0;
  std::int64_t previousEstimatedCoinAward = 0;
  bool firstUpdateReceived = false, warningShownThisSession = false;
  bool cardExpiredThisSession = false, resetStickerCardRequestOutbound = false;
  bool isNextCard = false, awaitsNextCard = false;
};
static const ModelFor<IStickerCardModel, StickerCardModel> stickerCard;

}  // namespace Vorq::Casino
