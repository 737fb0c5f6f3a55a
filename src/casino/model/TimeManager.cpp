#include "TimeManager.h"

#include "platform/device/Guid.h"

namespace Vorq::Casino {

static const Registered<TimeManager> registeredTimeManager;

std::string TimeManager::AddListener(float duration) {
  const auto deadline = duration > 0 ? std::optional(Clock::RealNow() + duration) : std::nullopt;
  return timers.emplace_back(Timer{Platform::NewGuid(), deadline}).id;
}

void TimeManager::RemoveListener(const std::string& id) {
  std::erase_if(timers, [&](const Timer& timer) { return timer.id == id; });
}

void TimeManager::Update() {
  std::vector<std::string> due;
  for (const Timer& timer : timers) {
    if (!timer.deadline || *timer.deadline <= Clock::RealNow()) due.push_back(timer.id);
  }
  std::erase_if(timers, [](const Timer& timer) { return timer.deadline && *timer.deadline <= Clock::RealNow(); });
  for (const std::string& id : due) OnTimeComplete(id);
}

}  // namespace Vorq::Casino
