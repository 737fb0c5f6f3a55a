/*
 * Reads amounts of coins from texts, and makes a shown amount run from one number to another. Both
 * forms of IterateCoinChange pack their arguments into a CountUp and pass it to Count, which in
 * each frame turns the time into a share of the way, the share into an amount and the amount into
 * text. Count keeps only a reference to the field, so the field has to outlive the routine.
 */
#include "CoinUtils.h"

#include <charconv>
#include <numbers>

#include "foundation/texts/TextFieldWrapper.h"

namespace Integration {

static std::int64_t Parse(std::string_view digits) {
  std::int64_t number = 0;
  const auto [end, error] = std::from_chars(digits.begin(), digits.end(), number);
  // Anything but a whole number that fits gives 0: an empty text, letters after the digits, an
  // overflow.
  return error == std::errc() && end == digits.end() ? number : 0;
}

std::int64_t CoinUtils::ConvertCoinStringToNumber(std::string_view coinString) {
  std::string text = ReplaceAll(coinString, ",", "");
  static constexpr const char* blanks = " \t\r\n";
  // For a text of nothing but blanks the search finds nothing, and adding 1 to npos gives 0, so
  // all of it is erased.
  text.erase(text.find_last_not_of(blanks) + 1);
  text.erase(0, text.find_first_not_of(blanks));
  // from_chars takes a minus but no plus. "+-5" keeps its plus and so becomes 0.
  if (text.starts_with('+') && !text.starts_with("+-")) text.erase(0, 1);
  return Parse(text);
}

std::int64_t CoinUtils::ConvertStringToNumber(std::string_view coinString) {
  std::string digits;
  // Signs and points are dropped too: "-5" gives 5, and "1,234.50" gives 123450.
  std::copy_if(coinString.begin(), coinString.end(), std::back_inserter(digits),
               [](char letter) { return letter >= '0' && letter <= '9'; });
  return Parse(digits);
}

// How much of the way is covered at a time.
static float ShareAt(float time, float duration, CoinUtils::Ease ease) {
  if (ease == CoinUtils::Ease::None) return time / duration;
  static constexpr float fast = 0.9f;
  const float progress = std::sin(time / std::max(duration, 1.0f) * std::numbers::pi_v<float> * 0.5f);
  // The first nine tenths go fast and the last one slowly: with a duration of 3, the sine is 0.5
  // after 1 second, and 0.9 of the way is already covered.
  return progress < 0.5f ? fast * progress * 2 : fast + (1 - fast) * (progress - 0.5f) * 2;
}

// Unsigned, because the way from one amount to another may be too long for a signed one.
static std::int64_t AmountAt(float share, std::int64_t start, std::int64_t end) {
  const auto from = static_cast<std::uint64_t>(start), to = static_cast<std::uint64_t>(end);
  const std::uint64_t distance = start < end ? to - from : from - to;
  // A float may round a long distance up, as 16777219 to 16777220; the limit keeps the amount from
  // running past the end.
  const std::uint64_t covered = std::min(Truncate<std::uint64_t>(share * static_cast<float>(distance)), distance);
  return static_cast<std::int64_t>(start < end ? from + covered : from - covered);
}

// Two overloads, so that one Count serves both kinds of field.
static void Write(Foundation::TextFieldWrapper& field, const std::string& text) { field.SetText(text); }
static void Write(Label& field, const std::string& text) { field.text = text; }

// Owns its texts, so that they last as long as the routine that holds it. It is filled by
// position, so the order of the fields matters.
struct CountUp {
  std::int64_t startCoins, endCoins;
  float duration;
  CoinUtils::Ease ease;
  std::string textValue, replaceValue;
  bool isMultiplierValue;

  std::string TextFor(std::int64_t coins) const {
    const std::string amount = CoinUtils::ConvertNumberToCoinString(coins);
    return (textValue.empty() ? amount : ReplaceAll(textValue, replaceValue, amount)) + (isMultiplierValue ? "x" : "");
  }
  std::string TextAt(float time) const {
    return TextFor(AmountAt(ShareAt(time, duration, ease), startCoins, endCoins));
  }
};

// The exact amount comes one frame after the time has run out.
template <class Field>
static Routine Count(Field& field, CountUp count, Event<> callback) {
  float elapsed = 0;
  do {
    elapsed += Clock::FrameTime();
    Write(field, count.TextAt(std::min(elapsed, count.duration)));
    co_await NextFrame();
  } while (elapsed < count.duration);
  // Made from endCoins itself, since the share is a float and may miss it. The callback comes
  // after this text has been written.
  Write(field, count.TextFor(count.endCoins));
  callback();
}

Routine CoinUtils::IterateCoinChange(Foundation::TextFieldWrapper& textField, std::int64_t startCoins,
                                     std::int64_t endCoins, float duration, Event<> callback, Ease ease,
                                     std::string textValue, std::string replaceValue, bool isMultiplierValue) {
  return Count(textField,
               {startCoins, endCoins, duration, ease, std::move(textValue), std::move(replaceValue), isMultiplierValue},
               std::move(callback));
}

Routine CoinUtils::IterateCoinChange(Label& textField, std::int64_t startCoins, std::int64_t endCoins, float duration,
                                     Event<> callback, Ease ease, std::string textValue, std::string replaceValue,
                                     bool isMultiplierValue) {
  return Count(textField,
               {startCoins, endCoins, duration, ease, std::move(textValue), std::move(replaceValue), isMultiplierValue},
               std::move(callback));
}

}  // namespace Integration
