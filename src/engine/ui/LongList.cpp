/*
 * Scrolls a long column with rows only for the items in sight. Dragging, throwing, gliding, the
 * wheel and the bar all end in MoveTo, which stores the offset and lets ShowRows swap rows between
 * the visible and the spare ones. Update carries on one motion per frame: the finger comes first,
 * then a glide, then free flight. ResetItems must have run before there is anything to show.
 */
#include "LongList.h"

#include "CanvasPoint.h"
#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/math/Easing.h"
#include "engine/routines/Clock.h"
#include "engine/scenes/RectTransform.h"

namespace Engine {

static constexpr float frictionBeyondEnd = 0.3f;
static constexpr float leastSpeed = 5;
static constexpr float visibleSpeed = 60;
static constexpr float speedLeftAfterSecond = 0.13f;
static constexpr float oldSpeedLeftAfterSecond = 1e-18f;  // half of it after a sixtieth
static constexpr float returnTime = 0.1f;
static constexpr float notchTime = 0.15f;

void LongList::Describe(Fields& fields) { fields(NAMED(scrollbar, rowHeight, spacing, margin)); }

void LongList::OnCreated() {
  Owner().EnsureRect();
  if (scrollbar) scrollbar->ValueChanged.Add(this, &LongList::ScrollbarHandler);
}

void LongList::OnEnabled() { Refresh(); }

void LongList::OnDisabled() {
  // A finger still remembered here would keep OnBeginDrag from accepting the next one.
  finger = -1;
  Stop();
}

void LongList::OnRectChanged() { MoveTo(std::clamp(offset, 0.0f, MaxOffset())); }

// The items

void LongList::ResetItems(size_t count) {
  sizes.assign(count, rowHeight);
  CollectItemsSizes(sizes);
  starts.assign(1, margin);
  // With a margin of 10, spacing of 5 and two items of 100, the starts are 10, 115 and 220.
  for (const float size : sizes) starts.push_back(starts.back() + size + spacing);
  offset = std::clamp(offset, 0.0f, MaxOffset());
  Refresh();
}

float LongList::WindowLength() const { return Owner().Rect()->Size().y; }

float LongList::MaxOffset() const {
  // The last start includes a spacing that no item follows, so it is taken off: 220 - 5 + 10 in a
  // window of 150 leaves 75 to scroll.
  return sizes.empty() ? 0 : std::max(0.0f, starts.back() - spacing + margin - WindowLength());
}

void LongList::MoveTo(float newOffset) {
  // The offset is stored first, because rows and listeners may read it.
  const bool isElsewhere = std::exchange(offset, newOffset) != newOffset;
  ShowRows();
  if (isElsewhere) ScrollPositionChanged();
}

void LongList::ScrollTo(int itemIndex, float duration) {
  if (itemIndex < 0 || itemIndex >= static_cast<int>(sizes.size())) return;
  Stop();
  const float target = std::min(starts[static_cast<size_t>(itemIndex)] - margin, MaxOffset());
  // Only Update moves a glide, so a list that isn't running jumps there instead.
  if (duration > 0 && Running()) {
    glide = {offset, target, 0, duration};
  } else {
    MoveTo(target);
  }
}

// The rows

void LongList::Refresh() {
  // Rows pass through the spare ones so that ShowRows fills each again; RowFor prefers the row
  // that showed the same item.
  spare.insert(spare.end(), rows.begin(), rows.end());
  rows.clear();
  ShowRows();
}

// What a row shows may change the list, which then has shown all its rows before this goes on.
void LongList::ShowRows() {
  if (!Running()) return;
  const int run = ++showRuns;
  int first = 0, end = static_cast<int>(sizes.size());
  const auto endOf = [this](int i) { return starts[static_cast<size_t>(i)] + sizes[static_cast<size_t>(i)]; };
  while (first < end && endOf(first) <= offset) ++first;
  while (end > first && starts[static_cast<size_t>(end) - 1] >= offset + WindowLength()) --end;

  std::erase_if(rows, [&](const Ref<ListRow>& row) {
    const bool isInSight = row && row->itemIndex >= first && row->itemIndex < end;
    if (row && !isInSight) spare.push_back(row);
    return !isInSight;
  });
  for (int i = first; i < end; ++i) {
    // Rows are sorted by item, so the first one not before i is either its row or the place to
    // insert it.
    const auto isBehind = [i](const Ref<ListRow>& row) { return row->itemIndex >= i; };
    const auto place = std::find_if(rows.begin(), rows.end(), isBehind);
    if (place != rows.end() && (*place)->itemIndex == i) continue;
    const auto index = place - rows.begin();
    Guard(*this, "row", [&] {
      ListRow& row = RowFor(i);
      row.itemIndex = i;
      // The row is listed before it is filled: if filling it shows the rows again, that run finds
      // it and makes no second one.
      rows.insert(rows.begin() + index, &row);
      row.Owner().SetActive(true);
      UpdateViewsHolder(row);
    });
    // A newer run has begun meanwhile, so the range counted here may no longer hold.
    if (run != showRuns) return;
  }
  for (const auto& row : rows) Place(*row);
  // Left until now, so that a row used again in this run isn't switched off and on.
  for (const auto& row : spare) row->Owner().SetActive(false);
  // A window of 150 with 75 to scroll gives a handle of 150 / 225, two thirds of the bar. The 1
  // avoids dividing by zero when everything fits.
  if (scrollbar) scrollbar->Show(WindowLength() / (MaxOffset() + WindowLength()), offset / std::max(1.0f, MaxOffset()));
}

// A row that has shown the item before, any other of its kind, or a new one.
ListRow& LongList::RowFor(int itemIndex) {
  // Rows that no longer exist must go first, as the searches below look into each one.
  std::erase_if(spare, [](const Ref<ListRow>& row) { return !row; });
  const auto fits = [&](const Ref<ListRow>& row) { return IsRecyclable(*row, itemIndex); };
  auto found = std::find_if(spare.begin(), spare.end(),
                            [&](const Ref<ListRow>& row) { return row->itemIndex == itemIndex && fits(row); });
  if (found == spare.end()) found = std::find_if(spare.begin(), spare.end(), fits);
  if (found != spare.end()) {
    ListRow& row = **found;
    spare.erase(found);
    return row;
  }
  ListRow& row = CreateViewsHolder(itemIndex);
  row.CollectViews();
  return row;
}

void LongList::Place(const ListRow& row) const {
  const auto index = static_cast<size_t>(row.itemIndex);
  RectTransform& rect = row.Owner().EnsureRect();
  rect.SetSize(1, sizes[index]);
  const float top = Owner().Rect()->LocalRect().max.y + offset - starts[index];
  // The position is that of the pivot: a row of 100 with its pivot at 0.5 lies 50 below its top.
  row.Owner().localPosition.y = top - (1 - rect.Pivot().y) * sizes[index];
}

// The ways to scroll

void LongList::Stop() {
  speed = pull = 0;
  glide = {};
}

bool LongList::IsFlying() const { return std::abs(speed) > visibleSpeed; }

void LongList::ScrollbarHandler(float position) {
  Stop();
  MoveTo(position * MaxOffset());
}

void LongList::OnBeginDrag(const PointerEvent& event) {
  if (finger >= 0) return;
  Stop();
  finger = event.id;
  fingerPlace = FromScreen(event.position, Owner()).y;
}

// Beyond its ends the list follows reluctantly, and comes back when it is let go.
void LongList::OnDrag(const PointerEvent& event) {
  if (event.id != finger || MaxOffset() <= 0) return;
  const float place = FromScreen(event.position, Owner()).y;
  float step = place - std::exchange(fingerPlace, place);
  // Only steps further out are slowed, 10 becoming 3; the way back follows the finger fully.
  if ((offset < 0 && step < 0) || (offset > MaxOffset() && step > 0)) step *= frictionBeyondEnd;
  // Several drags in one frame add up until Update turns them into a speed.
  pull += step;
  MoveTo(offset + step);
}

void LongList::OnEndDrag(const PointerEvent& event) {
  if (event.id == finger) finger = -1;
}

void LongList::Update() {
  const float seconds = Clock::FrameTime();
  if (seconds <= 0) return;
  // A pull may remain after the finger has gone, and still counts towards the throw.
  if (finger >= 0 || pull != 0) {
    // A finger that rests throws nothing. It may be lifted early in a frame, which then tells too little of its speed.
    const float known = std::pow(oldSpeedLeftAfterSecond, seconds);
    // A pull of 10 in a sixtieth of a second is a speed of 600; from rest, about half of it, 300,
    // is taken over in that frame.
    const float newSpeed = std::lerp(std::exchange(pull, 0.0f) / seconds, speed, known);
    if (finger >= 0 || std::abs(newSpeed) > std::abs(speed)) speed = newSpeed;
    return;
  }
  FollowWheel();
  if (glide.duration > 0) {
    Glide(seconds);
  } else {
    Fly(seconds);
  }
}

void LongList::Glide(float seconds) {
  glide.time += seconds;
  const float share = std::min(1.0f, glide.time / glide.duration);
  const float next = std::lerp(glide.from, glide.to, Ease(Easing::OutCubic, share));
  // Cleared before moving, because a listener may start a new glide, which must not be wiped out.
  if (share >= 1) glide = {};
  MoveTo(next);
}

void LongList::Fly(float seconds) {
  const float rest = std::clamp(offset, 0.0f, MaxOffset());
  const bool isTouched =
      Input::Pressed() && Owner().Rect()->LocalRect().Contains(FromScreen(Input::Position(), Owner()));
  // A touch holds the list only between its ends; beyond them it still returns.
  if (isTouched && offset == rest) speed = 0;
  if (offset != rest) {
    float next = SmoothDamp(offset, rest, speed, returnTime, seconds);
    // The last half unit is jumped, so that the return comes to an end.
    if (std::abs(next - rest) < 0.5f) {
      next = rest;
      speed = 0;
    }
    MoveTo(next);
  } else if (std::abs(speed) > leastSpeed) {
    // The power of the frame's time makes a throw fade alike at any frame rate: 1000 becomes 130
    // after a second.
    speed *= std::pow(speedLeftAfterSecond, seconds);
    MoveTo(offset + speed * seconds);
  } else {
    speed = 0;
  }
}

// A row for every notch, when the mouse is over the list.
void LongList::FollowWheel() {
  if (Input::Wheel() == 0) return;
  const auto hits = PointerDispatcher::ObjectsAt(Input::Position());
  const LongList* const under = hits.empty() ? nullptr : hits.front()->GetAbove<LongList>();
  if (under != this) return;
  // Counts from where a running glide is going, so quick notches add up. It has to be read before
  // Stop clears the glide.
  const float target = (glide.duration > 0 ? glide.to : offset) - Input::Wheel() * (rowHeight + spacing);
  Stop();
  glide = {offset, std::clamp(target, 0.0f, MaxOffset()), 0, notchTime};
}

}  // namespace Engine
