#pragma once

#include "engine/Engine.h"
#include "engine/input/IPointerHandler.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/LongList.h"
#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// A row or column of views that is longer than the room it has. The player drags it, turns the wheel of the mouse or
// taps its arrows, which are there only while there is more to see on their side. Its window is never longer than what
// is in it.
//
// A layout group in the container places the views. The container is pinned to the beginning of the window.
class ScrollingMenu : public Component, public virtual IPointerHandler {
 public:
  // Whether the arrows take taps. The menu can be dragged all the same.
  void EnableInteraction();
  void DisableInteraction();

  void ResetMenuPosition() { MoveTo(0); }
  // For those who have changed what is in it and cannot wait for the next frame.
  void UpdateMenuLayout(bool resetPosition);
  // Brings a view into sight, within that time or at once. Taken from the place of a view now, the result gives the
  // place where it will be then.
  float ScrollToIndex(int index, float duration);
  bool Scrolling() const { return scrolling; }

  Event<> MenuScrollCompleteEvent;

 protected:
  struct Arrow {
    Ref<Foundation::AnalyticButton> button;
    Ref<SceneObject> container;
  };

  // Along the width (axis 0) or the height (axis 1).
  ScrollingMenu(int axis, float arrowDuration) : axis(axis), arrowDuration(arrowDuration) {}

  void OnCreated() override;
  void OnDisabled() override;
  void Update() override;
  void LateUpdate() override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

  // The share of the way that is done after a share of the time.
  virtual float Ease(float time) const { return time; }
  // What an arrow covers of the views while it is there.
  virtual float CoveredBy(const Arrow& arrow) const = 0;

  // How much of the content lies in front of the window.
  float Offset() const;
  void MoveTo(float offset);
  void ShowArrows();

  Arrow back, forward;
  Ref<SceneObject> window, menuContainer;
  bool hidesArrows = false;

 private:
  // A view, from the beginning of the content.
  struct Span {
    float start, end;
  };
  Span SpanOf(const SceneObject& view) const;
  float ContentLength() const { return menuContainer->EnsureRect().Size()[axis]; }
  float WindowLength() const { return window->EnsureRect().Size()[axis]; }
  float MaxOffset() const { return std::max(0.0f, ContentLength() - WindowLength()); }
  float CoveredNow(const Arrow& arrow) const;
  bool BeginsBefore(const Span& view) const;
  bool EndsBehind(const Span& view) const;
  // Where the menu stands when the view is its first, or its last.
  float OffsetForFirst(const Span& view) const;
  float OffsetForLast(const Span& view) const;

  void FitWindow();
  void ScrollBack();
  void ScrollForward();
  void FollowWheel();
  void ScrollTo(float offset, float duration);
  Routine Scroll(float target, float duration);
  float PlaceOf(const PointerEvent& event) const;

  const int axis;
  const float arrowDuration;
  bool isNew = true;  // since it was switched on
  bool scrolling = false;
  bool wasLetGo = false;  // in this frame
  RoutineHandle scroll;
  int fingerId = -1;
  float fingerPlace = 0;
};

// The buttons beside a game, the list of tournaments. Its arrows lie over the first and the last view.
class VerticalScrollingMenu final : public ScrollingMenu {
 public:
  VerticalScrollingMenu() : ScrollingMenu(1, 0.15f) {}
  void Describe(Fields& fields) override;

 protected:
  float CoveredBy(const Arrow& arrow) const override;
};

// The sets of a card album. Its arrows stand beside the views, and it flies on when it is let go.
class HorizontalScrollingMenu final : public ScrollingMenu, public virtual IFlyingList {
 public:
  HorizontalScrollingMenu() : ScrollingMenu(0, 0.35f) {}
  void Describe(Fields& fields) override;
  void HideNavigationArrows(bool hide);
  bool IsFlying() const override;

 protected:
  void Update() override;
  void OnPointerDown(const PointerEvent&) override { flightTime.reset(); }
  void OnBeginDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  float Ease(float time) const override { return std::sqrt(1 - (time - 1) * (time - 1)); }
  float CoveredBy(const Arrow&) const override { return 0; }

 private:
  std::optional<float> flightTime;  // since it was let go
  float speed = 0;                  // a frame
  float lastOffset = 0;
};

}  // namespace Vorq::Casino
