#pragma once

#include "ControlCategory.h"
#include "DashButtonType.h"
#include "engine/Engine.h"

namespace Integration::CabinetInterface {

// A button of the dash as those see it who may claim it.
class IDashButton {
 public:
  virtual ~IDashButton() = default;

  virtual DashButtonType Type() const = 0;
  virtual const std::string& ButtonName() const = 0;
  virtual bool Enabled() const = 0;

  // Raised by a click while the button is enabled, whoever holds it.
  Event<IDashButton&> DashButtonClickEvent;
};

// Shares the buttons of the dash between the cabinet and the loaded game. Whoever claims a button drives it alone until
// each claim has been released; what the other side asks meanwhile is passed over:
//
//   dash->ControlButton<GameLayerCategory>(DashButtonType::Spin, false);  // no spin during the bonus
//   dash->ReleaseButton<GameLayerCategory>(DashButtonType::Spin);
class IDashButtonManager {
 public:
  virtual ~IDashButtonManager() = default;
  using Click = Event<IDashButton&>;

  virtual void AddButton(IDashButton& button) = 0;
  virtual void RemoveButton(ControlCategory category, IDashButton& button) = 0;
  virtual bool HasButton(DashButtonType type) const = 0;
  virtual bool HasButton(const std::string& buttonName) const = 0;
  // Whether that side may act on the button now.
  virtual bool ButtonIsAvailable(ControlCategory category, const std::string& buttonName) const = 0;
  virtual std::vector<Ref<IDashButton>> GetButtons(DashButtonType type) const = 0;
  virtual std::vector<Ref<IDashButton>> GetButtons(const std::string& buttonName) const = 0;

  virtual void EnableButtons(ControlCategory category, const std::vector<DashButtonType>& types) = 0;
  virtual void EnableButtons(ControlCategory category, const std::vector<std::string>& buttonNames) = 0;
  virtual void DisableButtons(ControlCategory category, const std::vector<DashButtonType>& types) = 0;
  virtual void DisableButtons(ControlCategory category, const std::vector<std::string>& buttonNames) = 0;
  // Claims the buttons, and switches them on or off. Claims add up.
  virtual void ControlButton(ControlCategory category, DashButtonType type, bool enable) = 0;
  virtual void ControlButton(ControlCategory category, const std::string& buttonName, bool enable) = 0;
  virtual void ReleaseButton(ControlCategory category, DashButtonType type) = 0;
  virtual void ReleaseButton(ControlCategory category, const std::string& buttonName) = 0;

  // Whoever holds a button, clicks are told to all who registered.
  virtual void RegisterButtonClick(DashButtonType type, const Click& buttonPressedAction) = 0;
  virtual void RegisterButtonClick(const std::string& buttonName, const Click& buttonPressedAction) = 0;
  virtual void UnregisterButtonClick(DashButtonType type, const Click& buttonPressedAction) = 0;
  virtual void UnregisterButtonClick(const std::string& buttonName, const Click& buttonPressedAction) = 0;

  template <class Category, class Selector>
  void ControlButton(const Selector& selector, bool enable) {
    ControlButton(typeid(Category), selector, enable);
  }
  template <class Category, class Selector>
  void ReleaseButton(const Selector& selector) {
    ReleaseButton(typeid(Category), selector);
  }
  template <class Category>
  void EnableButtons(const std::vector<DashButtonType>& types) {
    EnableButtons(typeid(Category), types);
  }
  template <class Category>
  void DisableButtons(const std::vector<DashButtonType>& types) {
    DisableButtons(typeid(Category), types);
  }
};

}  // namespace Integration::CabinetInterface
