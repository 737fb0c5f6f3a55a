/*
 * Checks how large numbers are shortened to a few digits and a unit, given as a letter or a word.
 * Tables compare cutting with rounding, and further tests cover kept zeros and the form that
 * returns value and unit apart. The edges between two units get the most cases, because rounding
 * can carry a number into the next one.
 */
#include <gtest/gtest.h>

#include "foundation/formats/NumberAbbreviationUtility.h"

using Integration::NumberAbbreviationUtility;

TEST(NumberAbbreviationUtilityTest, ShortensNumbers) {
  struct Case {
    std::int64_t number;
    const char *cut, *rounded, *full;
  };
  // Rounding keeps three digits, so 123456 is 123K and 99950 becomes 100K. 999500 would round to
  // 1000K and is therefore written as 1M. Cutting drops what is behind the first decimal, and it
  // changes to the next unit just above 999000, hence 0.9M for 999001. Beyond quadrillions there
  // is no further unit, and negative numbers only get their commas.
  for (const auto& [number, cut, rounded, full] : std::initializer_list<Case>{
           {999, "999", "999", "999"},
           {1000, "1K", "1K", "1K"},
           {1050, "1K", "1.1K", "1.1K"},
           {1999, "1.9K", "2K", "2K"},
           {12345, "12.3K", "12.3K", "12.3K"},
           {99950, "99.9K", "100K", "100K"},
           {123456, "123.4K", "123K", "123K"},
           {999000, "999K", "999K", "999K"},
           {999001, "0.9M", "999K", "999K"},
           {999500, "0.9M", "1M", "1 Million"},
           {999999, "0.9M", "1M", "1 Million"},
           {1234567, "1.2M", "1.2M", "1.2 Million"},
           {1250000, "1.2M", "1.3M", "1.3 Million"},
           {123456789, "123.4M", "123M", "123 Million"},
           {999500000, "0.9B", "1B", "1 Billion"},
           {1234567890, "1.2B", "1.2B", "1.2 Billion"},
           {1000000000000, "1T", "1T", "1 Trillion"},
           {2500000000000000, "2.5Q", "2.5Q", "2.5 Quadrillion"},
           {5000000000000000000, "5000Q", "5000Q", "5000 Quadrillion"},
           {-5000, "-5,000", "-5,000", "-5,000"},
       }) {
    EXPECT_EQ(NumberAbbreviationUtility::GetAbbreviatedNumber(number, 4, true, "0.#", false, false), cut);
    EXPECT_EQ(NumberAbbreviationUtility::GetAbbreviatedNumber(number, 4, true), rounded);
    // With the defaults, thousands keep their letter and words start at a million.
    EXPECT_EQ(NumberAbbreviationUtility::GetAbbreviatedNumber(number), full);
  }
}

TEST(NumberAbbreviationUtilityTest, KeepsZerosAndCutsNoMore) {
  // The last argument keeps the zeros of the format.
  const auto shorten = [](std::int64_t number, const char* format) {
    return NumberAbbreviationUtility::GetAbbreviatedNumber(number, 4, true, format, false, true);
  };
  EXPECT_EQ(shorten(1000000, "0.#"), "1.0M");
  EXPECT_EQ(shorten(1000000, "0.###"), "1.000M");
  EXPECT_EQ(shorten(1250000, "0.#"), "1.2M");
  // Zeros fill up a whole value only: 1.000M, but 1.25M and not 1.250M.
  EXPECT_EQ(shorten(1250000, "0.###"), "1.25M");
  EXPECT_EQ(shorten(1001000, "0.###"), "1.001M");
}

TEST(NumberAbbreviationUtilityTest, SeparatesValueAndWord) {
  struct Case {
    std::int64_t number;
    double value;
    const char* modifier;
  };
  // With 7 as the second argument the six digits of 999999 stay as they are, without a modifier.
  // Otherwise the modifier brings its own leading space, so that value and modifier can simply be
  // joined.
  for (const auto& [number, value, modifier] : std::initializer_list<Case>{{999999, 999999, ""},
                                                                           {1234567, 1.235, " Million"},
                                                                           {123456789, 123, " Million"},
                                                                           {999500000, 1, " Billion"}}) {
    const auto parts = NumberAbbreviationUtility::GetAbbreviatedNumberWithSeperation(number, 7, false, "0.###");
    EXPECT_EQ(parts.value, value);
    EXPECT_EQ(parts.modifier, modifier);
  }
}
