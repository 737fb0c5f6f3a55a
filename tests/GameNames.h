#pragma once
#include <filesystem>
#include <string>
#include <vector>

// Every game that the practice server has a table for.
inline std::vector<std::string> GameNames() {
  std::vector<std::string> names;
  std::error_code isMissing;
  for (const auto& table : std::filesystem::directory_iterator("practice/server/data/machines", isMissing)) {
    if (table.path().extension() == ".json") names.push_back(table.path().stem());
  }
  return names;
}
