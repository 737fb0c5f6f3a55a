/*
 * Shows what a picked place holds, one delay after another. PickResultsReceived keeps the callback
 * and plays pickPressedDelay; ShowResults then hands the callback to pickResultsReceivedDelay, so
 * the caller waits for both. The reveal step beside it plays valueRevealDelay only for a place
 * that was not picked.
 */
#include "PickToBonusPick.h"

#include "engine/input/Collider2D.h"
#include "games/core/WriteInto.h"
#include "games/core/data/ShortCoins.h"

namespace Games::WelMarrow {

static const Registered<WelMarrowPickRevealDelay> registeredWelMarrowPickRevealDelay;
static const Registered<PickToBonusPick> registeredPickToBonusPick;

void WelMarrowPickRevealDelay::Perform() {
  if (pickPressed) return Finish();
  valueRevealDelay->PerformDelayAction({this, &WelMarrowPickRevealDelay::Revealed});
}

// The flag holds for one run; the next reveal starts as not picked.
void WelMarrowPickRevealDelay::Rest() { pickPressed = false; }

void PickToBonusPick::Describe(Fields& fields) {
  fields(NAMED(pickIndex, button, pickValueTexts, symbolRenderer, pickPressedDelay, pickResultsReceivedDelay,
               welMarrowPickRevealDelay));
}

void PickToBonusPick::OnCreated() {
  if (button) button->ButtonPressed.Add(this, &PickToBonusPick::ButtonPressed);
}

void PickToBonusPick::SetWin(std::int64_t coins) {
  win = coins;
  WriteInto(pickValueTexts, ShortCoins(win, true));
}

void PickToBonusPick::SetEnabled(bool buttonEnabled, bool colliderEnabled) {
  if (!button) return;
  button->SwitchOn(buttonEnabled);
  if (const auto collider = button->Get<Collider2D>()) collider->SwitchOn(colliderEnabled);
}

void PickToBonusPick::PickResultsReceived(const DelayCallback& callback) {
  // Set before the delays start, so a reveal that begins meanwhile finishes without playing its
  // own delay.
  if (welMarrowPickRevealDelay) welMarrowPickRevealDelay->SetPickPressed(true);
  pendingResults.Add(callback);
  pickPressedDelay->PerformDelayAction({this, &PickToBonusPick::ShowResults});
}

void PickToBonusPick::ShowResults(IDelayElement&) {
  pickResultsReceivedDelay->PerformDelayAction(pendingResults.Take());
}

void PickToBonusPick::ShowAsItStood() {
  pickResultsReceivedDelay->PerformDelayAction({});
  // Nobody waits here: the delay has no callback and is interrupted as soon as it starts.
  pickResultsReceivedDelay->InterruptReset(true);
}

}  // namespace Games::WelMarrow
