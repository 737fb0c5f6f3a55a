#pragma once

#include "MessageCycleManager.h"
#include "games/core/steps/ICleanup.h"

// What flows do with the messages of a game. Each step does one thing and is done.
namespace Games::Shared {

class MessageCycleStep : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(messageCycleManager)); }

  Ref<MessageCycleManager> messageCycleManager;

 protected:
  void Perform() override;
  virtual void Act(MessageCycleManager& messages) = 0;
};

class DelayedMessageCycleAction : public MessageCycleStep {
 public:
  enum class Action {
    StartCycle,
    StopCycle,
    FadeOutCurrentMessage,
    FadeInCurrentMessage,
    SnapOnCurrentMessage,
    SnapOffCurrentMessage,
    SnapOffAllMessages
  };

  void Describe(Fields& fields) override;

  Action action = Action::StartCycle;

 protected:
  void Act(MessageCycleManager& messages) override;
};

class DelayedSwapMessageAction : public MessageCycleStep {
 public:
  enum class Action { SwapMessage, SwapMessageSnapOffCurrent, SwapBack, SwapBackSnap };

  void Describe(Fields& fields) override;

  Action action = Action::SwapMessage;
  Ref<MessageCycleMessage> messageForAction;

 protected:
  void Act(MessageCycleManager& messages) override;
};

// Another message until the clean-up. Performed again, it brings the change to its end.
class DelayedChangeMessageCycleDisplay : public MessageCycleStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<MessageCycleMessage> message;
  bool snapCurrentMessage = false;
  bool snapOnCleanup = false;

 protected:
  void Act(MessageCycleManager& messages) override;

 private:
  bool playedSwap = false;
};

class DelayedChangeMessageCycleIndex : public MessageCycleStep {
 public:
  void Describe(Fields& fields) override;

  int newIndex = 0;
  bool cycleImmediately = false;
  bool snap = false;

 protected:
  void Act(MessageCycleManager& messages) override { messages.SetNextMessage(newIndex, cycleImmediately, snap); }
};

// Another message by its name, also when the flow passes over this step.
class DelayedSetMessageCycleMessage : public MessageCycleStep {
 public:
  void Describe(Fields& fields) override;

  std::string messageToSwapTo;

 protected:
  void Act(MessageCycleManager&) override {}
  void Rest() override;
};

// The messages may stay as long as they like until the clean-up.
class DelayedStopMessageCycleNonIdleTimer : public MessageCycleStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  bool resetNonIdleTimeOnCleanup = false;

 protected:
  void Act(MessageCycleManager&) override { EnableNonIdleMonitor(false); }
  virtual void EnableNonIdleMonitor(bool enable);
};

}  // namespace Games::Shared
