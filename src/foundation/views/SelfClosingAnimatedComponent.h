#pragma once

#include "ReversableAnimatedComponent.h"
#include "engine/input/Input.h"

namespace Foundation {

// A view that goes when the player touches anything, though not with the touch that opened it.
template <class View>
class SelfClosing : public View {
 public:
  using View::Show;
  void Show(bool autoHide) override {
    View::Show(autoHide);
    StayOpen();
  }

 protected:
  // The touch of this frame was meant for the view.
  void StayOpen() { shownThisFrame = true; }
  virtual bool CloseInput() const { return Input::Released(); }
  void Update() override {
    if (std::exchange(shownThisFrame, false)) return;
    if (CloseInput() && View::ShownOrShowing()) View::Hide();
  }

 private:
  bool shownThisFrame = false;
};

// A tooltip. The space key closes it, too.
class SelfClosingAnimatedComponent : public SelfClosing<AnimatedComponent> {
 protected:
  bool CloseInput() const override { return Input::Released() || Input::Held(Key::Space); }
};

// A menu that folds back the way it came.
class SelfClosingReversableAnimatedComponent : public SelfClosing<ReversableAnimatedComponent> {};

}  // namespace Foundation
