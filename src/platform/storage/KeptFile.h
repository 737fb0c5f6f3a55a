#pragma once

#include <string>

namespace Platform {

// A small file in which the app keeps something from one start to the next. No fault of the disk reaches who uses it.
class KeptFile {
 public:
  explicit KeptFile(std::string name) : name(std::move(name)) {}

  // Empty when there is none.
  std::string Read() const;
  // False when there was no room for it. Then the old one stays.
  bool Write(const std::string& text) const;
  static inline bool hasFailed = false;  // since the start of the app

 private:
  std::string name;
};

}  // namespace Platform
