/*
 * Shows messages in turn: the current one idles, then the next one whose condition passes replaces
 * it. Each phase is started by the end of the last: PlayIdle leads to ChangeMessage, that to a
 * fade-in, directly or by way of FadedOutHandler, and FadedInHandler back to PlayIdle.
 * nextMessageIndex has a value only while messages change, and the fade handlers return early
 * without it, so emptying it cuts the chain. A temporary message can take over with
 * PauseAndCrossFade until one of the resume methods brings the cycle back.
 */
#include "BasicMessageCycle.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<BasicMessageCycle> registeredBasicMessageCycle;
static const Registered<DelayedBasicMessageCycleAction> registeredDelayedBasicMessageCycleAction;

static void Play(const Ref<MessageCycleMessage>& message, MessageType type, const DelayCallback& callback = {}) {
  if (message) {
    message->Play(type, callback);
  } else {
    // With no message the callback comes at once, so the chain goes on over an empty slot.
    callback(NoDelay::Instance());
  }
}

static void Snap(const Ref<MessageCycleMessage>& message, MessageType type) {
  if (message) message->Snap(type, false);
}

Ref<MessageCycleMessage> BasicMessageCycle::Current() const {
  return currentMessageIndex < messages.size() ? messages[currentMessageIndex] : nullptr;
}

void BasicMessageCycle::ChooseCurrent(const Ref<MessageCycleMessage>& message) {
  const auto found = std::find(messages.begin(), messages.end(), message);
  if (message && found != messages.end()) currentMessageIndex = static_cast<size_t>(found - messages.begin());
}

void BasicMessageCycle::OnEnabled() {
  if (!resetToDefaultOnEnable) return;
  currentMessageIndex = 0;
  nextMessageIndex.reset();
  for (const auto& message : std::vector(messages)) Snap(message, MessageType::FadeOut);
  // Last, because the loop has faded out the current message as well.
  Snap(Current(), MessageType::FadeIn);
}

// The cycle

void BasicMessageCycle::StartCycle() {
  if (std::exchange(running, true)) return;
  displayingMessages = {Current()};
  PlayIdle();
}

void BasicMessageCycle::StopCycle() {
  if (!std::exchange(running, false)) return;
  paused = false;
  StopRoutines();
  const auto next = std::exchange(nextMessageIndex, std::nullopt);
  const auto displayed = std::exchange(displayingMessages, {});
  // Stopped while 0 crosses to 1, displayed holds both and 1 becomes current; stopped while 0
  // still fades out alone, it stays 0.
  if (next && std::ranges::count(displayed, messages[*next]) > 0) currentMessageIndex = *next;  // it has come already
  if (Running()) TellEach(displayed, "Stop", [](MessageCycleMessage& message) { message.Stop(false); });
}

void BasicMessageCycle::PlayIdle() {
  if (!paused) Play(Current(), MessageType::Idle, {this, &BasicMessageCycle::IdleFinishedHandler});
}

void BasicMessageCycle::IdleFinishedHandler(IDelayElement&) {
  if (running) StartRoutine(ChangeMessage());
}

// The next one whose condition passes; the shown one when there is no other.
std::optional<size_t> BasicMessageCycle::NextIndex() const {
  // With three messages and 2 shown it tries 0, 1 and then 2 itself. An empty list skips the loop
  // and so the division by its size.
  for (size_t i = 1; i <= messages.size(); ++i) {
    const size_t index = (currentMessageIndex + i) % messages.size();
    if (messages[index] && messages[index]->ConditionPasses()) return index;
  }
  return std::nullopt;
}

Routine BasicMessageCycle::ChangeMessage() {
  do {
    // At least one frame passes before each look, so messages that end at once can't make the
    // handlers call each other without end.
    co_await NextFrame();
    if (!paused) nextMessageIndex = NextIndex();
  } while (paused || !nextMessageIndex);
  fadingOutMessage = Current();
  if (crossFade) {
    Play(fadingOutMessage, MessageType::FadeOut);
    displayingMessages.push_back(messages[*nextMessageIndex]);
    Play(messages[*nextMessageIndex], MessageType::FadeIn, {this, &BasicMessageCycle::FadedInHandler});
  } else {
    Play(fadingOutMessage, MessageType::FadeOut, {this, &BasicMessageCycle::FadedOutHandler});
  }
}

void BasicMessageCycle::FadedOutHandler(IDelayElement&) {
  fadingOutMessage = {};
  if (!running || !nextMessageIndex) return;
  const auto next = messages[*nextMessageIndex];
  displayingMessages = {next};
  Play(next, MessageType::FadeIn, {this, &BasicMessageCycle::FadedInHandler});
}

void BasicMessageCycle::FadedInHandler(IDelayElement&) {
  if (!running || !nextMessageIndex) return;
  fadingOutMessage = {};
  currentMessageIndex = *std::exchange(nextMessageIndex, std::nullopt);
  displayingMessages = {Current()};
  PlayIdle();
}

// Another message in between

void BasicMessageCycle::PauseAndCrossFade(const Ref<MessageCycleMessage>& newMessage) {
  // Drops a waiting ChangeMessage; left alive, it would run beside the one that follows the
  // resume.
  StopRoutines();
  paused = true;
  tempMessage = newMessage;
  for (const auto& message : std::exchange(displayingMessages, {})) {
    // The one that is fading out already is left to finish, not begun again.
    if (!message || message == fadingOutMessage) continue;
    message->Stop(false);
    message->Play(MessageType::FadeOut, {});
  }
  // The message that was on its way in becomes current, so a resume without a message brings that
  // one back.
  if (nextMessageIndex) currentMessageIndex = *std::exchange(nextMessageIndex, std::nullopt);
  Play(newMessage, MessageType::FadeIn);
}

void BasicMessageCycle::CrossFadeAndResume(const Ref<MessageCycleMessage>& newMessage) {
  // An empty message, or one that isn't in the list, leaves the index as it is.
  ChooseCurrent(newMessage);
  Play(tempMessage, MessageType::FadeOut);
  displayingMessages.push_back(Current());
  // The pause lasts until this fade-in ends; ResumedHandler then lifts it and starts the idle.
  Play(Current(), MessageType::FadeIn, {this, &BasicMessageCycle::ResumedHandler});
}

void BasicMessageCycle::SnapAndResume(const Ref<MessageCycleMessage>& newMessage) {
  ChooseCurrent(newMessage);
  if (tempMessage) tempMessage->Stop(false);
  Snap(tempMessage, MessageType::FadeOut);
  if (Current()) Current()->Stop(false);
  Snap(Current(), MessageType::FadeIn);
  displayingMessages.push_back(Current());
  Resume();
}

void BasicMessageCycle::Resume() {
  tempMessage = {};
  paused = false;
  running = true;  // also after a stop
  PlayIdle();
}

void DelayedBasicMessageCycleAction::Perform() {
  if (basicMessageCycle) Act(*basicMessageCycle);
  Finish();
}

void DelayedBasicMessageCycleAction::Act(BasicMessageCycle& cycle) const {
  switch (action) {
    case Action::Start:
      return cycle.StartCycle();
    case Action::Stop:
      return cycle.StopCycle();
    case Action::Pause:
    case Action::Unpause:
      return cycle.SetPaused(action == Action::Pause);
    case Action::PauseAndCrossFade:
      return cycle.PauseAndCrossFade(messageForAction);
    case Action::CrossFadeAndResume:
      return cycle.CrossFadeAndResume(messageForAction);
    case Action::ClearTempMessage:
      return cycle.ClearTempMessage();
    case Action::SnapAndResume:
      return cycle.SnapAndResume(messageForAction);
  }
}

}  // namespace Games::Shared
