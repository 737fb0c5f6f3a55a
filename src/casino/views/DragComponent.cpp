#include "DragComponent.h"

namespace Vorq::Casino {

static const Registered<DragComponent> registeredDragComponent;

void DragComponent::OnCreated() {
  TouchDragComponent::OnCreated();
  for (Camera* const camera : World::Instance().Root().AllBelow<Camera>()) {
    if (camera->Owner().name == "CasinoBackCamera") gameRulesCamera = camera;
  }
}

}  // namespace Vorq::Casino
