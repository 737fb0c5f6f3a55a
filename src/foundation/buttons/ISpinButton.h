#pragma once

#include "AnalyticButton.h"

namespace Foundation {

// A button that plays once when it is tapped, and again and again when it is held: that of the slots, and that of
// bingo.
class ISpinButton : public virtual IAnalyticButton {
 public:
  enum class SpinButtonSkin { Spin, Stop, AutoSpin };

  virtual void SetButtonSkin(SpinButtonSkin skin) = 0;

  Event<> HeldEvent;
};

}  // namespace Foundation
