#pragma once

namespace Platform {

// The seconds that this floor counts its pauses in. They pass with the frames, so that a test plays a minute in
// milliseconds.
class Time {
 public:
  static double Now() { return now; }
  static void Advance(double seconds) { now += seconds; }

 private:
  static inline double now = 0;
};

}  // namespace Platform
