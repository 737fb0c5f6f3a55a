#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "platform/storage/Folders.h"

// Lets a test keep files, as the app does on a device.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::filesystem::remove_all(path);  // a test of the same number may have been ended before it could clear up
    std::filesystem::create_directories(path);
    Platform::Folders::data = path;
  }
  ~TemporaryFolder() { std::filesystem::remove_all(path); }

  const std::filesystem::path path = testing::TempDir() + "Casino" + std::to_string(getpid());
};
