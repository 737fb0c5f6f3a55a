#pragma once

#include "FLGDDiceThrowController.h"
#include "games/core/flow/scenes/FeatureSceneBase.h"

namespace Games::Shared {

// The table on which the player throws two dice. It is a scene of its own, which comes over the reels:
//
//   way in, idle flow    until he takes the dice
//   thrown flow          while they roll
//   summary, way out
//
// One who left before the throw finds the dice waiting. One who left after it sees how they lie.
class FLGDFeatureScene : public FeatureSceneBase {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;

  Ref<FLGDDiceThrowController> diceRollController;
  DelayObject preTransitionInFlow, transitionInFlow, transitionOutFlow;
  DelayObject idleFlow, idleInterruptedFlow, diceThrownFlow, summaryFlow;
  DelayObject powerHitLoadedFlow, powerHitControlFlow;

 protected:
  void OnStarted() override;

 private:
  bool HasResult(const INetworkData& powerhitData) const;
  void BeginTransition(IDelayElement&);
  void OfferThrow(IDelayElement&);
  void DiceDraggedHandler();
  void DiceThrownHandler();
  void DiceFinishedHandler();
  void ShowSummary(IDelayElement&);
  void LeaveTable(IDelayElement&);
  void EndFeature(IDelayElement&) { InvokeFeatureComplete(); }
  void ShowDice(IDelayElement&) { diceRollController->SnapDiceForPowerhitSummary(); }
  void ServerErrorHandler(const INetworkData& error);

  bool awaitsReply = false;
};

}  // namespace Games::Shared
