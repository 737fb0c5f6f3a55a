/*
 * Lets callers find, switch and claim dash buttons by type or by name. Both ways end in the same
 * private helpers: Switch for enabling and disabling, Control for a claim, Release for giving it
 * back. Claims are kept by button name in controllingHandles, and a holder that has called
 * ControlButton twice must call ReleaseButton twice. When the component is disabled, the claims
 * that are left are dropped.
 */
#pragma once

#include "DashButton.h"

namespace Vorq::Cabinet {

using Integration::ControlCategory;

// Knows the buttons of the dash and who holds each of them. The cabinet holds what nobody has claimed.
class DashButtonManager : public Component, public virtual Integration::CabinetInterface::IDashButtonManager {
 public:
  using IDashButton = Integration::CabinetInterface::IDashButton;

  void Describe(Fields& fields) override;

  void AddButton(IDashButton& button) override;
  void RemoveButton(ControlCategory category, IDashButton& button) override;
  bool HasButton(DashButtonType type) const override { return !Select(type).empty(); }
  bool HasButton(const std::string& buttonName) const override { return !Select(buttonName).empty(); }
  bool ButtonIsAvailable(ControlCategory category, const std::string& buttonName) const override;
  std::vector<Ref<IDashButton>> GetButtons(DashButtonType type) const override { return Contracts(Select(type)); }
  std::vector<Ref<IDashButton>> GetButtons(const std::string& name) const override { return Contracts(Select(name)); }

  using IDashButtonManager::ControlButton;
  using IDashButtonManager::DisableButtons;
  using IDashButtonManager::EnableButtons;
  using IDashButtonManager::ReleaseButton;
  // Leaves no claim behind, so another category can switch an unclaimed button back at any time.
  // Buttons held by a category other than this one or the cabinet are passed over.
  void EnableButtons(ControlCategory category, const std::vector<DashButtonType>& types) override {
    Switch(category, types, true);
  }
  void EnableButtons(ControlCategory category, const std::vector<std::string>& names) override {
    Switch(category, names, true);
  }
  void DisableButtons(ControlCategory category, const std::vector<DashButtonType>& types) override {
    Switch(category, types, false);
  }
  void DisableButtons(ControlCategory category, const std::vector<std::string>& names) override {
    Switch(category, names, false);
  }
  // Claims the buttons of the type that are free to the category, each under its own name, and
  // switches them. A second call by the holder raises the count.
  void ControlButton(ControlCategory category, DashButtonType type, bool enable) override {
    Control(category, Select(type), enable);
  }
  void ControlButton(ControlCategory category, const std::string& name, bool enable) override {
    Control(category, Select(name), enable);
  }
  void ReleaseButton(ControlCategory category, DashButtonType type) override { Release(category, Select(type)); }
  void ReleaseButton(ControlCategory category, const std::string& name) override { Release(category, Select(name)); }

  void RegisterButtonClick(DashButtonType type, const Click& action) override;
  void RegisterButtonClick(const std::string& buttonName, const Click& action) override;
  void UnregisterButtonClick(DashButtonType type, const Click& action) override;
  void UnregisterButtonClick(const std::string& buttonName, const Click& action) override;

  // The buttons of a type with all that they can do.
  template <class T = DashButton>
  std::vector<Ref<T>> Buttons(DashButtonType type) const {
    std::vector<Ref<T>> found;
    for (const Ref<DashButton>& button : Select(type)) {
      // A button that is no T is left out, so Buttons<SpinButton>(Spin) returns only those spin
      // buttons that are of that class.
      if (const auto match = button.template As<T>()) found.push_back(match);
    }
    return found;
  }

  // Raised after the entry was reset, so a handler already finds the button free. A release that
  // leaves further claims raises nothing.
  Event<const std::string&> DefaultBehaviorRestored;  // the button that is the cabinet's again
  Event<const std::string&> DefaultBehaviorRemoved;   // the button that somebody has claimed

 protected:
  // A game that ends with the dash cannot give anything back.
  void OnDisabled() override { ClearAllReferences(); }

 private:
  using ButtonList = std::vector<Ref<DashButton>>;
  // The defaults are the unclaimed state, to which Release and ClearAllReferences return an entry
  // by assigning {}.
  struct ReferenceInfo {
    ControlCategory holder = typeid(Integration::CabinetLayerCategory);
    int refCount = 0;
  };

  // Leaves out empty entries and returns a list of its own, so a handler may add or remove buttons
  // while Control or Release goes through the result.
  ButtonList Select(DashButtonType type) const;
  ButtonList Select(const std::string& buttonName) const;
  static std::vector<Ref<IDashButton>> Contracts(const ButtonList& buttons);
  template <class Selector>
  void Switch(ControlCategory category, const std::vector<Selector>& selectors, bool enable);
  void Control(ControlCategory category, const ButtonList& buttons, bool enable);
  void Release(ControlCategory category, const ButtonList& buttons);
  void ClearAllReferences();

  // May hold empty Refs, which is why Select and ClearAllReferences test each one.
  ButtonList dashButtons;
  std::map<std::string, ReferenceInfo> controllingHandles;  // by the names of the buttons that were claimed once
};

}  // namespace Vorq::Cabinet
