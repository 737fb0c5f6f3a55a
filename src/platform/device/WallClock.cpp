/*
 * Reads the system's clocks for dates and for spans of time; a test can replace the first and add
 * to the second through the shared fields.
 */
#include "WallClock.h"

#include <chrono>

namespace Platform {

std::int64_t WallClock::Now() {
  using namespace std::chrono;
  return stoppedAt.value_or(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

double WallClock::Elapsed() {
#ifdef CLOCK_BOOTTIME
  constexpr clockid_t clock = CLOCK_BOOTTIME;
#else
  constexpr clockid_t clock = CLOCK_MONOTONIC;  // where it counts a sleep, too
#endif
  timespec now{};
  clock_gettime(clock, &now);
  return slept + static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

std::tm WallClock::LocalTime(std::int64_t time) {
  const std::time_t seconds = time / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  return local;
}

// The offset in force at that time, with summer time where it applies: one hour ahead is 3600
// seconds, so 3600000.
std::int64_t WallClock::OffsetFromUtc(std::int64_t time) { return LocalTime(time).tm_gmtoff * 1000; }

}  // namespace Platform
