#pragma once

#include "engine/Engine.h"
#include "engine/input/IColliderHandler.h"

namespace Games::Shared {

// A button of a game's own in its scene: an object to pick, a place to tap. It can be pressed while the game may act.
class ButtonBase : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(buttonAction)); }

  virtual void HandleMouseDown();

  Event<const std::string&> ButtonPressed;  // its action

  std::string buttonAction;
};

// One that a collider gives its shape.
class Button : public ButtonBase, public virtual IColliderHandler {
 public:
  void OnColliderDown() override { HandleMouseDown(); }
};

}  // namespace Games::Shared
