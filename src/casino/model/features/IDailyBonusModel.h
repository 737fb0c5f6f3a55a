#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/model/IEventData.h"
#include "casino/model/player/PlayerTypes.h"

namespace Vorq::Casino {

enum class DailyBonusState { Collect, Countdown, PowerUp };
enum class DailyBonusType { Default, PowerUp };

// What the wheel has brought, and of what that is made.
struct DailyBonusResultData {
  int ConsecutiveDays = 0, ConsecutiveDaysMaximum = 0;
  double ConsecutiveDaysTotalBonus = 0;
  bool FacebookConnected = false;
  int PlayingFriends = 0, PlayingFriendsMaximum = 0;
  double PlayingFriendsBonusPerFriend = 0, PlayingFriendsTotalBonus = 0;
  std::string ShareUrl;
  std::int64_t TotalCoinsWon = 0;
  DailyBonusType Type = DailyBonusType::Default;
  int VipBonusPercent = 0;
  double VipBonusTotal = 0;
  Casino::VipLevel VipLevel = Casino::VipLevel::Bronze;
  int WinIndex = 0;  // the wedge, from 0 on
};

// The wheel that every player may turn once a day, and once more for money.
class IDailyBonusModel : public virtual IDataUpdateModel {
 public:
  virtual DailyBonusState CurrentState() const { return DailyBonusState::Countdown; }
  // By the server's clock, in milliseconds.
  virtual std::optional<std::int64_t> NextDailyBonusCollectTime() const { return {}; }
  virtual std::optional<std::int64_t> PowerUpExpiryTime() const { return {}; }
  // What each wedge of the free wheel pays.
  virtual std::vector<std::int64_t> WheelValues() const { return {}; }

  // The offers of another turn: after the free one, and while the player waits for the next day.
  virtual Counted<IEventData> DailyBonusPowerUpPopupData() const { return {}; }
  virtual Counted<IEventData> DailyBonusCountdownOfferPopupData() const { return {}; }
  // The player has seen the offer: from now on its time runs.
  virtual void StartDailyBonusPowerUpCountdown() {}

  // The last result, until a wheel has taken it over.
  virtual std::optional<DailyBonusResultData> ResultData() const { return {}; }
  virtual void ClearDailyBonusResultData() {}

  Event<const DailyBonusResultData&> DailyBonusCollectedEvent;
  Event<std::int64_t /*expiration time*/> StartDailyBonusPowerUpCountdownEvent;
};

}  // namespace Vorq::Casino
