#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

enum class BingoState { BaseGame, BonusGame, BlackoutBonusGame, Intermission };
class IBingoModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual int UnlockLevel() const { return 0; }
  virtual BingoState CurrentState() const { return BingoState::BaseGame; }
};

}  // namespace Vorq::Casino
