/*
 * Holds one player's daily bonus: the state, the times, the prizes on the wheel, the offers and
 * the last result. News comes in by UpdateData, the end of a wait by HandleDataExpiration, and the
 * opening of the paid popup by StartDailyBonusPowerUpCountdown. The getters hand out what these
 * have left in account.
 */
#pragma once

#include "DailyBonusEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IDailyBonusModel.h"

namespace Vorq::Casino {

// Knows whether the wheel may be turned, and what it has brought. Between two free turns there may be one for money.
class DailyBonusModel : public DataExpirationModel, public virtual IDailyBonusModel {
 public:
  void UpdateData(const INetworkData& message) override;
  // The expiry time belongs to the base class and not to account, so it needs its own reset;
  // otherwise the old player's wait would run on for the next one.
  void ForgetAccount() override {
    account = {};
    dataExpiryTime.reset();
  }

  DailyBonusState CurrentState() const override { return account.currentState; }
  std::optional<std::int64_t> NextDailyBonusCollectTime() const override { return account.nextCollectTime; }
  std::optional<std::int64_t> PowerUpExpiryTime() const override { return account.powerUpExpiryTime; }
  std::vector<std::int64_t> WheelValues() const override { return account.wheelValues; }
  Counted<IEventData> DailyBonusPowerUpPopupData() const override { return account.powerUpPopupData; }
  Counted<IEventData> DailyBonusCountdownOfferPopupData() const override { return account.countdownOfferPopupData; }
  void StartDailyBonusPowerUpCountdown() override;
  std::optional<DailyBonusResultData> ResultData() const override { return account.resultData; }
  void ClearDailyBonusResultData() override { account.resultData.reset(); }

 protected:
  void OnStarted() override;
  void HandleDataExpiration() override;

 private:
  void TakeResult(const INetworkData& delivered, DailyBonusType type);
  void TakeOffer(const INetworkData& data);
  void TakePurchase(const INetworkData& delivered);
  void TakeWheelValues(const INetworkData& data);
  void LimitCountdownOffer();
  void SetPowerUpEnd(std::int64_t time);
  void EndOffer();

  // All of it is the player's, and goes with him.
  struct Account {
    // PowerUp goes together with a set powerUpExpiryTime; TakeWheelValues reads that time without
    // asking.
    DailyBonusState currentState = DailyBonusState::Collect;
    // The second is the end that counts, cut to the first where the free turn comes sooner.
    std::optional<std::int64_t> nextCollectTime, powerUpExpiryTime;
    std::optional<std::int64_t> powerUpServerExpiryTime;  // where the server has fixed it
    std::vector<std::int64_t> wheelValues;
    std::string lastKnownWheelValuesAccountId, lastPurchase;
    Counted<IEventData> powerUpPopupData, countdownOfferPopupData;
    // A PowerUp result found here is a paid turn the player has yet to see.
    std::optional<DailyBonusResultData> resultData;
  };
  Account account;
};

}  // namespace Vorq::Casino
