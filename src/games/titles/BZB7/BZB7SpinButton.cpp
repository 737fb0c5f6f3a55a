/*
 * Runs the bonus button as a small state machine that drives two buttons at once, the one in the
 * scene and the dash's. SetButtonState is the way in: it stops the countdown, updates the scene,
 * tells listeners and then takes, dresses or releases the dash button. Presses of either button
 * and the end of the countdown lead to InvokeButtonPressed, which sends the current state and
 * changes nothing itself, so a listener has to set the next one.
 */
#include "BZB7SpinButton.h"

#include "games/core/GameLoadUtility.h"

namespace Games::BZB7 {

static const Registered<MultiSkinSpriteButton> registeredMultiSkinSpriteButton{
    "Assets.Games.BonusZB7s.Bonus.Control.MultiSkinSpriteButton"};
static const Registered<BZB7SpinButton> registeredBZB7SpinButton{"Assets.Games.BonusZB7s.Bonus.Control.BZB7SpinButton"};

void MultiSkinSpriteButton::Describe(Fields& fields) {
  SpriteButton::Describe(fields);
  fields(NAMED(alternateButtonSkins));
}

void MultiSkinSpriteButton::OnCreated() {
  SpriteButton::OnCreated();
  SetButtonSkin(0);
}

void MultiSkinSpriteButton::SetButtonSkin(int skinIndex) {
  const bool exists = skinIndex >= 0 && skinIndex < std::ssize(alternateButtonSkins);
  ShowSkin(exists ? alternateButtonSkins[static_cast<size_t>(skinIndex)] : defaultSkin);
}

void BZB7SpinButton::OnPointerClick(const PointerEvent&) {
  if (IsEnabled()) InvokeButtonPressed();
}

// The dash gets its button back even when the scene has gone already.
void BZB7SpinButton::SetButtonState(BZB7ButtonStates state) {
  if (state == buttonState || (!Running() && state != BZB7ButtonStates::NA)) return;
  // Ends a countdown left from SpinEnabled, which would otherwise run on into the new state.
  StopRoutines();
  // Stored before the event goes out, so a handler that asks ButtonState() gets the new state.
  const BZB7ButtonStates previous = std::exchange(buttonState, state);
  ShowInTheScene();
  InvokeButtonStateChangedEvent(previous, state);
  if (buttonState != state) return;  // who has heard of it wants another one
  if (state == BZB7ButtonStates::NA) return ReleaseControl();
  if (previous == BZB7ButtonStates::NA) TakeControl();
  DressTheDashButton();
  if (state == BZB7ButtonStates::SpinEnabled) StartRoutine(AutoStart());
}

void BZB7SpinButton::InvokeButtonStateChangedEvent(BZB7ButtonStates previous, BZB7ButtonStates now) {
  buttonStateChanged(previous, now);
}

void BZB7SpinButton::TakeControl() {
  if (!dashButtonReference) return;
  dashButtonReference->TakeControl(false);
  dashButtonReference->ButtonPressedEvent.AddUnique(this, &BZB7SpinButton::OnDashButtonPressed);
}

void BZB7SpinButton::ReleaseControl() {
  if (!dashButtonReference) return;
  dashButtonReference->ButtonPressedEvent.Remove(this, &BZB7SpinButton::OnDashButtonPressed);
  dashButtonReference->ReleaseControl();
}

void BZB7SpinButton::DressTheDashButton() const {
  if (!dashButtonReference) return;
  dashButtonReference->Enable(IsEnabled());
  IsFastForward() ? dashButtonReference->ReskinButton() : dashButtonReference->ClearSkin();
}

void BZB7SpinButton::ShowInTheScene() const {
  const auto button = Get<MultiSkinSpriteButton>();
  if (!button) return;
  // Skin 1 serves both fast-forward states; with only one entry in the list, SetButtonSkin falls
  // back to the default for it.
  button->SetButtonSkin(IsFastForward() ? 1 : 0);
  IsEnabled() ? button->Enable() : button->Disable();
}

// A popup in front of the game takes none of the player's time.
Routine BZB7SpinButton::AutoStart() {
  // Only frames in which the game has control count: with 30 seconds to wait and a popup open for
  // 10, the press comes after about 40.
  for (float elapsed = 0; elapsed < autoStartTime;) {
    co_await NextFrame();
    if (Shared::GameLoadUtility::GameHasControl()) elapsed += Clock::FrameTime();
  }
  if (buttonState == BZB7ButtonStates::SpinEnabled) InvokeButtonPressed();
}

}  // namespace Games::BZB7
