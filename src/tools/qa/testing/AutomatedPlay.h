#pragma once

#include "foundation/buttons/DebugButton.h"

namespace Games::Shared::UnitTesting {

// Plays the open game by itself, for somebody who watches: it waits for the end of everything, takes what the game
// offers, puts popups aside and spins again. Where outcomes have been chosen, it ends with the last of them.
class AutomatedPlay final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pause, popupButtons, button)); }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;

 private:
  static bool CanSpin();

  float pause = 0.7f;                     // seconds between two touches
  std::vector<std::string> popupButtons;  // with which popups go that bring or cost nothing
  Ref<Foundation::DebugButton> button;    // which starts and ends it
  float sinceTouch = 0;
  bool hadChosen = false;
};

}  // namespace Games::Shared::UnitTesting
