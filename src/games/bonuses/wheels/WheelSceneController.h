#pragma once

#include "Wheel.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Takes up a wheel bonus that was interrupted after the spin. The server has kept what it won.
class WheelBonusPowerhitController : public Component {
 public:
  void Describe(Fields& fields) override { fields("DelayElement", delayElement); }

  // The step leads to the end of the bonus, through the wheel's StartPowerhitSummary.
  virtual void StartPowerHitPresentation() { delayElement->PerformDelayAction({}); }
  virtual void RequestPowerhitTolerantSpin();

  DelayObject delayElement;
};

// Ends an interrupted wheel bonus with its summary.
class DelayedWheelSummary final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wheel)); }

  Ref<Wheel> wheel;

 protected:
  void Perform() override;
};

// The scene of a wheel bonus: the player spins the wheel, the server says what he has won, and the game goes on.
// Without its word nothing is decided here.
class WheelSceneController : public SceneControllerBase, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void PreLoadAssets() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void AllDataForwarded(const std::string& command) override;

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<Wheel> wheel;
  Ref<WheelSpinButton> spinButton;
  Ref<WheelBonusPowerhitController> PowerHitController;
  Ref<FeatureNameDataForwarder> featureNameForwarder;
  Ref<TexturedDashButtonController> dashButtonController;
  std::string slamSkinName;              // how that looks while it stops the wheel
  bool activateWheelOnShowScene = true;  // else when the way in is over
  bool disableCoinMeterRollup = true;    // the coins come when the player is back in the base game

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;

  bool DisableCoinMeterRollup() const override { return disableCoinMeterRollup; }
  void ProcessError(const INetworkData& error) override;
  void OnTransitionInFlowComplete(IDelayElement& step) override;

  virtual void ActivateWheel();
  virtual void HandleSpinDataReceived(bool powerHit);
  virtual void Wheel_WheelSummaryComplete();
  virtual void SpinButton_ButtonPressEvent(const SpinButtonPressedEventArgs& spin);
  virtual void SpinButton_ButtonSlammedEvent();

  void RequestSpinButton();
  void RegisterSpinEvents(bool subscribe);
  void RegisterMouseInputEvents(bool subscribe);
  void RegisterSlamEvents(bool subscribe);
  void StartTouchAndDragTimer();
  void InterruptTouchAndDrag();
  void ResetWheelThrowValues() { thrown = {}; }

  SpinButtonPressedEventArgs thrown;  // how the player has spun the wheel

 private:
  void MainPlaySpinButtonPressed() { spinButton->OnSpinButtonPressed(); }
  void SpinButton_WheelGrabbedEvent();
  void SpinButton_WheelReleasedEvent();
  void GoOnWithoutStop();

  bool awaitsReply = false;
  bool knowsStop = false;      // from the server
  bool hasSpunBefore = false;  // the player left after the spin, and sees only the summary
};

}  // namespace Games::Shared
