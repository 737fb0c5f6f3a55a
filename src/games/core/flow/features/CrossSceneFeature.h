#pragma once

#include "IFeature.h"
#include "games/core/flow/statics/StaticObjectConditions.h"

namespace Games::Shared {

// Stands in a scene for a feature that another scene of the game, or an extension, brings. While that one isn't there,
// nothing happens.
class CrossSceneFeature : public Component, public virtual IFeature, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(featureName, staticObjectName)); }

  std::string FeatureName() const override { return featureName; }
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;
  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;

  // The name under which the feature's object is known: "Wheel", also of a feature "Bonus.Wheel".
  std::vector<std::string> GetUsedObjectNames() const override;

  std::string featureName;
  std::string staticObjectName;  // empty: that of the feature

 protected:
  virtual void OnFeatureComplete(const std::string& completedFeature);

 private:
  Ref<IFeature> Feature();

  Ref<IFeature> crossSceneFeature;
  bool hasControl = false;
};

}  // namespace Games::Shared
