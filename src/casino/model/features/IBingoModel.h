#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

class ProgressiveJackpotWinnerToastData;

// With a card, at the presents for a full pattern, or with the card that has to be filled to its last square.
enum class BingoState { BaseGame, BonusGame, BlackoutBonusGame, Intermission };

struct BingoBallData {
  int Column = 0;
  std::string DisplayName;
  int NumberValue = 0;
};

// What a spin with the present bet may bring.
struct BingoBetStopData {
  float AwardChance = 0;  // 0 when the bet is too low for a ball, 1 for the best there is
  std::string DisplayAwardChance;
  int Index = 0;
};

// The hall, as it looks for this card.
struct BingoPopupSkinData {
  Integration::AssetData BackgroundAssetData, BingoCardAssetData, DauberAssetData, StampAssetData;
};

struct BingoSquareData {
  int Column = 0, Row = 0;
  std::string DisplayName;  // "F" for the free square
  int NumberValue = 0;      // -1 for the free square
  bool IsFree = false;
  bool PatternEligible = false;  // it counts for what has to be filled
  bool Stamped = false;
  bool Highlighted = false;
};

// A card, or a pattern on it: of that only PatternEligible says something.
struct BingoPatternData {
  using Squares = std::vector<std::vector<BingoSquareData>>;  // [column][row]

  int Level = 0;
  Squares BingoSquares;
  std::string PatternName;
};

// The presents for a full pattern. The server has decided what the player will find, one after the other.
struct BingoBonusGameData {
  std::vector<Integration::AssetData> AssetData;  // the view, and others in case it cannot be had
  std::vector<std::int64_t> AwardedValues, RemainingValues;
  std::int64_t CoinsAwarded = 0;
  INetworkData PowerHitData;  // what he had opened when he was interrupted
  std::string ShareUrl;
};

// The card that the player fills with the balls that he wins, and what each bet gives for it.
class IBingoModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual int UnlockLevel() const { return 0; }
  virtual BingoState CurrentState() const { return BingoState::BaseGame; }

  virtual int BingoBallCount() const { return 0; }
  virtual int BingoBallMaximumCount() const { return 75; }
  virtual int BingoBallsPending() const { return 0; }  // bought, and not yet among the others
  virtual int PowerUpBallCount() const { return 0; }
  virtual int MinPowerUpBallCount() const { return 0; }
  virtual std::optional<BingoBetStopData> CurrentBetStopData() const { return {}; }

  virtual std::optional<BingoPatternData> CurrentCardData() const { return {}; }
  virtual std::vector<BingoPatternData> CurrentPattern() const { return {}; }  // any of them will do
  virtual BingoPopupSkinData BingoPopupSkin() const { return {}; }
  virtual bool IsCompleted() const { return false; }
  virtual std::optional<std::int64_t> ExpiryTime() const { return {}; }  // of the card
  virtual std::optional<std::int64_t> Duration() const { return {}; }    // in seconds
  virtual bool IsExpired() const { return false; }
  virtual std::int64_t ExtraChanceOfferInterval() const { return 0; }  // before the end, in milliseconds
  virtual ProductData AddTimeProductData() const { return {}; }
  virtual BingoBonusGameData BonusGameData() const { return {}; }

  virtual int BlackoutCount() const { return 0; }  // that the player has filled
  virtual std::int64_t BlackoutJackpot() const { return 0; }
  virtual std::int64_t BlackoutJackpotExtraBallBonus() const { return 0; }  // for each ball that is left at the end
  virtual std::string BlackoutShareUrl() const { return {}; }
  virtual std::optional<int> BlackoutSpinsLeftForJackpot() const { return {}; }  // none when they are used up
  virtual bool IsFastPlay() const { return false; }  // its time is up, and the rest is drawn by itself

  virtual bool BingoUnlockedOnAward() const { return false; }  // with the last balls that were given
  virtual bool PlayWelcomeAudioClip() const { return false; }
  virtual bool HideContributingBingoTooltip() const { return false; }
  virtual bool SaleActive() const { return false; }
  virtual bool SaleToolTipShown() const { return false; }
  virtual void SetSaleToolTipShown(bool /*shown*/) {}
  virtual std::optional<ProductData> GetProductDataById(const std::string& /*productId*/) const { return {}; }

  virtual void ClearHighlights() {}
  // The card's open squares, lit.
  virtual std::optional<BingoPatternData> HighlightRemainingSquares() const { return {}; }
  virtual void ClearIsNewLevel() {}
  virtual void ClearWelcomeAudioClip() {}
  // The power-up balls have become plays for the jackpot.
  virtual void CompletePoweringUpSequence() {}
  // The player has seen the balls that he has bought.
  virtual void CompletePurchaseSequence() {}
  virtual void DispatchForceCloseBingoPopup() {}
  virtual void SetCoinsCollected(const Rect& /*from*/) {}
  virtual void SetDefaultTab(const std::string& /*tab*/) {}
  virtual void SetHideContributingTooltip(bool /*hide*/) {}

  Event<int /*balls*/, int /*power-up balls*/> BingoBallsAwarded;  // by a spin
  Event<const BingoBetStopData&> BingoBallRewardOddsChanged;
  // How many are left, which one was drawn, and the square that it stamps, if it is on the card.
  Event<int, const BingoBallData&, const std::optional<BingoSquareData>&> BingoBallRedeemed;
  Event<> BingoCardComplete;
  Event<> BingoCardExpired;
  Event<const Counted<ProgressiveJackpotWinnerToastData>&, const Integration::AssetData&> BlackoutJackpotWon;
  Event<> BingoLockedStateChanged;
  Event<const Rect&> CoinsCollected;
  Event<> ExtraChanceOffer;  // the card's time is running out
  Event<> ForceCloseBingoPopup;
};

}  // namespace Vorq::Casino
