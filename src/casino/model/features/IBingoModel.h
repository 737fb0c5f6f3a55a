#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

enum class BingoState { BaseGame, BonusGame, BlackoutBonusGame, Intermission };

// What a spin with the present bet may bring.
struct BingoBetStopData {
  float AwardChance = 0;  // 0 when the bet is too low for a ball, 1 for the best there is
};

class IBingoModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual int UnlockLevel() const { return 0; }
  virtual BingoState CurrentState() const { return BingoState::BaseGame; }

  virtual int BingoBallCount() const { return 0; }
  virtual int BingoBallMaximumCount() const { return 75; }
  virtual int BingoBallsPending() const { return 0; }  // won, and not yet among the others
  virtual int PowerUpBallCount() const { return 0; }
  virtual std::optional<std::int64_t> ExpiryTime() const { return {}; }  // of the card
  virtual std::optional<BingoBetStopData> CurrentBetStopData() const { return {}; }

  Event<int /*balls*/, int /*power-up balls*/> BingoBallsAwarded;  // by a spin
  Event<> BingoBallRedeemed;
  Event<> BingoLockedStateChanged;
  Event<const BingoBetStopData&> BingoBallRewardOddsChanged;
};

}  // namespace Vorq::Casino
