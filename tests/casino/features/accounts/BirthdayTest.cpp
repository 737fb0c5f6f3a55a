#include <gtest/gtest.h>

#include "casino/features/accounts/Birthday.h"
#include "platform/device/WallClock.h"

namespace Vorq::Casino {

TEST(BirthdayTest, WhoeverIsEighteenMayPlay) {
  Platform::WallClock::stoppedAt = 1'782'820'800'000;  // the 30th of June 2026, at noon
  struct {
    const char *year, *month, *day;
    bool isOfAge;
  } const cases[] = {{"2008", "6", "30", true}, {"2008", "7", "2", false}, {"1990", "2", "31", false},
                     {"12", "1", "1", false},   {"85", "1", "1", true},    {"199", "1", "1", false},
                     {"0085", "1", "1", false}, {"-9", "1", "1", false},   {"2030", "1", "1", false}};
  for (const auto& each : cases) {
    EXPECT_EQ(IsOfAge({.Day = each.day, .Month = each.month, .Year = each.year}), each.isOfAge) << each.year;
  }
}

}  // namespace Vorq::Casino
