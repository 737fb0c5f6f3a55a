#pragma once

#include <filesystem>

namespace Engine {

// Drawings that are done. A program that starts again and again and shows the same each time, as tests do, names a
// folder where it finds the pixels. Others draw anew, which takes no longer than a player needs to look.
struct DrawnPictures {
  static inline std::filesystem::path folder;
};

}  // namespace Engine
