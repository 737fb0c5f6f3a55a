#include "BetweenBonusRollupDelay.h"

#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<BetweenBonusRollupDelay> registeredBetweenBonusRollupDelay;

void BetweenBonusRollupDelay::Describe(Fields& fields) {
  fields(NAMED(featureNameDataForwarder, applicableFromFeatures, applicableToFeatures, coinStreamWaitTime,
               noPopupPostWait, lightsButton));
}

bool BetweenBonusRollupDelay::Applies() const {
  if (!featureNameDataForwarder) return true;
  const auto contains = [](const std::vector<std::string>& features, const std::string& location) {
    return std::count(features.begin(), features.end(), location) > 0;
  };
  return contains(applicableFromFeatures, featureNameDataForwarder->CurrentLocation()) &&
         contains(applicableToFeatures, featureNameDataForwarder->NextLocation());
}

void BetweenBonusRollupDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  if (!Applies()) return InterruptReset(true);
  const auto casino = ICasinoManager::Instance();
  ICabinetManager::Instance()->DisableDash();
  hasPopup = casino->PopupQueued() || casino->PopupActive();
  casino->EnableCoinMeterRollup(!hasPopup);
  if (lightsButton) TakeDashButtonControl();
  if (!hasPopup) return StartRollup();
  ICabinetManager::Instance()->EnablingControlEvent.AddUnique(this, &BetweenBonusRollupDelay::PopupClosedHandler);
  casino->AllowPopups(true, true);  // they wait for the end of the spin
}

// The cabinet gives its dash back when the last popup has closed.
void BetweenBonusRollupDelay::PopupClosedHandler(InputUtility::DashButtonType) {
  ICabinetManager::Instance()->EnablingControlEvent.Remove(this, &BetweenBonusRollupDelay::PopupClosedHandler);
  ICasinoManager::Instance()->EnableCoinMeterRollup(true);
  StartRoutine(CountWithoutDash());
}

// With the dash on, auto-play would spin instead of going on to the next feature.
Routine BetweenBonusRollupDelay::CountWithoutDash() {
  co_await EndOfFrame();
  ICabinetManager::Instance()->DisableDash();
  StartRollup();
}

void BetweenBonusRollupDelay::OnRollupComplete(bool) {
  StartRoutine(KeepDashDisabled());
  const auto casino = ICasinoManager::Instance();
  if (coinStreamWaitTime > 0 && casino->CoinStreamActive()) {
    if (hasControl) controlReference->DisableButton();
    casino->CoinStreamEndPointReachedEvent.AddUnique(this, &BetweenBonusRollupDelay::CoinStreamEndPointReachedHandler);
  } else {
    StartRoutine(Linger());
  }
}

// Others switch the dash on at the end of a count.
Routine BetweenBonusRollupDelay::KeepDashDisabled() {
  co_await EndOfFrame();
  ICabinetManager::Instance()->DisableDash();
}

void BetweenBonusRollupDelay::CoinStreamEndPointReachedHandler() {
  ICasinoManager::Instance()->CoinStreamEndPointReachedEvent.Remove(
      this, &BetweenBonusRollupDelay::CoinStreamEndPointReachedHandler);
  if (hasControl) controlReference->EnableButton();
  StartRoutine(Linger());
}

Routine BetweenBonusRollupDelay::Linger() {
  waitingForPostWait = !hasPopup;
  co_await EndOfFrame();
  if (!hasPopup && noPopupPostWait > 0) co_await Seconds(noPopupPostWait);
  InterruptReset(true);
}

void BetweenBonusRollupDelay::OnSpinButtonPressed() {
  if (rollingUp) {
    SlamRollup();
  } else if (waitingForPostWait) {
    InterruptReset(true);
  }
}

// The button is given back switched off: what follows says when the player may spin again.
void BetweenBonusRollupDelay::InterruptReset(bool callDelayFinished) {
  waitingForPostWait = false;
  if (hasControl) controlReference->DisableButton();
  ICabinetManager::Instance()->EnablingControlEvent.Remove(this, &BetweenBonusRollupDelay::PopupClosedHandler);
  ICasinoManager::Instance()->CoinStreamEndPointReachedEvent.Remove(
      this, &BetweenBonusRollupDelay::CoinStreamEndPointReachedHandler);
  RollupStepBase::InterruptReset(callDelayFinished);
}

}  // namespace Games::Shared
