/*
 * Turns a list's visible share and scroll position into the length and place of a handle, and a
 * press or drag back into a share of the way. OnPointerDown sets the grip that OnDrag subtracts. A
 * drag only raises ValueChanged; the handle itself moves when Show is called.
 */
#include "Scrollbar.h"

#include "CanvasPoint.h"
#include "engine/scenes/RectTransform.h"

namespace Engine {

static const Registered<Scrollbar> registeredScrollbar;

void Scrollbar::Describe(Fields& fields) { fields(NAMED(handle, leastHandle)); }

void Scrollbar::Show(float visible, float position) {
  if (!handle) return;
  handle->SetActive(visible < 1);
  const float length = Owner().EnsureRect().Size().y;
  // The lower bound is capped at the bar's length, as std::clamp needs its bounds in order. On a
  // bar of 200 with leastHandle 40, a visible share of 0.1 gives 20, raised to 40; position 0.5
  // then puts the top at 0.5 * 160 = 80.
  const float handleLength = std::clamp(visible * length, std::min(leastHandle, length), length);
  RectTransform& rect = handle->EnsureRect();
  rect.SetSize(1, handleLength);
  const float top = std::clamp(position, 0.0f, 1.0f) * (length - handleLength);
  handle->localPosition.y = Owner().Rect()->LocalRect().max.y - top - (1 - rect.Pivot().y) * handleLength;
}

// From the upper end of the bar.
float Scrollbar::PlaceOf(const PointerEvent& event) const {
  return Owner().Rect()->LocalRect().max.y - FromScreen(event.position, Owner()).y;
}

// A press beside the handle brings its middle there.
void Scrollbar::OnPointerDown(const PointerEvent& event) {
  if (!handle || !handle->Active()) return;
  const Rect held = handle->Rect()->RectIn(Owner());
  grip = PlaceOf(event) - (Owner().Rect()->LocalRect().max.y - held.max.y);
  if (grip >= 0 && grip <= held.Size().y) return;
  grip = held.Size().y / 2;
  OnDrag(event);
}

void Scrollbar::OnDrag(const PointerEvent& event) {
  if (!handle || !handle->Active()) return;
  const float way = Owner().Rect()->Size().y - handle->Rect()->Size().y;
  if (way > 0) ValueChanged(std::clamp((PlaceOf(event) - grip) / way, 0.0f, 1.0f));
}

}  // namespace Engine
