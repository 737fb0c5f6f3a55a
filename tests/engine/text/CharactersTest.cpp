#include <gtest/gtest.h>

#include "engine/text/Characters.h"

using namespace Engine;

TEST(CharactersTest, ReadsThemAndWritesThemBack) {
  for (const char32_t character : {U'$', U'é', U'€', U'𝄞'}) {
    std::string text;
    AppendCharacter(text, character);
    std::string_view rest = text;
    EXPECT_EQ(TakeCharacter(rest), character);
    EXPECT_TRUE(rest.empty());
  }
}

TEST(CharactersTest, ReadsOnBehindDamagedOnes) {
  for (const std::string_view damaged : {"\x80", "\xFF", "\xE2\x82", "\xC0\xAF", "\xED\xA0\x80", "\xF7\xBF\xBF\xBF"}) {
    const std::string text = std::string(damaged) + "a";
    std::string_view rest = text;
    EXPECT_EQ(TakeCharacter(rest), U'\uFFFD');
    EXPECT_EQ(rest, "a");
  }
}

TEST(CharactersTest, CountsAsUtf16) {
  EXPECT_EQ(Utf16Length("a€𝄞"), 4u);
  EXPECT_EQ(Utf16Prefix("a€𝄞b", 2), "a€");
  EXPECT_EQ(Utf16Prefix("a€𝄞b", 3), "a€");
  EXPECT_EQ(Utf16Prefix("a€𝄞b", 4), "a€𝄞");
  EXPECT_EQ(Utf16Prefix("ab", 9), "ab");
}
