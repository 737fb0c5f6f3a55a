/*
 * Moves a row of pages after a finger and lets one settle in the middle, where its x is 0. The
 * pointer methods only note where the finger is and which page to snap to; Update does the moving,
 * by damping previousXPosition towards nextXPosition and shifting every page by the difference.
 * The two are compared with each other only, so a snap can reuse them with other numbers.
 * currentDragId ties a drag to one pointer and changes how Update damps. SetupPages has to run
 * first, since Update does nothing while the page index is negative.
 */
#include "TouchDragComponent.h"

#include "engine/math/Easing.h"
#include "engine/ui/Canvas.h"

namespace Foundation {

static constexpr float followTime = 0.02f;  // by which the pages are behind the finger, in seconds

void TouchDragComponent::Describe(Fields& fields) { fields(NAMED(rulePagesContainers, pageWidth, fastSwipeThreshold)); }

void TouchDragComponent::SetupPages() {
  std::erase_if(rulePagesContainers, [](const Ref<SceneObject>& page) { return !page || !page->Active(); });
  const float width = Owner().EnsureRect().Size().x;
  // With a width of 1920 and pages of 1590 the gap is 163, so pages stand 1757 apart, and with
  // three of them the last is in the middle when the row has moved by -3514.
  const float pageGap = (width - pageWidth) * 0.5f - 2;  // a little of the neighbours can be seen
  pageSeparationValue = width - pageGap;
  rightOverthrowBounds = -pageSeparationValue * static_cast<float>(PageCount() - 1);
  for (int i = 0; i < PageCount(); ++i) {
    RectTransform& page = rulePagesContainers[i]->EnsureRect();
    page.SetOffsets({page.OffsetMin().x, 0}, {page.OffsetMax().x, 0});
    page.Owner().localPosition = {static_cast<float>(i) * pageSeparationValue, 0, 0};
  }
  snapToPageIndex.reset();
  currentDragId.reset();
  previousXPosition = nextXPosition = movementVelocity = dragMovement = overallXPosition = 0;
  UpdateCurrentPageIndex(0);
}

void TouchDragComponent::UpdateCurrentPageIndex(int index) {
  currentPageIndex = index;
  CurrentPageUpdated(*this);
}

float TouchDragComponent::FingerX(const PointerEvent& event) const {
  Canvas* const canvas = Canvas::Above(Owner());
  const Camera* const camera = gameRulesCamera ? gameRulesCamera.Get() : canvas ? canvas->ViewCamera() : Camera::Main();
  const glm::vec3 position(event.position, 0);
  return Owner().ToLocal(camera ? camera->ScreenToWorld(position) : position).x;
}

void TouchDragComponent::OnPointerDown(const PointerEvent&) {
  if (!currentDragId && CanDrag()) InputDown();
}

void TouchDragComponent::OnPointerUp(const PointerEvent&) {
  // While a drag runs the release is not told here; OnEndDrag raises InputUp.
  if (!currentDragId && CanDrag()) InputUp();
}

void TouchDragComponent::OnBeginDrag(const PointerEvent& event) {
  if (currentDragId || !CanDrag()) return;
  // Both begin at the finger, so that the row is pulled by its movement from here on and not by
  // where it touched.
  nextXPosition = previousXPosition = dragStart = FingerX(event);
  dragStartTime = Clock::Now();
  currentDragId = event.id;
  snapToPageIndex.reset();
}

void TouchDragComponent::OnDrag(const PointerEvent& event) {
  if (currentDragId == event.id && !BoundsMet(FingerX(event))) nextXPosition = FingerX(event);
}

// The row cannot be pulled past its first and last page.
bool TouchDragComponent::BoundsMet(float x) const {
  // One unit of slack, so that a page standing almost in the middle counts as being there.
  return (PageX(0) > -1 && x > previousXPosition) || (PageX(PageCount() - 1) < 1 && x < previousXPosition);
}

// A flick that has not moved the row far enough turns the page all the same. Where the pages have caught up with the
// finger before it is lifted, as they do when frames are long, its pace on the whole way counts.
void TouchDragComponent::OnEndDrag(const PointerEvent& event) {
  if (currentDragId != event.id) return;
  currentDragId.reset();
  nextXPosition = FingerX(event);
  int page = NearestPage();
  // Never less than followTime, which rules out a division by zero and keeps usualLead within the
  // way the finger went. A finger that goes 600 to the left in 0.2 seconds has a usual lead of 60,
  // enough at a scale of 1 to pass a threshold of 50 and turn to the next page.
  const float seconds = std::max(static_cast<float>(Clock::Now() - dragStartTime), followTime);
  const float lead = previousXPosition - nextXPosition, usualLead = (dragStart - nextXPosition) / seconds * followTime;
  const float ahead =
      (std::abs(lead) > std::abs(usualLead) ? lead : usualLead) * glm::length(glm::vec3(Owner().WorldMatrix()[0]));
  // If the nearest page is already another one, the drag itself has turned the page and the flick
  // adds nothing.
  if (page == currentPageIndex && std::abs(ahead) > fastSwipeThreshold) {
    page = std::clamp(page + (ahead > 0 ? 1 : -1), 0, PageCount() - 1);
  }
  snapToPageIndex = page;
  InputUp();
}

// The finger may be lifted without a word.
void TouchDragComponent::OnDisabled() {
  if (std::exchange(currentDragId, std::nullopt)) snapToPageIndex = NearestPage();
}

int TouchDragComponent::NearestPage() const {
  int nearest = 0;
  for (int i = 1; i < PageCount(); ++i) {
    if (std::abs(PageX(i)) < std::abs(PageX(nearest))) nearest = i;
  }
  return nearest;
}

float TouchDragComponent::Resistance() const {
  // The direction is that of the last frame, since Update works out the new dragMovement only
  // afterwards. Pulled outwards at an end, the row goes 5 units for 100 of the finger.
  const bool pastFirst = overallXPosition >= 0 && dragMovement >= 0;
  const bool pastLast = overallXPosition <= rightOverthrowBounds && dragMovement <= 0;
  return currentDragId && (pastFirst || pastLast) ? 0.05f : 1;
}

void TouchDragComponent::FollowCurrentPage() {
  const float x = PageX(currentPageIndex);
  const int next = currentPageIndex + 1, previous = currentPageIndex - 1;
  // The index moves on only when the neighbour has reached the middle or passed it, and by one
  // page a frame.
  if (x < 0 && next < PageCount() && PageX(next) <= 0) {
    UpdateCurrentPageIndex(next);
  } else if (x > 0 && previous >= 0 && PageX(previous) >= 0) {
    UpdateCurrentPageIndex(previous);
  }
}

void TouchDragComponent::Update() {
  if (currentPageIndex < 0) return;
  const float resistance = Resistance();
  if (currentDragId) FollowCurrentPage();
  if (const auto page = std::exchange(snapToPageIndex, std::nullopt)) {
    // The damping now runs from the x of the page to 0: a page at 300 moves the row by -300 in all
    // and ends in the middle.
    previousXPosition = PageX(*page);
    nextXPosition = 0;
    UpdateCurrentPageIndex(*page);
  }
  const float smoothTime = currentDragId ? followTime : 0.1f;
  const float x = SmoothDamp(previousXPosition, nextXPosition, movementVelocity, smoothTime, Clock::FrameTime());
  dragMovement = resistance * (x - previousXPosition);
  overallXPosition += dragMovement;
  TranslatePage();
  // The whole step is taken even where resistance let the row go only a part of it, so what was
  // held back is not made up later.
  previousXPosition = x;
}

void TouchDragComponent::TranslatePage() {
  for (const auto& page : rulePagesContainers) page->localPosition.x += dragMovement;
}

void TouchDragComponent::GoToPage(bool next) {
  // The index goes first, because the distance below is that of the new page; listeners hear of it
  // before the row has moved.
  UpdateCurrentPageIndex(currentPageIndex + (next ? 1 : -1));
  previousXPosition = nextXPosition;  // a glide under way stops
  movementVelocity = 0;
  dragMovement = -PageX(currentPageIndex);
  overallXPosition += dragMovement;
  TranslatePage();
}

}  // namespace Foundation
