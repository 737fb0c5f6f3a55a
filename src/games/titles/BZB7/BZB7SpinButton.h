#pragma once

#include "foundation/buttons/SkinnableButton.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/flow/IOffer.h"

namespace Games::BZB7 {

// How the button of the ring stands. Fast-forward ends the run at once.
enum class BZB7ButtonStates { NA, SpinEnabled, SpinDisabled, FastForwardEnabled, FastForwardDisabled };

// A button with a picture for each thing that it does.
class MultiSkinSpriteButton : public Foundation::SpriteButton {
 public:
  void Describe(Fields& fields) override;

  // Its default skin, when there is none of that number.
  void SetButtonSkin(int skinIndex);

 protected:
  void OnCreated() override;

 private:
  std::vector<ButtonSkin> alternateButtonSkins;
};

// Starts the light, and later brings it to its prize at once. The player presses it in the scene, or the button of the
// dash, which it takes over meanwhile. When he waits for too long it presses itself. A MultiSkinSpriteButton beside it
// shows how it stands.
class BZB7SpinButton : public Component, public virtual IPointerHandler, public virtual Shared::IOffer {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dashButtonReference, autoStartTime)); }

  void OnPointerClick(const PointerEvent&) override;
  virtual void SetButtonState(BZB7ButtonStates state);
  BZB7ButtonStates ButtonState() const { return buttonState; }
  bool WaitsForThePlayer() const override { return buttonState == BZB7ButtonStates::SpinEnabled; }

  Event<BZB7ButtonStates /*previous*/, BZB7ButtonStates /*now*/> buttonStateChanged;
  Event<BZB7ButtonStates> buttonPressed;

  Ref<Shared::TexturedDashButtonController> dashButtonReference;
  float autoStartTime = 30;  // in seconds

 protected:
  void OnDisabled() override { SetButtonState(BZB7ButtonStates::NA); }

  virtual void InvokeButtonStateChangedEvent(BZB7ButtonStates previous, BZB7ButtonStates now);
  virtual void InvokeButtonPressed() { buttonPressed(buttonState); }

 private:
  bool IsEnabled() const {
    return buttonState == BZB7ButtonStates::SpinEnabled || buttonState == BZB7ButtonStates::FastForwardEnabled;
  }
  bool IsFastForward() const { return buttonState >= BZB7ButtonStates::FastForwardEnabled; }
  void OnDashButtonPressed() { InvokeButtonPressed(); }
  void TakeControl();
  void ReleaseControl();
  void DressTheDashButton() const;
  void ShowInTheScene() const;
  Routine AutoStart();

  BZB7ButtonStates buttonState = BZB7ButtonStates::NA;
};

}  // namespace Games::BZB7
