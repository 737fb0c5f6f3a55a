#pragma once

#include "engine/Engine.h"

namespace Integration {

// A large number in short: 1.235 " Million".
struct AbbreviatedNumber {
  double value = 0;
  std::string modifier;
};

// Shortens large numbers: "1.5K", "12.3M", "2.5 Quadrillion".
class NumberAbbreviationUtility {
 public:
  // Numbers below the threshold are written in full; it is a number, not a count of digits. Without rounding, what is
  // left out is cut off, and with keepZeros a whole value still shows its decimals: "1.0M".
  static std::string GetAbbreviatedNumber(std::int64_t number, std::int64_t minimumDigitThreshold = 7,
                                          bool shortenedIdentifier = false, std::string_view returnFormat = "0.#",
                                          bool round = true, bool keepZeros = false);

  // The value apart from the word behind it. Numbers below a million stay as they are.
  static AbbreviatedNumber GetAbbreviatedNumberWithSeperation(std::int64_t number,
                                                              std::int64_t minimumDigitThreshold = 7,
                                                              bool shortenedIdentifier = false,
                                                              std::string_view returnFormat = "0.#", bool round = true,
                                                              bool keepZeros = false);
};

}  // namespace Integration
