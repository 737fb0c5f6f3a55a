#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Vorq::Casino::Debug {

// The pages or folders that a label names, and at last what stands there: "Coins.1000 more". An empty name counts, too.
inline std::vector<std::string> NamesIn(std::string_view label, char separator = '.') {
  std::vector<std::string> names;
  for (size_t end = label.find(separator); end != label.npos; end = label.find(separator)) {
    names.emplace_back(label.substr(0, end));
    label.remove_prefix(end + 1);
  }
  names.emplace_back(label);
  return names;
}

}  // namespace Vorq::Casino::Debug
