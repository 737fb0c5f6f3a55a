#include "WallClock.h"

#include <chrono>

namespace Platform {

std::int64_t WallClock::Now() {
  using namespace std::chrono;
  return stoppedAt.value_or(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

std::tm WallClock::LocalTime(std::int64_t time) {
  const std::time_t seconds = time / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  return local;
}

std::int64_t WallClock::OffsetFromUtc(std::int64_t time) { return LocalTime(time).tm_gmtoff * 1000; }

}  // namespace Platform
