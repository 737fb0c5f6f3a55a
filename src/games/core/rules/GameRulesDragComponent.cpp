#include "GameRulesDragComponent.h"

#include "engine/math/Easing.h"
#include "engine/scenes/RectTransform.h"

namespace Games::Shared {

static const Registered<GameRulesDragComponent> registeredGameRulesDragComponent;
static const Registered<HoldingGameRulesDragComponent> registeredHoldingGameRulesDragComponent;

void GameRulesDragComponent::Describe(Fields& fields) {
  fields(NAMED(gameRulesCamera, rulePagesContainers, fastSwipeThreshold, pageWidth));
}

void GameRulesDragComponent::SetupPages() {
  std::erase_if(rulePagesContainers, [](const Ref<SceneObject>& page) { return !page; });
  const float width = Owner().EnsureRect().Size().x;
  pageSeparationValue = width - ((width - pageWidth) / 2 - 2);  // the next page begins just outside
  for (int i = 0; i < PageCount(); ++i) {
    SceneObject& page = *rulePagesContainers[static_cast<size_t>(i)];
    RectTransform& rect = page.EnsureRect();
    rect.SetOffsets({rect.OffsetMin().x, 0}, {rect.OffsetMax().x, 0});
    page.localPosition = {static_cast<float>(i) * pageSeparationValue, 0, 0};
  }
  overallXPosition = 0;
  rightOverthrowBounds = -static_cast<float>(PageCount() - 1) * pageSeparationValue * HorizontalScale();
  previousXPosition = nextXPosition = movementVelocity = dragMovement = 0;
  currentDragId = snapToPageIndex = none;
  if (PageCount() > 0) UpdateCurrentPageIndex(0);
}

void GameRulesDragComponent::UpdateCurrentPageIndex(int newIndex) {
  currentPageIndex = newIndex;
  currentPageUpdated();
}

void GameRulesDragComponent::MovePages(float way) {
  overallXPosition += way;
  for (const Ref<SceneObject>& page : rulePagesContainers) {
    if (page) page->localPosition.x += way / HorizontalScale();
  }
}

void GameRulesDragComponent::GoToPage(bool nextPage) {
  const float way = pageSeparationValue * HorizontalScale();
  UpdateCurrentPageIndex(currentPageIndex + (nextPage ? 1 : -1));
  MovePages(nextPage ? -way : way);
  if (previousXPosition != nextXPosition) {
    previousXPosition = nextXPosition;
    movementVelocity = 0;
  }
  SnapPageToCenter();
}

float GameRulesDragComponent::SnapPageToCenter() {
  const float correction = -PlaceOf(currentPageIndex) * HorizontalScale();
  if (correction != 0) {
    currentXPosition = 0;
    MovePages(correction);
  }
  return correction;
}

// Touches

float GameRulesDragComponent::WorldX(const PointerEvent& event) const {
  Canvas* const canvas = Canvas::Above(Owner());
  const Camera* const camera = gameRulesCamera ? gameRulesCamera.Get() : canvas ? canvas->ViewCamera() : Camera::Main();
  return camera ? camera->ScreenToWorld({event.position, 0}).x : event.position.x;
}

void GameRulesDragComponent::OnPointerDown(const PointerEvent&) {
  if (currentDragId == none && PageCount() > 1) InputDown();
}

void GameRulesDragComponent::OnPointerUp(const PointerEvent&) {
  if (currentDragId == none && PageCount() > 1) InputUp();
}

// The first page cannot be drawn to the right, nor the last one to the left.
bool GameRulesDragComponent::BoundsMet(float newX) const {
  return (PlaceOf(0) > -1 && previousXPosition < newX) || (PlaceOf(PageCount() - 1) < 1 && newX < previousXPosition);
}

void GameRulesDragComponent::OnBeginDrag(const PointerEvent& event) {
  if (currentDragId != none || PageCount() < 2) return;
  currentXPosition = nextXPosition = previousXPosition = WorldX(event);
  currentDragId = event.id;
  snapToPageIndex = none;
}

void GameRulesDragComponent::OnDrag(const PointerEvent& event) {
  if (currentDragId != event.id) return;
  const float x = WorldX(event);
  if (!BoundsMet(x)) nextXPosition = x;
}

int GameRulesDragComponent::PageNearestToCenter() const {
  int nearest = 0;
  for (int i = 1; i < PageCount(); ++i) {
    if (std::abs(PlaceOf(i)) < std::abs(PlaceOf(nearest))) nearest = i;
  }
  return nearest;
}

void GameRulesDragComponent::OnEndDrag(const PointerEvent& event) {
  if (currentDragId != event.id) return;
  currentDragId = none;
  nextXPosition = WorldX(event);
  snapToPageIndex = PageNearestToCenter();
  const float lead = previousXPosition - nextXPosition;
  if (snapToPageIndex == currentPageIndex && std::abs(lead) > fastSwipeThreshold) {
    snapToPageIndex = std::clamp(currentPageIndex + (lead > 0 ? 1 : -1), 0, PageCount() - 1);
  }
  InputUp();
}

// While the pages are dragged, the one in the middle is the current one.
void GameRulesDragComponent::FollowCenter() {
  if (IsRightOfCurrentPage() && currentPageIndex + 1 < PageCount() && PlaceOf(currentPageIndex + 1) <= 0) {
    UpdateCurrentPageIndex(currentPageIndex + 1);
  } else if (IsLeftOfCurrentPage() && currentPageIndex > 0 && PlaceOf(currentPageIndex - 1) >= 0) {
    UpdateCurrentPageIndex(currentPageIndex - 1);
  }
}

void GameRulesDragComponent::Update() {
  if (currentPageIndex < 0 || PageCount() == 0) return;
  const bool dragging = currentDragId != none;
  // Beyond the first and the last page they hardly follow the finger.
  const bool isBeyond =
      (overallXPosition >= 0 && dragMovement >= 0) || (overallXPosition <= rightOverthrowBounds && dragMovement <= 0);
  if (dragging) FollowCenter();
  if (const int page = std::exchange(snapToPageIndex, none); page != none) {
    previousXPosition = PlaceOf(page) * HorizontalScale();
    nextXPosition = 0;
    UpdateCurrentPageIndex(page);
  }
  const float pageShiftDuration = dragging ? 0.02f : 0.1f;
  currentXPosition =
      SmoothDamp(previousXPosition, nextXPosition, movementVelocity, pageShiftDuration, Clock::FrameTime());
  dragMovement = (dragging && isBeyond ? 0.05f : 1) * (currentXPosition - previousXPosition);
  MovePages(dragMovement);
  previousXPosition = currentXPosition;
}

// Pages that are held

void HoldingGameRulesDragComponent::Describe(Fields& fields) {
  GameRulesDragComponent::Describe(fields);
  fields(NAMED(ListOfHoldingPages));
}

void HoldingGameRulesDragComponent::SetupPages() {
  GameRulesDragComponent::SetupPages();
  PlaceHeldPages();
}

void HoldingGameRulesDragComponent::Update() {
  GameRulesDragComponent::Update();
  PlaceHeldPages();
}

// Some pages come only when the machine has been described.
void HoldingGameRulesDragComponent::PlaceHeldPages() {
  for (const HeldPage& held : ListOfHoldingPages) {
    const bool hasItsPages = held.FirstPage >= 0 && held.LastPage < PageCount();
    if (held.HoldingPageObject && hasItsPages) held.HoldingPageObject->localPosition.x = PlaceOfHeld(held);
  }
}

float HoldingGameRulesDragComponent::PlaceOfHeld(const HeldPage& held) const {
  const float first = PlaceOf(held.FirstPage);
  const float last = PlaceOf(held.LastPage);
  if (currentPageIndex < held.FirstPage || held.FirstPage == held.LastPage) return first;
  if (currentPageIndex > held.LastPage) return last;
  if (currentPageIndex == held.FirstPage && IsLeftOfCurrentPage()) return first;
  if (currentPageIndex == held.LastPage && IsRightOfCurrentPage()) return last;
  return 0;
}

}  // namespace Games::Shared
