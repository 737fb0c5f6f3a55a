#pragma once

#include <string>

namespace Platform {

// How long a server that has failed is left in peace: not at all at first, then for 1, 2, 4, 8, 16 and 30 seconds,
// until it answers. Each attempt to reach a server has one of these.
class HostPause {
 public:
  // The player wants to try again, or has come back to the app: whatever waits goes on at once.
  static void EndAll();

  explicit HostPause(std::string host) : host(std::move(host)) {}
  bool IsOver() const;
  void BeginAttempt();
  void Failed();
  void Succeeded();

 private:
  std::string host;
  int failuresBefore = 0;
};

}  // namespace Platform
