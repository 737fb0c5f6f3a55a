#pragma once

#include <cstdint>
#include <ctime>
#include <optional>

namespace Platform {

// The clock and calendar that the player goes by, for dates and for the age of a login. Waits and animations go by the
// clock of the frames. Times are milliseconds since the beginning of 1970 in UTC, as the game server sends them.
class WallClock {
 public:
  static std::int64_t Now();
  // Seconds that only grow, also while the device sleeps, for the time between two moments.
  static double Elapsed();
  // The date and time where the player is.
  static std::tm LocalTime(std::int64_t time);
  // How far the player's clock is ahead of UTC, in milliseconds.
  static std::int64_t OffsetFromUtc(std::int64_t time);

  // A test stops the clock here.
  static inline std::optional<std::int64_t> stoppedAt;
  // And has the device sleep for so many seconds.
  static inline double slept = 0;
};

}  // namespace Platform
