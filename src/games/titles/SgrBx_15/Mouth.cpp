/*
 * Moves the tongue and carries one box with it. Swallow() calls Reach() in each frame, out and
 * back, and GiveBack() flies the parcel along a bow to the box's place and ends with Shut(). While
 * swallowed is set, the real box is hidden and the parcel stands for it. Shut() brings the box
 * back only in that state, so it may be called at any time, even twice.
 */
#include "Mouth.h"

#include "games/core/media/animation/ProgramaticAnimation.h"

namespace Games::SgrBx_15 {

static const Registered<Mouth> registeredMouth;

void Mouth::Reach(const Ref<SceneObject>& place, float part, const Ref<SceneObject>& morsel) {
  const bool isOut = place && part > 0;
  for (const Ref<LineRenderer>& line : tongue) {
    if (!line) continue;
    line->Owner().SetActive(isOut);
    if (!isOut) continue;
    // The tip lies on the straight way to the place: with the place at (200, 100) and part 0.5, it
    // is at (100, 50).
    const glm::vec2 tip = glm::vec2(line->Owner().ToLocal(place->WorldPosition())) * part;
    line->points = {{0, 0}, tip};
    // Adds the line's own position, which fits a morsel that has the same parent as the line.
    if (morsel) morsel->localPosition = line->Owner().localPosition + glm::vec3(tip, -1);
  }
  if (morsel && !isOut) morsel->SetActive(false);
}

Routine Mouth::Swallow(Ref<HoldAndRespinOrbSymbol> box, std::string lettering, IHoldAndRespinSymbolData worthThen) {
  constexpr float out = 0.2f, back = 0.4f;
  if (!box || !parcel) co_return;
  const Ref<SceneObject> place = &box->Owner();
  eats->PerformDelayAction({});
  for (float time = 0; time < out; time += Clock::FrameTime()) {
    Reach(place, time / out, parcel);
    co_await NextFrame();
  }
  // Noted before the box is hidden, so that Shut() can show it again if she is interrupted on the
  // way back. Until here, only the tongue has to be drawn in.
  swallowed = box;
  worth = worthThen;
  place->SetActive(false);
  if (label) label->text = lettering;
  parcel->SetLocalAngles({});
  parcel->SetActive(true);
  for (float time = back; time > 0; time -= Clock::FrameTime()) {
    const float part = time / back;
    // Shrinks from full size to a quarter: half way back, part is 0.5 and the scale 0.625.
    parcel->localScale = glm::vec3(0.25f + 0.75f * part);
    Reach(place, part, parcel);
    co_await NextFrame();
  }
  Reach(place, 0, parcel);
}

Routine Mouth::GiveBack() {
  constexpr float heaving = 0.25f, lying = 0.8f;
  if (!swallowed || tongue.empty()) co_return;
  hiccups->PerformDelayAction({});
  co_await Seconds(heaving);
  if (label) label->text = "2x";
  parcel->SetActive(true);
  for (float time = 0; time < flightTime; time += Clock::FrameTime()) {
    const float share = time / flightTime;
    PlaceOnBow(*parcel, tongue.front()->Owner(), swallowed->Owner(), bend, share);
    // One full turn that comes to rest upright, as the angle runs from 360 down to 0.
    parcel->SetLocalAngles({0, 0, 360 * (1 - share)});
    parcel->localScale = glm::vec3(0.25f + 0.75f * share);
    co_await NextFrame();
  }
  // The loop ends before the share is exactly 1, so the last place, angle and size are set here.
  PlaceOnBow(*parcel, tongue.front()->Owner(), swallowed->Owner(), bend, 1);
  parcel->SetLocalAngles({});
  parcel->localScale = glm::vec3(1);
  lands->PerformDelayAction({});
  co_await Seconds(lying);
  Shut();
}

void Mouth::Shut() {
  Reach({}, 0, parcel);
  const Ref<HoldAndRespinOrbSymbol> box = std::exchange(swallowed, {});
  if (!box) return;
  box->Owner().SetActive(true);
  box->SetSymbolValue(worth);
}

}  // namespace Games::SgrBx_15
