#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace Practice {

// A scene of a game as it is in the end, after all templates have been laid over each other, for whoever wants to know
// why something is as it is: each object by its path, with its values, its components and theirs, and behind each the
// line of content that says so.
//
//   ./play --scene NmbrFrGms BaseGame/Machine      "Machine" in that scene, wherever it lies, and all below it
//
// Throws, with a text for him, when there is no such game, scene or object.
std::string LaidOutScene(const std::filesystem::path& project, const std::string& game, std::string_view path);

}  // namespace Practice
