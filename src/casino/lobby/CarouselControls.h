#pragma once

#include <set>

#include "CarouselItemData.h"
#include "CarouselRoomButton.h"
#include "PaginationMenu.h"

namespace Vorq::Casino {

enum class CarouselNavigationArrow { Left, LeftEdge, Right, RightEdge };

// What lies over the lobby's rooms: the way to the other rooms, and arrows and dots to turn the pages of this one. It
// only tells of taps; the room says what there is to turn.
class CarouselControls : public Component {
 public:
  void Describe(Fields& fields) override;

  void ShowNavigationArrows(bool toStart, bool toEnd);
  void SetPageCount(int count);
  void SelectPage(int pageNumber);
  void ShowRooms(const std::set<CarouselRoomType>& rooms);  // the ways into them
  void SetRoomUnlockLevels(CarouselRoomType roomType, int unlockLevel, int playerLevel);
  void SetCurrentlySelectedRoom(CarouselRoomType roomType);
  void UpdateBounds();
  // What the room menu takes up at the left edge, in the units of the view.
  float LeftMenuWidth() const { return leftMenuWidth; }
  // What an arrow takes up, on either side of the tiles.
  float ArrowWidth() const { return arrowWidth; }

  void Activate();
  void Deactivate();

  // Leads a new player through the rooms: "Carousel_Tutorial1_Show" offers it, and every further step has a room to
  // show.
  void StartTutorial();
  bool TutorialIsUnderWay() const { return currentTutorialStep > 1; }
  void SkipTutorial() { tutorialAnimator->Play("Carousel_Tutorial_Skip"); }

  Event<CarouselRoomType> CarouselRoomSelectedEvent;
  Event<int> CarouselPageSelectedEvent;
  Event<CarouselNavigationArrow> NavigationArrowClickedEvent;
  Event<CarouselRoomType, bool /*lastStep*/> TutorialButtonClickedEvent;
  Event<> TutorialCompleteEvent;

 protected:
  void OnCreated() override;
  void OnRectChanged() override { UpdateBounds(); }

 private:
  void ArrowClicked(Foundation::IAnalyticButton& arrow);
  void RoomClicked(Foundation::IAnalyticButton& button);
  void PageClicked(int page) { CarouselPageSelectedEvent(page); }
  void ShowNextTutorialStep();
  void SkipTutorialClicked(Foundation::IAnalyticButton&) { SkipTutorial(); }
  void StartTutorialClicked(Foundation::IAnalyticButton&);
  void TutorialButtonClicked(Foundation::IAnalyticButton& button);
  // The clips that take the tutorial away call it at their end.
  void TutorialHiddenAnimationHandler() { TutorialCompleteEvent(); }

  std::array<Ref<Foundation::AnalyticButton>, 4> arrows;  // as CarouselNavigationArrow counts them
  Ref<SceneObject> leftArrowContainer, rightArrowContainer, roomMenuContainer;
  Ref<PaginationMenu> paginationMenu;
  std::vector<Ref<CarouselRoomButton>> carouselRoomButtons;
  float referenceWidth = 1, paddingTop = 0, paddingBottom = 0, paginationPadding = 0;
  float leftMenuWidth = 0, arrowWidth = 0;

  Ref<Animator> tutorialAnimator;
  Ref<Foundation::AnalyticButton> skipTutorialButton, startTutorialButton;
  std::vector<Ref<Foundation::AnalyticButton>> tutorialButtons;  // to the next step
  Ref<SceneObject> tutorialLockIcon, tutorialTooltipLockedState,
      tutorialTooltipUnlockedState;  // of the high-limit room
  int currentTutorialStep = 0;       // so many have been shown
};

}  // namespace Vorq::Casino
