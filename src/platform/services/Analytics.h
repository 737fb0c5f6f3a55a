#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace Platform {

// Counts what players do, such as logins and level-ups.
class Analytics {
 public:
  using Parameters = std::vector<std::pair<std::string, std::variant<std::string, std::int64_t>>>;

  // The service on this device. Apps and tests may put another function here.
  static std::unique_ptr<Analytics> (*Make)();
  virtual ~Analytics() = default;

  // The fault is empty when the service can be used.
  virtual void Start(std::function<void(const std::string& fault)> finished) = 0;
  virtual void Log(const std::string& event, const Parameters& parameters = {}) = 0;
  virtual void SetCollection(bool enabled) = 0;
};

}  // namespace Platform
