#pragma once

#include "engine/Engine.h"
#include "engine/input/IPointerHandler.h"

namespace Games::Shared {

// The pages of the rules, side by side. The player drags them, swipes from one to the next, or turns them with buttons.
class GameRulesDragComponent : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void Update() override;

  // Lays the pages out and shows the first one.
  virtual void SetupPages();
  // There has to be one.
  void GoToPage(bool nextPage);
  int CurrentPageIndex() const { return currentPageIndex; }
  int PageCount() const { return static_cast<int>(rulePagesContainers.size()); }

  Event<> gameRulesTimedOut;
  Event<> currentPageUpdated;
  // A touch on the pages begins and ends. A single page cannot be moved, so there is nothing to tell.
  Event<> InputDown, InputUp;

  Ref<Camera> gameRulesCamera;  // that of the canvas, when there is none
  std::vector<Ref<SceneObject>> rulePagesContainers;
  float fastSwipeThreshold = 50;  // how far the finger has to be ahead of the pages
  float pageWidth = 1590;

 protected:
  void OnRectChanged() override { SetupPages(); }

  // From the middle, in the space of the pages.
  float PlaceOf(int page) const { return rulePagesContainers.at(static_cast<size_t>(page))->localPosition.x; }
  bool IsRightOfCurrentPage() const { return PlaceOf(currentPageIndex) < 0; }
  bool IsLeftOfCurrentPage() const { return PlaceOf(currentPageIndex) > 0; }

  int currentPageIndex = -1;
  float pageSeparationValue = 0;  // from one page to the next

 private:
  void UpdateCurrentPageIndex(int newIndex);
  float SnapPageToCenter();
  bool BoundsMet(float newX) const;
  int PageNearestToCenter() const;
  void FollowCenter();
  void MovePages(float way);
  // How many units of the world one of ours measures.
  float HorizontalScale() const { return glm::length(glm::vec3(Owner().WorldMatrix()[0])); }
  float WorldX(const PointerEvent& event) const;

  // The pages glide from where they are to where the finger is, or to the middle. All of it in the world.
  float previousXPosition = 0, currentXPosition = 0, nextXPosition = 0;
  float movementVelocity = 0;
  float dragMovement = 0;      // in the last frame
  float overallXPosition = 0;  // since the first page was shown
  float rightOverthrowBounds = 0;

  static constexpr int none = -1;
  int currentDragId = none;
  int snapToPageIndex = none;
};

// Pages with decorations that stay in the middle while the player turns some of them.
class HoldingGameRulesDragComponent : public GameRulesDragComponent {
 public:
  // Comes in with the first of these pages and leaves with the last.
  struct HeldPage {
    Ref<SceneObject> HoldingPageObject;
    int FirstPage = 0;
    int LastPage = 0;
    void Describe(Fields& fields) { fields(NAMED(HoldingPageObject, FirstPage, LastPage)); }
  };

  void Describe(Fields& fields) override;

  void Update() override;
  void SetupPages() override;

  std::vector<HeldPage> ListOfHoldingPages;

 private:
  void PlaceHeldPages();
  float PlaceOfHeld(const HeldPage& held) const;
};

}  // namespace Games::Shared
