#pragma once

#include "WorldReelsController.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/flow/features/FeatureBase.h"
#include "games/core/flow/requests/PresentationCompleteForwarder.h"

namespace Games::GabbloWirth {

// The calls around the world: the telephones turn, what they bring is shown, and so on until nobody is left.
class WorldFeature : public FeatureBase, public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override { hasControl = true; }
  void ReleaseControl(GameControlReason reason) override { hasControl = false; }
  void PreDataForwarded(const std::string& command) override { presentationComplete.reset(); }

  Ref<WorldBonusParametersForwarder> worldBonusParameters;
  Ref<PresentationCompleteForwarder> presentationCompleteDataForwarder;
  Ref<WorldReelsController> reelsController;
  Ref<CurrentSpinData> currentSpinData;
  DelayObject spinReels;  // nobody waits for it: the telephones tell when they have stopped
  ConditionObject featureWinFound;
  DelayObject worldAwards;

 protected:
  void OnCreated() override;
  void OnTransitionInComplete(IDelayElement& step) override;
  void OnPowerHitControlFlowComplete(IDelayElement& step) override { OnTransitionInComplete(step); }

  // Whether there is something left of it.
  virtual bool PowerhitIntoFeature(const INetworkData& powerhitData) const;
  virtual void AwardsPresentationComplete(IDelayElement&);
  virtual void ReelsController_SpinComplete();
  virtual void WorldBonusParameters_DataReceived(const IWorldBonusParameters& data) { currentWorldData = data; }
  virtual void PresentationCompleteDataForwarder_PresentationCompleteReceived(bool complete) {
    presentationComplete = complete;
  }

 private:
  IWorldBonusParameters currentWorldData;
  std::optional<bool> presentationComplete;  // known only of a game that has just opened
};

// One that asks the server itself. No popup may come meanwhile.
class ModuleWorldFeature : public WorldFeature {
 public:
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override { FeatureBase::LoadOnPowerHit(powerhitData); }
  void RunOnPowerHit(const INetworkData& powerhitData) override;
};

}  // namespace Games::GabbloWirth
