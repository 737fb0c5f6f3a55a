#pragma once

#include "engine/Engine.h"
#include "engine/input/IPointerHandler.h"

namespace Foundation {

// A row of pages that the player leafs through with a finger, as in the rules of a game. The row follows the finger,
// resists at its ends, and a page snaps into place when it is let go.
class TouchDragComponent : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  // Lays the pages out side by side and begins with the first. Those that are switched off are left out from now on.
  virtual void SetupPages();
  // One page on or back. There has to be one.
  void GoToPage(bool next);
  int CurrentPageIndex() const { return currentPageIndex; }
  int PageCount() const { return static_cast<int>(rulePagesContainers.size()); }

  Event<TouchDragComponent&> CurrentPageUpdated;
  // A touch on the pages begins and ends. A single page cannot be moved, so there is nothing to tell.
  Event<> InputDown, InputUp;

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  void OnDisabled() override;
  void Update() override;
  // Moves every page by dragMovement along its x.
  virtual void TranslatePage();
  float PageX(int index) const { return rulePagesContainers[static_cast<size_t>(index)]->localPosition.x; }

  Ref<Camera> gameRulesCamera;  // through which the finger is seen; that of the canvas, when there is none
  std::vector<Ref<SceneObject>> rulePagesContainers;
  float dragMovement = 0;  // of this frame
  int currentPageIndex = -1;

 private:
  bool CanDrag() const { return PageCount() > 1; }
  float FingerX(const PointerEvent& event) const;
  bool BoundsMet(float x) const;
  void UpdateCurrentPageIndex(int index);
  void FollowCurrentPage();
  int NearestPage() const;
  float Resistance() const;

  float pageWidth = 1590;
  float fastSwipeThreshold = 50;  // how far the finger has to be ahead of the pages, in the world
  float pageSeparationValue = 0;
  float rightOverthrowBounds = 0;  // where the last page stands in the middle

  std::optional<int> currentDragId;
  std::optional<int> snapToPageIndex;  // glides into place from the next frame on
  // Where the finger wants the row, and where it is. Only their differences count.
  float nextXPosition = 0;
  float previousXPosition = 0;
  float dragStart = 0;
  double dragStartTime = 0;
  float movementVelocity = 0;
  float overallXPosition = 0;  // how far the row has been moved since the beginning
};

}  // namespace Foundation
