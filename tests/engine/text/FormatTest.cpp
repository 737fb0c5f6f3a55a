#include <gtest/gtest.h>

#include "engine/math/Rounding.h"
#include "engine/text/Format.h"

using namespace Engine;

TEST(FormatTest, WritesWholeNumbers) {
  struct Case {
    std::int64_t number;
    const char* format;
    const char* expected;
  };
  for (const auto& [number, format, expected] : std::initializer_list<Case>{
           {1234567, "", "1234567"},
           {0, "n0", "0"},
           {999, "n0", "999"},
           {1000, "N0", "1,000"},
           {-1234567, "n0", "-1,234,567"},
           {INT64_MIN, "n0", "-9,223,372,036,854,775,808"},
           {1500, "n2", "1,500.00"},
           {5, "D2", "05"},
           {0, "D1", "0"},
           {-5, "D2", "-05"},
           {123, "D2", "123"},
           {7, "00:", "07:"},
           {12, "0:", "12:"},
       }) {
    EXPECT_EQ(FormatNumber(number, format), expected) << number << " as " << format;
  }
}

TEST(FormatTest, WritesFractions) {
  struct Case {
    double number;
    const char* format;
    const char* expected;
  };
  for (const auto& [number, format, expected] : std::initializer_list<Case>{
           {2.5, "", "2.5"},
           {1e15, "", "1000000000000000"},
           {1.25, "0.#", "1.3"},
           {2.0, "0.#", "2"},
           {99.95, "0.#", "100"},
           {-0.04, "0.#", "0"},
           {0.96, "0", "1"},
           {1.2345, "0.###", "1.235"},
           {1.005, "0.00", "1.01"},  // the computer holds a little less than that
           {0.5, "00.0#", "00.5"},
           {1234567.891, "N2", "1,234,567.89"},
       }) {
    EXPECT_EQ(FormatNumber(number, format), expected) << number << " as " << format;
  }
  EXPECT_EQ(FormatNumber(1.15f, "0.0"), "1.2");
  EXPECT_EQ(FormatNumber(0.1f), "0.1");
}

TEST(FormatTest, FillsArgumentsIn) {
  EXPECT_EQ(Format("{0:D2}:{1:D2}", 1, 5), "01:05");
  EXPECT_EQ(Format("{0}{1}, {2}", "", 70, 0.5), "70, 0.5");
  EXPECT_EQ(Format("{1} of {0:n0}, {1}!", 1500, "MORE"), "MORE of 1,500, MORE!");
  EXPECT_EQ(Format("{2} {x} {} { {0}", 1), "{2} {x} {} { 1");
  EXPECT_EQ(ReplaceAll("%DT% and %DT%", "%DT%", "1"), "1 and 1");
}

TEST(RoundingTest, KnowsItsHalves) {
  EXPECT_EQ(Truncate<int>(-2.9), -2);
  EXPECT_EQ(RoundEven<int>(2.5), 2);
  EXPECT_EQ(RoundEven<int>(3.5), 4);
  EXPECT_EQ(RoundAwayFromZero<int>(2.5), 3);
  EXPECT_EQ(RoundAwayFromZero<int>(-2.5), -3);
  EXPECT_EQ(Truncate<std::int64_t>(1e30), INT64_MAX);
  EXPECT_EQ(Truncate<int>(std::nan("")), 0);
}
