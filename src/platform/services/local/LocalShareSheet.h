#pragma once

#include "StandIn.h"
#include "platform/Log.h"
#include "platform/device/Device.h"
#include "platform/services/ShareSheet.h"

namespace Platform {

// Copies the text, so that the player can paste it wherever he likes.
class LocalShareSheet final : public ShareSheet, public StandIn<LocalShareSheet> {
 public:
  // Nobody else shows him that something has happened.
  static inline std::function<void()> tellPlayer;

  void ShareText(const std::string&, const std::string& text,
                 std::function<void(const std::string&, const std::string&)> finished) override {
    Device::CopyToClipboard(text);
    Tell(tellPlayer);
    answers.After(0, [finished = std::move(finished)] { finished("Shared", "Clipboard"); });
  }
  void ShareFile(const std::string& subject, const std::filesystem::path& file) override {
    Log::Write(LogLevel::Log, subject + " is in " + file.string());  // where the player finds it himself
  }
};

}  // namespace Platform
