/*
 * Runs messages through waits, outros and intros in one routine, MonitorIdle, which StartCycle
 * begins and Pause or a player's action stops. Three indices say where the cycle stands and
 * outlive the routine, so a later start goes on from there. Outro and intro steps report through
 * callbacks, and the routine checks delayFinished each frame. Steps under way are kept in
 * activeDelays so they can be cut short, and requests made while the component isn't running wait
 * in flags for OnEnabled.
 */
#include "MessageCycleController.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<MessageCycleController> registeredMessageCycleController;

void MessageCycleController::Describe(Fields& fields) {
  fields(NAMED(waitToStartIdleTime, resetToIndexOnCleanup, loop, crossfadeDelays, reelSpinCancelResetDelay,
               gameRulesClosedResetDelay, resetNextAnimationCondition, reelContainer, gameRulesController, messages));
  fields("RestartCurrentWait", &MessageCycleController::RestartCurrentWait);
}

// Starting and ending

void MessageCycleController::PerformDelayAction(const DelayCallback& finished) {
  // While the cycle plays, another call is dropped along with its callback.
  if (!playing) Step::PerformDelayAction(finished);
}

void MessageCycleController::InterruptReset(bool callDelayFinished) {
  Pause();
  Step::InterruptReset(callDelayFinished);
}

void MessageCycleController::OnEnabled() {
  if (std::exchange(playGameRulesResetOnNextEnable, false)) gameRulesClosedResetDelay->PerformDelayAction({});
  if (std::exchange(performPlayCalledWhileInactive, false)) StartRoutine(MonitorIdle());
  if (currentDelayIndex < 0) GoToDefault();
}

void MessageCycleController::StartCycle() {
  Register();
  if (messages.empty()) return;
  if (Running()) {
    StartRoutine(MonitorIdle());
  } else {
    performPlayCalledWhileInactive = true;
  }
}

void MessageCycleController::Pause() {
  StopRoutines();
  if (resetNextAnimationCondition && resetNextAnimationCondition.Passes()) {
    StopAllDelays();
    // From here the next start has no outro to play and begins at message 0, unless OnEnabled goes
    // to the default first.
    currentDelayIndex = -1;
    nextDelayIndex = 0;
  }
  playing = false;
  Unregister();
}

void MessageCycleController::Register() {
  if (reelContainer) reelContainer->AllReelsStarted.AddUnique(this, &MessageCycleController::ReelsStartedHandler);
  if (!gameRulesController) return;
  gameRulesController->Closed.AddUnique(this, &MessageCycleController::GameRulesClosedHandler);
}

void MessageCycleController::Unregister() {
  if (reelContainer) reelContainer->AllReelsStarted.Remove(this, &MessageCycleController::ReelsStartedHandler);
  if (gameRulesController) gameRulesController->Closed.Remove(this, &MessageCycleController::GameRulesClosedHandler);
}

// Where it stands

int MessageCycleController::Wrap(int index) const {
  const int count = static_cast<int>(messages.size());
  // Goes one step round, not modulo: of three messages, -1 gives 2, and 3 or 7 gives 0. An empty
  // list gives 0, which Has then rejects.
  return index < 0 ? std::max(0, count - 1) : index >= count ? 0 : index;
}

void MessageCycleController::IncrementDelayIndex(bool updateCurrent) {
  // With previous 2, current 0 and next 1 of three, true leads to 0, 1, 2. False, for a skipped
  // message, leaves 0 current and moves next to 2.
  previousDelayIndex = currentDelayIndex;
  if (updateCurrent) currentDelayIndex = nextDelayIndex;
  nextDelayIndex = Wrap(nextDelayIndex + 1);
}

void MessageCycleController::Restart() {
  currentDelayIndex = Wrap(resetToIndexOnCleanup);
  previousDelayIndex = Wrap(currentDelayIndex - 1);
  nextDelayIndex = Wrap(currentDelayIndex + 1);
}

int MessageCycleController::GetDefaultMessageIndex() const {
  const auto found =
      std::find_if(messages.begin(), messages.end(), [](const Message& each) { return each.isDefaultMessage; });
  return found == messages.end() ? -1 : static_cast<int>(found - messages.begin());
}

void MessageCycleController::GoToDefault() {
  const int index = GetDefaultMessageIndex();
  if (index < 0) return;
  currentDelayIndex = index;
  previousDelayIndex = -1;
  nextDelayIndex = Wrap(index + 1);
}

// The cycle

Routine MessageCycleController::MonitorIdle() {
  playing = true;
  currentMessageState = MessageState::IdleWait;
  co_await WaitRestartableDuration(waitToStartIdleTime);
  do {
    const long begun = Clock::Frame();
    const int next = nextDelayIndex;
    if (Has(next) && !messages[next].condition.Passes()) {
      currentMessageState = MessageState::Skip;
      IncrementDelayIndex(false);
    } else if (Has(next)) {
      currentMessageState = MessageState::PreWait;
      co_await WaitRestartableDuration(messages[next].preAnimationWaitTime);
      currentMessageState = MessageState::PlayingOutro;
      if (next != currentDelayIndex) {
        // In a crossfade this is true from the start and the intro follows at once. The outro then
        // gets UntrackHandler, as its end must not be taken for the end of the intro.
        delayFinished = crossfadeDelays;
        if (Has(currentDelayIndex)) {
          const DelayCallback waits(this, &MessageCycleController::DelayFinishedHandler);
          const DelayCallback goesOn(this, &MessageCycleController::UntrackHandler);
          Execute(messages[currentDelayIndex].delay.outro, crossfadeDelays ? goesOn : waits);
          while (!delayFinished) co_await NextFrame();
        }
        currentMessageState = MessageState::PlayingIntro;
        // Cleared before Execute, because a step that ends at once calls back from inside it.
        delayFinished = false;
        Execute(messages[next].delay.intro, {this, &MessageCycleController::DelayFinishedHandler});
        // Done before the intro ends, so an interruption from here on finds the new message as
        // current.
        IncrementDelayIndex(true);
        while (!delayFinished) co_await NextFrame();
      }
      currentMessageState = MessageState::PostWait;
      if (Has(previousDelayIndex)) co_await WaitRestartableDuration(messages[previousDelayIndex].postAnimationWaitTime);
      currentMessageState = MessageState::Complete;
    }
    // Skips and zero waits can use up no frame; without this the loop would hang the game.
    if (Clock::Frame() == begun) co_await NextFrame();
  } while (loop);
  playing = false;
  // The base is called directly, since the override would go through Pause, which can set the
  // indices back and detaches the handlers.
  Step::InterruptReset(true);  // not cut short: the next message has its turn next time
}

Routine MessageCycleController::WaitRestartableDuration(float waitTime) {
  for (savedWait = currentWaitRemaining = waitTime; currentWaitRemaining > 0;) {
    // RestartCurrentWait may raise the rest in the meantime: with 2 of 5 s left it is 5 again. A
    // wait of 0 passes no frame.
    co_await NextFrame();
    currentWaitRemaining -= Clock::FrameTime();
  }
}

void MessageCycleController::Execute(const DelayObject& step, const DelayCallback& callback) {
  // Tracked first, or a step that ends within the call would stay in the list after UntrackHandler
  // had run.
  if (step) activeDelays.push_back(step);
  step->PerformDelayAction(callback);
}

void MessageCycleController::UntrackHandler(IDelayElement& step) {
  std::erase(activeDelays, Ref<IDelayElement>(&step));
}

void MessageCycleController::OnDelayFinished(IDelayElement& step) {
  UntrackHandler(step);
  delayFinished = true;
}

void MessageCycleController::StopAllDelays() {
  const bool isChanging =
      currentMessageState == MessageState::PlayingOutro || currentMessageState == MessageState::PlayingIntro;
  if (!isChanging) return;
  TellEach(std::exchange(activeDelays, {}), "InterruptReset", [](IDelayElement& step) { step.InterruptReset(false); });
}

// The player does something else.

void MessageCycleController::OnReelsStarted() {
  StopRoutines();
  StopAllDelays();
  if (!playing) return;
  if (reelSpinCancelResetDelay) {
    reelSpinCancelResetDelay->PerformDelayAction({});
    GoToDefault();
  } else if (!crossfadeDelays && currentMessageState == MessageState::PlayingOutro && Has(nextDelayIndex)) {
    // The outro was cut without a callback, so the intro is started and cut short too, and the
    // indices move on as if the change had been made.
    const DelayObject intro = messages[nextDelayIndex].delay.intro;
    intro->PerformDelayAction({});
    intro->InterruptReset(false);
    IncrementDelayIndex(true);
  }
}

void MessageCycleController::OnGameRulesClosed() {
  StopRoutines();
  GoToDefault();
  if (Running()) {
    gameRulesClosedResetDelay->PerformDelayAction({});
  } else {
    playGameRulesResetOnNextEnable = true;
  }
}

}  // namespace Games::Shared
