/*
 * Brings pointer and collider input together: useCollider picks which of the two counts, and both
 * end in the same OnInput methods. From there a click plays its sound, sends the analytic and then
 * raises ClickEvent, while a press darkens a Graphic until it is lifted. The sounds are held from
 * OnEnabled to OnDisabled.
 */
#include "AnalyticButton.h"

#include "network/analytics/ClickAnalytic.h"

namespace Foundation {

static const Registered<AnalyticButton> registeredAnalyticButton;

static constexpr Color shade{0.72f, 0.72f, 0.72f, 1};

void AnalyticButton::Describe(Fields& fields) {
  fields("AudioDown", audioDown.clip);
  fields("AudioOver", audioOver.clip);
  fields(NAMED(useCollider));
}

void AnalyticButton::OnEnabled() {
  audioDown.Load();
  audioOver.Load();
}

void AnalyticButton::OnDisabled() {
  audioDown.Unload();
  audioOver.Unload();
  // Ends a press that is still under way; otherwise the button would stay dark if no lift follows.
  downState = hoveredState = false;
  Lighten();
}

void AnalyticButton::OnPointerClick(const PointerEvent&) {
  if (!useCollider) OnInputClick();
}
void AnalyticButton::OnPointerEnter(const PointerEvent&) {
  if (!useCollider) OnInputEnter();
}
void AnalyticButton::OnPointerExit(const PointerEvent&) {
  if (!useCollider) OnInputExit();
}
void AnalyticButton::OnPointerDown(const PointerEvent&) {
  if (!useCollider) OnInputDown();
}
void AnalyticButton::OnPointerUp(const PointerEvent&) {
  if (!useCollider) OnInputUp();
}
void AnalyticButton::OnColliderClick() {
  if (useCollider) OnInputClick();
}
void AnalyticButton::OnColliderExit() {
  if (useCollider) OnInputExit();
}
void AnalyticButton::OnColliderDown() {
  if (useCollider) OnInputDown();
}
void AnalyticButton::OnColliderUp() {
  if (useCollider) OnInputUp();
}

void AnalyticButton::OnInputClick() {
  if (!enabledState) return;
  audioDown.Play();
  if (const auto analytic = Get<Integration::ClickAnalytic>()) analytic->Send();
  ClickEvent(*this);
}

void AnalyticButton::OnInputDown() {
  if (!enabledState) return;
  downState = true;
  if (!ShowsPress()) Darken();
  DownEvent(*this);
}

void AnalyticButton::OnInputUp() {
  // Unlike the press, this does not depend on enabledState: a button that is disabled while held
  // down must still get light again.
  downState = false;
  Lighten();
}

void AnalyticButton::Darken() {
  // Without this, a second press before a lift would store the dark colour as lightColor, and
  // lifting would not bring back the original.
  Lighten();
  darkened = Owner().GetBelow<Graphic>();
  if (!darkened) return;
  lightColor = darkened->color;
  darkened->color = lightColor * shade;
}

// Unless something else has coloured it meanwhile.
void AnalyticButton::Lighten() {
  if (darkened && darkened->color == lightColor * shade) darkened->color = lightColor;
  darkened = nullptr;
}

}  // namespace Foundation
