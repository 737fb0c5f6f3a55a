#pragma once

#include <string>

namespace Practice {

// What is kept of a password: enough to know it again, and of no use to anybody who reads it.
struct Password {
  static std::string Keep(const std::string& password);
  static bool Matches(const std::string& kept, const std::string& password);
};

}  // namespace Practice
