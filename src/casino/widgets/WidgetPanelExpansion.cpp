#include "CasinoWidgetPanelController.h"
#include "casino/model/ICasinoModel.h"

// Whether the menu or a panel is seen, and which.
namespace Vorq::Casino {

using Integration::ProgressivePanelType;

static const std::vector<WidgetType> defaultProgressives = {
    WidgetType::SharedProgressive, WidgetType::GameTriggeredProgressive, WidgetType::OrrindaleJackpot};
static const std::vector<WidgetType> gameTriggeredProgressives = {WidgetType::GameTriggeredProgressive,
                                                                  WidgetType::SharedProgressive};

// With its animation, where that can be seen.
static void PutAway(Foundation::AnimatedComponent& view) {
  if (view.Running()) {
    view.Hide();
  } else {
    view.SetActive(false);
  }
}

void CasinoWidgetPanelController::ShowMenu() {
  if (casinoWidgetMenu && !buttons->All().empty() && CanBeSeen()) casinoWidgetMenu->Show();
}

void CasinoWidgetPanelController::HideMenu() {
  PutAway(*casinoWidgetMenu);
  if (currentWidgetPanel) currentWidgetPanel->HideDimmingOverlay();
}

void CasinoWidgetPanelController::Expand(const Panel& panel) {
  if (currentWidgetPanel != panel) {
    PutAwayPanel();
    currentWidgetPanel = panel;
    panel->Show();
    CountBalls();  // they may have landed while it was folded up
    buttons->HideTooltips();
    if (buttons->All().empty()) FitToScreen();  // the menu has taken no room
  }
  if (gameLayerStreamAnimationActive) {
    isMenuRaised = true;  // the jackpot lands on it first
  } else {
    HideMenu();
  }
}

void CasinoWidgetPanelController::PutAwayPanel() {
  if (const Panel panel = std::exchange(currentWidgetPanel, nullptr)) PutAway(*panel);
}

void CasinoWidgetPanelController::ShowWidgetPanel(WidgetType type, bool userSelected) {
  const Panel panel = FindPanel(type);
  if (!panel || !CanBeSeen()) return;
  Expand(panel);
  if (!userSelected) return;
  menuSelectedByUser = false;
  lastUserSelectedPanelType = type;
}

// What the player chose last. Otherwise a jackpot, unless the player went back to the menu.
void CasinoWidgetPanelController::ShowDefaultPanel() {
  if (lastUserSelectedPanelType && FindPanel(*lastUserSelectedPanelType)) {
    ShowWidgetPanel(*lastUserSelectedPanelType, false);
  } else if (menuSelectedByUser) {
    return;
  } else if (FindPanel(WidgetType::SharedProgressive) || FindPanel(WidgetType::GameTriggeredProgressive)) {
    ShowFirstPanelOf(defaultProgressives);
  } else {
    ShowWidgetPanel(WidgetType::PromoBigWinnerBonus, false);
  }
}

void CasinoWidgetPanelController::ShowFirstPanelOf(const std::vector<WidgetType>& types) {
  const auto type = std::find_if(types.begin(), types.end(), [this](WidgetType each) { return bool(FindPanel(each)); });
  if (type != types.end()) ShowWidgetPanel(*type, false);
}

// While a game presents a jackpot. Afterwards the player's own choice comes back.
void CasinoWidgetPanelController::ShowProgressivePanel(std::optional<ProgressivePanelType> type) {
  if (type) {
    if (currentWidgetPanel && lastUserSelectedPanelType) previousWidgetPanelType = lastUserSelectedPanelType;
    return ShowFirstPanelOf(type == ProgressivePanelType::Shared ? defaultProgressives : gameTriggeredProgressives);
  }
  const auto previous = std::exchange(previousWidgetPanelType, std::nullopt);
  if (!currentWidgetPanel || !previous) return;
  if (const Panel panel = FindPanel(*previous)) {
    Expand(panel);
  } else {
    PutAwayPanel();
    ShowMenu();
  }
}

// Taps

void CasinoWidgetPanelController::ButtonClickHandler(CasinoWidgetButton& button) {
  casinoWidgetMenu->PreventAutoMinimizeThisFrame();
  LandBalls();
  const WidgetType type = button.WidgetType();
  if (TellUnderMaintenance(ICasinoModel::Instance()->WidgetModel()->WidgetPanelMenuButtons(), type)) return;
  if (button.OpensPanel()) {
    if (!FindPanel(type)) RequestPanelOf(type);
    if (FindPanel(type)) return ShowWidgetPanel(type, true);
  }
  if (!button.AnswerClick()) CasinoWidgetClickEvent(type);
}

void CasinoWidgetPanelController::WidgetPanelClickHandler(CasinoWidgetPanel& panel) {
  CasinoWidgetClickEvent(panel.WidgetType());
}

void CasinoWidgetPanelController::WidgetPanelHideButtonClickHandler(CasinoWidgetPanel& panel) {
  if (currentWidgetPanel.Get() == &panel) PutAwayPanel();
  menuSelectedByUser = true;
  lastUserSelectedPanelType.reset();
  ShowMenu();
}

// Coming and going

void CasinoWidgetPanelController::PanelActive() {
  isLeaving = false;
  FitToScreen();
  if (!currentWidgetPanel) {
    ShowMenu();
  } else if (CanBeSeen()) {
    currentWidgetPanel->Show();
  }
  CheckForAndShowQueuedTooltips();
}

void CasinoWidgetPanelController::SetActive(bool active) {
  if (!casinoWidgetMenu) return;
  if (!active) buttons->HideTooltips();
  if (currentWidgetPanel) currentWidgetPanel->SetActive(active);
  casinoWidgetMenu->SetActive(active && !currentWidgetPanel && !buttons->All().empty());
  CasinoComponentController::SetActive(active || KeepsItsRoom());
  CheckForAndShowQueuedTooltips();
}

// What was open is remembered and comes back with the next Show.
void CasinoWidgetPanelController::Hide() {
  if (!casinoWidgetMenu) return;
  buttons->HideTooltips();
  isLeaving = true;
  HideMenu();
  if (currentWidgetPanel) PutAway(*currentWidgetPanel);
  GiveRoomBack();
}

bool CasinoWidgetPanelController::IsOutOfSight() const {
  const auto isGone = [](const Foundation::AnimatedComponent& view) {
    return view.VisualState() == Foundation::ComponentState::Hidden;
  };
  return isGone(*casinoWidgetMenu) && (!currentWidgetPanel || isGone(*currentWidgetPanel));
}

}  // namespace Vorq::Casino
