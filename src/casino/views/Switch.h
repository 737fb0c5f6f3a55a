#pragma once

#include "engine/scenes/Switch.h"
#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// Whether the player may press the button. It stays where it is.
inline void Allow(const Ref<Foundation::AnalyticButton>& button, bool allow) {
  if (!button) return;
  if (allow) {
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
