#pragma once

#include "integration/cabinet/ICabinetManager.h"

// How a game takes a button of the dash over for a while: the spin button may stop a wheel or skip a scene. All parts
// of the game share one reference for each kind of button.
//
//   const auto spin = InputUtility::SelectControl(DashButtonType::Spin);
//   spin->Triggered.Add(this, &WheelBonus::StopWheel);
//   spin->RequestDirectControl();
//   spin->EnableButton();
namespace Games::Shared::InputUtility {

using Integration::CabinetInterface::DashButtonType;
using Integration::CabinetInterface::MediaContainer;

class ControlReference final : public Object {
 public:
  explicit ControlReference(DashButtonType type) : type(type) {}

  DashButtonType ControlType() const { return type; }
  // Whether the dash has such buttons and all of them can be pressed.
  bool Enabled() const;
  void EnableButton();
  void DisableButton();

  // The button does only what the game makes of it, from now on, and is switched off at first. Each request wants its
  // release.
  void RequestDirectControl();
  void ReleaseDirectControl();
  // Gives the button pictures of the game; none give it back its own.
  void ReSkinDirectControl(const std::vector<MediaContainer>& media);
  // The same with pictures that the dash has by name.
  void SetButtonSkin(const std::string& skinName);

  // Pressed while the game holds it.
  Event<DashButtonType> ControlTriggered;
  Event<> Triggered;
  // The cabinet switches its dash on again.
  Event<DashButtonType> ControlCasinoReactivating;
  Event<> CasinoReactivating;

 private:
  const DashButtonType type;
};

Ref<ControlReference> SelectControl(DashButtonType type);

}  // namespace Games::Shared::InputUtility
