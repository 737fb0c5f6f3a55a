#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace Practice {

// What content can be put together from, for whoever writes it: first the templates that games share, with their first
// lines, then the games, and what the tables of their machines can say; then each component with the comment on its
// class, its fields and what they hold when content leaves them out. Templates and components say who has them. With a
// word only what has it in its name, comment or file, and a line that says so when there is none.
//
// The comments are read from the headers of the project, which the practice content lies in as well.
std::string ComponentCatalogue(const std::filesystem::path& project, std::string_view word = {});

// The titles of all games, their folders, and what each is about. With a word only those that have it there, or
// anywhere in the first comment of the game.
std::string GameTable(const std::filesystem::path& project, std::string_view word = {});

}  // namespace Practice
