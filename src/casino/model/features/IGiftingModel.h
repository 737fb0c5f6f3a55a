#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// Gifts among friends. A player may take so many a day.
class IGiftingModel : public virtual IDataUpdateModel {
 public:
  virtual int GiftsCollected() const { return 0; }
  virtual int GiftsCollectedLimit() const { return 0; }
  bool GiftsCollectedLimitReached() const { return GiftsCollected() >= GiftsCollectedLimit(); }
};

}  // namespace Vorq::Casino
