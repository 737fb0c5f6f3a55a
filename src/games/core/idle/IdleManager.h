#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// What goes on in a game while the player does nothing: figures fidget, light runs over the symbols, a hint invites him
// to spin. It ends when a reel starts or the rules are opened.
class IdleManager : public Component {
 public:
  struct IdleDelay {
    DelayObject delay = {};
    ConditionObject condition = {};
    bool loop = true;
    bool interruptible = false;  // else it plays to its end
    bool playing = false;        // started and not cut
    bool running = false;        // and not finished
    void Describe(Fields& fields) { fields(NAMED(delay, condition, loop, interruptible)); }
  };

  void Describe(Fields& fields) override;

  // Of any manager.
  static inline Event<> IdleEntered;
  static inline Event<> IdleExited;

  Ref<IReelContainer> reelContainer;
  Ref<GameRulesController> gameRulesController;
  ConditionObject idleCondition;  // of all of them
  std::vector<IdleDelay> idleDelays;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void EnterIdle();
  virtual void ExitIdle();
  virtual void PerformDelays();
  virtual void InterruptDelays();
  virtual void StartDelay(size_t index);
  virtual void InterrupteDelay(size_t index);
  virtual void OnDelayFinished(size_t index);
  virtual void OnIdleConditionChanged(bool passes);

 private:
  void ReelStartedHandler(int) { ExitIdle(); }
  void AllReelsStoppedHandler() { EnterIdle(); }
  void RulesOpenedHandler() { ExitIdle(); }
  void RulesClosedHandler() { EnterIdle(); }
  void IdleConditionChangedHandler(bool passes) { OnIdleConditionChanged(passes); }
  void ConditionsChangedHandler(bool);
  bool MayPlay(const IdleDelay& idle) const;
  Routine PlayAgain(size_t index);

  bool idling = false;
};

}  // namespace Games::Shared
