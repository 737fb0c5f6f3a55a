/*
 * Turns durations, bonuses and ranks into short texts by plain arithmetic, keeping no state.
 */
#include "CasinoUtils.h"

namespace Vorq::Casino {

// "2 days ", "3h ".
static std::string Count(std::int64_t number, const char* unit, const char* letter, bool useLetter) {
  if (useLetter) return Format("{0}{1}", number, letter);
  return Format("{0} {1}{2}", number, unit, number > 1 ? "s" : "");
}

std::string CasinoUtils::AbbreviateTime(double time, bool useSingleLetterAbbreviation, bool removePadding) {
  // Rounded to milliseconds before the seconds are cut off, so that 59.9996 counts as 60 while
  // 59.9 stays 59. Negative times become 0.
  const std::int64_t seconds = std::max<std::int64_t>(RoundAwayFromZero<std::int64_t>(time * 1000), 0) / 1000;
  const std::int64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
  const auto write = [&](std::int64_t number, const char* unit, const char* letter) {
    return Count(number, unit, letter, useSingleLetterAbbreviation);
  };
  if (days > 0) return write(days, "day", "d") + " " + (hours % 24 > 0 ? write(hours % 24, "hr", "h") : "");
  if (hours > 0) return write(hours, "hr", "h") + " " + (minutes % 60 > 0 ? write(minutes % 60, "min", "m") : "");
  return Format(removePadding ? "{0}:{1:D2}" : "{0:D2}:{1:D2}", minutes, seconds % 60);
}

std::string CasinoUtils::ConvertToMultiplier(int value) {
  const float multiplier = static_cast<float>(value) / 100 + 1;
  // A decimal is shown only if there is a fraction: 50 gives "1.5x", 100 gives "2x".
  return FormatNumber(multiplier, multiplier * 100 - std::floor(multiplier) * 100 > 0 ? "0.0x" : "0x");
}

std::string CasinoUtils::ConvertNumberToRankString(int rank) {
  static constexpr const char* endings[] = {"th", "st", "nd", "rd"};
  const int last = std::abs(rank % 10), tens = std::abs(rank / 10 % 10);
  // The tens decide first: 112 is "112th" but 22 is "22nd". The test for more than 3 also keeps
  // the index within the four endings.
  return Format("{0}{1}", rank, tens == 1 || last > 3 ? "th" : endings[last]);
}

}  // namespace Vorq::Casino
