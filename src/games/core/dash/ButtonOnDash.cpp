#include "ButtonOnDash.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

SceneObject* ButtonOnDash(Integration::CabinetInterface::DashButtonType type) {
  const auto dash = Integration::CabinetInterface::ICabinetManager::Instance()->DashButtons();
  if (!dash) return nullptr;
  const auto buttons = dash->GetButtons(type);
  return buttons.empty() ? nullptr : &dynamic_cast<Component&>(*buttons.front()).Owner();
}

}  // namespace Games::Shared
