#include "FooterController.h"

#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

using Foundation::ComponentState;
using Foundation::IVisualComponent;

void FooterController::InitializeController() {
  ScaleToWidth(1920);
  Container->EnsureRect().SetPivot({0.5f, 0});
  Container->Get<Foundation::RectTransformScaler>()->ScaleFactorUpdated.Add(this, &FooterController::ScaleHandler);
  casinoWidgetMenu = CreateView<CasinoWidgetButtonMenu>("casino_widgets/Footer");
  if (!casinoWidgetMenu) return;
  casinoWidgetMenu->ComponentShownEvent.Add(this, &FooterController::FooterShownHandler);
  casinoWidgetMenu->ComponentHidingEvent.Add(this, &FooterController::FooterHidingHandler);
  casinoWidgetMenu->ComponentHiddenEvent.Add(this, &FooterController::FooterHiddenHandler);

  buttons = Make<WidgetButtons>(casinoWidgetMenu->MenuContainer(), WidgetTooltipLocation::Footer);
  buttons->ClickEvent.Add(this, &FooterController::ButtonClickHandler);
  buttons->TooltipHiddenEvent.Add(this, &FooterController::CheckForAndShowQueuedTooltips);

  const auto model = ICasinoModel::Instance();
  model->NetworkDataReceivedEvent.Add(this, &FooterController::NetworkDataReceivedHandler);
  model->WidgetModel()->WidgetTooltipAddedToQueueEvent.Add(this, &FooterController::CheckForAndShowQueuedTooltips);
  model->WidgetModel()->DataUpdateEvent.Add(this, &FooterController::WidgetModelUpdateHandler);
  WidgetModelUpdateHandler();
}

void FooterController::WidgetModelUpdateHandler() {
  buttons->Show(ICasinoModel::Instance()->WidgetModel()->FooterWidgetButtons());
}

void FooterController::NetworkDataReceivedHandler(const INetworkData&) { buttons->FindModels(); }

// Taps

void FooterController::ButtonClickHandler(CasinoWidgetButton& button) {
  const WidgetType type = button.WidgetType();
  const auto offered = ICasinoModel::Instance()->WidgetModel()->FooterWidgetButtons();
  if (!button.AnswerClick() && !TellUnderMaintenance(offered, type)) CasinoWidgetClickEvent(type);
}

void FooterController::EnableInteraction() {
  enabledState = true;
  if (buttons) buttons->Enable();
  CheckForAndShowQueuedTooltips();
}

void FooterController::DisableInteraction() {
  enabledState = false;
  if (buttons) buttons->Disable();
}

void FooterController::EnableWidgetButton(const std::vector<WidgetType>& types) {
  for (const WidgetType type : types) {
    const auto button = enabledState && buttons ? buttons->Find(type) : nullptr;
    if (button) button->Enable();
  }
}

void FooterController::DisableWidgetButton(const std::vector<WidgetType>& types) {
  for (const WidgetType type : types) {
    const auto button = buttons ? buttons->Find(type) : nullptr;
    if (button) button->Disable();
  }
}

// One tooltip at a time, that of the first button in the row before the others.
void FooterController::CheckForAndShowQueuedTooltips() {
  const auto model = ICasinoModel::Instance()->WidgetModel();
  const bool isCalm = model->TooltipQueued() && !model->TooltipQueuePaused() && !model->TooltipShown();
  const bool isOpen = casinoWidgetMenu && casinoWidgetMenu->VisualState() == ComponentState::Shown;
  if (!enabledState || !isCalm || !isOpen || !PanelRemote->IsBound()) return;
  const std::vector<WidgetType> queued = model->QueuedTooltips();
  for (const auto& button : buttons->All()) {
    const WidgetType type = button->WidgetType();
    if (!button->HasTooltip() || std::find(queued.begin(), queued.end(), type) == queued.end()) continue;
    return buttons->ShowTooltip(*button);
  }
}

// Coming and going

// Called back while it leaves, it comes anew when it is its turn.
void FooterController::Show() {
  if (casinoWidgetMenu && casinoWidgetMenu->VisualState() == ComponentState::Hiding) casinoWidgetMenu->SetActive(false);
  CasinoComponentController::Show();
}

void FooterController::PanelActive() {
  if (casinoWidgetMenu) casinoWidgetMenu->Show();
}

void FooterController::Hide() {
  if (buttons) buttons->HideTooltips();
  if (casinoWidgetMenu && casinoWidgetMenu->ShownOrShowing() && PanelRemote->IsPoweredOn()) {
    casinoWidgetMenu->Hide();
  } else if (PanelRemote->IsBound()) {
    UnBindRemote();  // it was still waiting for its turn
  }
}

void FooterController::SetActive(bool active) {
  if (!active && buttons) buttons->HideTooltips();
  if (casinoWidgetMenu) casinoWidgetMenu->SetActive(active);
  CasinoComponentController::SetActive(active);
}

// Where balls and coins fly to.
void FooterController::RegisterAnimationPoints() {
  if (!casinoWidgetMenu || casinoWidgetMenu->VisualState() != ComponentState::Shown) return;
  const auto place = [this](WidgetType type, UIAnimationPoint point) {
    const auto button = buttons->Find(type);
    if (!button) return;
    IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(point, button->Owner().EnsureRect().WorldRect());
  };
  place(WidgetType::Bingo, UIAnimationPoint::FooterBingo);
  place(WidgetType::PeriodicBonus, UIAnimationPoint::FooterPeriodicBonus);
}

void FooterController::FooterShownHandler(IVisualComponent&) {
  RegisterAnimationPoints();
  CheckForAndShowQueuedTooltips();
}

// The dash may come while the footer is still on its way out.
void FooterController::FooterHidingHandler(IVisualComponent&) {
  UnBindRemote(Integration::CabinetInterface::UnbindBehavior::FloatBehind);
}

void FooterController::FooterHiddenHandler(IVisualComponent&) { UnBindRemote(); }

}  // namespace Vorq::Casino
