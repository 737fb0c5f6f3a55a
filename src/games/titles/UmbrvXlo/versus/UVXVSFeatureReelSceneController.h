#pragma once

#include "UVXVSFeatureReelController.h"
#include "UVXvsTrackerPanel.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/flow/scenes/SceneControllerBase.h"

namespace Games::UmbrvXlo {

// The versus feature: zozidu against duvod. The player backs one of them, and both sections spin:
//
//   a pick                 the pick's presentation, then one request for the whole feature
//   both sections stopped  the respin flow, as often as the server has said; wilds gather on the reels
//   nothing more to spin   the results, and back to where the player has come from
//
// After each spin the server is told how far the player has come.
class UVXVSFeatureReelSceneController : public SceneControllerBase, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;
  void PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  // Who is backed: 0 is the zozidu, 1 the duvod, -1 nobody yet.
  int GetPickedReelSection() const { return pickedIndex; }
  int CurrentSpinIndex() const { return currentSpinIndex; }
  int CurrentRespinIndex() const { return currentRespinIndex; }

  Event<int> CurrentSpinIndexUpdated;    // the spin that comes now
  Event<int> CurrentRespinIndexUpdated;  // the last one that is over; -1 while the first one runs

  DelayObject pickPresentationDelay, respinFlow, presentResultsFlow;
  PowerHitFlows powerHit;
  Ref<ISlamInputDetector> reelSlamDetector;
  std::vector<Ref<ReelController>> listOfReelControllers;
  Ref<PickButtonContainer> pickButtonContainer;
  Ref<UVXVSFeatureDataForwarder> featureDataForwarder;
  Ref<UVXVSFeatureReelController> zoziduReelController, duvodReelController;
  Ref<UVXvsTrackerPanel> trackerPanel;
  Ref<UVXCoinPotController> coinPotController;  // else the one that another scene has made known

 protected:
  void OnStarted() override;
  void ProcessError(const INetworkData& error) override;

 private:
  enum class Request { None, Pick, Spin };
  enum class PowerhitResumeState { PickSelection, InitialSpin, Respin, Summary };
  static constexpr const char* RESPINS_COMPLETE_POWERHIT = "RespinsCompleted";

  void AwaitPick();
  void VSPickSelected(IPickButton& button);
  void SendPick();
  void OnPickPresentationFinished(IDelayElement&) { StartRoutine(SpinAfterAnswer()); }
  Routine SpinAfterAnswer();
  void SendSpin();
  Routine AskAgain();
  void OnVSFeatureDataReceived(const IVSFeatureParameters& data);
  void OnReelSlamInput();
  void ReleaseSlamDetector();
  void ReelController_AllReelsStopped();
  void OnRespinFlowComplete(IDelayElement&) { CompleteSpin(); }
  void CompleteSpin();
  void OnPresentResultsFlowComplete(IDelayElement&);
  void OnPowerHitControlFlowCompleted(IDelayElement&);

  void SetSpinIndices(int respinIndex);
  void Respin() { respinFlow->PerformDelayAction({this, &UVXVSFeatureReelSceneController::OnRespinFlowComplete}); }
  void PresentResults() {
    presentResultsFlow->PerformDelayAction({this, &UVXVSFeatureReelSceneController::OnPresentResultsFlowComplete});
  }

  std::optional<IVSFeatureParameters> vsFeatureData;
  Request awaited = Request::None;  // that the server has yet to answer
  int pickedIndex = -1;
  int currentRespinIndex = 0;
  int currentSpinIndex = 0;
  size_t numberOfReelContainersStopped = 0;
  bool isSpinning = false;
  PowerhitResumeState powerhitResumeState = PowerhitResumeState::PickSelection;
};

// Marks the object of the feature.
class UVXVSFeatureController : public Component {};

}  // namespace Games::UmbrvXlo
