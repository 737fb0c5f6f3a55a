/*
 * Declares the scene of the wheel bonus with its two counters and its flows. The public references
 * are filled through Describe, and the private handlers are chained by events and callbacks. The
 * counters hold what the player sees, while currentSpin and spinData hold what the scene goes by,
 * so they have to be moved on together.
 */
#pragma once

#include "MarrelOzzoWheelData.h"
#include "games/bonuses/wheels/profiles/WheelSpinButton_Gen2.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/IParameterizedDelayElement.h"

namespace Games::MarrOzzo_5R_720W {

// "Spin 2 of 5". Some wedges add more.
struct WheelSpinCounter {
  void Describe(Fields& fields) { fields(NAMED(currentTexts, totalTexts)); }
  void Initialize(int current, int total);
  // Goes through Initialize, so that numbers and labels change together.
  void Increment() { Initialize(currentSpin + 1, totalSpins); }
  // Only the total grows: 2 of 5 becomes 2 of 7 with two more.
  void AddSpins(int count) { Initialize(currentSpin, totalSpins + count); }

  std::vector<Ref<Label>> currentTexts, totalTexts;
  int currentSpin = 0, totalSpins = 0;
};

// How often the wheel has led to the floats.
struct BonusTriggerCounter {
  void Describe(Fields& fields) { fields(NAMED(parentObject, singleInitiationText, multiInitiationText, counters)); }
  void Set(int count);
  void Increment() { Set(bonusCount + 1); }
  void Clear() { Set(0); }

  Ref<SceneObject> parentObject, singleInitiationText, multiInitiationText;
  std::vector<Ref<Label>> counters;
  int bonusCount = 0;
};

// The first flow starts with a press of the spin button, the second after the award of any spin
// but the last.
struct WheelAnimationContainer {
  // The bound names begin with small letters, unlike the members.
  void Describe(Fields& fields) { fields("wheelSpinStart, wheelSpinToIdle", WheelSpinStart, WheelSpinToIdle); }

  DelayObject WheelSpinStart, WheelSpinToIdle;
};

// A wheel that is spun several times. The first spin asks the server, which says how all of them end.
class MarrelOzzoWheelScene final : public SceneControllerBase, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void HideScene() override;
  void EnterSceneMidTransition() override;
  void PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<Wheel_Gen2> wheel;
  Ref<WheelSpinButton_Gen2> wheelSpinButton;
  // May be missing. The scene then plays without quick stops.
  Ref<ISlamInputDetector> dashSpinButton;
  Ref<MarrelOzzoWheelDataForwarder> wheelForwarder;
  Ref<PowerhitRNG> rng;  // on which third of a wedge it stops
  Ref<RollupMeterBase> rollupMeter;
  ConditionObject bobberBonusTriggeredCondition;  // with the spin that has led here
  WheelAnimationContainer wheelAnimations;
  // Gets the stop of the wedge as its parameter. It is optional, too.
  Ref<IParameterizedDelayElement<int>> winningWedgeDelay;
  WheelSpinCounter spinCounter;
  BonusTriggerCounter bonusCounter;
  // The two idle flows exclude each other; the summary comes after the last award.
  DelayObject summaryFlow, idleFlow, stopIdleFlow;
  // Each pair has one flow for when the saved game is loaded and one for when it receives control.
  // The last-spin pair is taken if no spin is left.
  DelayObject powerhitLoadedFlow, powerhitControlFlow, powerhitLastSpinLoadedFlow, powerhitLastSpinControlFlow;
  // Jackpot amounts for the summary, sorted by the stop of the wedge.
  std::vector<Ref<Label>> monsterSummaryValues, minorSummaryValues;

 protected:
  void OnStarted() override;
  void ProcessError(const INetworkData& error) override;
  void OnTransitionInFlowComplete(IDelayElement& step) override;

 private:
  void EnterIdle();
  void ExitIdle();
  void ListenToDash(bool listen);
  void OnSpinButtonPressed(const SpinButtonPressedEventArgs& spin);
  // Tied to the start of the wheel and not to the press, so a refused spin has to take this step
  // back itself.
  void SpinStarted(Wheel_Gen2&) { spinCounter.Increment(); }
  void DataArrived(const MarrelOzzoWheelData& data);
  void DashPressed();
  void SpinComplete(Wheel_Gen2&);
  Routine PresentAward();
  void AwardPresented(IDelayElement&);
  void WheelIsIdle(IDelayElement&);
  void SummaryShown(IDelayElement&);
  void End() { InvokeAllPlayElementsFinished(); }

  // The wheel has three of its own wedges for each stop.
  int GetWedgeIndexFromStop(int wheelSpin, int stopIndex, int& rngAddition) const;
  void SetSpinStop(const MarrelOzzoWedgeData& wedge);
  // Null before the results are there and while currentSpin is -1. The pointer is good only as
  // long as spinData isn't replaced.
  const MarrelOzzoWedgeData* CurrentWedge() const { return spinData ? spinData->GetSpinData(currentSpin) : nullptr; }
  // False without results. With 5 spins it is true from index 4 on.
  bool IsLastSpin() const { return spinData && currentSpin >= spinData->TotalSpinCount - 1; }
  bool BobbersCameBefore() const;
  std::vector<INetworkData> PowerhitData() const;

  // Raised by the press, so during a spin and its award it is the index of that spin, and the
  // number completed afterwards is one more.
  int currentSpin = -1;  // before the first
  // Set only from replies with rounds, unlike the forwarder's own data, which may be a mere
  // announcement. Empty therefore means that the server must still be asked.
  std::optional<MarrelOzzoWheelData> spinData;
};

}  // namespace Games::MarrOzzo_5R_720W
