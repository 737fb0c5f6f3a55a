#pragma once

#include "ZNKWheelSummaryBase.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

// What is shown when the wheel has stopped.
namespace Games::ZnKra_5R {

// The wedge under the pointer celebrates, and goes on shining. The lists have an entry for each wedge.
class ZNKWheelWedgeHighlightDelay : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  Ref<WheelBonusParametersForwarder> wheelBonusData;
  std::vector<Ref<Clip>> winClips;
  std::vector<Ref<ClipPlayer>> wedgeAnimationComponents;
  std::vector<Ref<AudioHolder>> wedgeSounds;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void WheelParametersReceived(const IWheelBonusParameters& parameters) { wedge = parameters.WheelStopIndex; }

  size_t wedge = 0;
};

// Shows the summary that fits what has been won: the first one whose condition passes.
class ZNKWheelSummaryScreenController : public Step, public virtual ICleanup {
 public:
  struct SummaryScreen {
    ConditionObject condition;
    Ref<ZNKWheelSummaryBase> summaryScreen;
    void Describe(Fields& fields) { fields(NAMED(condition, summaryScreen)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(summaryScreens)); }
  void Cleanup() override;

  std::vector<SummaryScreen> summaryScreens;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void SummaryScreen_SummaryComplete();

  Ref<ZNKWheelSummaryBase> activeSummaryScreen;
  bool summaryPlaying = false;
};

}  // namespace Games::ZnKra_5R
