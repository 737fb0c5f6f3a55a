#pragma once

#include "DashButton.h"
#include "foundation/buttons/ISpinButton.h"

namespace Vorq::Cabinet {

// Tells a tap from a long press. A press that is held past a first moment is committed: it completes as a long press by
// itself, and letting go is no click any more.
class LongPressImageButton : public DashButton {
 public:
  void Describe(Fields& fields) override;
  void Enable() override;
  void Disable() override;
  // It is pressed, and not long enough yet to be more than a tap, which in auto-play it always is. A finger that has
  // slid off may rest there for long.
  bool AwaitsTap() const { return downState && !hasLeft && currentPressDuration < initiateThreshold; }

  Event<LongPressImageButton&> LongPressEvent;

 protected:
  void OnDisabled() override;
  void OnInputClick() override;
  void OnInputEnter() override;
  void OnInputExit() override;
  void OnInputDown() override;
  void OnInputUp() override;

  bool longPressToLock = false;  // once pressed long, further presses do nothing
  bool longPressed = false;

 private:
  Routine LongPressCounter();
  bool IsCommitted() const { return bool(counter) && currentPressDuration >= initiateThreshold; }

  Foundation::Sound audioLongPress;
  float audioLongPressThreshold = 0, initiateThreshold = 0;  // seconds
  float pressThreshold = 2;                                  // seconds; 0 for a button that knows no long press
  bool suppressClickEvent = false;

  float currentPressDuration = 0;  // seconds; of the last press when none is being counted
  bool hasClicked = false;         // the player let go while the press was committed
  bool hasLeft = false;            // the finger is still down, but elsewhere
  RoutineHandle counter;
};

// Plays the sounds of the animation with which the spin button asks to be pressed.
class SpinButtonIdleNudge : public Component {
 public:
  void Describe(Fields& fields) override;

  void EnableIdle(bool enable) { disableIdle = !enable; }

  Event<> AnimationStartedEvent;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void PlayIdle1();
  void PlayIdle2() { Play(audioIdle2); }
  void PlayIdle3() { Play(audioIdle3); }
  void Play(const Foundation::Sound& sound) {
    if (!disableIdle) sound.Play();
  }

  Foundation::Sound audioIdle1, audioIdle2, audioIdle3;
  bool disableIdle = false;
};

// Spins, stops the reels and, pressed long, spins again and again.
class SpinButton : public LongPressImageButton, public virtual Foundation::ISpinButton {
 public:
  void Describe(Fields& fields) override;
  void Enable() override;
  void Disable() override;

  void SetButtonSkin(SpinButtonSkin skin) override;
  bool SaysAuto() const { return currentSkin == autoSpinSkin; }
  bool SaysStop() const { return currentSkin == stopSkin; }
  void StopIdleAnimation() { PlayIdleNudge(0); }
  // The sign that the press is on its way to auto-play.
  void HideAutoSpin() { ShowAutoSpin(false); }

  Ref<SpinButtonIdleNudge> idleNudge;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void OnInputExit() override;
  void OnInputDown() override;
  void OnInputUp() override;
  void ApplySkin(const std::optional<ButtonSkin>& skin) override;

 private:
  void ShowAutoSpin(bool show);
  void PlayIdleNudge(float speed);
  void LongPressHandler(LongPressImageButton&) {
    HideAutoSpin();
    HeldEvent();
  }

  ButtonSkin stopSkin, autoSpinSkin;
  Ref<SceneObject> autoSpinAnimator;
  Ref<Animator> idleAnimator;
};

}  // namespace Vorq::Cabinet
