#pragma once

#include "games/core/data/IDataReceived.h"
#include "games/core/data/generic/ForwarderData.h"
#include "games/core/flow/features/FeatureController.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Lets a scene that has just been given control pass straight on, to a bonus game or to one of its own features.
class IntermediarySceneHelper : public Component, public virtual IDataListener<ForwarderData> {
 public:
  struct BetweenFeatureFlow {
    std::string toFeature;  // empty: any
    DelayObject betweenFeatureDelay;
    void Describe(Fields& fields) { fields(NAMED(toFeature, betweenFeatureDelay)); }
  };

  void Describe(Fields& fields) override;

  void UpdateData(const ForwarderData& data) override;

  // Whether the scene is only passed through.
  virtual bool IntermediaryLocation() const;
  bool AllowPopups() const { return allowPopupsInTransition; }
  // False when the player stays.
  bool TransitionToNextLocation();

  std::string sceneAssociatedGameName;
  std::vector<std::string> bonusGameNames;
  std::vector<std::string> featureGameNames;
  Ref<FeatureController> featureController;
  std::vector<BetweenFeatureFlow> betweenFeatureFlows;  // the last one that fits is played
  bool allowPopupsInTransition = false;

 protected:
  virtual void TransitionToNextFeature();

  std::string nextLocationName;

 private:
  void BetweenFlowFinished(IDelayElement&) { TransitionToNextFeature(); }
};

}  // namespace Games::Shared
