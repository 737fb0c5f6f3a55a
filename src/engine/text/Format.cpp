/*
 * Writes numbers by patterns and fills them into texts, without asking the system's locale. A
 * number becomes a Decimal, a row of digits with the place of its point, so rounding and grouping
 * work on characters and not on binary fractions. Pattern takes a format apart, and its Write
 * rounds the Decimal and sets the digits. Numbers without a format, and infinite or undefined
 * ones, skip both and are written plainly. FillIn finds the places in a text and lets each
 * argument write itself.
 */
#include "Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Engine {

namespace {

// A number by its decimal digits: 0.digits with the point moved to the right.
struct Decimal {
  // 1234.5 is "12345" with point 4, and 0.05 is "5" with point -1, zeros at the end aside.
  std::string digits;
  int point = 0;
  bool isNegative = false;

  void RoundTo(int places);
};

struct Pattern {
  explicit Pattern(std::string_view format);
  std::string Write(Decimal number) const;

  // Both point into the format, which has to outlive the pattern.
  std::string_view before, after;
  int wholeDigits = 0;  // there are at least that many
  int places = 0, placesShown = 0;
  bool isGrouped = false;
};

}  // namespace

static Decimal DecimalOf(std::int64_t number) {
  const std::string text = std::to_string(number);
  const bool isNegative = number < 0;
  // The sign is cut from the finished text, because the smallest 64-bit number has no positive
  // counterpart to negate it to.
  return {text.substr(isNegative), static_cast<int>(text.size()) - isNegative, isNegative};
}

// Fractions count up to the digits that their type holds for certain. So 1.15 is a 1.15 and rounds to 1.2, although the
// computer keeps a little less.
static Decimal DecimalOf(double number, int significantDigits) {
  char text[32];  // "1.15000000000000e+00"
  const char* end =
      std::to_chars(text, std::end(text), std::abs(number), std::chars_format::scientific, significantDigits - 1).ptr;
  const std::string_view scientific(text, end);
  const size_t exponent = scientific.find('e');
  Decimal decimal{text[0] + std::string(scientific.substr(2, exponent - 2)), 0, std::signbit(number)};
  // from_chars reads a minus but no plus, so a plus is stepped over.
  std::from_chars(text + exponent + (text[exponent + 1] == '+' ? 2 : 1), end, decimal.point);
  // The scientific form has one digit before its point, a Decimal none: 1.15e+00 becomes 115...
  // with point 1.
  ++decimal.point;
  return decimal;
}

void Decimal::RoundTo(int places) {
  // How many digits stay. 9.96 to one place keeps two: the 6 rounds up, "99" turns to "00", a 1
  // goes in front and the point moves to 2, which reads 10.0. Below zero, even the first digit
  // lies too far right to round up, and no digits remain.
  const int kept = point + places;
  if (kept >= static_cast<int>(digits.size())) return;
  const bool goesUp = kept >= 0 && digits[static_cast<size_t>(kept)] >= '5';
  digits.resize(static_cast<size_t>(std::max(kept, 0)));
  if (!goesUp) return;
  size_t last = digits.size();
  while (last > 0 && digits[last - 1] == '9') digits[--last] = '0';
  if (last > 0) {
    ++digits[last - 1];
  } else {
    digits.insert(0, "1");
    ++point;
  }
}

// "n2" and "D2" are short for patterns.
Pattern::Pattern(std::string_view format) {
  int count = 0;
  const bool isShort = !format.empty() && std::string_view("nNdD").find(format[0]) != format.npos;
  if (isShort) std::from_chars(format.data() + 1, format.data() + format.size(), count);
  // With no digits behind the letter the count stays 0, so "n" means "n0".
  count = std::clamp(count, 0, 20);
  if (isShort && (format[0] == 'n' || format[0] == 'N')) {
    isGrouped = true;
    wholeDigits = 1;
    places = placesShown = count;
    return;
  }
  if (isShort) {
    wholeDigits = count;
    return;
  }
  // "$#,##0.0#" gives "$" before, grouping, one whole digit at least, and two places of which one
  // is shown even when it is 0.
  const size_t begin = std::min(format.find_first_of("0#."), format.size());
  const size_t end = std::min(format.find_first_not_of("0#.,", begin), format.size());
  before = format.substr(0, begin);
  after = format.substr(end);
  const std::string_view digits = format.substr(begin, end - begin);
  const size_t dot = std::min(digits.find('.'), digits.size());
  const std::string_view whole = digits.substr(0, dot), fraction = digits.substr(std::min(dot + 1, digits.size()));
  isGrouped = whole.find(',') != whole.npos;
  wholeDigits = static_cast<int>(std::count(whole.begin(), whole.end(), '0'));
  places = static_cast<int>(fraction.size());
  // Without a 0, rfind yields npos, and adding 1 wraps it to 0.
  placesShown = static_cast<int>(fraction.rfind('0') + 1);
}

std::string Pattern::Write(Decimal number) const {
  number.RoundTo(places);
  const auto digitAt = [&](int index) {
    return index >= 0 && index < static_cast<int>(number.digits.size()) ? number.digits[static_cast<size_t>(index)]
                                                                        : '0';
  };
  std::string text(before);
  // Looked at after rounding, so that -0.04 with "0.0" reads 0.0 and not -0.0.
  if (number.isNegative && number.digits.find_first_not_of('0') != std::string::npos) text += '-';
  // The point is asked first: rounding may leave no digits at all, but then the point is not above
  // 0 and digits[0] is not read.
  const bool isFraction = number.point <= 0 || number.digits[0] == '0';
  // left counts the digits still to come, this one included. An index below 0 yields a leading
  // zero: 5 with "D2" starts at index -1 and reads 05. A comma follows when 3, 6 and so on remain.
  for (int left = std::max(isFraction ? 0 : number.point, wholeDigits); left > 0; --left) {
    text += digitAt(number.point - left);
    if (isGrouped && left > 1 && left % 3 == 1) text += ',';
  }
  std::string fraction;
  for (int place = 0; place < places; ++place) fraction += digitAt(number.point + place);
  while (static_cast<int>(fraction.size()) > placesShown && fraction.back() == '0') fraction.pop_back();
  if (!fraction.empty()) text += "." + fraction;
  return text.append(after);
}

std::string FormatNumber(std::int64_t number, std::string_view format) {
  return format.empty() ? std::to_string(number) : Pattern(format).Write(DecimalOf(number));
}

template <class T>
static std::string FormatFraction(T number, std::string_view format, int significantDigits) {
  if (!format.empty() && std::isfinite(number)) return Pattern(format).Write(DecimalOf(number, significantDigits));
  char text[400];  // the largest has 309 digits
  return {text, std::to_chars(text, std::end(text), number, std::chars_format::fixed).ptr};
}

std::string FormatNumber(double number, std::string_view format) { return FormatFraction(number, format, 15); }

std::string FormatNumber(float number, std::string_view format) { return FormatFraction(number, format, 7); }

std::string FormatArgument::Write(std::string_view format) const {
  switch (kind) {
    case Kind::Whole:
      return FormatNumber(whole, format);
    case Kind::Double:
      return FormatNumber(fraction, format);
    case Kind::Float:
      // The float was widened without loss and becomes itself again. Written as a double, 0.1f
      // would show 0.10000000149 and more.
      return FormatNumber(static_cast<float>(fraction), format);
    default:
      return std::string(text);
  }
}

std::string FillIn(std::string_view text, std::initializer_list<FormatArgument> arguments) {
  std::string filled;
  while (!text.empty()) {
    // Without an opening brace the search for a closing one starts at the end and finds nothing,
    // so the rest is copied and the loop ends.
    const size_t open = text.find('{'), close = text.find('}', std::min(open, text.size()));
    if (close == text.npos) return filled.append(text);
    const std::string_view name = text.substr(open + 1, close - open - 1);
    size_t index = 0;
    const char* end = std::from_chars(name.begin(), name.end(), index).ptr;
    const bool isArgument = end != name.begin() && (end == name.end() || *end == ':') && index < arguments.size();
    // When the braces name no argument, only the opening one is copied and the search goes on
    // right behind it. So "{a {0}}" with 5 still becomes "{a 5}". Values go straight to the result
    // and are not searched for braces.
    filled.append(text.substr(0, isArgument ? open : open + 1));
    text.remove_prefix(isArgument ? close + 1 : open + 1);
    if (!isArgument) continue;
    const std::string_view format = end == name.end() ? "" : std::string_view(end + 1, name.end());
    filled += arguments.begin()[index].Write(format);
  }
  return filled;
}

std::string ReplaceAll(std::string_view text, std::string_view token, std::string_view value) {
  std::string replaced;
  // An empty token would be found at the start forever, so it replaces nothing. Inserted values
  // are not searched again.
  for (size_t found; !token.empty() && (found = text.find(token)) != text.npos;) {
    replaced.append(text.substr(0, found)).append(value);
    text.remove_prefix(found + token.size());
  }
  return replaced.append(text);
}

}  // namespace Engine
