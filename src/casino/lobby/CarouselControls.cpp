/*
 * Turns taps on arrows, room buttons and page dots into events, and shows the rooms, page and
 * arrows that its callers set. OnCreated connects the buttons; UpdateBounds lays the containers
 * out again when the rectangle changes and keeps the widths for the getters. The tutorial is a run
 * of animator clips counted by currentTutorialStep, and that count decides what a tap on a
 * tutorial button means.
 */
#include "CarouselControls.h"

namespace Vorq::Casino {

static const Registered<CarouselControls> registeredCarouselControls;

void CarouselControls::Describe(Fields& fields) {
  fields(NAMED(leftArrowContainer, rightArrowContainer, roomMenuContainer, paginationMenu));
  // The slots follow CarouselNavigationArrow: ArrowClicked casts the index to it, and
  // ShowNavigationArrows takes slots 0 and 1 as the way to the start.
  fields("leftArrow, leftEdgeArrow, rightArrow, rightEdgeArrow", arrows[0], arrows[1], arrows[2], arrows[3]);
  fields(NAMED(carouselRoomButtons, referenceWidth, paddingTop, paddingBottom, paginationPadding));
  fields(NAMED(tutorialAnimator, skipTutorialButton, startTutorialButton, tutorialButtons));
  fields(NAMED(tutorialLockIcon, tutorialTooltipLockedState, tutorialTooltipUnlockedState));
  // Without this name the clips could not reach the handler, and the end of the tutorial would not
  // be told.
  fields("TutorialHiddenAnimationHandler", &CarouselControls::TutorialHiddenAnimationHandler);
}

// Arrows, page menu and tutorial buttons may be missing from a view, but each entry of
// carouselRoomButtons must be set. The arrows stay hidden until a caller says that there is
// something to turn.
void CarouselControls::OnCreated() {
  for (const auto& arrow : arrows) {
    if (arrow) arrow->ClickEvent.Add(this, &CarouselControls::ArrowClicked);
  }
  for (const auto& button : carouselRoomButtons) button->ClickEvent.Add(this, &CarouselControls::RoomClicked);
  if (paginationMenu) paginationMenu->PaginationButtonClickedEvent.Add(this, &CarouselControls::PageClicked);
  if (skipTutorialButton) skipTutorialButton->ClickEvent.Add(this, &CarouselControls::SkipTutorialClicked);
  if (startTutorialButton) startTutorialButton->ClickEvent.Add(this, &CarouselControls::StartTutorialClicked);
  ShowNavigationArrows(false, false);
}

void CarouselControls::ArrowClicked(Foundation::IAnalyticButton& arrow) {
  for (size_t i = 0; i < arrows.size(); ++i) {
    if (arrows[i].Get() == &arrow) return NavigationArrowClickedEvent(static_cast<CarouselNavigationArrow>(i));
  }
}

void CarouselControls::RoomClicked(Foundation::IAnalyticButton& button) {
  // The cast throws for another kind of button, so only room buttons may be connected to this
  // handler.
  const CarouselRoomType room = dynamic_cast<CarouselRoomButton&>(button).RoomType();
  SetCurrentlySelectedRoom(room);
  CarouselRoomSelectedEvent(room);
}

void CarouselControls::ShowNavigationArrows(bool toStart, bool toEnd) {
  for (size_t i = 0; i < arrows.size(); ++i) {
    if (arrows[i]) arrows[i]->SetActive(i < 2 ? toStart : toEnd);
  }
}

void CarouselControls::SetPageCount(int count) {
  if (paginationMenu) paginationMenu->SetPageCount(count);
}

void CarouselControls::SelectPage(int pageNumber) {
  if (paginationMenu) paginationMenu->SetCurrentPage(pageNumber);
}

void CarouselControls::ShowRooms(const std::set<CarouselRoomType>& rooms) {
  for (const auto& button : carouselRoomButtons) button->SetActive(rooms.contains(button->RoomType()));
}

void CarouselControls::SetRoomUnlockLevels(CarouselRoomType roomType, int unlockLevel, int playerLevel) {
  for (const auto& button : carouselRoomButtons) {
    // The unlock level itself opens the room: with unlockLevel 10, a player at level 9 sees it
    // locked and one at level 10 does not.
    if (button->RoomType() == roomType) button->SetLockedState(playerLevel < unlockLevel, unlockLevel);
  }
  if (roomType != CarouselRoomType::HighLimit) return;
  const bool isLocked = playerLevel < unlockLevel;
  if (tutorialLockIcon) tutorialLockIcon->SetActive(isLocked);
  if (tutorialTooltipLockedState) tutorialTooltipLockedState->SetActive(isLocked);
  if (tutorialTooltipUnlockedState) tutorialTooltipUnlockedState->SetActive(!isLocked);
}

void CarouselControls::SetCurrentlySelectedRoom(CarouselRoomType roomType) {
  for (const auto& button : carouselRoomButtons) button->SetCurrentRoom(button->RoomType() == roomType);
}

// Everything has the size that fits the width of the screen; only the room menu is as high as the tiles.
void CarouselControls::UpdateBounds() {
  const glm::vec2 size = Owner().EnsureRect().Size();
  // A view 2000 wide with a referenceWidth of 1000 gives a scale of 2, and the paddings below
  // count in those reference units.
  const float scale = size.x / referenceWidth;
  leftMenuWidth = 0;
  if (roomMenuContainer) {
    const glm::vec2 menu = roomMenuContainer->EnsureRect().Size();
    // Fills the height between the paddings. With scale 2, height 1000, paddings 50 above and 100
    // below, 700 remain, so a menu 350 high is scaled by 2 and its centre moves up by 50.
    const float menuScale = (size.y - (paddingTop + paddingBottom) * scale) / menu.y;
    roomMenuContainer->localPosition.y = scale * (paddingBottom - paddingTop) / 2;
    roomMenuContainer->localScale = {menuScale, menuScale, 1};
    leftMenuWidth = menuScale * menu.x;
  }
  for (const auto& container : {leftArrowContainer, rightArrowContainer}) {
    if (container) container->localScale = {scale, scale, 1};
  }
  arrowWidth = rightArrowContainer ? scale * rightArrowContainer->EnsureRect().Size().x : 0;
  // Starts where the room menu ends, so leftMenuWidth has to be worked out before this; without a
  // menu it is 0.
  if (leftArrowContainer) {
    auto& left = leftArrowContainer->EnsureRect();
    left.SetAnchoredPosition({leftMenuWidth, left.AnchoredPosition().y});
  }
  if (!paginationMenu) return;
  paginationMenu->Owner().localScale = {scale, scale, 1};
  paginationMenu->Owner().localPosition.y = -size.y / 2 + scale * (paddingBottom - paginationPadding);
}

// The tutorial

void CarouselControls::StartTutorial() {
  // With no animator there is nothing to show, so whoever waits for the end is told at once.
  if (!tutorialAnimator) return TutorialCompleteEvent();
  currentTutorialStep = 0;
  for (const auto& button : tutorialButtons) {
    // Each button disconnects itself when it is used. A new start connects it again, and one that
    // was not used is not connected twice.
    if (button) button->ClickEvent.AddUnique(this, &CarouselControls::TutorialButtonClicked);
  }
  ShowNextTutorialStep();
}

void CarouselControls::ShowNextTutorialStep() {
  static constexpr const char* states[] = {"Carousel_Tutorial1_Show", "Carousel_Tutorial2_Show",
                                           "Carousel_Tutorial3_Show", "Carousel_Tutorial4_Show",
                                           "Carousel_Tutorial5_Show", "Carousel_Tutorial5_Hide"};
  // The count goes up as a clip starts, so it is 1 while the offer is shown. The sixth call plays
  // the hiding clip, and further calls do nothing.
  if (currentTutorialStep < static_cast<int>(std::size(states))) tutorialAnimator->Play(states[currentTutorialStep++]);
}

void CarouselControls::StartTutorialClicked(Foundation::IAnalyticButton&) {
  // Only the offer can be accepted; a second tap finds the count at 2 and does not skip a room.
  if (currentTutorialStep == 1) ShowNextTutorialStep();
}

// Whichever of the buttons it was: the steps have their order. One that fades out may be tapped a second time.
void CarouselControls::TutorialButtonClicked(Foundation::IAnalyticButton& button) {
  using enum CarouselRoomType;
  static constexpr CarouselRoomType rooms[] = {Classic, Tournament, HighLimit, Lobby};
  // The first room belongs to the second clip: a count of 2 gives step 0, Classic, and a count of
  // 5 gives step 3, Lobby, the last. During the offer the step is -1, and after the hiding clip it
  // is 4; both are ignored.
  const int step = currentTutorialStep - 2;
  if (step < 0 || step >= static_cast<int>(std::size(rooms))) return;
  // Disconnected before the step moves on, so that a second tap on the same button does not use up
  // the next room.
  button.ClickEvent.Remove(this, &CarouselControls::TutorialButtonClicked);
  TutorialButtonClickedEvent(rooms[step], rooms[step] == Lobby);
  ShowNextTutorialStep();
}

// Undoes Deactivate. Neither touches the tutorial buttons, so the tutorial can go on while the
// rest is disabled.
void CarouselControls::Activate() {
  for (const auto& arrow : arrows) {
    if (arrow) arrow->Enable();
  }
  for (const auto& button : carouselRoomButtons) button->Enable();
  if (paginationMenu) paginationMenu->Activate();
}

void CarouselControls::Deactivate() {
  for (const auto& arrow : arrows) {
    if (arrow) arrow->Disable();
  }
  for (const auto& button : carouselRoomButtons) button->Disable();
  if (paginationMenu) paginationMenu->Deactivate();
}

}  // namespace Vorq::Casino
