#pragma once

#include "games/core/reels/IReelController.h"
#include "games/core/rules/GameRulesController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Celebrates a great win for as long as it is counted. It begins with a flow and ends with another one; a popup, the
// rules or the next spin cut it short. As a step it begins the celebration and doesn't wait for it.
class WinCelebrationController : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { StopCelebration(true); }

  // Nothing happens while another one goes on.
  void StartCelebration();
  // A slam ends it at once. Otherwise it ends when its time has come.
  void StopCelebration(bool slam);

  float defaultDuration = 5;  // how long it lasts at least, in seconds
  DelayObject introFlow, outroFlow;
  DelayObject stopCelebrationFlow;  // when it is cut short
  Ref<GameRulesController> gameRulesController;
  Ref<IReelController> reelController;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  Routine PassTime();
  void OnRollupComplete(bool interrupted);
  void Slam() { StopCelebration(true); }
  void OutroFinished(IDelayElement&) { isStopping = false; }

  bool isPlaying = false;   // until the outro begins
  bool isStopping = false;  // the outro plays
  bool rollupComplete = false;
  bool timePassed = false;
};

}  // namespace Games::Shared
