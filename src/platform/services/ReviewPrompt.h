#pragma once

#include <functional>
#include <memory>

namespace Platform {

// Asks the player to rate the app in its store. The device decides whether it really asks.
class ReviewPrompt {
 public:
  // The one of this device. Apps and tests may put another function here.
  static std::unique_ptr<ReviewPrompt> (*Make)();
  virtual ~ReviewPrompt() = default;

  virtual void Show(std::function<void()> finished) = 0;
};

}  // namespace Platform
