#pragma once

#include <functional>

namespace Platform {

// Does work that takes longer than a frame may, such as unpacking sounds, in a thread pool. The work hands its result
// over with PostToMainThread.
class Workers {
 public:
  static void Run(std::function<void()> work);
  // Does all parts of a piece of work, which threads that are idle help with, and returns when they are done.
  static void Share(int parts, const std::function<void(int part)>& work);

  // For tests that count frames: the work is done on the spot.
  static inline bool isInstant = false;
};

}  // namespace Platform
