#pragma once

#include "Dice.h"
#include "HandWins.h"
#include "games/core/flow/scenes/SceneControllerBase.h"

namespace Games::RollaVeen {

// A scene with dice instead of reels, and the course of a throw in it: before, while and after they roll. Then the
// player sees what has won, until the next one.
class RollaVeenSceneController : public Shared::SceneControllerBase, public virtual Shared::IPlayableGameScene {
 public:
  void Describe(Fields& fields) override;

  bool AwaitsPlay() const override { return !isPerforming; }
  bool PerformPlay() override;

  void TakeControl(const std::vector<Shared::GameControlReason>& reasons) override;
  bool AllowGameExit() const override { return !isPerforming; }
  void AllDataForwarded(const std::string& command) override;

  Ref<RollaVeenController> rollaVeenController;
  Ref<RollaVeenWinCycleController> winCycleController;
  Shared::DelayObject preRollFlow;
  Shared::DelayObject rollFlow;
  Shared::DelayObject postRollFlow;
  Ref<Shared::IConditional> celebratedCondition;  // the casino counts what has been won

 protected:
  void OnCreated() override;

  bool DisableCoinMeterRollup() const override { return false; }
  bool AllowTakeControlSpin() const override { return !isPerforming; }
  void ProcessError(const Integration::INetworkData& errorData) override;

 private:
  void PreRollDelayFinished(Shared::IDelayElement&);
  void RollDelayFinished(Shared::IDelayElement&);
  void PostRollDelayFinished(Shared::IDelayElement&);
  void Slam();

  bool isPerforming = false;
  bool isRolling = false;
  bool isSlammed = false;  // as soon as it can be
};

}  // namespace Games::RollaVeen
