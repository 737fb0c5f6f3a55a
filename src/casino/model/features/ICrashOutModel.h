#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/store/ProductData.h"
#include "integration/casino/RewardTypes.h"

namespace Vorq::Casino {

// What the coins are offered as that the player is short of.
enum class CrashOutType { Default, FirstTimeOffer, QuickReload };

// What is left to a player who cannot pay for the bet.
class ICrashOutModel : public virtual IDataUpdateModel {
 public:
  virtual bool HasEnoughBet() const { return true; }  // for the lowest bet of the game
  virtual Casino::FreeSpinType FreeSpinType() const { return Casino::FreeSpinType::None; }
  virtual bool AllowAdWatch() const { return false; }  // an advert may pay for the bet

  virtual Casino::CrashOutType CrashOutType() const { return Casino::CrashOutType::Default; }
  virtual std::vector<ProductData> ProductList() const { return {}; }  // coins to buy, in the server's order
  // The offer that slides in beside the game comes until somebody has taken it away.
  virtual bool ShowQuickReloadToast() const { return false; }
  virtual void RemoveQuickReload() {}
};

}  // namespace Vorq::Casino
