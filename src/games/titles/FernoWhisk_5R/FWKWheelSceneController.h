#pragma once

#include "FWKBonusPickDataHolder.h"
#include "FWKWheel.h"
#include "ForwardedNumber.h"
#include "games/bonuses/picks/cycles/PickBonusPresentationBase.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"
#include "games/core/meters/RollupMeterBase.h"

namespace Games::FernoWhisk_5R {

// The auction. The player picks his gems; then the arm points at one after another, and each time the wheel names what
// is paid for it. A wedge with a box lets him open one. In the end he sees what the other gems would have brought.
//
// All of that comes with one reply. WIN and balance know no more than the player has seen.
class FWKWheelSceneController : public SceneControllerBase, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void AllDataForwarded(const std::string& command) override;
  void ExitSceneMidTransition() override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<FWKWheel> wheel;
  DelayObject preSpinDelay, postSpinDelay;
  DelayObject powerHitOnLoadDelay, powerHitOnControlDelay;
  DelayObject wheelBonusSummaryDelay;
  Ref<TexturedDashButtonController> dashButtonController;
  Ref<FWKWheelBonusParametersForwarder> roundsWheelParametersForwarder;
  Ref<GenericDataForwarder> bonusInitiationsForwarder;
  std::string featureName;
  float timeBetweenDimReveal = 0.5f;
  Ref<FWKBonusPickDataHolder> subBonusPickHolder, gemPickDataHolder;
  Ref<SequentialPickBonusPresentation> subBonusPickPresentation;
  Ref<IPickBonusPresentation> gemPickPresentation;
  Ref<FWKWheelPointerController> wheelPointerController;
  Ref<SetableCondition> subBonusWonConditional;
  // By the places of the gems around the wheel
  std::vector<Ref<RollupMeterBase>> wheelWedgeMeters;
  std::vector<Ref<Label>> wheelWedgeDimMeters;  // what was missed
  std::vector<Ref<SceneObject>> subBonusCoins, subBonusDimCoins;
  Ref<DelayedOneShotAudio> dimCreditAudioDelay;

 protected:
  void OnStarted() override;
  void OnTransitionInFlowComplete(IDelayElement& step) override;
  bool DisableCoinMeterRollup() const override { return false; }
  void ProcessError(const INetworkData& error) override;

 private:
  using Handler = void (FWKWheelSceneController::*)();

  const FWKWheelBonusParameters& WheelData() const;
  int Round() const { return roundsWheelParametersForwarder->CurrentRound(); }
  std::int64_t WinOf(int round) const { return WheelData().WinOf(round, bonusInitiations); }
  std::int64_t WinsFrom(int round) const { return WheelData().WinsFrom(round, bonusInitiations); }
  Ref<RollupMeterBase> MeterOfGem() const;
  void ResetMeters();
  // Of the dash. It does one thing at a time.
  void GiveButton(Handler pressed);
  void TakeButton();
  // As soon as the game has control.
  void Continue(Handler next);

  void OnGemPicksComplete();
  void RequestBonus();

  void StartPrespin();
  void SpinWheel();
  int SegmentOffset() const;
  void OnWheelSpinComplete();
  void StartPostSpinDelay();
  void OnPostSpinDelayComplete();
  void StartRollups();
  void OnRollupSlammed();
  void OnRollupComplete(bool interrupted);

  void SetupDimMeters();
  Routine Reveal();
  bool RevealNext();
  void OnMeterRevealSlammed();
  void StartSummary();
  void OnBonusSummaryCompleted(IDelayElement&);

  void ResumeWheel(int round, bool subBonusComplete, const INetworkData& subBonusPicks);
  void SnapRollups(bool includeCurrentSpin);
  void OnPowerHitLoadFlowComplete(IDelayElement&);
  void OnPowerHitControlFlowComplete(IDelayElement&);
  void OnSubBonusPowerHitPicksComplete();

  ForwardedNumber<int> bonusInitiations{1};
  Handler buttonPressed = nullptr;  // what the button does
  bool awaitsReply = false;
  bool rollingUp = false;
  bool summaryStarted = false;
  int nextDimPlace = 0, nextDimGem = 0;
};

}  // namespace Games::FernoWhisk_5R
