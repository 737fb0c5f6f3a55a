#pragma once

#include "MessageCycleMessage.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Lets the messages of a game take turns: the shown one goes, the next one comes and stays a while, and so on, until
// somebody ends it. Messages whose condition fails are passed over. Another message may step in for a time, and the
// rules of the game hide all of them.
class MessageCycleManager : public Step {
 public:
  enum class MessageState { Start, IdleWait, PlayingIntro, PlayingIdle, PlayingOutro, Complete };

  void Describe(Fields& fields) override;

  virtual void StartCycle(bool skipIdle);
  // What is on its way arrives at once. With updateMessageIndexes a change of messages ends with the new one.
  virtual void StopCycle(bool updateMessageIndexes);
  // Everything off, and the first message again.
  virtual void SnapMessageCycleForReset();
  // The message that comes next, in its turn or at once. Numbers beyond the ends go round.
  virtual void SetNextMessage(int messageIndex, bool cycleImmediately, bool snap);

  // Another message in place of the shown one, until SwapBack. The cycle waits meanwhile.
  virtual void SwapTo(const Ref<MessageCycleMessage>& message, bool snapOff);
  virtual void SwapTo(const std::string& messageName, bool snapOff);
  virtual void InterruptSwap(bool callDelayFinished);  // the change is over at once
  virtual void SwapBack(bool snapSwap);
  const Ref<MessageCycleMessage>& AlternateMessage() const { return currentAlternateMessage; }

  virtual void AddMessage(const Ref<MessageCycleMessage>& message) { AddMessages({message}); }
  virtual void AddMessages(const std::vector<Ref<MessageCycleMessage>>& newMessages);

  // The shown message alone; the cycle takes no notice.
  void FadeOutCurrentMessage() { PlayMessage(Current(), MessageType::FadeOut); }
  void FadeInCurrentMessage() { PlayMessage(Current(), MessageType::FadeIn); }
  void SnapOnCurrentMessage() { SnapMessage(Current(), MessageType::FadeIn, false); }
  void SnapOffCurrentMessage() { SnapMessage(Current(), MessageType::FadeOut, false); }
  void SnapOffAllMessages();

  // A message that has stayed too long makes way as soon as the cycle is started again, without any wait.
  virtual void EnableNonIdleMonitor(bool enable);
  void ResetNonIdleTime() { nonIdleTimePassed = 0; }

  int CurrentDelayIndex() const { return currentDelayIndex; }
  int NextDelayIndex() const { return nextDelayIndex; }
  MessageState CurrentMessageState() const { return currentMessageState; }

  Event<> IterationComplete;  // every message has had its turn

  Ref<GameRulesController> gameRulesController;  // any that is known, when there is none
  bool crossFade = false;                        // one comes while the other goes
  bool hideMessagesOnAwake = false;
  DelayObject preCycleWaitDelay;
  float nonIdleWaitTime = 20;               // in seconds; 0 is for ever
  Ref<MessageCycleMessage> defaultMessage;  // after the rules
  DelayObject disableAllMessagesDelay;
  std::vector<std::string> orderOfMessages;  // by name; those that are not named stay away
  std::vector<Ref<MessageCycleMessage>> messages;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void Update() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

  virtual void OnGameRulesOpened();
  virtual void OnGameRulesClosed();
  virtual void OnStateComplete(IDelayElement& step);
  virtual void InvokeIterationComplete() { IterationComplete(); }

  // What happens in each state; the callback leads to the next one.
  virtual void IdleWait(const DelayCallback& callback) { preCycleWaitDelay->PerformDelayAction(callback); }
  virtual void PlayingOutro(const DelayCallback& callback);
  virtual void PlayingIntro(const DelayCallback& callback) { PlayMessage(Current(), MessageType::FadeIn, callback); }
  virtual void PlayingIdle(const DelayCallback& callback) { PlayMessage(Current(), MessageType::Idle, callback); }
  virtual void CycleComplete(const DelayCallback& callback) { callback(NoDelay::Instance()); }
  virtual void CycleMessages(bool skipIdle);

  virtual void StopAllDelays(bool updateMessageIndexes);
  virtual void UpdateMessageIndex();
  virtual void UpdateMessageOrder();
  virtual void SetMessageState(MessageState state) { currentMessageState = state; }
  virtual void PlayMessage(const Ref<MessageCycleMessage>& message, MessageType type,
                           const DelayCallback& callback = {});
  virtual void SnapMessage(const Ref<MessageCycleMessage>& message, MessageType type, bool callDelayFinished);
  virtual void StopMessage(const Ref<MessageCycleMessage>& message);
  // What comes when a message has gone.
  virtual void OnPlayAlternateFadeIn(IDelayElement&) { PlayMessage(currentAlternateMessage, MessageType::FadeIn); }
  virtual void OnPlayNextFadeIn(IDelayElement&);
  virtual void OnPlayCurrentFadeIn(IDelayElement&);

  Ref<MessageCycleMessage> At(int index) const;
  Ref<MessageCycleMessage> Current() const { return At(currentDelayIndex); }
  int Wrap(int index) const;
  void SetCurrentIndex(int index) { currentDelayIndex = Wrap(index); }
  void SetNextIndex(int index);

  MessageState currentMessageState = MessageState::Start;
  bool canCycle = false;                        // else the message that comes is the last
  bool cycleMessagesOnNextReelStop = false;     // the shown one has stayed too long
  bool performPlayCalledWhileInactive = false;  // the cycle begins as soon as the manager is switched on
  Ref<MessageCycleMessage> currentAlternateMessage;

 private:
  void StateCompleteHandler(IDelayElement& step) { OnStateComplete(step); }
  void OnCurrentIsBack(IDelayElement&);
  // One that has begun to make way is gone at once.
  void EndChange();
  void Pause();
  void Resume();
  void ShowDefaultMessage();
  void GoOnFrom(int index);
  void PassOverFailing();
  Routine CycleInNextFrame();

  int currentDelayIndex = 0;
  int nextDelayIndex = 0;
  Ref<MessageCycleMessage> leavingMessage;  // an alternate one, until the shown one is back
  bool isShown = true;                      // some message, as far as it depends on this
  bool wasShownBeforeRules = true;
  bool isPaused = false;         // by an alternate message or the rules, and goes on after them
  bool gameRulesClosed = false;  // while the manager was switched off
  bool monitorsNonIdle = false;
  float nonIdleTimePassed = 0;
  std::pair<long, size_t> changes;  // the frame, and how many messages have had their turn in it
};

}  // namespace Games::Shared
