#pragma once

#include "GossipStage.h"
#include "games/core/dash/Button.h"
#include "games/core/dash/DashDataUpdater.h"
#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/steps/Step.h"

// Where the gossip takes place: the way in, the pick, the way home.
namespace Games::GabbloWirth {

// Takes up a player who left in the middle of it.
class GossipPowerhitController : public Component, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Event<> PresentCallsComplete;

  DelayObject resumeToPickLoaded, resumeToPick;  // nobody has been picked yet
  DelayObject resumeToCall, delayedPresentCalls;

 private:
  void InvokePresentCallsComplete(IDelayElement&) { PresentCallsComplete(); }
};

class GossipBonusSceneController : public SceneControllerBase {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  DelayObject presentCalls;
  Ref<GossipPowerhitController> gossipPowerhitController;

 protected:
  void OnCreated() override;
  void ProcessError(const INetworkData&) override {}  // whoever has asked hears of it

 private:
  void CallsComplete() { InvokeAllPlayElementsFinished(); }
};

// The player says who begins. If the server refuses, he may do so again.
class PickACharacterController : public Step, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;

  bool WaitsForThePlayer() const override { return delayActive; }
  SceneObject* WhatToTouch() const override;

  Ref<OutlinesController> outlineController;
  std::vector<Ref<ButtonBase>> characterButtons;  // whose actions are "1", "2" and so on
  DelayObject onCharacterSelected;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  void CharacterButton_ButtonPressed(const std::string& buttonAction);
  void ErrorHandler(const INetworkData& error);

  bool delayActive = false;
  bool awaitsReply = false;
};

// Tells the dash what the gossip has won, with the reply that brings it.
class GossipBonusDashDataUpdater : public DashDataUpdater, public virtual IDataListener<IGossipBonusParameters> {
 public:
  void UpdateData(const IGossipBonusParameters& data) override { currentGossipBonusData = data; }
  void AllDataForwarded(const std::string& command) override;

 private:
  std::optional<IGossipBonusParameters> currentGossipBonusData;
};

// The same for the reels, when the player comes home from there. A new spin has nothing to do with it any more.
class GabbloWirthBonusCompleteDashDataUpdater : public BonusCompleteDashDataUpdater,
                                                public virtual IDataListener<IGossipBonusParameters> {
 public:
  void Describe(Fields& fields) override;
  void UpdateData(const IGossipBonusParameters& data) override { currentGossipBonusData = data; }
  void PreDataForwarded(const std::string& command) override;

  Ref<GossipBonusParametersForwarder> gossipBonusForwarder;

 protected:
  void OnCreated() override;
  // Other bonuses are custom data by their names, and so is the "BaseGameWin" for who has closed the game meanwhile.
  double GetBonusTotalWin(const std::string& bonusWinName) const override;
  double BaseGameWin() const override;

 private:
  std::optional<IGossipBonusParameters> currentGossipBonusData;
};

}  // namespace Games::GabbloWirth
