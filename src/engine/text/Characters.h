#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace Engine {

// Texts are UTF-8, where a character takes one to four bytes.

// Takes the first character off a text that is not empty. A damaged one reads as U+FFFD.
char32_t TakeCharacter(std::string_view& text);
std::u32string AllCharacters(std::string_view text);
void AppendCharacter(std::string& text, char32_t character);

// Limits and lengths that the player meets count in UTF-16, where rare characters, emoji among them, count twice.
size_t Utf16Length(std::string_view text);
// As many whole characters as fit into that length.
std::string_view Utf16Prefix(std::string_view text, size_t length);

}  // namespace Engine
