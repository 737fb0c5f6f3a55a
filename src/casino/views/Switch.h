#pragma once

#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// For what not every template has.
inline void Switch(const Ref<SceneObject>& object, bool on) {
  if (object) object->SetActive(on);
}

// A button that is off stays where it is.
inline void Switch(const Ref<Foundation::AnalyticButton>& button, bool on) {
  if (!button) return;
  if (on) {
    button->Enable();
  } else {
    button->Disable();
  }
}

// The state in which an animator is to be. It forgets it whenever it is switched off, so its owner enters it again when
// it is switched on.
class KeptState {
 public:
  Ref<Animator> animator;

  void Set(const std::string& name) {
    state = name;
    Enter();
  }
  void Enter() const {
    if (animator && !state.empty()) animator->Play(state);
  }

 private:
  std::string state;
};

}  // namespace Vorq::Casino
