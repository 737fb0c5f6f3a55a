#pragma once

#include "InputUtility.h"

namespace Games::Shared {

using Integration::CabinetInterface::DashButtonType;
using Integration::CabinetInterface::MediaContainer;
using Integration::CabinetInterface::MediaContainerType;

// One button of the dash in the hands of a game. In-game buttons may press it, too.
class DashButtonController : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void ButtonPressed(const std::string& /*customButtonAction*/) { ButtonPressed(); }
  virtual void ButtonPressed() { ButtonPressedEvent(); }
  virtual void Enable(bool enable);
  // Asking for what one has changes nothing.
  virtual void TakeControl(bool buttonEnabled);
  virtual void ReleaseControl();
  bool HasControl() const { return hasControl; }
  bool Enabled() { return Control()->Enabled(); }

  Event<> ButtonPressedEvent;

  DashButtonType controlType = DashButtonType::Custom;

 protected:
  Ref<InputUtility::ControlReference> Control();

 private:
  void TriggeredHandler() { ButtonPressed(); }

  Ref<InputUtility::ControlReference> controlReference;
  bool hasControl = false;
};

// The art of one state of a button.
struct ButtonSkinsComponent {
  enum class MediaName { Enabled, Disabled, Down, Over };

  MediaName mediaName = MediaName::Enabled;
  MediaContainerType mediaType = MediaContainerType::Empty;
  Ref<Asset> skinObject;
  void Describe(Fields& fields) { fields(NAMED(mediaName, mediaType, skinObject)); }
};

// The button also looks as the game wants while it is held.
class TexturedDashButtonController : public DashButtonController {
 public:
  void Describe(Fields& fields) override;

  void Enable(bool enable) override;
  // Changes the art of a state that has some.
  virtual void SetSkin(ButtonSkinsComponent::MediaName mediaName, Ref<Asset> skinObject);
  virtual void ReskinButton();
  // Without art of the game's the button looks like the dash. One with a skin's name keeps that.
  void ClearSkin() { skinName.empty() ? Control()->ReSkinDirectControl({}) : ReskinButton(); }

  std::string skinName;  // one that the dash knows; else the game's own art counts
  std::vector<ButtonSkinsComponent> mediaComponents;
};

// Holds buttons switched off for as long as it is active.
class DashButtonDisabler : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(buttonsToDisable)); }

  std::vector<DashButtonType> buttonsToDisable;

 protected:
  void OnEnabled() override { DisableButtons(); }
  void OnDisabled() override { ReleaseButtons(); }

  virtual void DisableButtons();
  virtual void ReleaseButtons();
};

}  // namespace Games::Shared
