#include "CarouselRoomButton.h"

#include "engine/scenes/Switch.h"

namespace Vorq::Casino {

static const Registered<CarouselRoomButton> registeredCarouselRoomButton;

void CarouselRoomButton::Describe(Fields& fields) {
  AnimatedButton::Describe(fields);
  fields("enabledState", openState);
  fields(NAMED(disabledState, lockedState, lockedIcon, infoTooltip, lockedTooltip, lockedTooltipText));
  fields(NAMED(tutorialTooltip, tutorialTooltipLocked, tutorialCompleteTooltip, tutorialTooltipUnlockLevelText));
  fields("ShowTutorialTooltip", &CarouselRoomButton::ShowTutorialTooltip);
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
  if (tutorialTooltipUnlockLevelText) tutorialTooltipUnlockLevelText->SetText(std::to_string(unlockLevel));
  ShowState();
}

void CarouselRoomButton::ShowState() {
  Switch(openState, !IsClosed() && !currentlySelectedRoom);
  Switch(disabledState, !IsClosed() && currentlySelectedRoom);
  Switch(lockedState, roomLocked);
}

void CarouselRoomButton::Disable() {
  AnimatedButton::Disable();
  if (lockedTooltip) lockedTooltip->Hide();
  if (infoTooltip) infoTooltip->Hide();
}

void CarouselRoomButton::ShowTutorialTooltip(bool tutorialComplete) {
  const auto& tooltip = tutorialComplete ? tutorialCompleteTooltip
                        : roomLocked     ? tutorialTooltipLocked
                                         : tutorialTooltip;
  if (tooltip) tooltip->Show();
}

void CarouselRoomButton::OnInputClick() {
  if (!IsClosed()) return AnimatedButton::OnInputClick();
  if (!enabledState) return;
  if (lockedIcon) lockedIcon->PlayLockedAnimation();
  if (lockedTooltip) lockedTooltip->Show(true);
}

}  // namespace Vorq::Casino
