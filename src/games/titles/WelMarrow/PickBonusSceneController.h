#pragma once

#include "Ghost.h"
#include "WelMarrowVolcanoValueController.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/media/music/ThemeMusicController.h"

namespace Games::WelMarrow {

// The ghosts at the volcano. The player picks one after another: each adds coins, until he finds the one with the
// laser. If that is the only one left, it comes by itself, and he has won all there is.
class PickBonusSceneController : public SceneControllerBase, public virtual IPowerhitListener, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void AllDataForwarded(const std::string& command) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  bool WaitsForThePlayer() const override { return WhatToTouch(); }
  SceneObject* WhatToTouch() const override;

  Event<> individualPickComplete;

  Ref<ThemeMusicController> themeMusic;
  Ref<AudioClip> bonusMusic;
  DelayObject pickFlowIdleDelay;  // asks for a pick
  DelayObject introCleanupDelay;
  DelayObject ghostSelectionCleanupDelay;
  DelayObject delayToReEnableButtonsDelay;
  DelayObject pickFlowIntroDelay;
  DelayObject powerHitDelay;
  DelayObject powerHitControlDelay;
  Ref<ISlamInputDetector> slamInputDetector;
  std::vector<Ref<Ghost>> ghosts;
  Ref<WelMarrowVolcanoValueController> welMarrowVolcanoValueController;
  Ref<PreviousGhostPickedController> previousGhostPickedController;
  Ref<WelMarrowDataForwarder> welMarrowDataForwarder;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;
  void OnTransitionInFlowComplete(IDelayElement& step) override;
  void ProcessError(const INetworkData& error) override;

  virtual void EnableButtons(bool enable);
  virtual void PlayGhostPrompts(bool playSelectionDelay);
  virtual void ButtonPressed(Ghost& ghost);
  virtual void ButtonPressCompleted(Ghost& ghost);
  virtual void PresentationComplete(IDelayElement&) { InvokeAllPlayElementsFinished(); }
  virtual void TopAwardGhostPicked(IDelayElement&);
  virtual void WinningGhostPickComplete(IDelayElement&);

 private:
  using PickInfo = WelMarrowDataForwarder::WelMarrowPickInfo;

  void PickInfoReceived(const PickInfo& info);
  void StartPrompt(IDelayElement&);
  void PlayMusic();
  void SendPick(const Ref<Ghost>& ghost);
  // The server has not taken it: the player may pick again.
  void TakeBackPick();
  void ShowPickResults();
  void AllowSlam(bool allow);
  void SlamInputReceived();
  void TellPreviousPicks(const std::vector<Ref<Ghost>>& picks);

  Ref<Ghost> pickedGhost;  // whose reply is awaited or shown
  Ref<Ghost> previouslyPickedGhost;
  std::vector<Ref<Ghost>> pickedGhosts, remainingGhosts;
  std::optional<PickInfo> latestPickResults;
  bool pickPending = false;
  bool awaitsReply = false;
};

}  // namespace Games::WelMarrow
