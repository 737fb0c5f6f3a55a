#include "CasinoSteps.h"

#include "games/core/GameLoadUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<DelayedPauseTournamentPanels> registeredDelayedPauseTournamentPanels;
static const Registered<DelayedSetProgressiveTooltip> registeredDelayedSetProgressiveTooltip;
static const Registered<DelayedShowProgressivePanel> registeredDelayedShowProgressivePanel;
static const Registered<DelayedEnableTopHud> registeredDelayedEnableTopHud;
static const Registered<DelayedEnablePanelWidgets> registeredDelayedEnablePanelWidgets;
static const Registered<DelayedEnableCoinMeterRollup> registeredDelayedEnableCoinMeterRollup;
static const Registered<DelayedEnablePopups> registeredDelayedEnablePopups;
static const Registered<DelayedWaitForPopup> registeredDelayedWaitForPopup;
static const Registered<DelayedWaitForCoinStream> registeredDelayedWaitForCoinStream;
static const Registered<PopupOpenedDelayController> registeredPopupOpenedDelayController;

void DelayedPauseTournamentPanels::Perform() {
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(pause);
  Finish();
}

void DelayedSetProgressiveTooltip::Rest() { ICasinoManager::Instance()->ConfigureInterfaceForGameLocation(tooltip); }

void DelayedSetProgressiveTooltip::Cleanup() {
  ICasinoManager::Instance()->ConfigureInterfaceForGameLocation(GameLocation::Base);
}

void DelayedShowProgressivePanel::Perform() {
  const auto casino = ICasinoManager::Instance();
  if (resetPanel) {
    casino->ShowProgressivePanel(std::nullopt);
  } else {
    casino->ShowProgressivePanel(panelType);
    casino->EnableWidgetInteraction(false);
  }
  Finish();
}

void DelayedEnableTopHud::Perform() {
  ICasinoManager::Instance()->EnableCasinoHud(enable, false);
  Finish();
}

void DelayedEnablePanelWidgets::Perform() {
  ICasinoManager::Instance()->EnableWidgetInteraction(enable);
  Finish();
}

void DelayedEnableCoinMeterRollup::Apply() const { ICasinoManager::Instance()->EnableCoinMeterRollup(enableRollup); }

void DelayedEnableCoinMeterRollup::Perform() {
  if (!executeInInterrupt) Apply();
  Finish();
}

void DelayedEnableCoinMeterRollup::Rest() {
  if (executeInInterrupt) Apply();
}

// Popups

void DelayedEnablePopups::Perform() {
  GameLoadUtility::RunAfterGameReceivesControl({this, &DelayedEnablePopups::EnablePopupFunction});
}

void DelayedEnablePopups::EnablePopupFunction() {
  ICasinoManager::Instance()->AllowPopups(enablePopups, markCasinoSpinComplete);
  Finish();
}

void DelayedWaitForPopup::Perform() {
  if (ICasinoManager::Instance()->PopupActive()) return WaitForControl();
  GameLoadUtility::RunAfterGameReceivesControl({this, &DelayedWaitForPopup::WaitForPopupFunction});
}

void DelayedWaitForPopup::WaitForPopupFunction() {
  const auto casino = ICasinoManager::Instance();
  if (casino->PopupQueued() || casino->PopupActive()) {
    WaitForControl();
  } else {
    Finish();
  }
}

// The cabinet gives its dash back when the last popup has closed.
void DelayedWaitForPopup::WaitForControl() {
  ICabinetManager::Instance()->EnablingControlEvent.AddUnique(this, &DelayedWaitForPopup::EnablingControlHandler);
}

void DelayedWaitForPopup::Rest() {
  ICabinetManager::Instance()->EnablingControlEvent.Remove(this, &DelayedWaitForPopup::EnablingControlHandler);
}

void DelayedWaitForCoinStream::Perform() {
  const auto casino = ICasinoManager::Instance();
  if (!casino->CoinStreamActive()) return Finish();
  casino->CoinStreamEndPointReachedEvent.AddUnique(this, &DelayedWaitForCoinStream::EndPointReachedHandler);
}

void DelayedWaitForCoinStream::Rest() {
  ICasinoManager::Instance()->CoinStreamEndPointReachedEvent.Remove(this,
                                                                    &DelayedWaitForCoinStream::EndPointReachedHandler);
}

void PopupOpenedDelayController::Describe(Fields& fields) {
  fields("popupDelayComponent", popupDelay);
  fields("popupQueueFinishedComponent", popupQueueFinishedDelay);
  fields(NAMED(firstPopupOnly));
}

void PopupOpenedDelayController::OnCreated() {
  const auto casino = ICasinoManager::Instance();
  casino->PopupOpenedEvent.Add(this, &PopupOpenedDelayController::PopupOpenedHandler);
  if (!firstPopupOnly) return;
  casino->PopupQueueFinishedEvent.Add(this, &PopupOpenedDelayController::PopupQueueFinishedHandler);
}

void PopupOpenedDelayController::PopupOpenedHandler() {
  const bool isItsTurn = canExecuteDelay;
  if (firstPopupOnly) canExecuteDelay = false;
  if (isItsTurn) popupDelay->PerformDelayAction({});
}

void PopupOpenedDelayController::PopupQueueFinishedHandler() {
  canExecuteDelay = true;
  popupQueueFinishedDelay->PerformDelayAction({});
}

}  // namespace Games::Shared
