#include "DragComponent.h"

#include "engine/ui/Canvas.h"

namespace Vorq::Casino {

static const Registered<DragComponent> registeredDragComponent;

void DragComponent::OnCreated() {
  TouchDragComponent::OnCreated();
  for (Camera* const camera : World::Instance().Root().AllBelow<Camera>()) {
    if (camera->Owner().name == "CasinoBackCamera") gameRulesCamera = camera;
  }
  Canvas* const canvas = gameRulesCamera ? nullptr : Canvas::Above(Owner());
  if (canvas) gameRulesCamera = canvas->ViewCamera();
}

void DragComponent::TranslatePage() {
  for (const Ref<SceneObject>& page : rulePagesContainers) page->localPosition.x += dragMovement;
}

}  // namespace Vorq::Casino
