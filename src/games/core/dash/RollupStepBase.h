#pragma once

#include "InputUtility.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// A step during which the win meter counts. It may hold the spin button meanwhile, so that a press hurries things up
// instead of starting a spin.
class RollupStepBase : public Component, public virtual IDelayElement {
 public:
  void InterruptReset(bool callDelayFinished) override;

 protected:
  void OnDestroyed() override { ReleaseDashButtonControl(); }

  virtual void TakeDashButtonControl();
  virtual void ReleaseDashButtonControl();
  virtual void OnSpinButtonPressed() = 0;

  // Has the meter count. The handler hears of the end, which may come before this returns.
  void StartRollup();
  virtual void OnRollupComplete(bool interrupted) = 0;
  void ForgetRollup();
  // Brings the count to its end, and has OnRollupComplete go on from there.
  void SlamRollup();

  DelayCallback delayComplete;
  bool rollingUp = false;
  Ref<InputUtility::ControlReference> controlReference;
  bool hasControl = false;

 private:
  void SpinButtonHandler() { OnSpinButtonPressed(); }
  void RollupCompleteHandler(bool interrupted);
};

}  // namespace Games::Shared
