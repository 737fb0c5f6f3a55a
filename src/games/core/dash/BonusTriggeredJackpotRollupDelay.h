#pragma once

#include "RollupStepBase.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"

namespace Games::Shared {

// Counts a jackpot that was won by the very spin that opens a feature. The casino's popups for it come afterwards.
class BonusTriggeredJackpotRollupDelay : public RollupStepBase {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> jackpotWinsListModifier;  // picks the jackpots out of the wins
  float coinStreamWaitTime = 2;                    // seconds after the popup has closed

 protected:
  void OnStarted() override;
  void OnSpinButtonPressed() override;
  void OnRollupComplete(bool interrupted) override;

 private:
  void OnWinsReceived(const WinList& wins) { winsData = wins; }
  void SetJackpotResult();
  void PopupClosedHandler(InputUtility::DashButtonType);
  Routine WaitForCoins();

  WinList winsData;
  bool hasPopup = false;
};

}  // namespace Games::Shared
