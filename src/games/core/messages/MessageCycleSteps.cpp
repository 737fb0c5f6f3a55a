/*
 * Steps that let a sequence control a MessageCycleManager: start or stop its cycle, swap messages
 * or hold its non-idle monitor. The shared Perform hands the manager to Act and finishes right
 * after it, so a fade that Act has started goes on by itself. Some steps take their effect back in
 * Cleanup, and one does its swap in Rest.
 */
#include "MessageCycleSteps.h"

namespace Games::Shared {

static const Registered<DelayedMessageCycleAction> registeredDelayedMessageCycleAction;
static const Registered<DelayedSwapMessageAction> registeredDelayedSwapMessageAction;
static const Registered<DelayedChangeMessageCycleDisplay> registeredDelayedChangeMessageCycleDisplay;
static const Registered<DelayedChangeMessageCycleIndex> registeredDelayedChangeMessageCycleIndex;
static const Registered<DelayedSetMessageCycleMessage> registeredDelayedSetMessageCycleMessage;
static const Registered<DelayedStopMessageCycleNonIdleTimer> registeredDelayedStopMessageCycleNonIdleTimer;

void MessageCycleStep::Perform() {
  if (messageCycleManager) Act(*messageCycleManager);
  // Reached without a manager too, so a step with none assigned does not hold up what follows.
  Finish();
}

void DelayedMessageCycleAction::Describe(Fields& fields) {
  MessageCycleStep::Describe(fields);
  fields(NAMED(action));
}

void DelayedMessageCycleAction::Act(MessageCycleManager& messages) {
  switch (action) {
    case Action::StartCycle:
      return messages.StartCycle(false);
    case Action::StopCycle:
      // With true, a stop in the middle of a fade-out brings the next passing message instead of
      // leaving the place empty.
      return messages.StopCycle(true);
    case Action::FadeOutCurrentMessage:
      return messages.FadeOutCurrentMessage();
    case Action::FadeInCurrentMessage:
      return messages.FadeInCurrentMessage();
    case Action::SnapOnCurrentMessage:
      return messages.SnapOnCurrentMessage();
    case Action::SnapOffCurrentMessage:
      return messages.SnapOffCurrentMessage();
    case Action::SnapOffAllMessages:
      return messages.SnapOffAllMessages();
  }
}

void DelayedSwapMessageAction::Describe(Fields& fields) {
  MessageCycleStep::Describe(fields);
  fields(NAMED(action, messageForAction));
}

// On the way back the other message is seen in any case, and then goes.
void DelayedSwapMessageAction::Act(MessageCycleManager& messages) {
  // SwapTo ignores a missing message, and the way back then applies to whatever alternate message
  // already stands there. Otherwise InterruptSwap puts the message fully on show before SwapBack
  // takes it off, by a fade or at once.
  messages.SwapTo(messageForAction, action == Action::SwapMessageSnapOffCurrent);
  if (action != Action::SwapBack && action != Action::SwapBackSnap) return;
  messages.InterruptSwap(false);
  messages.SwapBack(action == Action::SwapBackSnap);
}

void DelayedChangeMessageCycleDisplay::Describe(Fields& fields) {
  MessageCycleStep::Describe(fields);
  fields(NAMED(message, snapCurrentMessage, snapOnCleanup));
}

void DelayedChangeMessageCycleDisplay::Act(MessageCycleManager& messages) {
  // A second run without a Cleanup in between completes the swap at once instead of starting it
  // over. If the alternate message has gone meanwhile, it is swapped in anew.
  if (std::exchange(playedSwap, true) && messages.AlternateMessage()) {
    messages.InterruptSwap(false);
  } else {
    messages.SwapTo(message, snapCurrentMessage);
  }
}

// By now another one may stand there, such as a question to the player.
void DelayedChangeMessageCycleDisplay::Cleanup() {
  // Clearing playedSwap makes a repeated Cleanup, or one without a run before it, do nothing.
  if (!std::exchange(playedSwap, false) || !messageCycleManager) return;
  if (messageCycleManager->AlternateMessage() == message) messageCycleManager->SwapBack(snapOnCleanup);
}

void DelayedChangeMessageCycleIndex::Describe(Fields& fields) {
  MessageCycleStep::Describe(fields);
  fields(NAMED(newIndex, cycleImmediately, snap));
}

void DelayedSetMessageCycleMessage::Describe(Fields& fields) {
  MessageCycleStep::Describe(fields);
  fields(NAMED(messageToSwapTo));
}

void DelayedSetMessageCycleMessage::Rest() {
  // A name that is not in the manager's list leaves the display as it is.
  if (messageCycleManager && !messageToSwapTo.empty()) messageCycleManager->SwapTo(messageToSwapTo, false);
}

void DelayedStopMessageCycleNonIdleTimer::Describe(Fields& fields) {
  MessageCycleStep::Describe(fields);
  fields(NAMED(resetNonIdleTimeOnCleanup));
}

void DelayedStopMessageCycleNonIdleTimer::EnableNonIdleMonitor(bool enable) {
  if (messageCycleManager) messageCycleManager->EnableNonIdleMonitor(enable);
}

void DelayedStopMessageCycleNonIdleTimer::Cleanup() {
  EnableNonIdleMonitor(true);
  // The time passed is kept while the monitor is off. With a limit of 20 seconds and 15 passed
  // before, 5 more would be enough after switching it on again, unless the count is reset here or
  // by a fade-out of the cycle.
  if (resetNonIdleTimeOnCleanup && messageCycleManager) messageCycleManager->ResetNonIdleTime();
}

}  // namespace Games::Shared
