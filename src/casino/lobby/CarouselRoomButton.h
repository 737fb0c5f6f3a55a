#pragma once

#include "CarouselItemData.h"
#include "casino/icons/LockIcon.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/texts/PlaceholderText.h"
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
  // On the player's way through the rooms. Clips call it.
  void ShowTutorialTooltip(bool tutorialComplete);

 protected:
  void OnInputClick() override;

 private:
  void ShowState();
  // A room whose button has no look for that is open to everybody.
  bool IsClosed() const { return roomLocked && lockedState; }

  Ref<SceneObject> openState, disabledState, lockedState;  // for whoever may go there, is there, or has to wait
  Ref<LockIcon> lockedIcon;
  Ref<Foundation::SelfClosingReversableAnimatedComponent> infoTooltip, lockedTooltip;
  Ref<Foundation::SelfClosingReversableAnimatedComponent> tutorialTooltip, tutorialTooltipLocked,
      tutorialCompleteTooltip;
  Ref<PlaceholderText> tutorialTooltipUnlockLevelText;
  Ref<Label> lockedTooltipText;
  std::string lockedTooltipInitialText;  // "%DT%" stands for the level
  std::string carouselRoomId;
  bool currentlySelectedRoom = false, roomLocked = false;
};

}  // namespace Vorq::Casino
