#include "Button.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/media/GameLayerAudio.h"

namespace Games::Shared {

static const Registered<Button> registeredButton;
static const Registered<CanvasButton> registeredCanvasButton;

void ButtonBase::OnEnabled() {
  if (buttonPressSound) GameLoadUtility::RunAfterGameLoaded({this, &ButtonBase::LoadPressSound});
  FireEnabledChanged(Enabled());
}

void ButtonBase::OnDisabled() {
  if (pressSoundId != -1) GameLayerAudio::Grouping().UnloadAudioClip(std::exchange(pressSoundId, -1));
  EndLongPress();
  FireEnabledChanged(Enabled());
}

void ButtonBase::LoadPressSound() {
  if (Running() && pressSoundId == -1) pressSoundId = GameLayerAudio::Grouping().LoadAudioClip(buttonPressSound);
}

void ButtonBase::HandleMouseDown() {
  longPressed = false;
  if (!Running() || !GameLoadUtility::GameHasControl()) return;
  if (eventOnMouseUp) {
    StartRoutine(LongPress());
  } else {
    InvokeButtonPress();
  }
}

void ButtonBase::HandleMouseUp() {
  const bool wasLong = std::exchange(longPressed, false);
  const bool counts = eventOnMouseUp && Running() && GameLoadUtility::GameHasControl();
  if (counts && !wasLong) InvokeButtonPress();
  EndLongPress();  // also when a popup has come meanwhile
}

void ButtonBase::InvokeButtonPress() {
  if (pressSoundId != -1) GameLayerAudio::Grouping().PlayClip(pressSoundId);
  ButtonPressed(Action());
}

Routine ButtonBase::LongPress() {
  isHeld = true;
  ButtonLongPressStarted(Action());
  co_await Seconds(LONG_PRESS_TIME);
  isHeld = false;
  const bool counts = GameLoadUtility::GameHasControl();
  longPressed = counts;
  ButtonLongPressEnded(Action(), counts);
  if (counts) ButtonLongPressed(Action());
}

void ButtonBase::EndLongPress() {
  if (!std::exchange(isHeld, false)) return;
  StopRoutines();
  ButtonLongPressEnded(Action(), false);
}

}  // namespace Games::Shared
