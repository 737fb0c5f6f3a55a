#pragma once

#include "ForwardedNumber.h"
#include "games/bonuses/picks/cycles/PickBonusHosts.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"

namespace Games::FernoWhisk_5R {

using namespace Shared;

// The auctioneer's desk. Several things are picked here, one after another: a pick may lead on to the next one, or out
// of the scene. Which one it is the server says by the name of the place.
class FWKPickBonusSceneController : public PickBonusSceneController {
 public:
  struct PickPresentationGrouping {
    void Describe(Fields& fields) { fields(NAMED(pickBonusPresentation, pickFeatureName)); }
    Ref<SequentialPickBonusPresentation> pickBonusPresentation;
    std::string pickFeatureName;
  };

  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;
  void OnPowerHitGameLoaded(const std::string& powerhitFeature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& powerhitFeature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  std::vector<PickPresentationGrouping> pickPresentations;
  Ref<GenericDataForwarder> totalWinForwarder;

 protected:
  void OnStarted() override;
  void OnTransitionInFlowComplete(IDelayElement& step) override;
  void ProcessError(const INetworkData& error) override;
  void OnPowerHitLoadFlowComplete(IDelayElement& step) override;
  void OnPowerHitControlFlowComplete(IDelayElement& step) override;

 private:
  void SetCurrentPickPresentation(bool useCurrentScene);
  // False when nothing is picked at that place.
  bool PlayPickPresentation(bool useCurrentScene);
  void AwaitPick();
  void PickPresentationComplete();
  void SinglePickPresentationComplete();

  std::optional<PickPresentationGrouping> currentPickPresentation;
  ForwardedNumber<double> totalWin{0};
};

// Whoever left while he picked his gems finds himself in front of the wheel again.
class FWKFeatureNameDataForwarder : public FeatureNameDataForwarder {
 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

}  // namespace Games::FernoWhisk_5R
