/*
 * Declares a step that cycles through messages until it is stopped, or for one pass when loop is
 * off. Perform enters through StartCycle; the waits, the callbacks of the steps and the outside
 * events for reels and game rules meet in the private state at the end. The handlers for those
 * events forward to virtual methods, so a subclass can change the reaction without touching what
 * is registered.
 */
#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// How the messages of older games take turns. Each comes and goes with a step, and has waits before and after. When the
// reels start, the default message is back.
class MessageCycleController : public Step, public virtual ICleanup {
 public:
  enum class MessageState { Start, IdleWait, PreWait, PlayingOutro, PlayingIntro, PostWait, Complete, Skip };

  struct MessageDelay {
    DelayObject intro;
    DelayObject outro;
    void Describe(Fields& fields) { fields(NAMED(intro, outro)); }
  };
  struct Message {
    float preAnimationWaitTime = 0;  // in seconds
    MessageDelay delay;
    float postAnimationWaitTime = 0;
    ConditionObject condition;
    bool isDefaultMessage = false;
    void Describe(Fields& fields) {
      fields(NAMED(preAnimationWaitTime, delay, postAnimationWaitTime, condition, isDefaultMessage));
    }
  };

  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  // Only moves the indices; a running cycle isn't stopped by it.
  void Cleanup() override { Restart(); }
  // The full time again.
  virtual void RestartCurrentWait() { currentWaitRemaining = savedWait; }

  float waitToStartIdleTime = 5;  // in seconds
  // Out of range it is wrapped: of three messages, -1 means the last and 3 the first.
  int resetToIndexOnCleanup = 0;
  bool loop = true;
  bool crossfadeDelays = true;  // one comes while the other goes
  DelayObject reelSpinCancelResetDelay;
  DelayObject gameRulesClosedResetDelay;
  ConditionObject resetNextAnimationCondition;  // whether a cycle that is ended begins anew later
  Ref<IReelContainer> reelContainer;
  Ref<GameRulesController> gameRulesController;
  std::vector<Message> messages;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { StopAllDelays(); }
  void Perform() override { StartCycle(); }

  virtual void OnReelsStarted();
  virtual void OnGameRulesClosed();
  virtual void OnDelayFinished(IDelayElement& step);
  virtual int GetDefaultMessageIndex() const;
  virtual void StopAllDelays();
  virtual void Register();
  virtual void Unregister();
  virtual void IncrementDelayIndex(bool updateCurrent);
  virtual void StartCycle();
  virtual void Restart();
  virtual void Pause();
  virtual Routine MonitorIdle();
  virtual Routine WaitRestartableDuration(float waitTime);

 private:
  void ReelsStartedHandler() { OnReelsStarted(); }
  void GameRulesClosedHandler() { OnGameRulesClosed(); }
  void DelayFinishedHandler(IDelayElement& step) { OnDelayFinished(step); }
  void UntrackHandler(IDelayElement& step);
  void Execute(const DelayObject& step, const DelayCallback& callback);
  int Wrap(int index) const;
  bool Has(int index) const { return index >= 0 && index < static_cast<int>(messages.size()); }
  void GoToDefault();

  // Moves on past a message whose condition fails, while currentDelayIndex stays.
  int nextDelayIndex = 0;
  // -1 while no message has been shown or chosen, so there is no outro to play.
  int currentDelayIndex = -1;
  int previousDelayIndex = -1;
  bool playing = false;
  MessageState currentMessageState = MessageState::Start;
  // Set by the step's callback, polled by MonitorIdle each frame.
  bool delayFinished = false;
  // The reset step was due while the component wasn't running; OnEnabled plays it.
  bool playGameRulesResetOnNextEnable = false;
  bool performPlayCalledWhileInactive = false;
  // Outros and intros started by MonitorIdle that haven't called back yet.
  std::vector<Ref<IDelayElement>> activeDelays;
  // The full length of the wait under way, for RestartCurrentWait.
  float savedWait = 0;
  float currentWaitRemaining = 0;
};

}  // namespace Games::Shared
