/*
 * Keeps the list of dash buttons and settles who may switch each one. Control claims a button
 * under its name and counts the claims, Release takes them back one by one, and Switch enables or
 * disables without claiming. Holders are kept by name, so buttons that share a name share a
 * holder. Two events tell listeners such as DashController when a button is claimed and when it
 * comes back.
 */
#include "DashButtonManager.h"

namespace Vorq::Cabinet {

static const Registered<DashButtonManager> registeredDashButtonManager;

// Must name the same type as the default holder in ReferenceInfo, or a button that was reset would
// count as held by somebody.
static const ControlCategory cabinetCategory = typeid(Integration::CabinetLayerCategory);

void DashButtonManager::Describe(Fields& fields) { fields(NAMED(dashButtons)); }

void DashButtonManager::AddButton(IDashButton& button) {
  if (!HasButton(button.ButtonName())) dashButtons.push_back(Ref<IDashButton>(&button).As<DashButton>());
}

void DashButtonManager::RemoveButton(ControlCategory category, IDashButton& button) {
  // Has to come before the erase, because Release finds the button through Select, which knows
  // only what is still in the list.
  ReleaseButton(category, button.ButtonName());
  std::erase_if(dashButtons, [&](const auto& each) { return each == Ref<IDashButton>(&button).As<DashButton>(); });
}

DashButtonManager::ButtonList DashButtonManager::Select(DashButtonType type) const {
  ButtonList found;
  for (const auto& button : dashButtons) {
    if (button && button->Type() == type) found.push_back(button);
  }
  return found;
}

DashButtonManager::ButtonList DashButtonManager::Select(const std::string& buttonName) const {
  ButtonList found;
  for (const auto& button : dashButtons) {
    if (button && button->ButtonName() == buttonName) found.push_back(button);
  }
  return found;
}

std::vector<Ref<DashButtonManager::IDashButton>> DashButtonManager::Contracts(const ButtonList& buttons) {
  return {buttons.begin(), buttons.end()};
}

bool DashButtonManager::ButtonIsAvailable(ControlCategory category, const std::string& buttonName) const {
  const auto info = controllingHandles.find(buttonName);
  if (info == controllingHandles.end()) return true;
  // What the cabinet holds is open to all, so a game can take a button from the cabinet but not
  // from another category.
  return info->second.holder == category || info->second.holder == cabinetCategory;
}

template <class Selector>
void DashButtonManager::Switch(ControlCategory category, const std::vector<Selector>& selectors, bool enable) {
  for (const Selector& selector : selectors) {
    for (const auto& button : Select(selector)) {
      if (!ButtonIsAvailable(category, button->ButtonName())) continue;
      if (enable) {
        button->Enable();
      } else {
        button->Disable();
      }
    }
  }
}

void DashButtonManager::Control(ControlCategory category, const ButtonList& buttons, bool enable) {
  for (const auto& button : buttons) {
    const std::string& name = button->ButtonName();
    if (!ButtonIsAvailable(category, name)) continue;
    ReferenceInfo& info = controllingHandles[name];
    info.holder = category;
    ++info.refCount;
    // The holder is set by now, so a handler that asks ButtonIsAvailable gets the new answer.
    // Switch comes after it and has the last word on whether the button is enabled.
    if (category != cabinetCategory) DefaultBehaviorRemoved(name);
    Switch<std::string>(category, {name}, enable);
  }
}

void DashButtonManager::Release(ControlCategory category, const ButtonList& buttons) {
  for (const auto& button : buttons) {
    const auto info = controllingHandles.find(button->ButtonName());
    // Only the holder counts down. After two claims the first release leaves 1 and stops here, the
    // second reaches 0 and goes on.
    if (info == controllingHandles.end() || info->second.holder != category || --info->second.refCount > 0) continue;
    info->second = {};
    DefaultBehaviorRestored(button->ButtonName());
  }
}

void DashButtonManager::ClearAllReferences() {
  for (const auto& button : dashButtons) {
    if (!button) continue;
    if (button->HasCustomSkin()) button->SetSkin(std::nullopt);  // for which a game need not hold it
    const auto info = controllingHandles.find(button->ButtonName());
    if (info == controllingHandles.end() || info->second.refCount == 0) continue;
    // Drops all claims at once: a count of 3 goes to 0 with a single event.
    info->second = {};
    DefaultBehaviorRestored(button->ButtonName());
  }
}

void DashButtonManager::RegisterButtonClick(DashButtonType type, const Click& action) {
  // Reaches the buttons that are in the list now; one added later does not get the action.
  for (const auto& button : Select(type)) button->DashButtonClickEvent.Add(action);
}

void DashButtonManager::RegisterButtonClick(const std::string& buttonName, const Click& action) {
  for (const auto& button : Select(buttonName)) button->DashButtonClickEvent.Add(action);
}

void DashButtonManager::UnregisterButtonClick(DashButtonType type, const Click& action) {
  for (const auto& button : Select(type)) button->DashButtonClickEvent.Remove(action);
}

void DashButtonManager::UnregisterButtonClick(const std::string& buttonName, const Click& action) {
  for (const auto& button : Select(buttonName)) button->DashButtonClickEvent.Remove(action);
}

}  // namespace Vorq::Cabinet
