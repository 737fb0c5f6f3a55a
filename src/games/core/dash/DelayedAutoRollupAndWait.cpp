#include "DelayedAutoRollupAndWait.h"

#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<DelayedAutoRollupAndWait> registeredDelayedAutoRollupAndWait;

static constexpr float autoPlaySpinDelay = 0.4f;  // seconds

void DelayedAutoRollupAndWait::Describe(Fields& fields) {
  fields(NAMED(featureName, featureNameForwarder, disableNonSpinButtonsDelay, muteRollupAudio,
               waitBeforeAutoPlayCondition));
}

static bool AutoPlayEnabled() { return ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled; }

bool DelayedAutoRollupAndWait::TransitioningAfterRollup() const {
  if (!featureNameForwarder) return false;
  const std::string next = featureNameForwarder->NextLocation();
  return featureNameForwarder->CurrentLocation() != next && featureName != next;
}

void DelayedAutoRollupAndWait::PerformDelayAction(const DelayCallback& delayFinished) {
  const auto cabinet = ICabinetManager::Instance();
  delayComplete.Add(delayFinished);
  cabinet->MuteRollupSounds(muteRollupAudio);
  cabinet->DisableDash();
  if (TransitioningAfterRollup() || AutoPlayEnabled()) {
    TakeDashButtonControl();
    StartRollup();
  } else {
    cabinet->PlayWinRollupAnimation();
    Finish(true);
  }
}

void DelayedAutoRollupAndWait::OnRollupComplete(bool interrupted) {
  if (TransitioningAfterRollup()) return Finish(false);
  const bool spinsOn = !interrupted && AutoPlayEnabled();
  const bool waits = waitBeforeAutoPlayCondition && waitBeforeAutoPlayCondition->Passes();
  if (!spinsOn && !waits) return Finish(true);
  StartRoutine(WaitAutoPlayTime(spinsOn, bool(waitBeforeAutoPlayCondition)));
}

Routine DelayedAutoRollupAndWait::WaitAutoPlayTime(bool waitForAutoSpinDelay, bool waitForAutoPlay) {
  while (waitForAutoPlay && waitBeforeAutoPlayCondition && waitBeforeAutoPlayCondition->Passes()) co_await NextFrame();
  if (waitForAutoSpinDelay) co_await Seconds(autoPlaySpinDelay);
  Finish(true);
}

// With auto-play on, an enabled dash spins again. While a popup is open the dash is left to it.
void DelayedAutoRollupAndWait::EnableDash(bool enable) {
  ReleaseDashButtonControl();
  if (ICasinoManager::Instance()->PopupActive()) return;
  const auto cabinet = ICabinetManager::Instance();
  if (enable) {
    cabinet->EnableDash(true);
  } else {
    cabinet->DisableDash();
  }
  disableNonSpinButtonsDelay->PerformDelayAction({});
}

void DelayedAutoRollupAndWait::Finish(bool enableDash) {
  EnableDash(enableDash);
  InterruptReset(true);
}

void DelayedAutoRollupAndWait::OnSpinButtonPressed() {
  const auto cabinet = ICabinetManager::Instance();
  const bool wasRollingUp = rollingUp;
  const bool isHome = !featureNameForwarder || featureName == featureNameForwarder->defaultFeature;
  // What the game plays by itself costs nothing. Whoever hurries it has not ended his own auto-play.
  const bool isHurried = !isHome || cabinet->GetCurrentDashConfiguration().FreePlay;
  ForgetRollup();
  if (!isHurried) cabinet->StopAutoPlay();
  if (TransitioningAfterRollup()) {
    EnableDash(false);
    cabinet->SlamRollup();
  } else {
    if (wasRollingUp && (isHurried || AutoPlayEnabled())) cabinet->SlamRollup();
    EnableDash(true);
  }
  InterruptReset(true);
}

}  // namespace Games::Shared
