/*
 * Keeps a table of failures by target that all attempts share. BeginAttempt() has to come before
 * Failed(), which compares the count noted there with the present one; a success removes the
 * entry.
 */
#include "RetryPause.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "platform/Time.h"

namespace Platform {

struct Failures {
  int count = 0;
  double pauseEnd = 0;
};
static std::map<std::string, Failures> failures;

void RetryPause::EndAll() { failures.clear(); }

bool RetryPause::IsOver() const {
  const auto found = failures.find(target);
  return found == failures.end() || Time::Now() >= found->second.pauseEnd;
}

void RetryPause::BeginAttempt() {
  const auto found = failures.find(target);
  failuresBefore = found == failures.end() ? 0 : found->second.count;
}

void RetryPause::Failed() {
  static constexpr double pauses[] = {0, 1, 2, 4, 8, 16, 30};
  Failures& known = failures[target];
  if (known.count != failuresBefore) return;  // twelve downloads that fail together are one failure
  // The first failure takes pauses[0], so there is no wait; the fifth waits 8 seconds; from the
  // seventh on it stays at 30, unless longest is less.
  known.pauseEnd = Time::Now() + std::min(longest, pauses[std::min<size_t>(known.count++, std::size(pauses) - 1)]);
}

void RetryPause::Succeeded() {
  failures.erase(target);
  failuresBefore = 0;
}

}  // namespace Platform
