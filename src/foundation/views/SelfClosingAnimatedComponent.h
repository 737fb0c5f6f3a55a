#pragma once

#include "ReversableAnimatedComponent.h"
#include "engine/input/Input.h"
#include "engine/routines/Clock.h"

namespace Foundation {

// A view that goes when the player touches anything, though not with the touch that opened it, nor with the second half
// of a double tap.
template <class View>
class SelfClosing : public View {
 public:
  using View::Show;
  void Show(bool autoHide) override {
    View::Show(autoHide);
    openedAt = Clock::RealNow();
    StayOpen();
  }

 protected:
  // The touch of this frame was meant for the view.
  void StayOpen() { shownThisFrame = true; }
  virtual bool CloseInput() const { return Input::Released(); }
  void Update() override {
    if (std::exchange(shownThisFrame, false)) return;
    if (CloseInput() && View::ShownOrShowing() && Clock::RealNow() - openedAt > 0.5) View::Hide();
  }

 private:
  bool shownThisFrame = false;
  double openedAt = 0;
};

// A tooltip. The space key closes it, too.
class SelfClosingAnimatedComponent : public SelfClosing<AnimatedComponent> {
 protected:
  bool CloseInput() const override { return Input::Released() || Input::Held(Key::Space); }
};

// A menu that folds back the way it came.
class SelfClosingReversableAnimatedComponent : public SelfClosing<ReversableAnimatedComponent> {};

}  // namespace Foundation
