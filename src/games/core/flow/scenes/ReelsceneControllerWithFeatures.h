#pragma once

#include "ReelSceneController.h"
#include "games/core/flow/features/FeatureController.h"

namespace Games::Shared {

// A scene with reels that has features of its own: picks on the reels, respins, a wheel over them. While one of them
// runs, the spin button plays it instead of the reels.
class ReelsceneControllerWithFeatures : public ReelSceneController {
 public:
  struct FeatureCompleteFlow {
    std::string featureName;
    DelayObject featureCompleteFlow;
    void Describe(Fields& fields) { fields(NAMED(featureName, featureCompleteFlow)); }
  };

  void Describe(Fields& fields) override;

  bool AwaitsPlay() const override { return !CurrentFeature() && ReelSceneController::AwaitsPlay(); }
  bool PerformPlay() override;
  bool Slam() override;
  bool AllowGameExit() const override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;

  Ref<FeatureController> featureController;
  std::vector<FeatureCompleteFlow> featureCompleteFlows;  // after the last of the features
  DelayObject doNotUse;                                   // after those that are not listed
  bool startWinCycleAfterFeature = true;

 protected:
  void OnStarted() override;

  bool DisablePopups() const override { return ReelSceneController::DisablePopups() || CurrentFeature(); }
  bool DisableDash() const override { return ReelSceneController::DisableDash() || CurrentFeature(); }
  void PostSpinDelayFinished(IDelayElement& step) override;
  virtual void FeaturesComplete(const std::string& lastFeature);
  virtual void FeaturesCompleteFlowFinished(IDelayElement&);

 private:
  void GoOnAfterOpening();
  void StartNextFeature();
  Ref<IFeature> CurrentFeature() const { return featureController ? featureController->CurrentFeature() : nullptr; }
  Ref<IFeature> NextFeature() const { return featureController ? featureController->NextFeature() : nullptr; }
};

}  // namespace Games::Shared
