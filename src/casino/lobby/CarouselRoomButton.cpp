#include "CarouselRoomButton.h"

namespace Vorq::Casino {

static const Registered<CarouselRoomButton> registeredCarouselRoomButton;

void CarouselRoomButton::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields(NAMED(disabledState, lockedState, lockedIcon, lockedTooltip, lockedTooltipText));
  fields(NAMED(lockedTooltipInitialText, carouselRoomId));
}

void CarouselRoomButton::SetCurrentRoom(bool currentRoom) {
  currentlySelectedRoom = currentRoom;
  ShowState();
}

void CarouselRoomButton::SetLockedState(bool locked, int unlockLevel) {
  roomLocked = locked;
  if (lockedTooltipText) {
    lockedTooltipText->text = ReplaceAll(lockedTooltipInitialText, "%DT%", std::to_string(unlockLevel));
  }
  ShowState();
}

void CarouselRoomButton::ShowState() {
  if (disabledState) disabledState->SetActive(!roomLocked && currentlySelectedRoom);
  if (lockedState) lockedState->SetActive(roomLocked);
}

void CarouselRoomButton::Disable() {
  AnimatedButton::Disable();
  if (lockedTooltip) lockedTooltip->Hide();
}

// The room in which the player is leads nowhere.
void CarouselRoomButton::OnInputClick() {
  if (!roomLocked) {
    if (!currentlySelectedRoom) AnimatedButton::OnInputClick();
    return;
  }
  if (!enabledState) return;
  if (lockedIcon) lockedIcon->PlayLockedAnimation();
  if (lockedTooltip) lockedTooltip->Show();
}

}  // namespace Vorq::Casino
