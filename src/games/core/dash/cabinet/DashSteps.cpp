/*
 * Lets a flow change the cabinet: its dash, auto-play, spin button, faux background and panels.
 * Most steps make one call on a manager and finish in the same Perform, so the flow moves on
 * without waiting. The panel step differs: once it has bound a panel, it stays open until that
 * panel has powered on. The forced texture and the panel last until Cleanup. The bet component at
 * the end is no step; it runs its delay from a cabinet event.
 */
#include "DashSteps.h"

#include "DashSwitch.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::CabinetInterface::DashButtonType;
using Integration::CabinetInterface::ICabinetManager;
using Integration::CabinetInterface::UnbindBehavior;

static const Registered<DelayedEnableDash> registeredDelayedEnableDash;
static const Registered<DelayedDisableNonSpinButtons> registeredDelayedDisableNonSpinButtons;
static const Registered<DelayedDashTransition> registeredDelayedDashTransition;
static const Registered<DelayedEnableAutoPlay> registeredDelayedEnableAutoPlay;
static const Registered<DelayedStopPlayerAutoPlay> registeredDelayedStopPlayerAutoPlay;
static const Registered<DelayedForceSpinButtonTexture> registeredDelayedForceSpinButtonTexture;
static const Registered<DelayedAllowDisabledButtonSkin> registeredDelayedAllowDisabledButtonSkin;
static const Registered<DelayedShowFauxCabinet> registeredDelayedShowFauxCabinet;
static const Registered<DelayedPanelControl> registeredDelayedPanelControl;
static const Registered<BetStopChangedDelay> registeredBetStopChangedDelay;

void DelayedEnableDash::Describe(Fields& fields) {
  fields(NAMED(enableDash));
  fields("AllowSpinStart", allowSpinStart);
  fields(NAMED(disableNonSpinButtonsDelay));
}

void DelayedEnableDash::Perform() {
  // SwitchDash makes the same check, but the delay for the other buttons must not run under a
  // popup either. Finish stands outside, so that an open popup doesn't hold up the flow.
  if (!Integration::ICasinoManager::Instance()->PopupActive()) {
    SwitchDash(enableDash, allowSpinStart);
    disableNonSpinButtonsDelay->PerformDelayAction({});
  }
  Finish();
}

void DelayedDisableNonSpinButtons::Perform() {
  ICabinetManager::Instance()->DisableNonSpinButtons();
  Finish();
}

void DelayedDashTransition::Perform() {
  ICabinetManager::Instance()->SetTransitioning(transitioning);
  Finish();
}

void DelayedEnableAutoPlay::Perform() {
  ICabinetManager::Instance()->SetGameControlledAutoPlay(enableAutoPlay, true);
  Finish();
}

void DelayedStopPlayerAutoPlay::Perform() {
  ICabinetManager::Instance()->StopAutoPlay();
  Finish();
}

// The forced texture shows only without a skin of the game's own.
void DelayedForceSpinButtonTexture::Force(const std::string& texture) const {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetForceSpinButtonTextureName(texture);
  if (updateTexture) cabinet->SetGameControlledSkin(typeid(Integration::GameLayerCategory), DashButtonType::Spin, {});
}

void DelayedForceSpinButtonTexture::Perform() {
  Force(forcedSpinButtonTexture);
  Finish();
}

void DelayedAllowDisabledButtonSkin::Perform() {
  if (buttonSkinner) buttonSkinner->AllowDisplayingDisabled(allowDisplayingDisabled);
  Finish();
}

void DelayedShowFauxCabinet::Rest() {
  if (const auto panel = ICabinetManager::Instance()->GamePanelManager()) {
    panel->SetFauxBackgroundVisible(enableFauxCabinet);
  }
}

// Once. A flow may come before the first frame of this step.
void DelayedPanelControl::TakeContent() {
  const auto layout = ICabinetManager::Instance()->PanelLayoutManager();
  // Called from OnStarted and again from Perform. The second call makes up for a layout manager
  // that wasn't there at the start; otherwise panelRemote is set and the content isn't added
  // twice.
  if (panelRemote || !layout) return;
  panelRemote = layout->RequestUnboundControl();
  for (const auto& object : content) {
    if (panelRemote && object) panelRemote->AddContent(*object);
  }
}

void DelayedPanelControl::Perform() {
  TakeContent();
  const auto layout = ICabinetManager::Instance()->PanelLayoutManager();
  if (!layout || (panelRemote && panelRemote->IsBound())) return Finish();
  // Kept apart until it is known to be bound. After a failure panelRemote still holds the unbound
  // remote with the content, and a later Perform can ask again.
  const Ref<Integration::CabinetInterface::IPanelRemote> bound = layout->RequestControl(panelName, panelRemote);
  if (!bound || !bound->IsBound()) {
    Platform::Log::Warning("The cabinet has no panel " + panelName);
    return Finish();
  }
  panelRemote = bound;
  // No Finish here: PoweredOnHandler ends the step.
  panelRemote->AddPoweredOnHandler({this, &DelayedPanelControl::PoweredOnHandler});
}

void DelayedPanelControl::Cleanup() {
  if (panelRemote && panelRemote->IsBound()) panelRemote = panelRemote->UnBind(UnbindBehavior::PowerOff);
}

void DelayedPanelControl::OnDestroyed() {
  if (panelRemote) panelRemote->InvalidateRemote(true);
}

void BetStopChangedDelay::OnCreated() {
  // The handler ignores the new index and the flag, so the delay runs at each raise of the event.
  ICabinetManager::Instance()->BetIndexChangedEvent.Add(this, &BetStopChangedDelay::BetIndexChangedHandler);
}

}  // namespace Games::Shared
