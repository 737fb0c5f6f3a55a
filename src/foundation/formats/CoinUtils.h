#pragma once

#include "engine/Engine.h"

namespace Foundation {
class TextFieldWrapper;
}

namespace Integration {

// Coin amounts in texts: "1,234,567".
class CoinUtils {
 public:
  static std::string ConvertNumberToCoinString(std::integral auto coins) {
    return FormatNumber(std::int64_t{coins}, "n0");
  }
  // Parts of a coin are left out.
  static std::string ConvertNumberToCoinString(double coins) {
    return ConvertNumberToCoinString(Truncate<std::int64_t>(coins));
  }

  // "-1,234" is -1234. 0 for what is no whole number.
  static std::int64_t ConvertCoinStringToNumber(std::string_view coinString);
  // All digits of a text as one number: "-1,234 coins" is 1234. 0 when there are none, or too many.
  static std::int64_t ConvertStringToNumber(std::string_view coinString);

  enum class Ease {
    None,
    EaseIn,  // the first third of the time covers nine tenths of the way
  };
  // Counts a text from one amount to the other. With a textValue the amount stands in place of the replaceValue there.
  //
  //   rollup = StartRoutine(CoinUtils::IterateCoinChange(*balance, 0, 5000, 2, {this, &TallyMeter::RollupComplete}));
  static Routine IterateCoinChange(Foundation::TextFieldWrapper& textField, std::int64_t startCoins,
                                   std::int64_t endCoins, float duration, Event<> callback = {}, Ease ease = Ease::None,
                                   std::string textValue = {}, std::string replaceValue = "%DT%",
                                   bool isMultiplierValue = false);
  static Routine IterateCoinChange(Label& textField, std::int64_t startCoins, std::int64_t endCoins, float duration,
                                   Event<> callback = {}, Ease ease = Ease::None, std::string textValue = {},
                                   std::string replaceValue = "%DT%", bool isMultiplierValue = false);
};

}  // namespace Integration
