#pragma once

#include "IFeature.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::Shared {

// A feature with a way in and a way out. Games add what happens between, and call TransitionOut when it is over.
class FeatureBase : public Component, public virtual IFeature {
 public:
  void Describe(Fields& fields) override;

  std::string FeatureName() const override { return featureName; }
  bool HasControl() const override { return hasControl; }
  void TransitionToFeature() override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;

  std::string featureName;
  DelayObject introFlow;
  PowerHitFlows powerHit;
  DelayObject outroFlow;

 protected:
  // When that has been shown.
  virtual void OnPowerHitLoadedFlowComplete(IDelayElement&) {}
  virtual void OnPowerHitControlFlowComplete(IDelayElement&) {}
  virtual void OnTransitionInComplete(IDelayElement&) {}
  virtual void OnTransitionOutComplete(IDelayElement&) { InvokeFeatureComplete(); }
  virtual void TransitionOut();
  void InvokeFeatureComplete() { onFeatureComplete(std::string(featureName)); }

  bool hasControl = false;
};

}  // namespace Games::Shared
