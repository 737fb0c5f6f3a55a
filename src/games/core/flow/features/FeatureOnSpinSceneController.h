#pragma once

#include "FeatureBase.h"
#include "FeatureController.h"
#include "games/core/flow/scenes/ReelSceneController.h"

namespace Games::Shared {

// A scene with reels whose spins may open a feature on the spot.
class FeatureOnSpinSceneController : public ReelSceneController {
 public:
  void Describe(Fields& fields) override;

  bool AwaitsPlay() const override;
  bool PerformPlay() override;

  void OnPowerHitGameLoaded(const std::string& resumedFeature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& resumedFeature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<IConditional> featureInitiatedCondition;  // the spin opens the feature
  Ref<IConditional> inFeatureCondition;         // it plays; the reels have to wait
  Ref<FeatureBase> feature;
  std::string associatedFeatureName;
  bool waitForPostFeaturePopup = true;  // the wins are shown after the popups that waited for the feature

 protected:
  void OnCreated() override;
  void PostSpinDelayFinished(IDelayElement& step) override;
  virtual void OnFeatureComplete(const std::string& completedFeature);

 private:
  void OnPostFeaturePopupComplete();
};

// Starts a step when a scene has played all its features.
class FeatureCompleteDelay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(featureController, featureCompleteDelay)); }

  Ref<FeatureController> featureController;
  DelayObject featureCompleteDelay;

 protected:
  void OnStarted() override;

 private:
  void AllFeaturesComplete(const std::string& lastFeature) { featureCompleteDelay->PerformDelayAction({}); }
};

}  // namespace Games::Shared
