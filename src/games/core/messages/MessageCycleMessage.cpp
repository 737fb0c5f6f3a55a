/*
 * Plays, snaps and stops the fade-in, idle and fade-out steps of one message and keeps track of
 * those under way. Play enters a step both in its playing flag and in currentlyPlayingTypes;
 * OnDelayComplete takes it out again, or Stop does when no completion is wanted. The caller's
 * callback travels with the step, and comes at once when there is nothing to play.
 */
#include "MessageCycleMessage.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<MessageCycleMessage> registeredMessageCycleMessage;

void MessageCycleMessage::Describe(Fields& fields) {
  fields(NAMED(messageName, messageCondition, messages, debugMode, showAllDebugs, showPlayCalls, showSnapCalls,
               showStopCalls, showStopAllCalls, showDelayCompleteCalls));
}

MessageCycleMessage::Message* MessageCycleMessage::Find(MessageType type) {
  const auto found =
      std::find_if(messages.begin(), messages.end(), [&](const Message& each) { return each.playType == type; });
  return found == messages.end() ? nullptr : &*found;
}

bool MessageCycleMessage::HasMessageType(MessageType type) const {
  return std::any_of(messages.begin(), messages.end(), [&](const Message& each) { return each.playType == type; });
}

void MessageCycleMessage::Play(MessageType type, const DelayCallback& callback) {
  const bool passes = ConditionPasses();
  // The condition only counts while nothing is under way. A callback that starts the next step
  // runs before OnDelayComplete empties the list, so a message that has faded in still gets its
  // idle time and its fade-out, even if the condition has failed since.
  if (!passes && currentlyPlayingTypes.empty()) {
    Snap(MessageType::FadeOut, false);
    return callback(NoDelay::Instance());
  }
  Message* message = Find(type);
  PrintDebug(showPlayCalls, Report("PLAY called: ", message, type) +
                                (message ? std::string(" Condition Passes: ") + (passes ? "True" : "False") : ""));
  if (!message || !message->delay) return callback(NoDelay::Instance());
  // The same step again: the earlier run is completed first, so its waiting callbacks are not lost
  // and the type is not listed twice.
  if (message->playing) {
    message->delay->InterruptReset(true);
    currentlyPlayingTypes.clear();
  }
  // Entered before the delay starts, because it may finish at once; entered afterwards, the step
  // would count as playing with nothing left to clear it.
  currentlyPlayingTypes.push_back(type);
  message->playing = true;
  // Whoever waits comes first, so that the next step finds the message still there.
  DelayCallback finished = callback;
  finished.Add({this, [this, type](IDelayElement&) { OnDelayComplete(type); }});
  message->delay->PerformDelayAction(finished);
}

void MessageCycleMessage::OnDelayComplete(MessageType type) {
  if (Message* message = Find(type)) message->playing = false;
  PrintDebug(showDelayCompleteCalls, "ON DELAY COMPLETE called: " + std::string(NameOf(type)) + " finished");
  const auto found = std::find(currentlyPlayingTypes.begin(), currentlyPlayingTypes.end(), type);
  if (found != currentlyPlayingTypes.end()) currentlyPlayingTypes.erase(found);
}

void MessageCycleMessage::Snap(MessageType type, bool callDelayFinished) {
  const Message* message = Find(type);
  PrintDebug(showSnapCalls, Report("SNAP called: ", message, type));
  // The playing flag is not touched here. Without the callback it stays set, which is why the
  // manager's EndChange and InterruptSwap call Stop before they snap.
  if (message && message->delay) message->delay->InterruptReset(callDelayFinished);
}

void MessageCycleMessage::Stop(bool callDelayFinished) {
  const auto message = std::find_if(messages.begin(), messages.end(), [](const Message& each) { return each.playing; });
  if (message == messages.end()) return PrintDebug(showStopCalls, "No message found to stop");
  PrintDebug(showStopCalls, Report("STOP called: ", &*message, message->playType));
  // Without the callback OnDelayComplete will not run, so its bookkeeping is done here.
  if (!callDelayFinished) {
    message->playing = false;
    std::erase(currentlyPlayingTypes, message->playType);
  }
  message->delay->InterruptReset(callDelayFinished);
}

void MessageCycleMessage::StopAll() {
  // Collected first, because completing a step runs callbacks that may start or end others. A step
  // that starts meanwhile is not stopped in this round.
  std::vector<DelayObject> playing;
  for (const Message& each : messages) {
    if (each.playing) playing.push_back(each.delay);
  }
  PrintDebug(showStopAllCalls,
             "STOP ALL called: " + std::to_string(playing.size()) + " messages found that will be stopped");
  for (const DelayObject& step : playing) step->InterruptReset(true);
}

std::string MessageCycleMessage::Report(const char* call, const Message* message, MessageType type) const {
  if (!message) return call + ("Message is null, no message of type \"" + std::string(NameOf(type)) + "\" found");
  return call + std::string(NameOf(type)) + " isPlaying = " + (message->playing ? "True" : "False");
}

void MessageCycleMessage::PrintDebug(bool show, const std::string& message) const {
  static const std::string line = "-------------------------";
  // debugMode is the main switch; showAllDebugs then stands in for each single flag.
  if (!debugMode || (!showAllDebugs && !show)) return;
  Platform::Log::Write(Platform::LogLevel::Log,
                       line + " " + Owner().name + "(" + FormatNumber(Clock::Now()) + ") - " + message + " " + line);
}

}  // namespace Games::Shared
