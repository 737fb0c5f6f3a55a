#pragma once

#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/legacy/WinCycleController.h"

namespace Games::Shared {

// Shows the wins of free games in older games. More free games are a win among others, until the game makes something
// of them.
class FreeGamesWinCycleController : public WinCycleController {
 public:
  // The win that has brought more free games is shown until it is stopped. Does nothing when there is none.
  virtual void LoopBonusRetriggerIntro();
  virtual void StopBonusRetriggerIntro();
  bool BonusLoopPlaying() const { return bonusLoopPlaying; }

  Event<> RetriggerIntroComplete;  // it has been shown once

 protected:
  bool BonusInitiated() override;
  virtual Routine CycleRetrigger();

 private:
  RoutineHandle intro;
  RoutineHandle cycle;
  bool bonusLoopPlaying = false;
};

// Waits until the player has seen what has brought him more free games. It goes on to be shown until the clean-up.
class RetriggerWinCycleDelay : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winCycleController)); }

  void Cleanup() override;

  Ref<FreeGamesWinCycleController> winCycleController;

 protected:
  void Perform() override;
  void Rest() override;
  void OnDisabled() override { Rest(); }
  virtual void WinCycleController_RetriggerIntroComplete() { Finish(); }
};

}  // namespace Games::Shared
