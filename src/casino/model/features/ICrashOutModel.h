#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// What a server may do for those who cannot pay for any bet.
enum class FreeSpinType { None, FreeMinimumBet, SwitchGame };

// What is left to a player who cannot pay for the bet.
class ICrashOutModel : public virtual IDataUpdateModel {
 public:
  virtual bool HasEnoughBet() const { return true; }  // for the lowest bet of the game
  virtual Casino::FreeSpinType FreeSpinType() const { return Casino::FreeSpinType::None; }
};

}  // namespace Vorq::Casino
