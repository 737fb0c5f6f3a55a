#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace App {

// What content can be put together from, for whoever writes it: first the templates that games share, with their first
// lines, then each component with the comment on its class, its fields and what they hold when content leaves them out.
// Each says which templates and games have it. With a word only those that have it in their name, comment or file.
//
// The comments are read from the headers of the project, which the practice content lies in as well.
std::string ComponentCatalogue(const std::filesystem::path& project, std::string_view word = {});

}  // namespace App
