#pragma once

#include "engine/Engine.h"

namespace Games::Shared::UnitTesting {

// Plays the open game by itself, for somebody who watches: it waits for the end of everything, takes what the game
// offers, puts popups aside and spins again.
class AutomatedPlay final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pause, popupButtons)); }

 protected:
  void Update() override;

 private:
  static bool CanSpin();

  float pause = 0.7f;                     // seconds between two touches
  std::vector<std::string> popupButtons;  // with which popups go that bring or cost nothing
  float sinceTouch = 0;
};

}  // namespace Games::Shared::UnitTesting
