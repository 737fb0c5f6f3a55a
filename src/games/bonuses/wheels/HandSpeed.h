#pragma once

#include <deque>
#include <numeric>

#include "engine/bodies/Body.h"

namespace Games::Shared {

// How fast a hand turns a wheel, in degrees a second: the mean of what it did lately.
class HandSpeed {
 public:
  float After(float degrees) {
    static constexpr size_t steps = 12;  // fewer count as if the others were 0, so that a drag starts slowly
    turned.push_back(degrees);
    if (turned.size() > steps) turned.pop_front();
    return std::accumulate(turned.begin(), turned.end(), 0.0f) / steps / Body::step;
  }

  void Reset() { turned.clear(); }

 private:
  std::deque<float> turned;
};

}  // namespace Games::Shared
