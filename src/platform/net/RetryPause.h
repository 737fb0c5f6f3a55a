#pragma once

#include <string>

namespace Platform {

// How long something that has failed is left in peace before it is tried again, be it a server or a single file: not at
// all at first, then for 1, 2, 4, 8, 16 and 30 seconds (exponential backoff), until it succeeds. Whoever fails may
// therefore simply ask again. Each attempt has one of these. Where the player sits and waits for it, it is tried again
// sooner than that.
class RetryPause {
 public:
  // The player wants to try again, or has come back to the app: whatever waits goes on at once.
  static void EndAll();

  explicit RetryPause(std::string target, double longest = 30) : target(std::move(target)), longest(longest) {}
  bool IsOver() const;
  void BeginAttempt();
  void Failed();
  void Succeeded();

 private:
  std::string target;
  double longest;  // in seconds
  int failuresBefore = 0;
};

}  // namespace Platform
