#pragma once

#include "StandIn.h"
#include "platform/Log.h"
#include "platform/services/ShareSheet.h"

namespace Platform {

// Finds no app to share with, as if the player had closed it again.
class LocalShareSheet final : public ShareSheet, public StandIn<LocalShareSheet> {
 public:
  void ShareText(const std::string&, const std::string& text,
                 std::function<void(const std::string&, const std::string&)> finished) override {
    shared = text;
    answers.After(0, [finished = std::move(finished)] { finished("Cancelled", ""); });
  }
  void ShareFile(const std::string& subject, const std::filesystem::path& file) override {
    shared = file;
    Log::Write(LogLevel::Log, subject + " is in " + shared);  // where the player finds it himself
  }

  std::string shared;  // the last text, or the path of the last file
};

}  // namespace Platform
