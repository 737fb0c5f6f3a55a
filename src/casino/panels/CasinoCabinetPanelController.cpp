#include "CasinoCabinetPanelController.h"

#include "integration/ICasinoAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

using namespace Integration::CabinetInterface;

void CasinoCabinetPanelController::OnCreated() {
  PanelRemote = ICabinetManager::Instance()->PanelLayoutManager()->RequestUnboundControl();
  Container = &World::Instance().Root().AddChild("ComponentContainer");
  Container->EnsureRect().StretchToParent();
  PanelRemote->AddContent(*Container);
  InitializeController();
}

void CasinoCabinetPanelController::BindRemote() {
  if (!PanelRemote->IsBound()) {
    PanelRemote = ICabinetManager::Instance()->PanelLayoutManager()->RequestControl(PanelId(), PanelRemote);
  }
  const PoweredOn handler{this, &CasinoCabinetPanelController::PanelPoweredOnHandler};
  PanelRemote->RemovePoweredOnHandler(handler);
  PanelRemote->AddPoweredOnHandler(handler);
}

void CasinoCabinetPanelController::UnBindRemote(UnbindBehavior behavior) {
  PanelRemote = PanelRemote->UnBind(behavior);
}

void CasinoCabinetPanelController::PanelPoweredOnHandler() {
  AdjustPanel();
  PanelActive();
}

void CasinoCabinetPanelController::ScaleToWidth(float reference) {
  auto& scaler = Container->Ensure<Foundation::RectTransformWidthScaler>();
  scaler.SetReferenceSize(reference);
  scaler.ScaleFactorUpdated.AddUnique(this, &CasinoCabinetPanelController::ScaleFactorUpdatedHandler);
  containerScaler = &scaler;
}

void CasinoCabinetPanelController::AdjustPanel() {
  const Ref<SceneObject> content = SizedContent();
  if (!content || !containerScaler) return;
  const glm::vec2 size = content->EnsureRect().Size() * containerScaler->ScaleFactor();
  PanelRemote->AdjustLayout({.unsetMissingSizes = true, .preferredHeight = size.y, .preferredWidth = size.x});
}

void CasinoCabinetPanelController::AddSortingLayerCanvas(const std::string& sortingLayer, int order) {
  auto& canvas = Container->Ensure<Canvas>();
  canvas.sortingLayer = sortingLayer;
  canvas.sortingOrder = order;
  canvas.overrideSorting = true;
}

Ref<SceneObject> CasinoCabinetPanelController::CreateView(const std::string& assetId, SceneObject& below) {
  const auto view =
      Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(Integration::AssetData::FromId(assetId));
  return view ? Ref<SceneObject>(&view->Copy(below)) : Ref<SceneObject>();
}

}  // namespace Vorq::Casino
