#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

enum class MessageType { FadeIn, Idle, FadeOut };

// One of the messages that take turns on a game: "Match three scatters". It comes, stays and goes with steps of its
// own; any of them may be missing. A message that has come stays its time, also when its condition fails meanwhile.
class MessageCycleMessage : public Component {
 public:
  struct Message {
    MessageType playType = MessageType::FadeIn;
    DelayObject delay;
    bool playing = false;
    void Describe(Fields& fields) { fields(NAMED(playType, delay)); }
  };

  void Describe(Fields& fields) override;

  virtual const std::string& MessageName() const { return messageName; }
  virtual bool ConditionPasses() const { return messageCondition.Passes(); }
  virtual bool HasMessageType(MessageType type) const;

  // The callback comes at once when there is nothing to play.
  virtual void Play(MessageType type, const DelayCallback& callback);
  // Shows at once what that step would have led to.
  virtual void Snap(MessageType type, bool callDelayFinished);
  virtual void Stop(bool callDelayFinished);
  virtual void StopAll();

  std::string messageName;
  ConditionObject messageCondition;
  std::vector<Message> messages;

  // What is logged, for the author of a scene.
  bool debugMode = false;
  bool showAllDebugs = false;
  bool showPlayCalls = false;
  bool showSnapCalls = false;
  bool showStopCalls = false;
  bool showStopAllCalls = false;
  bool showDelayCompleteCalls = false;

 protected:
  virtual void OnDelayComplete(MessageType type);
  virtual void PrintDebug(bool show, const std::string& message) const;

 private:
  Message* Find(MessageType type);
  std::string Report(const char* call, const Message* message, MessageType type) const;

  std::vector<MessageType> currentlyPlayingTypes;
};

}  // namespace Games::Shared
