/*
 * Checks how durations, bonuses and ranks are written, by comparing the returned texts with tables
 * of expected ones.
 */
#include <gtest/gtest.h>

#include "foundation/formats/CasinoUtils.h"

using Vorq::Casino::CasinoUtils;

TEST(CasinoUtilsTest, WritesDurations) {
  struct Case {
    double seconds;
    const char *text, *letters, *unpadded;
  };
  // Below an hour it is minutes and seconds, after rounding: 59.9996 becomes 01:00. From 3600 on
  // the two largest units remain, so 90061, a day, an hour, a minute and a second, ends with the
  // hour. An empty second unit still leaves the space before it.
  for (const auto& [seconds, text, letters, unpadded] : std::initializer_list<Case>{
           {0, "00:00", "00:00", "0:00"},
           {-5, "00:00", "00:00", "0:00"},
           {59.9996, "01:00", "01:00", "1:00"},
           {65, "01:05", "01:05", "1:05"},
           {3599, "59:59", "59:59", "59:59"},
           {3600, "1 hr ", "1h ", "1 hr "},
           {3720, "1 hr 2 mins", "1h 2m", "1 hr 2 mins"},
           {12300, "3 hrs 25 mins", "3h 25m", "3 hrs 25 mins"},
           {90061, "1 day 1 hr", "1d 1h", "1 day 1 hr"},
           {172800, "2 days ", "2d ", "2 days "},
           {183600, "2 days 3 hrs", "2d 3h", "2 days 3 hrs"},
       }) {
    EXPECT_EQ(CasinoUtils::AbbreviateTime(seconds), text);
    EXPECT_EQ(CasinoUtils::AbbreviateTime(seconds, true), letters);
    EXPECT_EQ(CasinoUtils::AbbreviateTime(seconds, false, true), unpadded);
  }
}

TEST(CasinoUtilsTest, WritesBonusesAndRanks) {
  std::string multipliers, ranks;
  // The value is a percentage on top of one: 25 gives 1.25, written as 1.3x.
  for (const int value : {0, 10, 25, 50, 100}) multipliers += CasinoUtils::ConvertToMultiplier(value) + " ";
  EXPECT_EQ(multipliers, "1x 1.1x 1.3x 1.5x 2x ");
  EXPECT_EQ(CasinoUtils::ConvertToPercentage(-25), "+-25%");
  // 11, 12, 13 and 111 take "th" in spite of their last digit, while 21, 22 and 101 follow it.
  for (const int rank : {1, 2, 3, 4, 11, 12, 13, 21, 22, 101, 111})
    ranks += CasinoUtils::ConvertNumberToRankString(rank) + " ";
  EXPECT_EQ(ranks, "1st 2nd 3rd 4th 11th 12th 13th 21st 22nd 101st 111th ");
}
