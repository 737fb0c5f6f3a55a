#include "PegPointer.h"

namespace Foundation {

static const Registered<PegPointer> registeredPegPointer;

void PegPointer::Describe(Fields& fields) {
  fields(NAMED(wheel, pegs, reach, swing));
  fields("tick", tick.clip);
}

void PegPointer::OnEnabled() {
  tick.Load();
  passed = PegsPassed();
}

float PegPointer::PegsPassed() const {
  return wheel ? 0.5f - wheel->LocalAngles().z / 360 * static_cast<float>(pegs) : 0;
}

void PegPointer::LateUpdate() {
  const float before = std::exchange(passed, PegsPassed());
  // A whole turn more or less does not show.
  const float way = std::remainder(passed - before, static_cast<float>(pegs));
  const float next = passed - std::floor(passed);
  const bool hasSlipped = way > 0 && std::floor(passed) != std::floor(passed - way);
  sinceTick += Clock::FrameTime();
  if (hasSlipped) {
    angle = swing;
    static constexpr float shortest = 0.045f;  // that can be told apart
    if (sinceTick >= shortest) {
      tick.Play({.volume = std::clamp(1.2f - way, 0.5f, 1.0f)});
      sinceTick = 0;
    }
  }
  SnapBack(Clock::FrameTime());
  const float touched = swing * (next - 1 + reach) / reach;
  if (touched > angle) {
    angle = touched;
    speed = 0;
  }
  Owner().SetLocalAngles({0, 0, angle});
}

// A spring that swings a little, in steps that are short enough for it.
void PegPointer::SnapBack(float seconds) {
  static constexpr float stiffness = 900, drag = 22, longestStep = 1 / 120.0f;
  for (; seconds > 0; seconds -= longestStep) {
    const float step = std::min(seconds, longestStep);
    speed -= (stiffness * angle + drag * speed) * step;
    angle += speed * step;
  }
}

}  // namespace Foundation
