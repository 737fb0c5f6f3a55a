#include "StandIn.h"

#include <algorithm>

#include "platform/Time.h"

namespace Platform {

void Answers::After(double seconds, std::function<void()> answer) {
  waiting.push_back({Time::Now(), Time::Now() + seconds, std::move(answer)});
}

// One in a frame, because it may end the service.
void Answers::Poll() {
  const double now = Time::Now();
  const auto next = std::find_if(waiting.begin(), waiting.end(),
                                 [&](const Waiting& each) { return now > each.asked && now >= each.due; });
  if (next == waiting.end()) return;
  const auto answer = std::move(next->answer);
  waiting.erase(next);
  Tell(answer);
}

}  // namespace Platform
