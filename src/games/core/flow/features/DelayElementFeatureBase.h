/*
 * Declares a feature whose course is set by the flows and the flag in its fields rather than by
 * code. Derived classes can step in where the intro or the main flow ends.
 */
#pragma once

#include "IFeature.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::Shared {

// A feature that consists of flows put together in its scene.
class DelayElementFeatureBase : public Component, public virtual IFeature {
 public:
  void Describe(Fields& fields) override;

  std::string FeatureName() const override { return featureName; }
  void TransitionToFeature() override;
  // Passes no callback, so nothing follows here until RunOnPowerHit is called.
  void LoadOnPowerHit(const INetworkData& powerhitData) override { powerHit.ShowAsItStood(); }
  void RunOnPowerHit(const INetworkData& powerhitData) override;

  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>&) override { hasControl = true; }
  void ReleaseControl(GameControlReason) override { hasControl = false; }

  std::string featureName;
  DelayObject featureIntroFlow;
  DelayObject featureFlow;
  PowerHitFlows powerHit;
  bool performFlowAfterIntro = true;  // else the intro is all there is

 protected:
  // An override that wants the main flow must call this one, because PerformFeatureFlow is
  // private.
  virtual void OnFeatureIntroFlowComplete(IDelayElement& step);
  // Both the normal course and the one after a power hit end here, so an override must raise
  // onFeatureComplete itself or call this.
  virtual void OnFeatureFlowComplete(IDelayElement&) { onFeatureComplete(featureName); }

 private:
  void PerformFeatureFlow(IDelayElement& step);

  bool hasControl = false;
};

}  // namespace Games::Shared
