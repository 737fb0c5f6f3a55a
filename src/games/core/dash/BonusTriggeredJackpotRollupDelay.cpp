#include "BonusTriggeredJackpotRollupDelay.h"

#include "integration/casino/ICasinoManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using namespace Integration::CabinetInterface;

static const Registered<BonusTriggeredJackpotRollupDelay> registeredBonusTriggeredJackpotRollupDelay;

void BonusTriggeredJackpotRollupDelay::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, jackpotWinsListModifier, coinStreamWaitTime));
}

void BonusTriggeredJackpotRollupDelay::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &BonusTriggeredJackpotRollupDelay::OnWinsReceived);
}

void BonusTriggeredJackpotRollupDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  SetJackpotResult();
  ICabinetManager::Instance()->DisableDash();
  const auto casino = ICasinoManager::Instance();
  casino->AllowPopups(false, false);
  hasPopup = casino->PopupQueued() || casino->PopupActive();
  casino->EnableCoinMeterRollup(!hasPopup);
  TakeDashButtonControl();
  StartRollup();
}

void BonusTriggeredJackpotRollupDelay::SetJackpotResult() {
  if (!jackpotWinsListModifier) return Platform::Log::Warning("Jackpot Wins List Modifier Missing!");
  winsData = jackpotWinsListModifier->AdjustWinsList(winsData);
  double sum = 0;
  for (const auto& win : winsData) sum += static_cast<double>(win->AwardValue);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetSpinResult({sum, sum, cabinet->GetCurrentDashConfiguration().FreePlay});
}

void BonusTriggeredJackpotRollupDelay::OnRollupComplete(bool) {
  if (!hasPopup) return InterruptReset(true);
  const auto casino = ICasinoManager::Instance();
  casino->EnableCoinMeterRollup(true);
  ICabinetManager::Instance()->EnablingControlEvent.AddUnique(this,
                                                              &BonusTriggeredJackpotRollupDelay::PopupClosedHandler);
  casino->AllowPopups(true, true);  // they wait for the end of the spin
}

// The cabinet gives its dash back when the last popup has closed.
void BonusTriggeredJackpotRollupDelay::PopupClosedHandler(DashButtonType) { StartRoutine(WaitForCoins()); }

Routine BonusTriggeredJackpotRollupDelay::WaitForCoins() {
  if (coinStreamWaitTime > 0) co_await Seconds(coinStreamWaitTime);
  InterruptReset(true);
}

void BonusTriggeredJackpotRollupDelay::OnSpinButtonPressed() {
  if (rollingUp) SlamRollup();
}

void BonusTriggeredJackpotRollupDelay::InterruptReset(bool callDelayFinished) {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->EnablingControlEvent.Remove(this, &BonusTriggeredJackpotRollupDelay::PopupClosedHandler);
  cabinet->FadeOutWinMeter();
  RollupStepBase::InterruptReset(callDelayFinished);
}

}  // namespace Games::Shared
