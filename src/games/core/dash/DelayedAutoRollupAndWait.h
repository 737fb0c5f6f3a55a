#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/steps/DelayObject.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

// The end of a spin: the win meter counts. The player may spin on meanwhile; auto-play and the way into a feature wait
// for it, and a press on the spin button then brings the count to its end.
class DelayedAutoRollupAndWait : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  std::string featureName = "Base";  // the location to which this step belongs
  Ref<FeatureNameDataForwarder> featureNameForwarder;
  DelayObject disableNonSpinButtonsDelay;
  bool muteRollupAudio = false;
  Ref<ConditionalBase> waitBeforeAutoPlayCondition;

 protected:
  void OnDisabled() override { ReleaseDashButtonControl(); }

  virtual void TakeDashButtonControl();
  virtual void ReleaseDashButtonControl();

 private:
  bool TransitioningAfterRollup() const;
  void RollupCompleteHandler(bool interrupted);
  Routine WaitAutoPlayTime(bool interrupted);
  void Finish(bool enableDash);
  void SpinButtonPressedHandler(Integration::CabinetInterface::IDashButton& button);

  DelayCallback delayComplete;
  bool rollingUp = false;
  bool hasControl = false;
};

}  // namespace Games::Shared
