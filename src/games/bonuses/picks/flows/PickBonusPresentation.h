#pragma once

#include <map>

#include "PickBonusDataForwarder.h"
#include "PickFlow.h"
#include "games/bonuses/picks/cycles/PickBonusPresentationBase.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/data/IDataForwardedListener.h"

namespace Games::Shared {

// A pick bonus that asks the server about each pick while the touch is being shown. What the player sees of one pick
// may go on while he makes the next.
class PickBonusPresentation : public Component,
                              public virtual IPickBonusPresentation,
                              public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  Ref<IPickButtonContainer> PickButtonContainer() const override { return pickButtonContainer; }
  void Initialize() override;
  void StartPresentation() override;
  void StopPresentation() override;
  void Cleanup() override;
  void LoadOnPowerHit() override;
  void RunOnPowerHit() override;
  void HandlePowerHitData(const INetworkData&) override {}  // the forwarder knows how the bonus stands

  void AllDataForwarded(const std::string& command) override;

  bool allowFastPick = false;  // the next pick may follow the answer, before that is shown
  bool replayIntroOnPowerhitWithNoPicks = false;
  Ref<IPickBonusDataForwarder> pickDataForwarder;
  Ref<ISlamInputDetector> slamInputDetector;  // may be missing
  Ref<IPickButtonContainer> pickButtonContainer;
  DelayObject idleFlow, stopIdleFlow;
  DelayObject buttonsEnabledFlow, buttonsDisabledFlow;
  DelayObject finalPickSelectedFlow, finalPickDataReceivedFlow;
  DelayObject introFlow, summaryFlow;
  DelayObject powerhitLoadedFlow, powerHitControlFlow;
  std::vector<PickFlow> pickFlows;

 protected:
  virtual void OnPickSelected(IPickButton& pickButton);
  virtual void PlayPickSelected(int pickIndex);
  // False when the pick has no flow.
  virtual bool PlayPickReveal(int pickIndex);
  virtual bool AllPicksMade() const { return pickData && pickData->PicksRemaining < 1; }
  virtual void OnPowerHitControlFlowComplete(IDelayElement&);
  virtual void OnSlamInput() { SlamAllPlayingFlow(); }
  void StartPickSelectionProcess();
  PickFlow* FlowOf(int pickIndex);

  std::optional<IPickBonusData> pickData;
  bool awaitsAnswer = false;

 private:
  using State = PickPresentationState;

  void OnPickDataReceived(const IPickBonusData& data);
  void OnAllSelectionFlowComplete(int pickIndex);
  void OnWaitForSelectionFlowComplete(int pickIndex);
  void OnAllRevealComplete(int pickIndex);
  void OnWaitForRevealComplete();
  void OnSummaryFlowComplete(IDelayElement&) { AllPicksComplete(); }
  void OnIntroFlowComplete(IDelayElement&) { StartPickSelectionProcess(); }
  void OnPowerhitLoadedFlowComplete(IDelayElement&);

  void SlamAllPlayingFlow();
  void SlamAllFastPlayFlow();
  void CheckFlowComplete();
  void PlaySummary();
  void EnablePickButtons(bool enable);
  void ResetButtonPickedStatus();

  bool AllPresentationFinished() const;
  bool NoPicksMade() const { return !pickData || pickData->PreviousPickedIndices.empty(); }

  std::map<int, State> presentationStates;  // by pick index
  bool initialized = false;
  std::optional<int> untoldPick;  // until the server has told of it
};

}  // namespace Games::Shared
