/*
 * Turns a whole number into a short text such as "12.3 Million", or into a value with its word
 * apart. Both public methods let small numbers through unshortened and hand the rest to Shorten,
 * which picks the step and then either rounds the value or has Cut drop the rest. Nothing is kept
 * between calls.
 */
#include "NumberAbbreviationUtility.h"

#include <charconv>

#include "CoinUtils.h"

namespace Integration {

struct Step {
  std::int64_t size;
  const char* shortName;
  const char* longName;
};
// The sizes must rise, as Shorten walks up from the first. The long names bring their own space
// where they need one, for GetAbbreviatedNumber adds none.
static constexpr Step steps[] = {{1000, "K", "K"},
                                 {1'000'000, "M", " Million"},
                                 {1'000'000'000, "B", " Billion"},
                                 {1'000'000'000'000, "T", " Trillion"},
                                 {1'000'000'000'000'000, "Q", " Quadrillion"}};

struct ShortNumber {
  std::string value, modifier;
};

// Cuts off what the format does not show.
static std::string Cut(std::int64_t number, std::int64_t size, std::string_view format, bool keepZeros) {
  const size_t places = format.size() - std::min(format.find('.') + 1, format.size());
  std::int64_t parts = 1;  // that are still shown
  for (size_t i = 0; i < places && parts < size; ++i) parts *= 10;
  // Dividing as integers drops the rest before the format could round it up: 1,290,000 with "0.#"
  // becomes 12 tenths, then 1.2.
  std::string text = FormatNumber(static_cast<double>(number / (size / parts)) / static_cast<double>(parts), format);
  if (keepZeros && text.find('.') == text.npos) text += "." + std::string(places, '0');
  return text;
}

static ShortNumber Shorten(std::int64_t number, bool isShort, std::string_view format, bool round, bool keepZeros) {
  const Step* step = steps;
  while (step + 1 != std::end(steps) && number >= step[1].size) ++step;
  double value = static_cast<double>(number) / static_cast<double>(step->size);
  // From 100 on, rounding leaves no decimals: 123,456 becomes 123. 999,600 becomes 1000 and then 1
  // of the next step. The last step has none above it, so its value just grows.
  if (step + 1 != std::end(steps) && value >= 100) {
    if (round) value = std::round(value);
    if (value > 999) {  // 999.5 thousand are a million
      value /= 1000;
      ++step;
    }
  }
  return {round ? FormatNumber(value, format) : Cut(number, step->size, format, keepZeros),
          isShort ? step->shortName : step->longName};
}

std::string NumberAbbreviationUtility::GetAbbreviatedNumber(std::int64_t number, std::int64_t minimumDigitThreshold,
                                                            bool shortenedIdentifier, std::string_view returnFormat,
                                                            bool round, bool keepZeros) {
  // The steps begin at 1000, so a lower threshold, such as the default 7, acts as 1000. Negative
  // numbers also end here.
  if (number < std::max<std::int64_t>(minimumDigitThreshold, 1000)) return CoinUtils::ConvertNumberToCoinString(number);
  const ShortNumber parts = Shorten(number, shortenedIdentifier, returnFormat, round, keepZeros);
  return parts.value + parts.modifier;
}

AbbreviatedNumber NumberAbbreviationUtility::GetAbbreviatedNumberWithSeperation(std::int64_t number,
                                                                                std::int64_t minimumDigitThreshold,
                                                                                bool shortenedIdentifier,
                                                                                std::string_view returnFormat,
                                                                                bool round, bool keepZeros) {
  // Here the least threshold is a million, so 250,000 comes back whole with an empty word.
  if (number < std::max<std::int64_t>(minimumDigitThreshold, 1'000'000)) return {static_cast<double>(number), ""};
  const ShortNumber parts = Shorten(number, shortenedIdentifier, returnFormat, round, keepZeros);
  AbbreviatedNumber abbreviated{0, parts.modifier};
  // Reading the text back gives the value as it would be shown: 12,345,678 becomes 12.3 when
  // rounded to "0.#".
  std::from_chars(parts.value.data(), parts.value.data() + parts.value.size(), abbreviated.value);
  return abbreviated;
}

}  // namespace Integration
