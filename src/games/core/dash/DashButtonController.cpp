#include "DashButtonController.h"

#include "engine/content/EnumNames.h"

namespace Games::Shared {

using Integration::GameLayerCategory;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<DashButtonController> registeredDashButtonController;
static const Registered<TexturedDashButtonController> registeredTexturedDashButtonController;
static const Registered<DashButtonDisabler> registeredDashButtonDisabler;

void DashButtonController::Describe(Fields& fields) {
  fields(NAMED(controlType));
  fields("ButtonPressed", static_cast<void (DashButtonController::*)()>(&DashButtonController::ButtonPressed));
}

Ref<InputUtility::ControlReference> DashButtonController::Control() {
  if (!controlReference) controlReference = InputUtility::SelectControl(controlType);
  return controlReference;
}

void DashButtonController::Enable(bool enable) {
  if (enable) {
    Control()->EnableButton();
  } else {
    Control()->DisableButton();
  }
}

void DashButtonController::TakeControl(bool buttonEnabled) {
  if (std::exchange(hasControl, true)) return;
  Control()->Triggered.AddUnique(this, &DashButtonController::TriggeredHandler);
  Control()->RequestDirectControl();
  Enable(buttonEnabled);
}

void DashButtonController::ReleaseControl() {
  if (!std::exchange(hasControl, false)) return;
  Control()->Triggered.Remove(this, &DashButtonController::TriggeredHandler);
  Control()->ReleaseDirectControl();
}

void TexturedDashButtonController::Describe(Fields& fields) {
  DashButtonController::Describe(fields);
  fields(NAMED(skinName, mediaComponents));
}

void TexturedDashButtonController::Enable(bool enable) {
  DashButtonController::Enable(enable);
  ReskinButton();
}

void TexturedDashButtonController::SetSkin(ButtonSkinsComponent::MediaName mediaName, Ref<Asset> skinObject) {
  const auto found = std::find_if(mediaComponents.begin(), mediaComponents.end(),
                                  [&](const ButtonSkinsComponent& each) { return each.mediaName == mediaName; });
  if (found == mediaComponents.end()) return;
  found->skinObject = skinObject;
  ReskinButton();
}

void TexturedDashButtonController::ReskinButton() {
  if (!skinName.empty()) return Control()->SetButtonSkin(skinName);
  std::vector<MediaContainer> media;
  for (const ButtonSkinsComponent& each : mediaComponents) {
    media.push_back({std::string(NameOf(each.mediaName)), each.mediaType, each.skinObject});
  }
  Control()->ReSkinDirectControl(media);
}

void DashButtonDisabler::DisableButtons() {
  const auto cabinet = ICabinetManager::Instance();
  const auto buttons = cabinet->DashButtons();
  for (const DashButtonType type : buttonsToDisable) {
    if (buttons) buttons->ControlButton<GameLayerCategory>(type, false);
  }
  cabinet->UpdateIncrementButtonSkin();
  cabinet->UpdateDecrementButtonSkin();
}

void DashButtonDisabler::ReleaseButtons() {
  const auto cabinet = ICabinetManager::Instance();
  const auto buttons = cabinet->DashButtons();
  for (const DashButtonType type : buttonsToDisable) {
    if (buttons) buttons->ReleaseButton<GameLayerCategory>(type);
  }
  cabinet->UpdateIncrementButtonSkin();
  cabinet->UpdateDecrementButtonSkin();
}

}  // namespace Games::Shared
