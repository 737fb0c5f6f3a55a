#pragma once

#include "RollupStepBase.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// The end of a spin: the win meter counts. The player may spin on meanwhile; auto-play and the way into a feature wait
// for it.
class DelayedAutoRollupAndWait : public RollupStepBase {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;

  std::string featureName = "Base";  // the location to which this step belongs
  Ref<FeatureNameDataForwarder> featureNameForwarder;
  DelayObject disableNonSpinButtonsDelay;
  bool muteRollupAudio = false;
  Ref<ConditionalBase> waitBeforeAutoPlayCondition;  // while it passes, auto-play waits

 protected:
  void OnSpinButtonPressed() override;
  void OnRollupComplete(bool interrupted) override;
  virtual Routine WaitAutoPlayTime(bool waitForAutoSpinDelay, bool waitForAutoPlay);
  void EnableDash(bool enable);

 private:
  bool TransitioningAfterRollup() const;
  void Finish(bool enableDash);
};

}  // namespace Games::Shared
