#pragma once

#include "engine/Engine.h"
#include "engine/input/IColliderHandler.h"
#include "engine/input/IPointerHandler.h"
#include "games/core/media/ObjectEnabledChanged.h"

namespace Games::Shared {

// A button of a game's own in its scene: an object to pick, a place to tap. It can be pressed while the game may act.
// One that reports on release may be held, too: that is another event, and no press.
class ButtonBase : public Component, public virtual IEnabled {
 public:
  static constexpr float LONG_PRESS_TIME = 1.4f;  // seconds

  void Describe(Fields& fields) override { fields(NAMED(eventOnMouseUp, buttonAction, buttonPressSound)); }

  bool Enabled() const override { return SwitchedOn(); }
  virtual void HandleMouseDown();
  virtual void HandleMouseUp();
  // As if the player had pressed it.
  void InvokeButtonPress();

  // All of them tell the button's action.
  Event<const std::string&> ButtonPressed;
  Event<const std::string&> ButtonLongPressed;
  Event<const std::string&> ButtonLongPressStarted;
  Event<const std::string&, bool> ButtonLongPressEnded;  // and whether it was long enough

  bool eventOnMouseUp = false;
  std::string buttonAction;  // the name of its object, when there is none
  Ref<AudioClip> buttonPressSound;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void FireEnabledChanged(bool newEnabledStatus) { EnabledChanged(newEnabledStatus); }

 private:
  const std::string& Action() const { return buttonAction.empty() ? Owner().name : buttonAction; }
  void LoadPressSound();
  Routine LongPress();
  void EndLongPress();

  int pressSoundId = -1;     // while it is loaded
  bool isHeld = false;       // it may become a long press
  bool longPressed = false;  // it is one
};

// One that a collider gives its shape.
class Button : public ButtonBase, public virtual IColliderHandler {
 public:
  void OnColliderDown() override { HandleMouseDown(); }
  void OnColliderUp() override { HandleMouseUp(); }
};

// One on a canvas.
class CanvasButton : public ButtonBase, public virtual IPointerHandler {
 public:
  void OnPointerDown(const PointerEvent&) override { HandleMouseDown(); }
  void OnPointerUp(const PointerEvent&) override { HandleMouseUp(); }
};

}  // namespace Games::Shared
