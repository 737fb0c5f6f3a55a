#pragma once

#include "foundation/buttons/AnalyticButton.h"

// For what a template may leave out.
namespace Vorq::Casino {

inline void Switch(const Ref<SceneObject>& object, bool shown) {
  if (object) object->SetActive(shown);
}

// A button that is off stays where it is.
inline void Switch(const Ref<Foundation::AnalyticButton>& button, bool enabled) {
  if (!button) return;
  if (enabled) {
    button->Enable();
  } else {
    button->Disable();
  }
}

}  // namespace Vorq::Casino
