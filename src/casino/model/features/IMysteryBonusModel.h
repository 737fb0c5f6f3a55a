#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// The player who spins often enough today gets a bonus, and more with each day in a row.
enum class MysteryBonusState { Active, Complete };
class IMysteryBonusModel : public virtual IDataUpdateModel {
 public:
  virtual MysteryBonusState CurrentState() const { return MysteryBonusState::Active; }
  virtual int SpinCount() const { return 0; }
  virtual int SpinTarget() const { return 0; }
  virtual int MultiplierCurrent() const { return 0; }
  virtual int MultiplierNext() const { return 0; }  // tomorrow's
  virtual int MultiplierMaximum() const { return 0; }
  virtual bool StreakActive() const { return false; }
  virtual void RemoveWidgetToolTipFromQueue() {}  // the player knows
};

}  // namespace Vorq::Casino
