#pragma once

#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// The back key of a phone stands for a button on the screen: the one that closes a popup or declines a question. False
// when that is not there.
inline bool ClickByBackKey(const Ref<Foundation::AnalyticButton>& button) {
  if (!button || !button->Owner().ActiveInScene()) return false;
  static_cast<IPointerHandler&>(*button).OnPointerClick({});
  return true;
}

}  // namespace Vorq::Casino
