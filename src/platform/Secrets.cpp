#include "Secrets.h"

#include <algorithm>
#include <cctype>

namespace Platform {

bool IsSecret(std::string_view name) {
  static constexpr std::string_view parts[] = {"token",       "password",      "receipt",     "email",
                                               "deviceid",    "advertisingid", "firstname",   "lastname",
                                               "addressline", "zipcode",       "smsnumber",   "formattednumber",
                                               "inputnumber", "birthday",      "referrallink"};
  static constexpr size_t longestName = 64;
  if (name == "number" || name == "code") return true;  // of a phone, and what has arrived there
  const auto isSame = [](char letter, char lower) { return std::tolower(static_cast<unsigned char>(letter)) == lower; };
  return name.size() <= longestName && std::any_of(std::begin(parts), std::end(parts), [&](std::string_view part) {
           return std::search(name.begin(), name.end(), part.begin(), part.end(), isSame) != name.end();
         });
}

// Behind the value that begins there: a quoted text, a small object, or all up to the next comma or end.
static size_t EndOfValue(std::string_view text, size_t at) {
  if (at >= text.size()) return text.size();
  if (text[at] == '{') return std::min(text.find('}', at), text.size() - 1) + 1;
  if (text[at] != '"') return std::min(text.find_first_of(",}\n", at), text.size());
  for (++at; at < text.size() && text[at] != '"'; ++at) {
    if (text[at] == '\\') ++at;
  }
  return std::min(at + 1, text.size());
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
  return text;
}

}  // namespace Platform
