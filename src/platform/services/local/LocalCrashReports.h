#pragma once

#include <map>

#include "StandIn.h"
#include "platform/services/CrashReports.h"

namespace Platform {

// Keeps to itself what would stand in a report.
class LocalCrashReports final : public CrashReports, public StandIn<LocalCrashReports> {
 public:
  void SetKey(const std::string& key, const std::string& value) override { keys[key] = value; }
  void SetUser(const std::string& accountId) override { user = accountId; }

  std::map<std::string, std::string> keys;
  std::string user;
};

}  // namespace Platform
