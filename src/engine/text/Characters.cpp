/*
 * Decodes UTF-8 into code points, encodes them again, and measures or cuts a text in UTF-16 units.
 * The loops here rest on TakeCharacter, which takes at least one byte off the view it is given, so
 * they end on damaged input too.
 */
#include "Characters.h"

namespace Engine {

static constexpr char32_t damaged = 0xFFFD;

char32_t TakeCharacter(std::string_view& text) {
  const auto first = static_cast<unsigned char>(text[0]);
  const size_t length = first < 0x80            ? 1
                        : first >> 5 == 0b110   ? 2
                        : first >> 4 == 0b1110  ? 3
                        : first >> 3 == 0b11110 ? 4
                                                : 0;
  // A lead byte of a longer form carries 7 - length bits of the character: for length 3, 0x7F >> 3
  // keeps the low four.
  char32_t character = length == 1 ? first : first & (0x7F >> length);
  size_t taken = 1;
  // Stops before a byte that continues nothing, so a character cut short does not swallow the one
  // behind it.
  while (taken < length && taken < text.size() && (text[taken] & 0xC0) == 0x80) {
    character = character << 6 | (text[taken++] & 0x3F);
  }
  text.remove_prefix(taken);
  // The shortest form is the only right one, and half a UTF-16 pair is no character.
  static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  const bool isRight = length > 0 && taken == length && character >= smallest[length] && character < 0x110000 &&
                       (character < 0xD800 || character > 0xDFFF);
  return isRight ? character : damaged;
}

std::u32string AllCharacters(std::string_view text) {
  std::u32string characters;
  while (!text.empty()) characters += TakeCharacter(text);
  return characters;
}

void AppendCharacter(std::string& text, char32_t character) {
  if (character < 0x80) {
    text += static_cast<char>(character);
    return;
  }
  const int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  // For U+20AC two bytes follow: the mark is 0xE0, 0x20AC >> 12 is 2, and the first byte becomes
  // 0xE2.
  text += static_cast<char>((0xF0 << (3 - following) & 0xFF) | character >> 6 * following);
  for (int left = following - 1; left >= 0; --left) text += static_cast<char>(0x80 | (character >> 6 * left & 0x3F));
}

static size_t Units(char32_t character) { return character < 0x10000 ? 1 : 2; }

size_t Utf16Length(std::string_view text) {
  size_t length = 0;
  while (!text.empty()) length += Units(TakeCharacter(text));
  return length;
}

std::string_view Utf16Prefix(std::string_view text, size_t length) {
  std::string_view rest = text;
  while (!rest.empty()) {
    std::string_view after = rest;
    const size_t units = Units(TakeCharacter(after));
    // A character of two units is left out whole when just one unit remains.
    if (units > length) break;
    length -= units;
    rest = after;
  }
  return text.substr(0, text.size() - rest.size());
}

}  // namespace Engine
