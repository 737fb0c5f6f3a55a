#pragma once

#include "MessageCycleMessage.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// A lighter way to let messages take turns. Another message may show in their place while the cycle is paused.
class BasicMessageCycle final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(messages, crossFade, resetToDefaultOnEnable)); }

  void StartCycle();
  void StopCycle();
  // The shown message stays until the pause is over. One that ends later doesn't begin anew by itself: see Resume.
  bool Paused() const { return paused; }
  void SetPaused(bool value) { paused = value; }

  // These take an empty message, too.
  void PauseAndCrossFade(const Ref<MessageCycleMessage>& newMessage);
  void CrossFadeAndResume(const Ref<MessageCycleMessage>& newMessage);
  void SnapAndResume(const Ref<MessageCycleMessage>& newMessage);
  void Resume();
  void ClearTempMessage() { tempMessage = {}; }

  std::vector<Ref<MessageCycleMessage>> messages;
  bool crossFade = true;
  bool resetToDefaultOnEnable = true;

 protected:
  void OnEnabled() override;

 private:
  Ref<MessageCycleMessage> Current() const;
  void ChooseCurrent(const Ref<MessageCycleMessage>& message);
  void PlayIdle();
  void IdleFinishedHandler(IDelayElement&);
  std::optional<size_t> NextIndex() const;
  Routine ChangeMessage();
  void FadedOutHandler(IDelayElement&);
  void FadedInHandler(IDelayElement&);
  void ResumedHandler(IDelayElement&) { Resume(); }

  size_t currentMessageIndex = 0;
  std::optional<size_t> nextMessageIndex;  // while the messages change
  Ref<MessageCycleMessage> tempMessage;
  std::vector<Ref<MessageCycleMessage>> displayingMessages;
  Ref<MessageCycleMessage> fadingOutMessage;
  bool running = false;
  bool paused = false;
};

class DelayedBasicMessageCycleAction : public Step {
 public:
  enum class Action {
    Start,
    Stop,
    Pause,
    Unpause,
    PauseAndCrossFade,
    CrossFadeAndResume,
    ClearTempMessage,
    SnapAndResume
  };

  void Describe(Fields& fields) override { fields(NAMED(basicMessageCycle, action, messageForAction)); }

  Ref<BasicMessageCycle> basicMessageCycle;
  Action action = Action::Start;
  Ref<MessageCycleMessage> messageForAction;

 protected:
  void Perform() override;

 private:
  void Act(BasicMessageCycle& cycle) const;
};

}  // namespace Games::Shared
