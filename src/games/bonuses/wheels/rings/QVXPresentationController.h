#pragma once

#include "QVXSpinButton.h"
#include "QVXWinMeter.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/media/music/ThemeMusicController.h"

namespace Games::SharedBonuses::QVX {

// The course of the bonus: the player spins, the rings stop one after another, and each value falls into the meter.
class QVXPresentationController : public Component, public virtual IQVXAudioUser {
 public:
  // Tells the player which type of wheel it is.
  struct WheelTypeLogo {
    void Describe(Fields& fields) { fields(NAMED(wheelType, logo, introFlow)); }
    void Show(bool show) const;

    QVX::WheelType wheelType = QVX::WheelType::Add;
    Ref<SceneObject> logo;
    DelayObject introFlow;
  };

  void Describe(Fields& fields) override;

  // The rings wait for the player.
  virtual void Activate();
  virtual void Deactivate();
  virtual void OnTransitionStart();
  virtual void OnTransitionStop();
  // The server did not take the spin: the player has another one.
  virtual void SpinRefused();
  // It has taken the spin, and not said where the rings stop.
  void GoOnWithoutReply();
  bool AwaitsReply() const { return stage == Stage::Spinning; }

  Event<> AllPlayElementsFinished;

  Ref<QVXSpinButton> spinButton;
  Ref<QVXSpinScreenController> spinScreenController;
  Ref<QVXWheel> wheel;
  Ref<QVXWinMeterController> winMeterController;
  Ref<QVXSegmentChaserController> segmentChaserController;
  Ref<SceneObject> spinWheelsMessage;
  Ref<QVXParametersForwarder> qvxForwarder;
  Ref<QVXNagController> nagController;
  Ref<TexturedDashButtonController> dashButtonController;  // spins, and then stops the rings
  std::vector<WheelTypeLogo> wheelTypeLogos;
  Ref<ClipPlayer> gameStageAnimation;
  Ref<Clip> zoomAnimationClip;
  Ref<QVXDropNumbers> dropNumbers;

 protected:
  void OnCreated() override;
  void OnDisabled() override;

  virtual void SpinButton_ButtonPressEvent(const SpinButtonPressedEventArgs& spin);
  virtual void HandleWheelSpin(const SpinButtonPressedEventArgs& spin);
  virtual void OnWheelSpinComplete(WheelRingValues ring);
  virtual void OnMainPlayButtonTriggered();
  virtual void ResetPresentation();

 private:
  enum class Stage { Away, Armed, Spinning, Stopping };

  void CancelSpin();
  void OnQVXParametersReceived(const IQVXParameters&);
  void TurnByHand(float angle) { wheel->OnWheelRotationChanged(angle); }
  void Arm(bool armed);
  void HandleMainPlayButton(bool enable);
  Routine TranslatePresentation(WheelRingValues ring);

  Stage stage = Stage::Away;
  bool slammed = false;
};

// The bonus as a scene of the game.
class QVXSceneController : public SceneControllerBase {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<QVXPresentationController> presentationController;
  Ref<QVXAudioPlayer> audioPlayer;
  Ref<ThemeMusicController> themeMusic;

 protected:
  void OnStarted() override;
  void ProcessError(const INetworkData& error) override;
  void OnTransitionInFlowComplete(IDelayElement& step) override;
};

}  // namespace Games::SharedBonuses::QVX
