#include "SideColumnController.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

using namespace Integration::CabinetInterface;

static constexpr float columnWidth = 188;

void SideColumnController::InitializeController() {
  const glm::vec2 corner = {side == Side::Left ? 0 : 1, 1};
  ScaleToWidth();
  Container->EnsureRect().SetPivot(corner);
  componentContainer = &Container->AddChild("Column");
  RectTransform& column = componentContainer->EnsureRect();
  column.SetAnchors(corner, corner);
  column.SetPivot(corner);
  column.SetSize({columnWidth, referenceHeight});
  column.SetAnchoredPosition({0, 0});
  ICabinetManager::Instance()->GamePanelManager()->DisplayModeChanged.Add(
      this, &SideColumnController::DisplayModeChangedHandler);
}

void SideColumnController::FitToScreen() {
  const float scale = Container->Get<Foundation::RectTransformScaler>()->ScaleFactor();
  const float width = NeedsRoom() ? columnWidth * scale : 0;
  PanelRemote->AdjustLayout({.unsetMissingSizes = true, .preferredWidth = width, .minimumWidth = width});
  componentContainer->EnsureRect().SetSize(1, PanelRemote->CurrentRect().Size().y / scale);
}

bool SideColumnController::IsSideTaken() const {
  return Has(displayMode, side == Side::Left ? DisplayMode::HideLeftHud : DisplayMode::HideRightHud);
}

bool SideColumnController::IsSideInvisible() const {
  return Has(displayMode, side == Side::Left ? DisplayMode::InvisibleLeftHud : DisplayMode::InvisibleRightHud);
}

void SideColumnController::GiveRoomBack() {
  if (isLeaving && IsOutOfSight() && !KeepsItsRoom()) UnBindRemote();
}

void SideColumnController::DisplayModeChangedHandler(DisplayMode mode, DisplayModeChangeBehavior behavior) {
  displayMode = mode;
  if (!IsWanted()) return;
  if (behavior == DisplayModeChangeBehavior::Instant) {
    SetActive(!IsSideHidden());
  } else if (IsSideHidden()) {
    Go();
  } else {
    Come();
  }
}

}  // namespace Vorq::Casino
