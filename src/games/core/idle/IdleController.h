#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// What goes on in older games while the player does nothing: a row of presentations, or two in turn, of which only the
// first makes way for a spin. A flow may also put the game into this state, and its clean-up ends that.
class IdleController : public Step, public virtual ICleanup {
 public:
  struct IdleDelay {
    DelayObject delayElement;
    bool interruptible = false;
    void Describe(Fields& fields) {
      fields("delayElementComponent", delayElement);
      fields(NAMED(interruptible));
    }
  };

  void Describe(Fields& fields) override;
  void Cleanup() override { ExitIdle(); }

  Ref<IReelContainer> reelContainer;
  Ref<GameRulesController> gameRulesController;
  DelayObject interruptibleIdleDelay;
  DelayObject uninterruptibleIdleDelay;
  ConditionObject condition;
  std::vector<IdleDelay> idleDelays;  // in place of the two

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;

  virtual void EnterIdle() { idling = true; }
  virtual void ExitIdle();
  virtual Routine MonitorIdleSequenceList();

 private:
  void ReelsStartedHandler() { ExitIdle(); }
  void ReelsStoppedHandler() { EnterIdle(); }
  void RulesOpenedHandler() { ExitIdle(); }
  void RulesClosedHandler() { EnterIdle(); }
  void DelayFinishedHandler(IDelayElement&) { currentDelayPlaying = false; }
  Routine MonitorIdleSequence();
  // Plays it to its end, or until the player does something.
  Routine Play(DelayObject step, bool interruptible);

  bool idling = false;
  bool idleInterrupted = false;  // since the last presentation began
  bool currentDelayPlaying = false;
};

}  // namespace Games::Shared
