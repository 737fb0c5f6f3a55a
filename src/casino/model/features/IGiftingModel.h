#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// What the button of the gifts has to tell.
enum class GiftingToolTipState { Disabled, DailyMysteryNew, DailyMysteryCollect };

// Gifts among friends. A player may take so many a day.
class IGiftingModel : public virtual IDataUpdateModel {
 public:
  virtual int GiftsCollected() const { return 0; }
  virtual int GiftsCollectedLimit() const { return 0; }
  bool GiftsCollectedLimitReached() const { return GiftsCollected() >= GiftsCollectedLimit(); }
  virtual int AvailableGifts() const { return 0; }
  virtual GiftingToolTipState ToolTipState() const { return GiftingToolTipState::Disabled; }
};

}  // namespace Vorq::Casino
