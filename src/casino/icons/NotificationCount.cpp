#include "NotificationCount.h"

namespace Vorq::Casino {

static const Registered<NotificationCount> registeredNotificationCount;

void NotificationCount::SetCount(int value, int threshold) {
  count = value;
  if (countText) countText->SetText(std::to_string(value));
  Owner().SetActive(value > threshold);
}

}  // namespace Vorq::Casino
