#pragma once

#include "BonusPickScreenDataForwarder.h"
#include "games/core/dash/Button.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/dash/NagController.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/media/music/ThemeMusicController.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// A bonus that is a scene of its own: the player picks one of several objects, the server says what was behind each of
// them, and the game moves on. The player may cut the presentation short.
class BonusPickScreenSceneController : public SceneControllerBase, public virtual IOffer {
 public:
  struct PickButton {
    void Describe(Fields& fields);

    std::string pick;  // its name for the server, later what was behind it
    Ref<ButtonBase> button;
    std::vector<Ref<Label>> winTexts;
    DelayObject buttonPressedDelay;
    DelayObject dataReceivedDelay;  // shows what was behind it
    DelayObject transitionOutDelay;
    std::int64_t win = -1;
    bool slammed = false;
  };

  BonusPickScreenSceneController();

  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) override;
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;
  void AllDataForwarded(const std::string& command) override;

  bool WaitsForThePlayer() const override;
  SceneObject* WhatToTouch() const override;

  // The player wants to see no more of any pick screen's presentation.
  static inline bool Slammed = false;

  bool allowSlam = true;
  Ref<ThemeMusicController> themeMusic;
  Ref<NagController> nagController;
  Ref<DashButtonController> slamButton;
  Ref<BonusPickScreenDataForwarder> pickDataForwarder;
  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  std::vector<PickButton> pickButtons;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

  void ProcessError(const INetworkData& error) override;
  void OnTransitionInFlowComplete(IDelayElement& step) override;

  virtual void ButtonPicked(int index);
  virtual void EnableButtons(bool enable);
  virtual void PresentationComplete();
  virtual void EnableSlam();
  virtual void Slam();
  virtual void ProcessPickNames(const std::vector<std::string>& names);
  virtual void ProcessWinValues(const std::vector<std::int64_t>& values);

  int pickedButton = -1;

 private:
  // How far the presentation of the pick has come. The reply may be there before the press has been shown.
  enum class Stage { Waiting, Pressed, PressShown, PressedAndAnswered, Revealing, Complete };

  PickButton& Picked() { return pickButtons.at(pickedButton); }
  void PressShown(IDelayElement& step);
  void Answered();
  void Reveal();
  void RevealComplete(IDelayElement& step);
  void ReleaseSlamButton();

  Stage stage = Stage::Waiting;
};

// A step in the flows of a pick screen that the player can skip. Once one was skipped, so are those that follow.
class BonusPickScreenSlammableDelay : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void ResetButtonSkin();

  bool resetSlammed = false;  // what follows is shown again
  DelayObject delay;
  Ref<TexturedDashButtonController> slamButton;
  bool maintainControl = false;  // the button stays with the game
  bool releaseOnDisable = false;
  bool disableOnRelease = false;
  std::vector<Ref<ICleanup>> slamCleanup;

 protected:
  void OnDisabled() override;
  virtual void Slam();

 private:
  void End(bool callDelayFinished);
  void DelayFinished(IDelayElement&) { End(true); }
  void ReleaseButton();

  DelayCallback delayComplete;
  bool controlsButton = false;
};

}  // namespace Games::Shared
