#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

namespace Platform {

// Lets the player send something with another app of the device.
class ShareSheet {
 public:
  // The one of this device. Apps and tests may put another function here.
  static std::unique_ptr<ShareSheet> (*Make)();
  virtual ~ShareSheet() = default;

  // The result is a name such as "Shared" or "Cancelled"; the target is the app that was chosen.
  virtual void ShareText(const std::string& subject, const std::string& text,
                         std::function<void(const std::string& result, const std::string& target)> finished) = 0;
  virtual void ShareFile(const std::string& subject, const std::filesystem::path& file) = 0;
};

}  // namespace Platform
