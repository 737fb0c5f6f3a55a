#pragma once

#include "RollupStepBase.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"

namespace Games::Shared {

// Counts what one feature has won before the next one opens. Popups of the casino come first, and the coins that fly
// to the balance arrive; then the win stays for a moment.
class BetweenBonusRollupDelay : public RollupStepBase {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  // Without a forwarder it always counts, else only on these ways.
  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  std::vector<std::string> applicableFromFeatures;
  std::vector<std::string> applicableToFeatures;
  float coinStreamWaitTime = 2;  // above 0 it waits for the coins, however long they fly
  float noPopupPostWait = 1;     // seconds for which the win stays when there was no popup
  bool lightsButton = true;      // the player may cut it short with that for a spin

 protected:
  void OnSpinButtonPressed() override;
  void OnRollupComplete(bool interrupted) override;

 private:
  bool Applies() const;
  void PopupClosedHandler(InputUtility::DashButtonType);
  void CoinStreamEndPointReachedHandler();
  Routine CountWithoutDash();
  Routine KeepDashDisabled();
  Routine Linger();

  bool hasPopup = false;
  bool waitingForPostWait = false;
};

}  // namespace Games::Shared
