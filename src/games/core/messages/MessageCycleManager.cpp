/*
 * Runs a ring of messages as a small state machine. CycleMessages carries out the current state
 * and hands over a callback; when that comes, OnStateComplete picks the following state and calls
 * CycleMessages again, as long as canCycle is set. currentDelayIndex names the cycle's own message
 * and moves on between its fade-out and the next fade-in. An alternate message or the game rules
 * stop the cycle through Pause, which notes in isPaused that Resume has to start it again.
 * leavingMessage is set while an alternate message gives way to the cycle's own one.
 */
#include "MessageCycleManager.h"

#include "games/core/TellEach.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<MessageCycleManager> registeredMessageCycleManager;

void MessageCycleManager::Describe(Fields& fields) {
  fields(NAMED(gameRulesController, crossFade, hideMessagesOnAwake, preCycleWaitDelay, nonIdleWaitTime, defaultMessage,
               disableAllMessagesDelay, orderOfMessages, messages));
}

void MessageCycleManager::OnCreated() {
  if (!gameRulesController) gameRulesController = StaticObjectManager::GetObject<GameRulesController>();
  if (gameRulesController) {
    gameRulesController->Opened.Add(this, &MessageCycleManager::OnGameRulesOpened);
    gameRulesController->Closed.Add(this, &MessageCycleManager::OnGameRulesClosed);
  }
  if (hideMessagesOnAwake) SnapOffAllMessages();
  nextDelayIndex = Wrap(1);
}

void MessageCycleManager::OnEnabled() {
  if (std::exchange(gameRulesClosed, false)) ShowDefaultMessage();
  if (std::exchange(performPlayCalledWhileInactive, false)) StartCycle(false);
  // OnDisabled ended the fades without their callbacks but left leavingMessage set, so a paused
  // cycle is taken up again here. If StartCycle has just run, isPaused is false and Resume does
  // nothing.
  if (std::exchange(leavingMessage, {}) && !currentAlternateMessage) Resume();
  EnableNonIdleMonitor(true);
}

// A message that has begun to make way would stay half-faded: nobody goes on with it later.
void MessageCycleManager::OnDisabled() {
  EnableNonIdleMonitor(false);
  EndChange();
}

// Brings a half-done return from an alternate message to its end. leavingMessage stays set,
// because OnEnabled still asks for it; the other callers clear it themselves.
void MessageCycleManager::EndChange() {
  if (!leavingMessage) return;
  // Both are stopped first, without callbacks, so that the end of one fade does not start the
  // next.
  StopMessage(leavingMessage);
  StopMessage(Current());
  SnapMessage(leavingMessage, MessageType::FadeOut, false);
  SnapMessage(currentAlternateMessage ? currentAlternateMessage : Current(), MessageType::FadeIn, false);
}

// The messages

int MessageCycleManager::Wrap(int index) const {
  // Goes round to the nearest end, not by the remainder: with three messages 3 and 5 both give 0,
  // and -1 and -2 both give 2. An empty list gives 0 as well, so At has to check for that first.
  const int count = static_cast<int>(messages.size());
  return index < 0 ? std::max(0, count - 1) : index >= count ? 0 : index;
}

Ref<MessageCycleMessage> MessageCycleManager::At(int index) const {
  return messages.empty() ? nullptr : messages[Wrap(index)];
}

void MessageCycleManager::SetNextIndex(int index) {
  // Raised when the last message becomes current, not when it has gone: with three messages,
  // moving to 2 asks for 3 here, which raises the event and then wraps to 0.
  if (index >= static_cast<int>(messages.size())) InvokeIterationComplete();
  nextDelayIndex = Wrap(index);
}

void MessageCycleManager::UpdateMessageIndex() {
  currentDelayIndex = Wrap(nextDelayIndex);
  SetNextIndex(currentDelayIndex + 1);
}

void MessageCycleManager::AddMessages(const std::vector<Ref<MessageCycleMessage>>& newMessages) {
  messages.insert(messages.end(), newMessages.begin(), newMessages.end());
  UpdateMessageOrder();
}

// Rebuilds the list by name. Messages that are not named are removed from it, a name without a
// message is skipped, and of two messages with the same name the first is taken.
void MessageCycleManager::UpdateMessageOrder() {
  if (orderOfMessages.empty()) return;
  std::vector<Ref<MessageCycleMessage>> ordered;
  for (const std::string& name : orderOfMessages) {
    const auto found = std::find_if(messages.begin(), messages.end(),
                                    [&](const auto& each) { return each && each->MessageName() == name; });
    if (found != messages.end()) ordered.push_back(*found);
  }
  messages = ordered;
}

void MessageCycleManager::PlayMessage(const Ref<MessageCycleMessage>& message, MessageType type,
                                      const DelayCallback& callback) {
  if (message) {
    if (type == MessageType::FadeOut || message->ConditionPasses()) isShown = type != MessageType::FadeOut;
    message->Play(type, callback);
  } else {
    callback(NoDelay::Instance());
  }
}

void MessageCycleManager::SnapMessage(const Ref<MessageCycleMessage>& message, MessageType type,
                                      bool callDelayFinished) {
  if (!message) return;
  isShown = type != MessageType::FadeOut;
  message->Snap(type, callDelayFinished);
}

void MessageCycleManager::StopMessage(const Ref<MessageCycleMessage>& message) {
  if (message) message->Stop(false);
}

void MessageCycleManager::SnapOffAllMessages() {
  isShown = false;
  TellEach(messages, "Snap", [](MessageCycleMessage& message) { message.Snap(MessageType::FadeOut, false); });
}

// The cycle

void MessageCycleManager::Perform() {
  UpdateMessageOrder();
  if (!Owner().ActiveInScene()) {
    performPlayCalledWhileInactive = true;
    return;
  }
  // The request of the non-idle monitor is used up here: true skips the wait and lets the shown
  // message fade out at once.
  StartCycle(std::exchange(cycleMessagesOnNextReelStop, false));
}

void MessageCycleManager::StartCycle(bool skipIdle) {
  // An alternate message from the list becomes the current one, and the cycle goes on from there.
  // One from outside keeps its place; isPaused then lets SwapBack start the cycle through Resume.
  const auto own = std::ranges::find(messages, currentAlternateMessage);
  if (currentAlternateMessage && own == messages.end()) {  // it begins when that has gone
    isPaused = true;
    return;
  }
  if (currentAlternateMessage) GoOnFrom(static_cast<int>(own - messages.begin()));
  canCycle = true;
  isPaused = false;
  SetMessageState(MessageState::Start);
  CycleMessages(skipIdle);
}

// Somebody has brought one of the messages before its turn.
void MessageCycleManager::GoOnFrom(int index) {
  EndChange();
  leavingMessage = {};
  StopAllDelays(false);
  SnapMessage(std::exchange(currentAlternateMessage, {}), MessageType::FadeIn, true);
  SetCurrentIndex(index);
  nextDelayIndex = Wrap(currentDelayIndex + 1);
}

void MessageCycleManager::CycleMessages(bool skipIdle) {
  if (messages.empty()) return;
  if (skipIdle) SetMessageState(MessageState::PlayingOutro);
  const DelayCallback complete(this, &MessageCycleManager::StateCompleteHandler);
  switch (currentMessageState) {
    case MessageState::IdleWait:
      return IdleWait(complete);
    case MessageState::PlayingOutro:
      return PlayingOutro(complete);
    case MessageState::PlayingIntro:
      return PlayingIntro(complete);
    case MessageState::PlayingIdle:
      return PlayingIdle(complete);
    default:
      return CycleComplete(complete);
  }
}

void MessageCycleManager::PlayingOutro(const DelayCallback& callback) {
  ResetNonIdleTime();
  // The fade-out has to begin before the callback of a cross-fade, because that callback moves
  // currentDelayIndex and Current() would then be the new message. Without a cross-fade the
  // callback waits for the end of the fade-out.
  PlayMessage(Current(), MessageType::FadeOut, crossFade ? DelayCallback() : callback);
  if (crossFade) callback(NoDelay::Instance());
}

void MessageCycleManager::OnStateComplete(IDelayElement&) {
  using enum MessageState;
  // Complete leads to PlayingOutro and not to IdleWait, so the wait comes at most once for each
  // StartCycle, not for each message.
  static const std::map<MessageState, MessageState> next = {
      {Start, IdleWait},           {IdleWait, PlayingOutro}, {PlayingOutro, PlayingIntro},
      {PlayingIntro, PlayingIdle}, {PlayingIdle, Complete},  {Complete, PlayingOutro}};
  if (!canCycle) return;
  if (currentMessageState == PlayingOutro) UpdateMessageIndex();
  SetMessageState(next.at(currentMessageState));
  // When none of the messages takes any time, another frame has to pass.
  if (currentMessageState == PlayingOutro) {
    // Counts the entries into PlayingOutro within one frame. With three messages that all fail
    // their condition the fourth entry gives 4 > 3, and the routine goes on in the next frame;
    // otherwise the calls would nest without end.
    if (changes.first != Clock::Frame()) changes = {Clock::Frame(), 0};
    if (++changes.second > messages.size()) {
      Component::StartRoutine(CycleInNextFrame());
      return;
    }
  }
  CycleMessages(false);
}

Routine MessageCycleManager::CycleInNextFrame() {
  co_await NextFrame();
  if (canCycle) CycleMessages(false);
}

void MessageCycleManager::StopCycle(bool updateMessageIndexes) {
  // Cleared first: the interrupts below complete their steps, and those callbacks would otherwise
  // start the next state.
  canCycle = false;
  StopRoutines();
  if (preCycleWaitDelay) preCycleWaitDelay->InterruptReset(true);
  StopAllDelays(updateMessageIndexes);
}

void MessageCycleManager::StopAllDelays(bool updateMessageIndexes) {
  TellEach(messages, "StopAll", [](MessageCycleMessage& message) { message.StopAll(); });
  // In PlayingOutro the fade-out has just been completed, which would leave nothing on show. So
  // the next message that passes is snapped on: with three messages, 0 leaving and 1 failing, the
  // loop skips 1 and brings 2. If none passes in a full round, nothing is shown.
  if (!updateMessageIndexes || currentMessageState != MessageState::PlayingOutro) return;
  SetMessageState(MessageState::PlayingIntro);  // a second stop must not bring yet another one
  for (size_t i = 0; i < messages.size(); ++i) {
    UpdateMessageIndex();
    const auto message = Current();
    if (!message || !message->ConditionPasses()) continue;
    return SnapMessage(message, message->HasMessageType(MessageType::FadeIn) ? MessageType::FadeIn : MessageType::Idle,
                       false);
  }
}

void MessageCycleManager::Rest() {
  isPaused = false;
  StopCycle(true);
}

void MessageCycleManager::SnapMessageCycleForReset() {
  isPaused = false;
  StopCycle(false);
  currentDelayIndex = 0;
  nextDelayIndex = Wrap(1);
  if (!Owner().ActiveInScene()) {
    performPlayCalledWhileInactive = true;
    return;
  }
  canCycle = true;
  disableAllMessagesDelay->PerformDelayAction({});
  // PlayingIntro brings message 0 itself; Start would first wait and then fade it out.
  SetMessageState(MessageState::PlayingIntro);
  CycleMessages(std::exchange(cycleMessagesOnNextReelStop, false));
}

void MessageCycleManager::SetNextMessage(int messageIndex, bool cycleImmediately, bool snap) {
  SetNextIndex(messageIndex);
  if (messages.empty() || (!cycleImmediately && !snap)) return;
  // StopCycle may move both indexes when it catches a fade-out. With four passing messages, 0
  // leaving and 3 chosen, it makes 3 current and 0 next; putting 3 back lets UpdateMessageIndex
  // reach the chosen one.
  const int chosen = nextDelayIndex;
  const bool couldCycle = canCycle;
  StopCycle(true);
  nextDelayIndex = chosen;
  if (snap) {
    SnapOffCurrentMessage();
    UpdateMessageIndex();
    SnapOnCurrentMessage();
    if (couldCycle) Perform();
  } else {
    PlayMessage(Current(), MessageType::FadeOut, {this, &MessageCycleManager::OnPlayNextFadeIn});
  }
}

void MessageCycleManager::OnPlayNextFadeIn(IDelayElement&) {
  UpdateMessageIndex();
  FadeInCurrentMessage();
}

// What comes in between

void MessageCycleManager::Pause() {
  // A second pause finds canCycle already false, as when the rules open during a swap; the old
  // isPaused keeps the promise to go on.
  const bool goesOnLater = std::exchange(isPaused, false) || canCycle;
  StopCycle(true);  // a message that was coming back must not go on with the cycle now
  isPaused = goesOnLater;
}

// The shown message stays its time, and then the next one comes.
void MessageCycleManager::Resume() {
  if (!std::exchange(isPaused, false)) return;
  canCycle = true;
  SetMessageState(MessageState::PlayingIdle);
  CycleMessages(false);
}

static bool IsComing(const Ref<MessageCycleMessage>& message) {
  return message && std::ranges::any_of(message->messages, [](const MessageCycleMessage::Message& each) {
           return each.playType == MessageType::FadeIn && each.playing;
         });
}

void MessageCycleManager::SwapTo(const Ref<MessageCycleMessage>& message, bool snapOff) {
  if (!message) return;
  // The last alternate one is still going, and nothing has come after it: this one does.
  const bool isNext = leavingMessage && !crossFade && !snapOff && !IsComing(Current());
  // Set before Pause, because completing the old fade-out there calls OnPlayCurrentFadeIn, which
  // then finds this message and fades it in. That is the case isNext stands for, and it is worked
  // out earlier since Pause ends the fades it depends on.
  const auto alternate = std::exchange(currentAlternateMessage, message);
  Pause();  // which may have shown the next one at once
  if (isNext) return;
  const auto shown = alternate ? alternate : Current();
  leavingMessage = {};
  if (snapOff) {
    SnapMessage(shown, MessageType::FadeOut, false);
  } else {
    const DelayCallback then(this, &MessageCycleManager::OnPlayAlternateFadeIn);
    PlayMessage(shown, MessageType::FadeOut, crossFade ? DelayCallback() : then);
  }
  if (snapOff || crossFade) PlayMessage(message, MessageType::FadeIn);
}

void MessageCycleManager::SwapTo(const std::string& messageName, bool snapOff) {
  const auto found = std::find_if(messages.begin(), messages.end(),
                                  [&](const auto& each) { return each && each->MessageName() == messageName; });
  if (found != messages.end()) SwapTo(Ref<MessageCycleMessage>(*found), snapOff);
}

void MessageCycleManager::InterruptSwap(bool callDelayFinished) {
  if (!currentAlternateMessage) return;  // the shown one would go for nothing
  leavingMessage = {};
  StopMessage(Current());
  StopMessage(currentAlternateMessage);
  SnapMessage(Current(), MessageType::FadeOut, callDelayFinished);
  SnapMessage(currentAlternateMessage, MessageType::FadeIn, callDelayFinished);
}

void MessageCycleManager::SwapBack(bool snapSwap) {
  const auto alternate = std::exchange(currentAlternateMessage, {});
  if (!alternate) return;
  StopMessage(Current());
  StopMessage(alternate);
  if (snapSwap) {
    SnapMessage(alternate, MessageType::FadeOut, false);
    PassOverFailing();
    SnapOnCurrentMessage();
    Resume();
  } else {
    // Set before the fade-out starts, since the callbacks may run through at once; set later, it
    // would stay after OnCurrentIsBack had cleared it.
    leavingMessage = alternate;
    const DelayCallback then(this, &MessageCycleManager::OnPlayCurrentFadeIn);
    PlayMessage(alternate, MessageType::FadeOut, crossFade ? DelayCallback() : then);
    if (crossFade) then(NoDelay::Instance());
  }
}

// What was true before the other message came may not be so any more. Then the next one comes back.
void MessageCycleManager::PassOverFailing() {
  const auto passes = [this] { return Current() && Current()->ConditionPasses(); };
  // Ends after one round when none passes. With three messages, 1 current and 1 and 2 failing, it
  // goes to 2 and then to 0, and raises IterationComplete on the way.
  for (size_t i = 0; i < messages.size() && !passes(); ++i) UpdateMessageIndex();
}

void MessageCycleManager::OnPlayCurrentFadeIn(IDelayElement&) {
  if (currentAlternateMessage) {  // another one has stepped in meanwhile
    // SwapTo clears leavingMessage when it starts the message itself; then there is nothing left
    // to do here.
    if (std::exchange(leavingMessage, {})) PlayMessage(currentAlternateMessage, MessageType::FadeIn);
    return;
  }
  PassOverFailing();
  PlayMessage(Current(), MessageType::FadeIn, {this, &MessageCycleManager::OnCurrentIsBack});
}

void MessageCycleManager::OnCurrentIsBack(IDelayElement&) {
  leavingMessage = {};
  Resume();
}

void MessageCycleManager::OnGameRulesOpened() {
  EndChange();
  leavingMessage = {};
  Pause();
  // Read after Pause, which may have snapped a new message on, and before the snap below, which
  // clears it.
  wasShownBeforeRules = isShown;
  SnapMessage(currentAlternateMessage ? currentAlternateMessage : Current(), MessageType::FadeOut, false);
}

void MessageCycleManager::OnGameRulesClosed() {
  if (Owner().ActiveInScene()) {
    ShowDefaultMessage();
  } else {
    gameRulesClosed = true;
  }
}

void MessageCycleManager::ShowDefaultMessage() {
  if (currentAlternateMessage) return SnapMessage(currentAlternateMessage, MessageType::FadeIn, false);
  const auto found = std::find(messages.begin(), messages.end(), defaultMessage);
  // The default message is taken only while it is in the list and passes; otherwise the current
  // one returns, provided something was shown when the rules opened.
  if (defaultMessage && defaultMessage->ConditionPasses() && found != messages.end()) {
    currentDelayIndex = static_cast<int>(found - messages.begin());
    nextDelayIndex = Wrap(currentDelayIndex + 1);
    wasShownBeforeRules = true;
  }
  if (wasShownBeforeRules) SnapOnCurrentMessage();
  Resume();
}

// Messages that stay too long

void MessageCycleManager::EnableNonIdleMonitor(bool enable) {
  if (nonIdleWaitTime <= 0) return;
  monitorsNonIdle = enable;
  if (!enable) cycleMessagesOnNextReelStop = false;
}

void MessageCycleManager::Update() {
  if (!monitorsNonIdle) return;
  // Only a request: nothing changes on the screen until Perform or SnapMessageCycleForReset uses
  // the flag.
  if (nonIdleTimePassed >= nonIdleWaitTime) {
    nonIdleTimePassed = 0;
    cycleMessagesOnNextReelStop = true;
  }
  nonIdleTimePassed += Clock::FrameTime();
}

}  // namespace Games::Shared
