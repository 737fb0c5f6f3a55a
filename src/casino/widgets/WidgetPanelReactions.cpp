#include "CasinoWidgetPanelController.h"
#include "base/TakeValue.h"
#include "base/commands/offers/BigWinner.h"
#include "casino/model/ICasinoModel.h"
#include "engine/input/PointerDispatcher.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

// What the side panel does when games come and go, when the player may touch it, and when a feature has news.
namespace Vorq::Casino {

using Integration::CabinetInterface::ICabinetManager;

// Taps

void CasinoWidgetPanelController::DisableInteraction() {
  InteractionChangedEvent(false);
  if (!casinoWidgetMenu) return;
  enabledState = false;
  buttons->HideTooltips();
  buttons->Disable();
  for (const Panel& panel : currentWidgetPanels) panel->Disable();
  casinoWidgetMenu->DisableInteraction();
}

void CasinoWidgetPanelController::EnableInteraction() {
  InteractionChangedEvent(true);
  if (!casinoWidgetMenu) return;
  enabledState = true;
  buttons->Enable();
  for (const Panel& panel : currentWidgetPanels) panel->Enable();
  casinoWidgetMenu->EnableInteraction();
  // It may still be folded up as in the lobby. The panel is enabled again when the player gets the dash.
  const bool showsEnd = !casinoWidgetMenu->Minimized() && std::exchange(panMenuOnNextEnable, false);
  if (showWidgetPanelTypeOnNextEnable && FindPanel(*showWidgetPanelTypeOnNextEnable)) {
    // The next spin opens it where a game wants the side for itself now.
    lastUserSelectedPanelType = std::exchange(showWidgetPanelTypeOnNextEnable, std::nullopt);
    ShowWidgetPanel(*lastUserSelectedPanelType, true);
  } else if (showsEnd) {
    casinoWidgetMenu->UpdateMenuLayout(true);
    casinoWidgetMenu->ScrollToIndex(static_cast<int>(buttons->All().size()) - 1, 0);
    casinoWidgetMenu->ScrollToIndex(0, 0.35f);
  } else {
    CheckForAndShowQueuedTooltips();
  }
}

// The places to which something flies move along.
void CasinoWidgetPanelController::WidgetMenuItemsChangedPositionHandler() {
  RegisterAnimationPoints();
  CheckForAndShowQueuedTooltips();
}

// The player may fold it up over a tooltip. When he opens it again, it is for himself.
void CasinoWidgetPanelController::WidgetMenuMinimizedHandler() {
  isMenuRaised = false;
  buttons->HideTooltips();
}

// Games

void CasinoWidgetPanelController::ConfigureForGameLocation(Integration::GameLocation location) {
  for (const Panel& panel : currentWidgetPanels) panel->ConfigureForGameLocation(location);
}

void CasinoWidgetPanelController::GameLoadedHandler(const std::string&) {
  if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() != ApplicationScene::Game) return;
  casinoWidgetMenu->AllowMinimize(false);
  if (IsSideHidden()) return;
  if (lastUserSelectedPanelType && FindPanel(*lastUserSelectedPanelType)) {
    panMenuOnNextEnable = false;  // nobody sees the menu now
    ShowWidgetPanel(*lastUserSelectedPanelType, true);
  } else {
    lastUserSelectedPanelType.reset();
    ShowMenu();
  }
}

void CasinoWidgetPanelController::GameUnloadedHandler(const std::string&) {
  menuSelectedByUser = false;
  panMenuOnNextEnable = false;
  previousWidgetPanelType.reset();
  buttons->HideTooltips();
  if (gameLayerStreamAnimationActive) GameLayerProgressiveStreamAnimationCompleteHandler();  // it went in the middle
  casinoWidgetMenu->AllowMinimize(true);
  PutAwayPanel();
  ShowMenu();
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  if (state->CurrentScene() != ApplicationScene::Lobby || state->ReturnToLobbyRequestOutbound()) return;
  ICasinoModel::Instance()->WidgetModel()->RemoveAllWidgetsOfType(WidgetType::GameTriggeredProgressive);
}

void CasinoWidgetPanelController::NetworkDataReceivedHandler(const INetworkData& message) {
  if (Integration::TextOf(message["command"]) == ServerCommands::TriggerPromoBigWinnerBonusActivatedPopup) {
    showWidgetPanelTypeOnNextEnable = WidgetType::PromoBigWinnerBonus;
  }
  buttons->FindModels();
  for (const Panel& panel : currentWidgetPanels) panel->FindModel();
}

// Tooltips: one at a time, and only while nothing else goes on. In the lobby those of the footer come first.

void CasinoWidgetPanelController::CheckForAndShowQueuedTooltips() {
  if (!casinoWidgetMenu) return;
  const auto widgets = ICasinoModel::Instance()->WidgetModel();
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  if (state->ReturnToLobbyRequestOutbound()) return;
  const auto queued = widgets->QueuedTooltips();
  const bool isFootersTurn = std::any_of(queued.begin(), queued.end(), [&](WidgetType type) {
    return widgets->CheckWidgetTooltipLocationForWidgetType(WidgetTooltipLocation::Footer, type);
  });
  if (isFootersTurn && state->CurrentScene() == ApplicationScene::Lobby) return;

  const bool isCalm = CanBeSeen() && !state->SpinActive() && !state->CurrentGameState().IsInBonus() &&
                      Integration::IGameLayer::Instance()->AllowGameExit();
  if (!isCalm) buttons->HideTooltips();
  const auto& all = buttons->All();
  if (std::any_of(all.begin(), all.end(), [](const auto& button) { return button->TooltipShowing(); })) return;
  if ((!isCalm || !MayShowTooltip() || !ShowNextTooltip()) && !IsReceiving()) LowerMenu();
}

// What flew here has landed. A panel may have waited for it, too, and speaks before the tooltips.
void CasinoWidgetPanelController::WidgetTooltipQueuePausedHandler(bool paused) {
  for (const Panel& panel : currentWidgetPanels) {
    if (!paused && enabledState) panel->Enable();
  }
  CheckForAndShowQueuedTooltips();
}

bool CasinoWidgetPanelController::MayShowTooltip() const {
  const auto widgets = ICasinoModel::Instance()->WidgetModel();
  const bool isWaiting = widgets->TooltipQueued() && !widgets->TooltipQueuePaused() && !widgets->TooltipShown();
  // One that comes may have something to say itself, and coins are to be seen as they arrive.
  const bool isPanelBusy =
      currentWidgetPanel && (currentWidgetPanel->FocusedState() || currentWidgetPanel->WinningSpinQueued() ||
                             currentWidgetPanel->VisualState() == Foundation::ComponentState::Showing);
  // Otherwise the player reads that the line has dropped.
  const bool isOnline = Integration::INetworkManager::Instance()
                            ->SelectProxy(Integration::ServerProxy::RGS)
                            ->Is(Integration::ServerProxyState::Ready);
  return enabledState && isOnline && isWaiting && !isPanelBusy &&
         !ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled;
}

// The menu comes out for it first, and this is called again when it is there.
bool CasinoWidgetPanelController::ShowNextTooltip() {
  const auto widgets = ICasinoModel::Instance()->WidgetModel();
  for (const WidgetType type : widgets->QueuedTooltips()) {
    const auto button = buttons->Find(type);
    if (!button || !button->HasTooltip()) continue;
    if (currentWidgetPanel && currentWidgetPanel->WidgetType() == type) {
      widgets->RemoveWidgetTooltipFromQueue(type);  // the player is looking at it
      return false;
    }
    const float way = casinoWidgetMenu->ScrollToIndex(button->Owner().SiblingIndex(), 0.15f);
    if (way != 0) PointerDispatcher::Renew(casinoWidgetMenu);  // a tap is meant for the button that was there before
    if (casinoWidgetMenu->HiddenOrHiding()) {
      isMenuRaised = true;
      ShowMenu();
      if (currentWidgetPanel) currentWidgetPanel->ShowDimmingOverlay();
    } else if (casinoWidgetMenu->Minimized()) {
      isMenuRaised = true;
      casinoWidgetMenu->MaximizeMenu();
    } else if (casinoWidgetMenu->VisualState() == Foundation::ComponentState::Shown) {
      buttons->ShowTooltip(*button);
    }
    return true;
  }
  return false;
}

// Puts the menu back where it was before the tooltips.
void CasinoWidgetPanelController::LowerMenu() {
  if (!std::exchange(isMenuRaised, false)) return;
  if (currentWidgetPanel) {
    HideMenu();
  } else if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Lobby) {
    casinoWidgetMenu->MinimizeMenu();
  }
}

}  // namespace Vorq::Casino
