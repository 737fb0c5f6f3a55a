#pragma once

#include "WheelBonusParametersForwarder.h"
#include "WheelRing.h"
#include "WheelSpinButton.h"
#include "games/core/flow/transitions/TransitionController.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// What a player who wants to see the end cuts short next.
enum class WheelBonusSlam { SlamWheel, SlamWedge, SlamSummary, Unavailable };

// All that a wheel bonus shows besides the wheel: how much it has won, the wedge that has won, the summary, and the
// hint that the wheel may be touched. Its stage has the animations WheelZoom, WinScreenFadeIn and MessageFlash.
class WheelBonusPresentationElements : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void UpdateTextAreas();
  // The wedges that have won, or others.
  void DisplayWedgeGrow(const std::vector<Ref<WheelSegment>>& segments) {
    DisplayWedgeGrow(segments, wheelStopIndices);
  }
  virtual void DisplayWedgeGrow(const std::vector<Ref<WheelSegment>>& segments,
                                const std::vector<int>& segmentIndicesToGrow);
  void EnableWedgeCanvas(const std::vector<Ref<WheelSegment>>& segments) {
    EnableWedgeCanvas(segments, wheelStopIndices);
  }
  virtual void EnableWedgeCanvas(const std::vector<Ref<WheelSegment>>& segments,
                                 const std::vector<int>& segmentIndicesToGrow);
  void SnapWedgeGrow(const std::vector<Ref<WheelSegment>>& segments) { SnapWedgeGrow(segments, wheelStopIndices); }
  virtual void SnapWedgeGrow(const std::vector<Ref<WheelSegment>>& segments,
                             const std::vector<int>& segmentIndicesToSnap);

  virtual void PlayWheelZoom() { PlayStage("WheelZoom"); }
  virtual void PlayWinScreenSummary();
  virtual void EnableSummarySlam();
  virtual void ToggleWheelWedgeValue(bool enable);
  virtual void ToggleBetStopValue(bool enable);
  virtual void ToggleTotalWheelWinValue(bool enable);

  // On the way back the base game shows which wedge it was.
  virtual void HandleBaseGameFromBonus() { HandleBaseGameFromBonus(wheelStopIndices); }
  void HandleBaseGameFromBonus(const std::vector<int>& segmentIndices);
  virtual void DeactivateAllWedgeObjects();

  // The hint begins to flash when the player hesitates.
  virtual void StartTouchAndDragTimer();
  virtual void InterruptTouchAndDragTimer();
  virtual void ToggleTouchAndDragAnimation(bool play);
  virtual void ToggleTouchDragText(bool enable);
  bool TouchAndDragCanAnimate = false;

  virtual void ResetPresentationElements();

  void InvokeWedgeSlammed();
  void InvokeSummarySlam();
  WheelBonusSlam GetSlamState() const { return slamState; }
  void SetSlamState(WheelBonusSlam newState) { slamState = newState; }
  Event<> WedgeSlammedEvent;
  Event<> SummarySlammedEvent;

  Ref<SceneObject> touchDragText;
  float touchAndDragDelay = 0;
  Ref<ClipPlayer> gameStageAnimations;
  Ref<SceneObject> winScreenBackground;
  std::vector<Ref<SceneObject>> bonusWedgesForBaseGame;  // one for each wedge
  Ref<Label> wheelAward_Value;
  Ref<Label> lineBet_Value;
  Ref<Label> totalBet_Value;
  Ref<Label> totalWin_Value;
  Ref<WheelBonusParametersForwarder> bonusParametersForwarder;
  Ref<MouseClickDetector> summaryMouseClickDetector;

 protected:
  void OnStarted() override;
  virtual void BonusParametersForwarder_ParametersRecieved(const IWheelBonusParameters& newData);
  virtual void SaveWheelStopIndices() { wheelStopIndices = {wheelData->WheelStopIndex}; }

  std::optional<IWheelBonusParameters> wheelData;
  std::vector<int> wheelStopIndices;

 private:
  void PlayStage(const char* clip) const;
  Routine TouchAndDragDelayTimer();

  bool wedgeDisplayActive = false;
  bool summaryActive = false;
  WheelBonusSlam slamState = WheelBonusSlam::SlamWheel;
};

// The first wedge pays a jackpot, with a summary and a bell of its own.
class WheelBonusPresentationElementsWithProgressives : public WheelBonusPresentationElements {
 public:
  void Describe(Fields& fields) override;

  void UpdateTextAreas() override;
  void PlayWinScreenSummary() override;
  void HandleBaseGameFromBonus() override;

  Ref<Label> progressiveWin_Text;
  std::vector<Ref<SceneObject>> progressiveBackgroundObjects;
  std::vector<Ref<SceneObject>> standardSummaryObjects;
  GameLayerAudioPlayer progressiveBell;

 protected:
  void OnEnabled() override { progressiveBell.Load(); }
  void OnDisabled() override { progressiveBell.Unload(); }
  virtual void ToggleProgressiveBackground();

 private:
  bool IsJackpot() const { return wheelData && wheelData->WheelStopIndex == 0; }
};

// Shows the wedge from the moment when the base game comes back to the end of the way.
class WheelBonusTransitionController : public TransitionController {
 public:
  void Describe(Fields& fields) override;

  std::string wheelBonusScene = "WheelBonus";
  std::string bonusReturnScene = "Base";
  Ref<WheelBonusPresentationElements> wheelPresentationElements;

 protected:
  void FinishTranisitionProcess() override;
  void PerformSceneSwitch() override;

 private:
  bool showsWedge = false;
};

// The same as a step of a flow.
class Delayed_WB_BG_Transition : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wheelBonusPresentationElements)); }
  void Cleanup() override;

  Ref<WheelBonusPresentationElements> wheelBonusPresentationElements;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
