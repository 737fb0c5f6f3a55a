/*
 * Keeps the state of bingo in one place: the card, the balls, the blackout and the offers.
 * UpdateData() takes in the server's messages, and the getters hand out what is kept, the ball
 * counts depending on currentState. A few calls let the outside report that a highlight, a clip or
 * a purchase has been dealt with. Expiry comes in through DataExpirationModel, bets and timers
 * through the handlers that OnCreated() joins to their events.
 */
#pragma once

#include "casino/features/Feature.h"
#include "casino/model/features/IBingoModel.h"

namespace Vorq::Casino {

// Bingo as the server last told of it. The client decides nothing here: it shows what was drawn.
class BingoModel final : public DataExpirationModel, public virtual IBingoModel {
 public:
  void UpdateData(const INetworkData& message) override;  // BingoServerUpdates.cpp
  void ForgetAccount() override;

  bool Unlocked() const override { return unlocked; }
  int UnlockLevel() const override { return unlockLevel; }
  BingoState CurrentState() const override { return currentState; }

  // Pending balls are already part of bingoBallCount and are held back here. With 12 balls, 5 of
  // them pending, this gives 7, and 12 once CompletePurchaseSequence() has run. A blackout has a
  // count of its own, from which nothing is taken off.
  int BingoBallCount() const override {
    return IsBlackout() ? blackoutBonusBallCount : bingoBallCount - bingoBallsPending;
  }
  // During a blackout none: what was bought is for the next card.
  int BingoBallsPending() const override { return IsBlackout() ? 0 : bingoBallsPending; }
  int PowerUpBallCount() const override { return powerUpBallCount; }
  int MinPowerUpBallCount() const override { return minPowerUpBallCount; }
  std::optional<BingoBetStopData> CurrentBetStopData() const override { return currentBetStopData; }

  // Gives a copy, empty when there is no card. Changes to the copy do not reach the model;
  // ClearHighlights() works on the model's own.
  std::optional<BingoPatternData> CurrentCardData() const override { return currentCardData; }
  std::vector<BingoPatternData> CurrentPattern() const override { return currentPattern; }
  BingoPopupSkinData BingoPopupSkin() const override { return bingoPopupSkin; }
  bool IsCompleted() const override { return isCompleted; }
  std::optional<std::int64_t> ExpiryTime() const override { return dataExpiryTime; }
  std::optional<std::int64_t> Duration() const override { return duration; }
  bool IsExpired() const override { return DataExpirationModel::IsExpired(); }
  std::int64_t ExtraChanceOfferInterval() const override { return extraChanceOfferInterval; }
  ProductData AddTimeProductData() const override { return addTimeProductData; }
  BingoBonusGameData BonusGameData() const override { return bonusGameData; }

  int BlackoutCount() const override { return blackoutCount; }
  std::int64_t BlackoutJackpot() const override { return blackoutJackpot; }
  std::int64_t BlackoutJackpotExtraBallBonus() const override { return blackoutJackpotExtraBallBonus; }
  std::string BlackoutShareUrl() const override { return blackoutShareUrl; }
  std::optional<int> BlackoutSpinsLeftForJackpot() const override { return blackoutSpinsLeftForJackpot; }
  bool IsFastPlay() const override { return isFastPlay; }

  bool BingoUnlockedOnAward() const override { return bingoUnlockedOnAward; }
  bool PlayWelcomeAudioClip() const override { return playWelcomeAudioClip; }
  // Either flag is enough. The first is the setting that SetHideContributingTooltip() writes and
  // sends to the server; the second can hide the tooltip without touching that setting.
  bool HideContributingBingoTooltip() const override {
    return hideNonContributingTooltipServerSetting || secondNonContributingSquareStampedThisCard;
  }
  bool SaleToolTipShown() const override { return saleToolTipShown; }
  void SetSaleToolTipShown(bool shown) override { saleToolTipShown = shown; }

  void ClearHighlights() override;
  std::optional<BingoPatternData> HighlightRemainingSquares() const override;
  void ClearIsNewLevel() override { isNewLevel = false; }
  void ClearWelcomeAudioClip() override { playWelcomeAudioClip = false; }
  void CompletePoweringUpSequence() override;
  // Lets the held-back balls into BingoBallCount(), which rises by as many outside a blackout.
  // bingoBallCount itself does not change.
  void CompletePurchaseSequence() override { bingoBallsPending = 0; }
  void DispatchForceCloseBingoPopup() override { ForceCloseBingoPopup(); }
  void SetCoinsCollected(const Rect& from) override { CoinsCollected(from); }
  void SetHideContributingTooltip(bool hide) override;

 protected:
  void OnCreated() override;
  void HandleDataExpiration() override;

 private:
  bool IsBlackout() const { return currentState == BingoState::BlackoutBonusGame; }
  void BetIndexChangedHandler(int betIndex, bool maxBet);
  void TimeManagerTimeCompleteHandler(const std::string& id);

  // BingoServerUpdates.cpp
  void ParseUnlockLevel(const INetworkData& data);
  void ParseBingoBallsAdded(const INetworkData& data);
  void ParseTriggerTazzleBingoBallsAddedPopup(const INetworkData& data);
  void ParseBingoCardUpdate(const INetworkData& data);
  void ParseBlackout(const INetworkData& data, BingoState before);
  void ParseBingoBallRedeem(const INetworkData& delivered, bool isOfBlackout);
  std::optional<BingoSquareData> ParseStampedSquare(const INetworkData& delivered, bool isOfBlackout);
  void ParseBingoBetStopUpdate(const INetworkData& data);
  void ParseBingoCardBonusUpdate(const INetworkData& data);
  void ParseProgressiveJackpotWinner(const INetworkData& data);
  void StartExtraChanceTimer();
  void AnnounceManyBalls(int before);
  void CountNonContributingSquares();
  void QueueBingoPopup();
  Integration::AssetData SkinPart(const INetworkData& assetId) const;

  bool unlocked = false;
  int unlockLevel = 0;
  BingoState currentState = BingoState::BaseGame;

  int bingoBallCount = 0, blackoutBonusBallCount = 0, powerUpBallCount = 0, minPowerUpBallCount = 0;
  int bingoBallsPending = 0;
  // Looked up by bet index, and bets beyond the last entry use the last. While it is empty, a
  // change of bet leaves currentBetStopData as it is.
  std::vector<BingoBetStopData> betStops;
  std::optional<BingoBetStopData> currentBetStopData;

  std::optional<BingoPatternData> currentCardData;
  std::vector<BingoPatternData> currentPattern;
  BingoPopupSkinData bingoPopupSkin;
  bool isCompleted = false, isNewLevel = false;
  // Emptied when the data expires, before BingoCardExpired() is raised.
  std::optional<std::int64_t> duration;
  std::int64_t extraChanceOfferInterval = 0;
  // The id of the timer whose end raises ExtraChanceOffer(), and that in the base game only. Other
  // timers end in the same handler and are told apart by this id.
  std::string extraChanceOfferTimer;
  ProductData addTimeProductData;
  BingoBonusGameData bonusGameData;

  int blackoutCount = 0;
  std::int64_t blackoutJackpot = 0, blackoutJackpotExtraBallBonus = 0;
  std::string blackoutShareUrl;
  // Empty is not the same as 0: CompletePoweringUpSequence() adds the power-up balls to a count of
  // 0, but leaves an empty one empty.
  std::optional<int> blackoutSpinsLeftForJackpot;
  // Also turned on by the client itself, when a blackout card expires with balls left.
  bool isFastPlay = false;

  bool bingoUnlockedOnAward = false, playWelcomeAudioClip = false, saleToolTipShown = false;
  bool hideNonContributingTooltipServerSetting = false, secondNonContributingSquareStampedThisCard = false;
};

}  // namespace Vorq::Casino
