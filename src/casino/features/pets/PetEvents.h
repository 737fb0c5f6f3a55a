#pragma once

#include "base/commands/play/Pets.h"
#include "casino/events/ClientEvents.h"
#include "casino/events/server/ServerEventData.h"

namespace Vorq::Casino {

// Opens the pet's panel beside the game, where it does what the animation says. Empty for nothing special.
class ShowPetWidgetPanelEvent : public ShowCasinoWidgetPanelEvent {
 public:
  ShowPetWidgetPanelEvent(const std::string& animationId, bool addToEndOfQueue)
      : ShowCasinoWidgetPanelEvent(Casino::WidgetType::Pet, addToEndOfQueue), AnimationId(animationId) {}

  const std::string AnimationId;
};

// Has the pet come to the game's dash or leave it, or opens one of its menus there. The dash takes it out of the queue
// at once; it interrupts nothing.
class ShowPetDashMenuEvent : public ClientEvent {
 public:
  static constexpr char DashPetAnimator[] = "PetModule";
  static constexpr char HiddenDashPetAnimator[] = "HiddenDashPetAnimator";
  static constexpr char PurchaseFoodMenu[] = "PurchaseFoodMenu";
  static constexpr char ToyMenu[] = "ToyMenu";
  static constexpr char TrickMenu[] = "TrickMenu";

  explicit ShowPetDashMenuEvent(const std::string& menuType) : MenuType(menuType) {}
  std::string Type() const override { return "ShowPetDashMenu"; }
  bool IsPopup() const override { return false; }
  bool ShowInLobby() const override { return false; }
  bool ShowInGame() const override { return false; }

  const std::string MenuType;
};

// Opens the home of the pets on one of them.
class TriggerPetPopupEvent : public ClientEvent {
 public:
  TriggerPetPopupEvent(const std::string& petId, bool showUnlockAnimation, bool placeAtFrontOfQueue);
  std::string Type() const override { return "TriggerPetPopup"; }

  const std::string PetId;
  const bool PlayUnlockAnimation;
};

// Opens the popup in which the player raises the power-ups of a pet. Without an id: of the one he has with him.
class TriggerPetProgressPopupEvent : public ClientEvent {
 public:
  explicit TriggerPetProgressPopupEvent(const std::string& petId = {});
  std::string Type() const override { return "TriggerPetProgressPopup"; }

  const std::string PetId;
};

// Power-ups for the pet, which the player may hand out.
class TriggerPetPowerUpSelectAwardPopupEvent : public ServerEventData {
 public:
  TriggerPetPowerUpSelectAwardPopupEvent()
      : TriggerPetPowerUpSelectAwardPopupEvent(ServerCommands::TriggerPetSaleAwardPopup, 12) {}
  void ParseData(const INetworkData& data) override;

  int PowerUpsAwarded = 0;

 protected:
  using ServerEventData::ServerEventData;
};

class TriggerPetPowerUpSelectAllocatePopupEvent final : public TriggerPetPowerUpSelectAwardPopupEvent {
 public:
  TriggerPetPowerUpSelectAllocatePopupEvent()
      : TriggerPetPowerUpSelectAwardPopupEvent(ServerCommands::TriggerPetResourceAllocationPopup,
                                               EventPriority::TriggerPetPowerUpAllocationPopup) {}
  void ParseData(const INetworkData& data) override;
};

}  // namespace Vorq::Casino
