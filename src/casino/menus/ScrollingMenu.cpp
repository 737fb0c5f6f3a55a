#include "ScrollingMenu.h"

#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/ui/CanvasPoint.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;

static const Registered<VerticalScrollingMenu> registeredVerticalScrollingMenu;
static const Registered<HorizontalScrollingMenu> registeredHorizontalScrollingMenu;

static constexpr float leastWay = 0.5f;    // what is nearer counts as there
static constexpr float visibleSpeed = 60;  // a second

void VerticalScrollingMenu::Describe(Fields& fields) {
  fields(NAMED(window, menuContainer));
  fields("scrollUpButton, scrollDownButton", back.button, forward.button);
  fields("scrollUpButtonContainer, scrollDownButtonContainer", back.container, forward.container);
}

void HorizontalScrollingMenu::Describe(Fields& fields) {
  fields(NAMED(window, menuContainer));
  fields("scrollLeftButton, scrollRightButton", back.button, forward.button);
  fields("scrollLeftButtonContainer, scrollRightButtonContainer", back.container, forward.container);
}

void ScrollingMenu::OnCreated() {
  if (back.button) back.button->ClickEvent.Add({this, [this](IAnalyticButton&) { ScrollBack(); }});
  if (forward.button) forward.button->ClickEvent.Add({this, [this](IAnalyticButton&) { ScrollForward(); }});
}

void ScrollingMenu::OnDisabled() {
  scrolling = false;
  fingerId = -1;
  isNew = true;
}

void ScrollingMenu::EnableInteraction() {
  if (back.button) back.button->Enable();
  if (forward.button) forward.button->Enable();
}

void ScrollingMenu::DisableInteraction() {
  if (back.button) back.button->Disable();
  if (forward.button) forward.button->Disable();
}

// The layout

void ScrollingMenu::Update() {
  // Else it would be seen with an empty window at first: nobody has asked its views yet how much room they want.
  if (std::exchange(isNew, false)) LayoutGroup::ArrangeAll();
  FitWindow();
  ShowArrows();
  FollowWheel();
}

void ScrollingMenu::UpdateMenuLayout(bool resetPosition) {
  LayoutGroup::ArrangeAll();
  if (Owner().ActiveInScene()) FitWindow();  // what is switched off has not been arranged either
  if (resetPosition) ResetMenuPosition();
}

void ScrollingMenu::FitWindow() {
  if (const auto group = menuContainer->Get<LayoutGroup>()) {
    menuContainer->EnsureRect().SetSize(axis, std::max(0.0f, group->SizeAlong(axis).preferred));
  }
  window->EnsureRect().SetSize(axis, std::min(ContentLength(), Owner().EnsureRect().Size()[axis]));
  if (Offset() > MaxOffset()) MoveTo(MaxOffset());
}

void ScrollingMenu::ShowArrows() {
  const float offset = Offset();
  if (back.container) back.container->SetActive(!hidesArrows && offset > leastWay);
  if (forward.container) forward.container->SetActive(!hidesArrows && offset < MaxOffset() - leastWay);
}

// A column moves up and a row to the left when it is scrolled on.
static float DirectionOf(int axis) { return axis == 1 ? 1.0f : -1.0f; }

float ScrollingMenu::Offset() const { return DirectionOf(axis) * menuContainer->EnsureRect().AnchoredPosition()[axis]; }

void ScrollingMenu::MoveTo(float offset) {
  RectTransform& rect = menuContainer->EnsureRect();
  glm::vec2 place = rect.AnchoredPosition();
  place[axis] = DirectionOf(axis) * std::clamp(offset, 0.0f, MaxOffset());
  rect.SetAnchoredPosition(place);
}

// The views

ScrollingMenu::Span ScrollingMenu::SpanOf(const SceneObject& view) const {
  const Rect content = menuContainer->EnsureRect().LocalRect();
  if (!view.Rect()) return {0, 0};
  const Rect place = view.Rect()->RectIn(*menuContainer);
  if (axis == 0) return {place.min.x - content.min.x, place.max.x - content.min.x};
  return {content.max.y - place.max.y, content.max.y - place.min.y};
}

float ScrollingMenu::CoveredNow(const Arrow& arrow) const {
  return arrow.container && arrow.container->Active() ? CoveredBy(arrow) : 0;
}

bool ScrollingMenu::BeginsBefore(const Span& view) const { return view.start < Offset() + CoveredNow(back) - leastWay; }

bool ScrollingMenu::EndsBehind(const Span& view) const {
  return view.end > Offset() + WindowLength() - CoveredNow(forward) + leastWay;
}

// The arrow has room beside the view, unless nothing but the margin is left to scroll to.
float ScrollingMenu::OffsetForFirst(const Span& view) const {
  const auto group = menuContainer->Get<LayoutGroup>();
  const float margin = !group ? 0 : axis == 0 ? group->padding.left : group->padding.top;
  return view.start - (view.start > margin ? CoveredBy(back) : margin);
}

float ScrollingMenu::OffsetForLast(const Span& view) const {
  const auto group = menuContainer->Get<LayoutGroup>();
  const float margin = !group ? 0 : axis == 0 ? group->padding.right : group->padding.bottom;
  return view.end - WindowLength() + (view.end < ContentLength() - margin ? CoveredBy(forward) : margin);
}

// The arrow up may be the one down, turned over.
float VerticalScrollingMenu::CoveredBy(const Arrow& arrow) const {
  return arrow.container ? arrow.container->EnsureRect().Size().y * std::abs(arrow.container->localScale.y) : 0;
}

// The ways to scroll

void ScrollingMenu::ScrollBack() {
  const auto& views = menuContainer->Children();
  const auto hidden = std::find_if(views.rbegin(), views.rend(),
                                   [this](const auto& view) { return view->Active() && BeginsBefore(SpanOf(*view)); });
  if (hidden != views.rend()) ScrollTo(OffsetForFirst(SpanOf(**hidden)), arrowDuration);
}

void ScrollingMenu::ScrollForward() {
  const auto& views = menuContainer->Children();
  const auto hidden = std::find_if(views.begin(), views.end(),
                                   [this](const auto& view) { return view->Active() && EndsBehind(SpanOf(*view)); });
  if (hidden != views.end()) ScrollTo(OffsetForLast(SpanOf(**hidden)), arrowDuration);
}

// A notch of the mouse's wheel does what a tap on an arrow does, also between the views. A popup may cover them.
void ScrollingMenu::FollowWheel() {
  if (Input::Wheel() == 0 || fingerId >= 0) return;
  const glm::vec2 mouse = Input::Position();
  const auto hits = PointerDispatcher::ObjectsAt(mouse);
  const bool isCovered = !hits.empty() && Canvas::Above(*hits.front()) != Canvas::Above(Owner());
  if (isCovered || !Owner().EnsureRect().LocalRect().Contains(FromScreen(mouse, Owner()))) return;
  Input::Wheel() > 0 ? ScrollBack() : ScrollForward();
}

float ScrollingMenu::ScrollToIndex(int index, float duration) {
  const auto& views = menuContainer->Children();
  if (index < 0 || index >= static_cast<int>(views.size())) return 0;
  const Span view = SpanOf(*views[static_cast<size_t>(index)]);
  const bool begins = !BeginsBefore(view), ends = !EndsBehind(view);
  if (begins && ends) return 0;
  const float wanted = ends ? OffsetForFirst(view) : begins ? OffsetForLast(view) : 0;
  const float before = Offset(), target = std::clamp(wanted, 0.0f, MaxOffset());
  ScrollTo(target, duration);
  return DirectionOf(axis) * (before - target);
}

void ScrollingMenu::ScrollTo(float offset, float duration) {
  scroll.Stop();
  scrolling = false;
  if (duration > 0 && Running()) {
    scroll = StartRoutine(Scroll(std::clamp(offset, 0.0f, MaxOffset()), duration));
  } else {
    MoveTo(offset);
  }
}

Routine ScrollingMenu::Scroll(float target, float duration) {
  scrolling = true;
  const float start = Offset();
  for (float time = 0; time < duration; time += Clock::FrameTime()) {
    MoveTo(std::lerp(start, target, Ease(time / duration)));
    co_await NextFrame();
  }
  MoveTo(target);
  scrolling = false;
  MenuScrollCompleteEvent();
}

// The player's finger

float ScrollingMenu::PlaceOf(const PointerEvent& event) const { return FromScreen(event.position, Owner())[axis]; }

void ScrollingMenu::OnBeginDrag(const PointerEvent& event) {
  if (fingerId >= 0) return;
  scroll.Stop();
  scrolling = true;
  fingerId = event.id;
  fingerPlace = PlaceOf(event);
}

void ScrollingMenu::OnDrag(const PointerEvent& event) {
  if (event.id != fingerId) return;
  const float place = PlaceOf(event);
  MoveTo(Offset() + DirectionOf(axis) * (place - std::exchange(fingerPlace, place)));
}

void ScrollingMenu::OnEndDrag(const PointerEvent& event) {
  if (event.id != fingerId) return;
  fingerId = -1;
  wasLetGo = true;
}

// All through the frame in which the finger is lifted the menu counts as scrolling, so that nobody takes that for a
// tap.
void ScrollingMenu::LateUpdate() {
  if (std::exchange(wasLetGo, false)) scrolling = false;
}

void HorizontalScrollingMenu::HideNavigationArrows(bool hide) {
  hidesArrows = hide;
  ShowArrows();
}

bool HorizontalScrollingMenu::IsFlying() const {
  return flightTime && std::abs(speed) > visibleSpeed * Clock::FrameTime();
}

void HorizontalScrollingMenu::OnBeginDrag(const PointerEvent& event) {
  ScrollingMenu::OnBeginDrag(event);
  flightTime.reset();
}

void HorizontalScrollingMenu::OnEndDrag(const PointerEvent& event) {
  ScrollingMenu::OnEndDrag(event);
  flightTime = 0;
}

void HorizontalScrollingMenu::Update() {
  ScrollingMenu::Update();
  const float offset = Offset(), step = offset - std::exchange(lastOffset, offset);
  if (!flightTime) {
    speed = (speed + step) / 2;  // a finger that rests before it is lifted throws nothing
  } else if (*flightTime >= 1) {
    flightTime.reset();
  } else {
    MoveTo(lastOffset = offset + speed);
    speed *= 1 - *flightTime;
    *flightTime += Clock::FrameTime();
  }
}

}  // namespace Vorq::Casino
