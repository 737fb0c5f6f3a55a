#pragma once

#include "casino/features/pets/common/PetMenuBoard.h"

namespace Vorq::Casino {

// The pet's menus in front of the dash of a game.
class PetDash final : public PetMenuBoard {
 public:
  void Enable() { enabledState = true; }
  void Disable() { enabledState = false; }

  Event<> AllMenusHiddenEvent;

 protected:
  // While a spin is under way the player is not led from one menu to the next.
  bool MayComeBack() const override { return enabledState; }
  void MenuHiding() override {
    PetMenuBoard::MenuHiding();
    if (!enabledState || !AnyMenuOpen()) AllMenusHiddenEvent();
  }

 private:
  bool enabledState = true;
};

}  // namespace Vorq::Casino
