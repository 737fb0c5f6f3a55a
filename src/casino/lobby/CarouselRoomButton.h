#pragma once

#include "CarouselItemData.h"
#include "casino/icons/LockIcon.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// The way into one of the lobby's rooms. It is locked until the player has reached the room's level.
class CarouselRoomButton final : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  CarouselRoomType RoomType() const { return ConvertRoomStringToCarouselRoomType(carouselRoomId); }
  void SetCurrentRoom(bool currentRoom);
  void SetLockedState(bool locked, int unlockLevel);
  void Disable() override;

 protected:
  void OnInputClick() override;

 private:
  void ShowState();

  Ref<SceneObject> disabledState, lockedState;  // shown over the open look
  Ref<LockIcon> lockedIcon;
  Ref<Foundation::SelfClosingReversableAnimatedComponent> lockedTooltip;
  Ref<Label> lockedTooltipText;
  std::string lockedTooltipInitialText;  // "%DT%" stands for the level
  std::string carouselRoomId;
  bool currentlySelectedRoom = false, roomLocked = false;
};

}  // namespace Vorq::Casino
