#pragma once

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

namespace Engine {

// How things get from one value to another. Time and result are shares: 0 at the beginning, 1 at the end.
//
//   const float height = glm::mix(start, end, Ease(Easing::OutBack, passed / duration));
//
// In... begins gently, Out... arrives gently. Back swings beyond its end, Elastic swings around the end, Bounce falls
// and jumps up again. Hold stays at the beginning until the time is over.
enum class Easing {
  Linear,
  Hold,
  InSine,
  OutSine,
  InOutSine,
  InCubic,
  OutCubic,
  InOutCubic,
  InBack,
  OutBack,
  InCirc,
  OutCirc,
  OutElastic,
  OutBounce
};

// The greater the overshoot, the farther it swings beyond the end: a tenth of the way for this one.
inline float EaseOutBack(float t, float overshoot = 1.70158f) {
  const float left = t - 1;
  return (overshoot + 1) * left * left * left + overshoot * left * left + 1;
}

inline float EaseOutBounce(float t) {
  const auto fall = [](float passed, float height) { return 7.5625f * passed * passed + height; };
  if (t < 1 / 2.75f) return fall(t, 0);
  if (t < 2 / 2.75f) return fall(t - 1.5f / 2.75f, 0.75f);
  if (t < 2.5f / 2.75f) return fall(t - 2.25f / 2.75f, 0.9375f);
  return fall(t - 2.625f / 2.75f, 0.984375f);
}

inline float Ease(Easing easing, float t) {
  constexpr float pi = glm::pi<float>();
  switch (easing) {
    case Easing::Linear:
      return t;
    case Easing::Hold:
      return t < 1 ? 0.0f : 1.0f;
    case Easing::InSine:
      return 1 - std::cos(t * pi / 2);
    case Easing::OutSine:
      return std::sin(t * pi / 2);
    case Easing::InOutSine:
      return (1 - std::cos(t * pi)) / 2;
    case Easing::InCubic:
      return t * t * t;
    case Easing::OutCubic:
      return 1 - (1 - t) * (1 - t) * (1 - t);
    case Easing::InOutCubic:
      return t < 0.5f ? 4 * t * t * t : 1 - 4 * (1 - t) * (1 - t) * (1 - t);
    case Easing::InBack:
      return 1 - EaseOutBack(1 - t);
    case Easing::OutBack:
      return EaseOutBack(t);
    case Easing::InCirc:
      return 1 - std::sqrt(1 - t * t);
    case Easing::OutCirc:
      return std::sqrt(1 - (t - 1) * (t - 1));
    case Easing::OutElastic:
      return t <= 0 ? 0 : 1 + std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * pi / 0.3f);
    case Easing::OutBounce:
      return EaseOutBounce(t);
  }
  return t;
}

// Follows a target like a spring that never swings: a list that is dragged, a page that snaps into place. Call it every
// frame and keep the velocity in between. It has nearly arrived after twice the smooth time.
inline float SmoothDamp(float current, float target, float& velocity, float smoothTime, float seconds) {
  const float stiffness = 2 / std::max(smoothTime, 0.0001f);
  const float x = stiffness * seconds;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float distance = current - target;
  const float push = (velocity + stiffness * distance) * seconds;
  velocity = (velocity - stiffness * push) * decay;
  const float next = target + (distance + push) * decay;
  if ((distance < 0) != (next > target)) return next;
  velocity = 0;
  return target;
}

}  // namespace Engine
