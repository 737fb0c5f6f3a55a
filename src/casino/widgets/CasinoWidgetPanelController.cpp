/*
 * Keeps the menu's buttons and the feature panels in step with what the widget model offers. Each
 * update of the model runs through WidgetModelUpdateHandler, which refreshes the buttons,
 * reconciles the panels and fits the column to the screen. A panel whose bundle is not loaded
 * waits in awaitedPanels until AssetBundleLoadedHandler builds or drops it. The menu must exist
 * before the buttons, and both before the events are subscribed to, because the handlers use them
 * unchecked.
 */
#include "CasinoWidgetPanelController.h"

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IBingoModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

// Which buttons and panels there are, and the room they take.
namespace Vorq::Casino {

using Integration::AssetBundleStatus;
using Integration::AssetData;
using Integration::ICasinoAssetBundleManager;
using Integration::IGameLayer;

void CasinoWidgetPanelController::InitializeController() {
  SideColumnController::InitializeController();
  // Else the buttons of a panel would lie over each other on a very long screen.
  Container->Get<Foundation::RectTransformWidthScaler>()->SetLeastHeight(referenceHeight);

  const Ref<SceneObject> menu = CreateView("casino_widgets/MiniIcon_Panel", *componentContainer);
  // Without the menu nothing is subscribed to and buttons stays empty, which is why NeedsRoom,
  // PanelBounds and FitToScreen test for them.
  if (!menu) return;
  casinoWidgetMenu = menu->Get<CasinoWidgetButtonVerticalScrollingMenu>();
  casinoWidgetMenu->ComponentShownEvent.Add(this, &CasinoWidgetPanelController::WidgetMenuShownHandler);
  casinoWidgetMenu->ComponentHiddenEvent.Add(this, &CasinoWidgetPanelController::ComponentHiddenHandler);
  casinoWidgetMenu->MenuItemsChangedPositionEvent.Add(
      this, &CasinoWidgetPanelController::WidgetMenuItemsChangedPositionHandler);
  casinoWidgetMenu->MenuMaximizedEvent.Add(this, &CasinoWidgetPanelController::CheckForAndShowQueuedTooltips);
  casinoWidgetMenu->MenuMinimizedEvent.Add(this, &CasinoWidgetPanelController::WidgetMenuMinimizedHandler);

  buttons = Make<WidgetButtons>(casinoWidgetMenu->MenuContainer(), WidgetTooltipLocation::Panel);
  buttons->ClickEvent.Add(this, &CasinoWidgetPanelController::ButtonClickHandler);
  buttons->TooltipHiddenEvent.Add(this, &CasinoWidgetPanelController::CheckForAndShowQueuedTooltips);

  IGameLayer::Instance()->FinishedLoading.Add(this, &CasinoWidgetPanelController::GameLoadedHandler);
  IGameLayer::Instance()->FinishedUnloading.Add(this, &CasinoWidgetPanelController::GameUnloadedHandler);
  ICasinoAssetBundleManager::Instance()->ImmediateAssetBundleLoadCompleteEvent.Add(
      this, &CasinoWidgetPanelController::AssetBundleLoadedHandler);

  const auto models = ICasinoModel::Instance();
  const auto widgets = models->WidgetModel();
  models->NetworkDataReceivedEvent.Add(this, &CasinoWidgetPanelController::NetworkDataReceivedHandler);
  widgets->DataUpdateEvent.Add(this, &CasinoWidgetPanelController::WidgetModelUpdateHandler);
  widgets->WidgetTooltipAddedToQueueEvent.Add(this, &CasinoWidgetPanelController::CheckForAndShowQueuedTooltips);
  widgets->WidgetTooltipQueuePausedStateChangedEvent.Add(this,
                                                         &CasinoWidgetPanelController::WidgetTooltipQueuePausedHandler);
  models->BingoModel()->BingoBallsAwarded.Add(this, &CasinoWidgetPanelController::BingoBallsAwardedHandler);
  const auto overlay = IAnimationOverlayController::Instance();
  overlay->StreamAnimationStartedEvent.Add(this, &CasinoWidgetPanelController::StreamAnimationStartedHandler);
  overlay->StreamAnimationEndPointReachedEvent.Add(this,
                                                   &CasinoWidgetPanelController::StreamAnimationEndPointReachedHandler);
  overlay->StreamAnimationCompleteEvent.Add(this, &CasinoWidgetPanelController::StreamAnimationCompleteHandler);
  // Takes in what the model already holds, since the subscription above tells only of later
  // changes.
  WidgetModelUpdateHandler();
}

void CasinoWidgetPanelController::WidgetModelUpdateHandler() {
  // Read before Show replaces the buttons. The menu is opened only when the first buttons arrive,
  // so a later update does not open it again.
  const bool wasEmpty = buttons->All().empty();
  buttons->Show(ICasinoModel::Instance()->WidgetModel()->WidgetPanelMenuButtons());
  casinoWidgetMenu->UpdateMenuLayout(true);
  UpdatePanels();
  FitToScreen();
  if (buttons->All().empty()) {
    casinoWidgetMenu->SetActive(false);
  } else if (wasEmpty && !currentWidgetPanel) {
    ShowMenu();
  }
  // The player sees that there is more than fits: when the game is there, the menu runs from its end to its beginning.
  panMenuOnNextEnable |= IGameLayer::Instance()->Loading() && buttons->All().size() > 4;
}

// The panels

void CasinoWidgetPanelController::UpdatePanels() {
  std::vector<Panel> before = std::exchange(currentWidgetPanels, {});
  // Only what the model still offers is put back on the list below, so a panel withdrawn while its
  // bundle loads is not built when the bundle arrives.
  awaitedPanels.clear();
  for (const WidgetData& widget : ICasinoModel::Instance()->WidgetModel()->WidgetPanels()) {
    // Panels are matched by asset, so one that stays keeps its object and state. If there were A
    // and B and the model now names B and C, B is kept, C is created, and A is left in before and
    // removed.
    const auto known = std::find_if(before.begin(), before.end(),
                                    [&](const Panel& panel) { return panel->AssetId == widget.AssetData.AssetId(); });
    if (known == before.end()) {
      CreateCasinoWidgetPanel(widget.AssetData);
    } else {
      currentWidgetPanels.push_back(*known);
      before.erase(known);
    }
  }
  for (const Panel& panel : before) RemovePanel(*panel);
}

void CasinoWidgetPanelController::RemovePanel(CasinoWidgetPanel& panel) {
  // The open panel is hidden first and destroyed when it has gone; one that is not open, or not
  // running, goes at once.
  if (currentWidgetPanel.Get() != &panel || !panel.Running()) return panel.Owner().Destroy();
  // Added before the hiding starts, so that its end cannot be missed.
  panel.ComponentHiddenEvent.Add(this, &CasinoWidgetPanelController::DestroyPanelOnHiddenHandler);
  PutAwayPanel();
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  if (state->CurrentScene() == ApplicationScene::Game && !state->ReturnToLobbyRequestOutbound()) ShowMenu();
}

void CasinoWidgetPanelController::DestroyPanelOnHiddenHandler(Foundation::IVisualComponent& panel) {
  // A cast to a reference throws when it fails, so this handler may be added to panels only.
  dynamic_cast<CasinoWidgetPanel&>(panel).Owner().Destroy();
}

// It may not have come through the first time.
void CasinoWidgetPanelController::RequestPanelOf(WidgetType type) {
  const auto widgets = ICasinoModel::Instance()->WidgetModel()->WidgetPanels();
  // Takes the first widget of the type, and does nothing if there is none. It does not check for
  // an existing panel, so ask FindPanel first or a second one may be built.
  const auto widget =
      std::find_if(widgets.begin(), widgets.end(), [&](const WidgetData& each) { return each.Type == type; });
  if (widget != widgets.end()) CreateCasinoWidgetPanel(widget->AssetData);
}

// At once, or as soon as its bundle is there.
void CasinoWidgetPanelController::CreateCasinoWidgetPanel(const AssetData& view) {
  const auto bundles = ICasinoAssetBundleManager::Instance();
  const AssetBundleStatus status = bundles->CheckBundleLoadedStatus(view.BundleId);
  if (status == AssetBundleStatus::Loaded) return InstantiateWidgetPanel(view);
  if (status == AssetBundleStatus::Unknown) return;
  // A view that already waits is not entered twice, or its panel would be built twice when the
  // bundle comes.
  if (std::find(awaitedPanels.begin(), awaitedPanels.end(), view) != awaitedPanels.end()) return;
  // Entered before loading is asked for, so that a bundle that arrives during the call finds its
  // view waiting.
  awaitedPanels.push_back(view);
  bundles->ImmediatelyLoadAssetBundle(view.BundleId);
}

void CasinoWidgetPanelController::AssetBundleLoadedHandler(const std::string& bundleId, bool success) {
  // The update rebuilds awaitedPanels, so it must come before the list is taken below. Panels it
  // has just built are no longer on it and are not built again.
  if (success && buttons->Awaits(bundleId)) WidgetModelUpdateHandler();
  // The loop runs over a list of its own, because building a panel raises an event whose listeners
  // may add to awaitedPanels. Views of other bundles go back on the list; those of a bundle that
  // failed are dropped, and RequestPanelOf can ask again.
  const auto awaited = std::exchange(awaitedPanels, {});
  for (const AssetData& view : awaited) {
    if (view.BundleId != bundleId) {
      awaitedPanels.push_back(view);
    } else if (success) {
      InstantiateWidgetPanel(view);
    }
  }
}

void CasinoWidgetPanelController::InstantiateWidgetPanel(const AssetData& view) {
  const Ref<SceneObject> object = CreateView(view.AssetId(), *componentContainer);
  if (!object) return;
  if (!object->Get<CasinoWidgetPanel>()) return object->Destroy();  // its bundle is damaged
  object->SetSiblingIndex(0);                                       // the menu lies over it
  CasinoWidgetPanel& panel = *object->Get<CasinoWidgetPanel>();
  panel.AssetId = view.AssetId();
  panel.SetActive(false);
  panel.ComponentShownEvent.Add(this, &CasinoWidgetPanelController::WidgetPanelShownHandler);
  panel.ComponentHiddenEvent.Add(this, &CasinoWidgetPanelController::ComponentHiddenHandler);
  panel.WidgetClickEvent.Add(this, &CasinoWidgetPanelController::WidgetPanelClickHandler);
  panel.HideButtonClickEvent.Add(this, &CasinoWidgetPanelController::WidgetPanelHideButtonClickHandler);
  // A new panel starts out enabled, so it has to be told if interaction is off at the moment.
  if (!enabledState) panel.Disable();
  panel.FindModel();
  // Listed before the event is raised, so that a listener can already get it from FindPanel.
  currentWidgetPanels.push_back(&panel);
  WidgetPanelCreatedEvent(panel);
}

Ref<CasinoWidgetPanel> CasinoWidgetPanelController::FindPanel(WidgetType type) const {
  const auto found = std::find_if(currentWidgetPanels.begin(), currentWidgetPanels.end(),
                                  [&](const Panel& panel) { return panel->WidgetType() == type; });
  return found == currentWidgetPanels.end() ? Panel() : *found;
}

// The room on the screen

std::optional<Rect> CasinoWidgetPanelController::PanelBounds() const {
  // The menu is tested first because buttons is empty until the menu has been made. An open panel
  // does not count here, though it does in NeedsRoom.
  if (!casinoWidgetMenu || buttons->All().empty()) return {};
  return componentContainer->EnsureRect().WorldRect();
}

void CasinoWidgetPanelController::FitToScreen() {
  SideColumnController::FitToScreen();
  if (!casinoWidgetMenu) return;
  casinoWidgetMenu->ResetMenuPosition();
  // Comes last, after the fitting and the reset of the list, as both can move the places that
  // things fly to.
  RegisterAnimationPoints();
}

}  // namespace Vorq::Casino
