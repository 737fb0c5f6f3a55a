#include "Secrets.h"

#include <algorithm>

namespace Platform {

bool IsSecret(std::string_view name) {
  static constexpr std::string_view names[] = {
      "appToken", "startupToken", "userAccessToken",        "identityToken", "password", "newPassword",
      "receipt",  "token",        "pushNotificationsToken", "advertisingId", "email"};
  return std::find(std::begin(names), std::end(names), name) != std::end(names);
}

// Behind the value that begins there: a quoted text, or all up to the next comma or end.
static size_t EndOfValue(std::string_view text, size_t at) {
  if (at >= text.size()) return text.size();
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
