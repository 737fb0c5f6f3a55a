/*
 * Shows and hides a line with a count of spins, while a column shifts to make room for it.
 * ShowMessage and HideMessage either snap to the end pose or start a routine that plays both clips
 * and then raises OnAnimationComplete. State keeps the two ends and the two directions apart, so a
 * repeated call starts nothing anew. The derived controller works out the count from the
 * multiplier data and passes the end of an animation on as its own event.
 */
#include "QodColumnMessage.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::QmblDrr_5R {

using AnimationExtensions::SampleAnimationWithoutPlaying;
using enum ColumnMessageState;

static const Registered<QodColumnMessage> registeredQodColumnMessage;
static const Registered<QodColumnMessagesController> registeredQodColumnMessagesController;

void QodColumnMessage::Describe(Fields& fields) {
  fields(NAMED(spinTextArea, spinTextFormat, spinTextSingular, messageAnimation, fadeInClip, fadeOutClip,
               columnAnimation, shiftDownClip, shiftUpClip));
}

void QodColumnMessage::ShowMessage(int spinCount, bool snap) {
  // The text is set before State is looked at, so a message that already stands still gets its new
  // number.
  if (spinTextArea) spinTextArea->text = spinCount == 1 ? spinTextSingular : Format(spinTextFormat, spinCount);
  if (State == Shown) return;
  if (snap) return Snap(true);
  if (State != Showing) Start(true);
}

void QodColumnMessage::HideMessage(bool snap) {
  if (State == Hidden) return;
  if (snap) return Snap(false);
  if (State != Hiding) Start(false);
}

void QodColumnMessage::Slam() {
  // Goes to the end that was being approached: Showing becomes Shown, Hiding becomes Hidden.
  if (IsAnimating()) Snap(State == Showing);
}

void QodColumnMessage::Snap(bool isShown) {
  // A Wait still under way must end here, or it would later overwrite State and raise
  // OnAnimationComplete for a movement that was cut short.
  StopRoutines();
  SampleAnimationWithoutPlaying(messageAnimation, isShown ? fadeInClip : fadeOutClip);
  SampleAnimationWithoutPlaying(columnAnimation, isShown ? shiftDownClip : shiftUpClip);
  State = isShown ? Shown : Hidden;
}

void QodColumnMessage::Start(bool isShown) {
  StopRoutines();
  // A component that isn't running takes the end pose at once, and then no event follows.
  if (!Running()) return Snap(isShown);
  State = isShown ? Showing : Hiding;
  StartRoutine(Wait(isShown));
}

Routine QodColumnMessage::Wait(bool isShown) {
  const Ref<Clip> message = isShown ? fadeInClip : fadeOutClip, column = isShown ? shiftDownClip : shiftUpClip;
  if (messageAnimation && message) messageAnimation->Play(message->name);
  if (columnAnimation && column) columnAnimation->Play(column->name);
  // Both clips play side by side, so the longer one decides; a missing clip counts as 0 seconds.
  co_await Seconds(std::max(message ? message->length : 0, column ? column->length : 0));
  // State changes before the event, so that listeners already find IsAnimating() false.
  State = isShown ? Shown : Hidden;
  OnAnimationComplete();
}

// By itself

void QodColumnMessagesController::Describe(Fields& fields) {
  QodColumnMessage::Describe(fields);
  fields(NAMED(dataForwarder));
  fields.Formerly("spinsText", spinTextArea);
}

void QodColumnMessagesController::OnCreated() {
  OnAnimationComplete.Add(this, &QodColumnMessagesController::OnMessageShiftComplete);
}

const MultiplierData* QodColumnMessagesController::Next() const {
  return FirstOf(dataForwarder->Multipliers(), [](const MultiplierData& data) { return !data.active; });
}

void QodColumnMessagesController::PreSpinUpdate() {
  const MultiplierData* const next = Next();
  const bool isFree = !dataForwarder->IsMultiplierActive() || dataForwarder->MultiplierApplied();
  // The coming spin is taken off beforehand: 3 remaining shows 2, 2 shows the singular text, and 1
  // hides the message.
  if (isFree && next && next->spinsRemaining > 1) {
    ShowMessage(next->spinsRemaining - 1, false);
  } else {
    HideMessage(false);
  }
}

void QodColumnMessagesController::PostSpinUpdate() {
  const MultiplierData* const next = Next();
  if (next && !dataForwarder->IsMultiplierActive()) {
    ShowMessage(next->spinsRemaining, false);
  } else {
    HideMessage(false);
  }
  // Without a running animation no Wait is left to report the end, so it is reported here.
  // Otherwise the event comes when the clips are over.
  if (!IsAnimating()) OnMessageShiftComplete();
}

void QodColumnMessagesController::SnapUpdate() {
  const MultiplierData* const next = Next();
  if (next && !dataForwarder->IsMultiplierActive()) {
    ShowMessage(next->spinsRemaining, true);
  } else {
    HideMessage(true);
  }
}

}  // namespace Games::QmblDrr_5R
