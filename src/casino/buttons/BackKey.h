#pragma once

#include "foundation/buttons/AnalyticButton.h"
#include "foundation/views/IVisualComponent.h"

namespace Vorq::Casino {

// A view that hears the back key of a phone when it lies in front: a popup, and whatever it asks or says over itself.
// Nothing behind it needs to know.
class IBackKeyView : public virtual Foundation::IVisualComponent {
 public:
  // Does what the button does that closes it or declines. Without one it does nothing.
  virtual void HandleBackKey() {}
};

// False when that button is not on the screen.
inline bool ClickByBackKey(const Ref<Foundation::AnalyticButton>& button) {
  if (!button || !button->Owner().ActiveInScene()) return false;
  static_cast<IPointerHandler&>(*button).OnPointerClick({});
  return true;
}

}  // namespace Vorq::Casino
