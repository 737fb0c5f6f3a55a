#pragma once

#include "games/bonuses/wheels/WheelSceneController.h"
#include "games/bonuses/wheels/profiles/Wheel_Gen2.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/flow/scenes/FeatureSceneBase.h"

namespace Games::ZnKra_5R {

using namespace Shared;

// The wheel bonus, to which both the base game and its free games may lead. The player spins the wheel, which turns
// until the server has said where it stops:
//
//   way in, idle flow     until he spins, or has waited too long
//   spin flow             while the wheel turns; as soon as the answer is there, he may stop it
//   way out, last flow    the wedge shines and the summary tells what it has won
//
// One who left before the spin finds the wheel waiting. One who left after it sees the summary.
class WheelFeatureScene : public FeatureSceneBase, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void TransitionToFeature() override { StartTransitionInFlow(); }
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;
  void TakeControl(const std::vector<GameControlReason>&) override {}
  void ReleaseControl(GameControlReason reason) override;

  void AllDataForwarded(const std::string& command) override;

  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  Ref<WheelBonusParametersForwarder> wheelForwarder;
  Ref<Wheel_Gen2> wheel;
  Ref<WheelSpinButton> spinButton;
  Ref<WheelBonusPowerhitController> powerHitController;
  Ref<TexturedDashButtonController> dashButtonController;
  std::string slamSkinName;  // how that looks while it stops the wheel
  Ref<ISlamInputDetector> buttonSlamInputDetector;
  DelayObject transitionInFlow, wheelIdleFlow, spinFlow, transitionOutFlow, completeFlow;
  // For who comes back.
  DelayObject loadOnPowerHitPreSpin, runOnPowerHitPreSpin;
  DelayObject loadOnPowerHitSummary, runOnPowerHitSummary;

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void StartTransitionInFlow();
  virtual void StopTransitionInFlow() { transitionInFlow->InterruptReset(true); }
  virtual void OnTransitionInComplete(IDelayElement&);
  virtual void ActivateWheel();

  virtual void SpinButton_ButtonPressEvent(const SpinButtonPressedEventArgs& spin);
  virtual void StartSpinFlow() { spinFlow->PerformDelayAction({}); }
  virtual void StopSpinFlow() { spinFlow->InterruptReset(true); }
  virtual void SpinButton_ButtonSlammedEvent();

  virtual void StartTransitionOutFlow();
  virtual void StopTransitionOutFlow() { transitionOutFlow->InterruptReset(true); }
  virtual void OnTransitionOutComplete(IDelayElement&);
  virtual void OnCompleteFlowFinished(IDelayElement&) { InvokeFeatureComplete(); }

 private:
  // What the player may do.
  void AllowSpin(bool allow);   // with the wheel
  void AllowPress(bool allow);  // of the buttons
  void AllowSlam(bool allow);
  void HearButtons(void (WheelFeatureScene::*pressed)(), bool hear);
  void EnableButtons(bool enable);
  void HearHand(bool hear);

  void MainPlaySpinButtonPressed() { spinButton->OnSpinButtonPressed(); }
  void SpinButton_WheelGrabbedEvent() { spinButton->StopAutoSpinDelay(); }
  void SpinButton_WheelReleasedEvent() { spinButton->StartAutoSpinDelay(); }
  void WheelForwarder_DataReceived(const IWheelBonusParameters& parameters) { wheelBonusParameters = parameters; }
  void ReleaseButtons();
  void Wheel_WheelSpinComplete(Wheel_Gen2&);
  void GoOnWithoutStop();
  void ServerErrorHandler(const INetworkData& error);
  bool HasSpun(const INetworkData& powerhitData) const;

  std::optional<IWheelBonusParameters> wheelBonusParameters;  // the last ones
  bool awaitsReply = false;
};

}  // namespace Games::ZnKra_5R
