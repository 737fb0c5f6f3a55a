#pragma once

namespace Vorq::Casino {

class IAndroidProxy {
 public:
  virtual ~IAndroidProxy() = default;

  // Asks the player to rate the app in its store. The device decides whether it really asks.
  virtual void ShowInAppReviews() = 0;
};

}  // namespace Vorq::Casino
