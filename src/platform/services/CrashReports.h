#pragma once

#include <memory>
#include <string>

namespace Platform {

// Sends a report when the app crashes. It carries what stands here.
class CrashReports {
 public:
  // The service on this device. Apps and tests may put another function here.
  static std::unique_ptr<CrashReports> (*Make)();
  virtual ~CrashReports() = default;

  virtual void SetKey(const std::string& key, const std::string& value) = 0;
  virtual void SetUser(const std::string& accountId) = 0;
};

}  // namespace Platform
