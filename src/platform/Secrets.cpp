#include "Secrets.h"

#include <algorithm>
#include <cctype>

namespace Platform {

bool IsSecret(std::string_view name) {
  static constexpr std::string_view parts[] = {"token",         "password",  "receipt",     "email",    "deviceid",
                                               "advertisingid", "firstname", "lastname",    "address",  "zipcode",
                                               "smsnumber",     "formatted", "inputnumber", "birthday", "referrallink"};
  static constexpr size_t longestName = 64;
  if (name == "number" || name == "code") return true;  // of a phone, and what has arrived there
  const auto isSame = [](char letter, char lower) { return std::tolower(static_cast<unsigned char>(letter)) == lower; };
  return name.size() <= longestName && std::any_of(std::begin(parts), std::end(parts), [&](std::string_view part) {
           return std::search(name.begin(), name.end(), part.begin(), part.end(), isSame) != name.end();
         });
}

static size_t EndOfText(std::string_view text, size_t quote) {
  for (++quote; quote < text.size() && text[quote] != '"'; ++quote) {
    if (text[quote] == '\\') ++quote;
  }
  return std::min(quote + 1, text.size());
}

// Behind the value that begins there: a quoted text, an object or a list, or all up to the next comma or end.
static size_t EndOfValue(std::string_view text, size_t at) {
  int depth = 0;
  while (at < text.size()) {
    const char letter = text[at];
    if (depth == 0 && (letter == ',' || letter == '}' || letter == ']' || letter == '\n')) return at;
    at = letter == '"' ? EndOfText(text, at) : at + 1;
    if (letter == '{' || letter == '[') ++depth;
    if (letter == '}' || letter == ']') --depth;
    if (depth == 0 && (letter == '"' || letter == '}' || letter == ']')) return at;
  }
  return text.size();
}

// https://casino.example/?token=***&page=7
static void MaskInAddresses(std::string& text) {
  static constexpr std::string_view marks = "?&#";
  for (size_t mark = text.find_first_of(marks); mark < text.size(); mark = text.find_first_of(marks, mark + 1)) {
    const size_t equals = text.find_first_of("=?&# \"\n", mark + 1);
    if (equals >= text.size() || text[equals] != '=') continue;
    if (!IsSecret(std::string_view(text).substr(mark + 1, equals - mark - 1))) continue;
    text.replace(equals + 1, std::min(text.find_first_of("&# \"\n", equals), text.size()) - equals - 1, "***");
  }
}

// Every quote may begin a name, because the text around the message may have quotes of its own.
std::string MaskSecrets(std::string text) {
  for (size_t quote = text.find('"'); quote < text.size(); quote = text.find('"', quote + 1)) {
    const size_t nameEnd = std::min(text.find('"', quote + 1), text.size());
    if (!IsSecret(std::string_view(text).substr(quote + 1, nameEnd - quote - 1))) continue;
    const size_t colon = text.find_first_not_of(' ', nameEnd + 1);
    if (colon >= text.size() || text[colon] != ':') continue;
    const size_t value = std::min(text.find_first_not_of(' ', colon + 1), text.size());
    text.replace(value, EndOfValue(text, value) - value, "\"***\"");
    quote = value + 4;
  }
  MaskInAddresses(text);
  return text;
}

}  // namespace Platform
