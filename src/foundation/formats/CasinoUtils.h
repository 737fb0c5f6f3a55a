#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

// Durations, bonuses and ranks in texts.
class CasinoUtils {
 public:
  // Stands in authored texts for the number that they show.
  static constexpr char PlaceholderString[] = "%DT%";

  // "2 days 3 hrs", "3 hrs 25 mins", and below an hour "01:05". Short: "2d 3h". Without padding: "1:05".
  static std::string AbbreviateTime(double time, bool useSingleLetterAbbreviation = false, bool removePadding = false);

  // What a bonus makes of an amount: 50 is "1.5x".
  static std::string ConvertToMultiplier(int value);
  static std::string ConvertToPercentage(int value) { return Format("+{0}%", value); }

  static std::string ConvertNumberToRankString(int rank);  // "21st"
};

}  // namespace Vorq::Casino
